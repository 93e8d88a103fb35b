#!/bin/bash
# build.sh TARGET...: brings them up to date, in build/ or in the folder that CALMO_BUILD names.
here=$(cd "$(dirname "$0")/.." && pwd)
build=${CALMO_BUILD:-$here/build}
log=$build/build.log
mkdir -p "$build" || exit 1

exec 9>"$build/.lock"
if ! flock -n 9; then  # two at once would write the same files
  echo "Another build is at work here. Waiting for it."
  flock 9
fi

if ! [ -f "$build/build.ninja" ]; then
  echo "Preparing the build"
  cmake -S "$here" -B "$build" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${CALMO_OPTIONS[@]}" >"$log" 2>&1 9>&- ||
    { cat "$log" >&2; exit 1; }
fi

# One line that tells what is done and how far it is, and none when there is nothing to do. Steps that take long tell it
# themselves, by a line like "Drawing pictures: 3 of 700" to the file descriptor that CALMO_PROGRESS names.
Progress() {
  local steps= long= told=
  while read -r line; do
    [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\  ]] && line="Building Calmo: ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}"
    [[ $line =~ ^([A-Z][a-zA-Z\ ]+):\ ([0-9]+)\ of\ ([0-9]+)$ ]] && ((BASH_REMATCH[3] > 3)) || continue
    if [[ $line == Building* ]]; then steps="$line  "; else long=$line; fi
    if [ -t 1 ]; then printf '\r\033[K%s%s' "$steps" "$long"
    elif [[ $told != *"${BASH_REMATCH[1]}"* ]]; then echo "${BASH_REMATCH[1]}: ${BASH_REMATCH[3]} steps"; fi
    told+=${BASH_REMATCH[1]}
    [ "${BASH_REMATCH[2]}" = "${BASH_REMATCH[3]}" ] && long=
  done
  [ -t 1 ] && [ -n "$told" ] && printf '\r\033[K'
}

# What the steps that failed have said, without their command lines. A mistake in a header is told once, not by every
# file that includes it.
Errors() {
  awk '
    function EndStep() { if (!told[firstError]++ || firstError == "") printf "%s", said; said = firstError = "" }
    /^(\[[0-9]+\/[0-9]+\] |ninja: )/ { EndStep(); hasFailed = 0 }
    /^FAILED: / { hasFailed = 1; getline; next }
    /^ninja: (error|fatal)/ { print }
    !hasFailed || /^[^ ]+: [0-9]+ things?, / { next }
    firstError == "" && / error: / { firstError = $0 }
    { said = said $0 "\n" }
    END { EndStep() }'
}

{
  CALMO_PROGRESS=8 ninja -C "$build" -k 0 "$@" 2>&1 9>&- | tee "$log"
  exit "${PIPESTATUS[0]}"
} 8>&1 | Progress
result=${PIPESTATUS[0]}
((result == 0)) || Errors <"$log" >&2
exit "$result"
