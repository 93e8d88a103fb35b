# Checks that rule files put everything in an unnamed namespace, and that classes visible to other files have unique
# names. Two classes of the same name would link without an error, and one level would run the other's code. Expects
# formatted code: declarations in a namespace aren't indented, those in a class or function are.
function Complain(text) { print FILENAME ":" FNR ": " text }
function Exists(file, found) { found = (getline ignored < file) >= 0; close(file); return found }

FNR == 1 {
  depth = 0
  header = FILENAME
  isRuleFile = FILENAME ~ /^src\/(levels|puzzles|pets|ui)\// && FILENAME !~ /_test\./ &&
               sub(/\.cpp$/, ".h", header) && !Exists(header)
  scope[0] = ""
}
FILENAME ~ /_bench\.cpp$/ { next }  # each benchmark is a separate program

/^(inline )?namespace [^=}]*\{( +\/\/.*)?$/ {
  name = $1 == "inline" ? $3 : $2
  scope[depth + 1] = scope[depth] name "::"  # "{" is an unnamed namespace
  depth++
  next
}
/^} +\/\/ namespace/ { depth--; next }
scope[depth] ~ /\{/ && FILENAME ~ /\.cpp$/ { next }

{
  line = $0
  sub(/ *\/\/.*/, "", line)
  sub(/^template <[^{]*> (requires [^{]* )?(class|struct) /, "struct ", line)
  sub(/^enum (class|struct) /, "enum ", line)
  gsub(/\[\[[^]]*\]\] /, "", line)
  name = ""
  if (line ~ /^(class|struct|union|enum) [A-Za-z0-9_:]+( final)?( \{| :|$)/) { split(line, words); name = words[2] }
}

# Outside the unnamed namespace, a rule file may only define functions that a header declares, by their qualified name.
isRuleFile && line ~ /^[A-Za-z]/ && line !~ /^(COMPONENT\(|using |namespace )/ &&
    (name != "" || line ~ /^(inline|template) / || (depth == 0 && line !~ /^[^(=]*::[A-Za-z0-9_~]+\(/)) {
  Complain("this name is visible to other files. Put it between \"namespace {\" and \"}  // namespace\".")
  isRuleFile = 0  # reports a file once
}

name != "" {
  name = scope[depth] name
  if (name in fileOf && fileOf[name] != FILENAME)
    Complain(name " is also a class of " fileOf[name] ". Rename one, or put it in an unnamed namespace in its .cpp.")
  fileOf[name] = FILENAME
}
