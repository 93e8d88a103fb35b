#!/bin/bash
# build.sh TARGET...: brings them up to date, in build/ or in the folder that CALMO_BUILD names.
here=$(cd "$(dirname "$0")/.." && pwd)
build=${CALMO_BUILD:-$here/build}
log=$build/build.log
mkdir -p "$build" || exit 1

exec 9>"$build/.lock"
flock 9  # two at once would write the same files

if ! [ -f "$build/build.ninja" ]; then
  cmake -S "$here" -B "$build" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${CALMO_OPTIONS[@]}" >"$log" 2>&1 9>&- ||
    { cat "$log" >&2; exit 1; }
fi

# One line for as long as it takes, and none when there is nothing to do.
Progress() {
  local shown=
  while IFS='[/] ' read -r _ done all _; do
    [[ $all =~ ^[0-9]+$ ]] && ((all > 3)) || continue
    if [ -t 1 ]; then printf '\rBuilding Calmo: %s of %s ' "$done" "$all"
    elif [ -z "$shown" ]; then echo "Building Calmo: $all steps"; fi
    shown=yes
  done
  [ -t 1 ] && [ -n "$shown" ] && printf '\r\033[K'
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

ninja -C "$build" -k 0 "$@" 2>&1 9>&- | tee "$log" | Progress
result=${PIPESTATUS[0]}
((result == 0)) || Errors <"$log" >&2
exit "$result"
