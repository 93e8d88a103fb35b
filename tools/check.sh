#!/bin/bash
# check.sh [CHECK]: what the compiler lets pass and the tree must not hold. ./test runs all checks but "tidy", and so
# does this if none is named.
#
#   format    all code is as clang-format leaves it
#   layers    includes point down, and no level knows another, nor how the engine works
#   classes   rule files keep their names to themselves, and no two classes of one name meet in the linker
#   names     no m_name and no _name
#   scenes    no line of a scene undoes an earlier one that begins alike
#   tidy      clang-tidy, by .clang-tidy. It takes minutes, so name what you have changed: check.sh tidy src/ui
cd "$(dirname "$0")/.." || exit 1
export LC_ALL=C
mapfile -t code < <(find src tests tools -name '*.cpp' -o -name '*.h' | sort)

# Each check prints what is wrong, and what to do about it.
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
    print FILENAME ":" FNR ": " substr($0, 3, RLENGTH - 2) " stands twice, and only the last counts. Join the two." }' {} +
}

# Without the precompiled headers, which may be out of date.
Tidy() {
  local build=${CALMO_TEST_BUILD:-build/test}
  [ -f "$build/compile_commands.json" ] || { echo "Run ./test first: clang-tidy reads how it compiles."; return; }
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
    *) echo "There is no check \"$1\". See the top of $0." ;;
  esac
}

! Check "$@" 2>&1 | grep . >&2
