#!/bin/bash
# manual_level.sh FOLDER: creates the tutorial level of LEVELS.md there, from its first five code blocks.
cd "$(dirname "$0")/.." && rm -rf "$1" && tools/new_level.sh "$1" >/dev/null || exit 1
name=$(basename "$1")

Block() {
  awk -v number="$1" '/^```/ { count += isInside = !isInside; next } isInside && count == number' LEVELS.md |
    sed "s/Seedling/$name/g"
}
export flower=$(Block 1) can=$(Block 2)
sed -i -e '/id="Sprout"/,/^    <\/g>/ { /^    <\/g>/e echo "$flower"' -e '}' -e '/id="Stars"/e echo "$can"' "$1/$name.svg"
Block 3 >"$1/$name.json"
Block 4 >"$(echo "$1"/*.cpp)"
Block 5 >"$1/$name.play"
