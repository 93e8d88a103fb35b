#!/bin/bash
# Tests that tools/check.sh reports violations, and nothing else.
here=$(cd "$(dirname "$0")/.." && pwd)
tree=$(mktemp -d) && cd "$tree" || exit 1
trap 'rm -rf "$tree"' EXIT
mkdir -p tests tools && cp -r "$here"/tools/check* tools && cp "$here/.clang-format" .

Put() { mkdir -p "$(dirname "src/$1")" && printf '%b\n' "$2" >"src/$1"; }

# Case FILE TEXT [COMPLAINT]: adds a file to a correct tree, and expects this complaint, or none.
Case() {
  rm -rf src
  Put levels/toolkit/drawer.h 'struct Drawer {};'
  Put "$1" "$2"
  said=$(tools/check.sh 2>&1)
  failed=$?
  if [ -n "$3" ]; then ((failed)) && [[ $said == *"$3"* ]]; else ((!failed)); fi && return
  echo "$1 with '$2': expected '$3', but found '$said'"
  result=1
}

Case game/a.h 'int  a;' 'clang-format-19 -i src/game/a.h'

Case data/a.cpp '#include "game/level.h"' 'higher layer'
Case data/a_test.cpp '#include "game/level.h"'
Case data/a.cpp '#include "../game/level.h"' 'path relative to src'
Case extras/a.h '// new' 'unknown layer'
Case levels/toolkit/a.h '#include "levels/care/faces.h"' 'belongs to another level'
Case levels/care/a.h '#include "levels/care/Bath/tub.h"' 'belongs to another level'
Case levels/care/Bath/a.h '#include "levels/care/Zipper/zip.h"' 'belongs to another level'
Case puzzles/small/a.h '#include "levels/care/faces.h"' 'belongs to another level'
Case levels/care/Bath/a.h '#include "levels/care/faces.h"\n#include "levels/toolkit/drawer.h"'
Case play/a.cpp '#include "stock/old.h"' 'higher layer'
Case stock/a.cpp '#include "levels/care/Bath/tub.h"'

Case ui/a.h '#include "engine/touch/colliders.h"' 'internal to the engine'
Case ui/a.h '#include "engine/collider.h"\n#include "engine/store/json.h"'
Case game/a.h '#include "engine/touch/colliders.h"'

Case levels/care/bath.cpp 'struct Tub : Base {};' 'visible to other files'
Case pets/egg.cpp 'namespace {\nint a;\n}  // namespace\nvoid Hatch() {}' 'visible to other files'
Case ui/toast.cpp 'namespace Toast {\nclass Form {};\n}  // namespace Toast' 'visible to other files'
Case ui/toast.cpp 'namespace {\nstruct Drawer {};\n}  // namespace\nCOMPONENT(Drawer);\nvoid Toast::Open() {}'
Case ui/list.h 'class Drawer : public View {};' 'also a class of'
Case game/list.cpp 'template <class T> struct Drawer {};' 'also a class of'
Case ui/list.h 'struct Drawer;\nnamespace list {\nstruct Drawer {};\n}  // namespace list'

Case game/a.h 'int m_Count;' 'm_Count'
Case game/a.h 'int _count;' '_count'
Case game/a.h 'auto count_ = circle.m_radius + Find("_bgm");  // m_Count'

Case ui/A.json '{\n  "Lid": {},\n  "Lid": {}\n}' 'A.json:3: "Lid" is a duplicate key'
Case ui/A.json '{\n  "Lid": {},\n  "Lid, Box": {\n    "Lid": 1 }\n}'

exit "${result:-0}"
