# Members are called name_. Words in texts and comments don't count, nor what is reached through "." or "->": that is
# either a library's, or found where it is declared.
{
  line = " " $0
  gsub(/'\\?"'|"([^"\\]|\\.)*"/, "", line)
  sub(/\/\/.*/, "", line)
  gsub(/(\.|->)[A-Za-z0-9_]+|[^A-Za-z0-9_]_exit\(/, "", line)
  if (match(line, /[^A-Za-z0-9_](m_[A-Za-z]|_[a-z])[A-Za-z0-9_]*/))
    print FILENAME ":" FNR ": " substr(line, RSTART + 1, RLENGTH - 1) ": call a member camelCase_, all else camelCase."
}
