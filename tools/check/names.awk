# Checks that members are named name_, not m_name or _name. Skips strings, comments and names after "." or "->", which
# belong to a library or are checked at their declaration.
{
  line = " " $0
  gsub(/'\\?"'|"([^"\\]|\\.)*"/, "", line)
  sub(/\/\/.*/, "", line)
  gsub(/(\.|->)[A-Za-z0-9_]+|[^A-Za-z0-9_]_exit\(/, "", line)
  if (match(line, /[^A-Za-z0-9_](m_[A-Za-z]|_[a-z])[A-Za-z0-9_]*/))
    print FILENAME ":" FNR ": " substr(line, RSTART + 1, RLENGTH - 1) ": name members camelCase_, all else camelCase."
}
