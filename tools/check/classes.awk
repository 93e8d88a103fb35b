# Two classes of one name link without a word, and then one level runs the other's code. So a rule file keeps all that it
# has in an unnamed namespace, and a class that other files can see has a name of its own.
# This reads formatted code: what stands in a namespace begins its line, and what stands in a class or function doesn't.
function Complain(text) { print FILENAME ":" FNR ": " text }
function Exists(file, found) { found = (getline ignored < file) >= 0; close(file); return found }

FNR == 1 {
  depth = 0
  header = FILENAME
  isRuleFile = FILENAME ~ /^src\/(levels|puzzles|pets|ui)\// && FILENAME !~ /_test\./ &&
               sub(/\.cpp$/, ".h", header) && !Exists(header)
  scope[0] = ""
}
FILENAME ~ /_bench\.cpp$/ { next }  # each is a program by itself

/^(inline )?namespace [^=}]*\{( +\/\/.*)?$/ {
  name = $1 == "inline" ? $3 : $2
  scope[depth + 1] = scope[depth] name "::"  # "{" stands for no name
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

# What a rule file may have outside: the functions that a header has promised, called by their whole name.
isRuleFile && line ~ /^[A-Za-z]/ && line !~ /^(COMPONENT\(|using |namespace )/ &&
    (name != "" || line ~ /^(inline|template) / || (depth == 0 && line !~ /^[^(=]*::[A-Za-z0-9_~]+\(/)) {
  Complain("this is seen by all other files. Put it between \"namespace {\" and \"}  // namespace\".")
  isRuleFile = 0  # once is enough
}

name != "" {
  name = scope[depth] name
  if (name in fileOf && fileOf[name] != FILENAME)
    Complain(name " is also a class of " fileOf[name] ". Rename one, or put it in an unnamed namespace in its .cpp.")
  fileOf[name] = FILENAME
}
