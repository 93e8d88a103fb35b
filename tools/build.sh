#!/bin/bash
# build.sh TARGET...: builds these targets in build/, or in the folder $CALMO_BUILD.
here=$(cd "$(dirname "$0")/.." && pwd)
build=${CALMO_BUILD:-$here/build}
log=$build/build.log
mkdir -p "$build" || exit 1

exec 9>"$build/.lock"
if ! flock -n 9; then  # two builds at once would write the same files
  echo "Waiting for another build in this folder."
  flock 9
fi

if ! [ -f "$build/build.ninja" ]; then
  echo "Preparing the build"
  cmake -S "$here" -B "$build" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${CALMO_OPTIONS[@]}" >"$log" 2>&1 9>&- ||
    { cat "$log" >&2; exit 1; }
fi

# Shows the progress in one line, and nothing if everything is up to date. Long steps report their own progress: they
# write lines like "Drawing pictures: 3 of 700" to the file descriptor $CALMO_PROGRESS.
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

# Prints the output of failed steps, without their command lines. An error in a header is printed once, not for every
# file that includes it.
Errors() {
  awk '
    function EndStep() { if (!told[firstError]++ || firstError == "") printf "%s", said; said = firstError = "" }
    /^(\[[0-9]+\/[0-9]+\] |ninja: )/ { EndStep(); hasFailed = 0 }
    /^FAILED: / { hasFailed = 1; getline; next }
    /^ninja: (error|fatal)/ { print }
    !hasFailed || /^[^ ]+: [0-9]+ nodes?, / { next }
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
