#!/bin/bash
# check.sh [CHECK]: checks the sources for mistakes that the compiler doesn't find. Without a name it runs all checks
# except "tidy", as ./test does.
#
#   format    clang-format wouldn't change any code
#   layers    files include only lower layers, no other level, and no internal headers of the engine
#   classes   rule files use an unnamed namespace, and visible class names are unique
#   names     members are named name_, not m_name or _name
#   scenes    scenes have no duplicate keys
#   tidy      clang-tidy, by .clang-tidy. It takes minutes, so name the changed folders: check.sh tidy src/ui
cd "$(dirname "$0")/.." || exit 1
export LC_ALL=C
mapfile -t code < <(find src tests tools -name '*.cpp' -o -name '*.h' | sort)

# Each check prints the violations, and how to correct them.
Format() {
  printf '%s\n' "${code[@]}" | xargs -P 4 -n 150 clang-format-19 --dry-run --ferror-limit=1 2>&1 |
    sed -nE 's/^([^:]+):([0-9]+):[0-9]+: warning: code should be.*/\1:\2: not formatted. Run: clang-format-19 -i \1/p
             /error|xargs/p'
}
Layers() { awk -f tools/check/layers.awk "${code[@]}"; }
Classes() { awk -f tools/check/classes.awk "${code[@]}"; }
Names() { awk -f tools/check/names.awk "${code[@]}"; }
Scenes() {
  find src -name '*.json' -exec awk 'match($0, /^  "[^"]*"/) && told[FILENAME, substr($0, 1, RLENGTH)]++ {
    print FILENAME ":" FNR ": " substr($0, 3, RLENGTH - 2) " is a duplicate key: merge the two lines." }' {} +
}

# Tidy [FOLDER...]: runs clang-tidy, without the precompiled headers: they may be outdated.
Tidy() {
  local build=${CALMO_TEST_BUILD:-build/test}
  [ -f "$build/compile_commands.json" ] || { echo "Run ./test first: clang-tidy needs its compile commands."; return; }
  mkdir -p "$build/tidy"
  sed -E 's/ -include-pch [^ ]+//' "$build/compile_commands.json" >"$build/tidy/compile_commands.json"
  (($#)) || set -- src tools
  find "$@" -name '*.cpp' ! -name '*_test.cpp' -print0 |
    xargs -0 -r -P "$(nproc)" -n 1 clang-tidy-19 -p "$build/tidy" --quiet --extra-arg=-fno-caret-diagnostics
}

Check() {
  case $1 in
    format | layers | classes | names | scenes | tidy) "${1^}" "${@:2}" ;;
    '') Format; Layers; Classes; Names; Scenes ;;
    *) echo "Unknown check \"$1\". See the top of $0." ;;
  esac
}

! Check "$@" 2>&1 | grep . >&2
