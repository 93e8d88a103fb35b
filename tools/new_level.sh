#!/bin/sh
# new_level.sh FOLDER: creates a level as a copy of the empty level, with the name of the folder. See LEVELS.md.
empty=$(dirname "$0")/../src/levels/Empty
name=$(basename "${1:-.}")
case $name in
  [!A-Za-z]* | *[!A-Za-z0-9_]*)
    echo "\"$name\" can't be a level's name. Use letters and digits, as in: $0 src/levels/care/Seedling" >&2; exit 1 ;;
esac
taken=$(find "$empty/../.." -name "$name.svg")
[ -z "$taken" ] || { echo "$name already exists: $(realpath "$taken")" >&2; exit 1; }
rules=$(echo "$name" | sed -E 's/([a-z0-9])([A-Z])/\1_\2/g' | tr '[:upper:]' '[:lower:]').cpp

mkdir -p "$(dirname "$1")" && mkdir "$1" || exit 1
for ending in svg json play; do sed "s/Empty/$name/g" "$empty/Empty.$ending" >"$1/$name.$ending"; done
sed "s/Empty/$name/g" "$empty/empty.cpp" >"$1/$rules"
ls -d "$1"/*
