# Includes point down the layers, no level knows another, and the engine keeps its inner side to itself.
BEGIN {
  order = "engine < foundation < data < services < game < ui < levels, puzzles, pets < play < stock"
  for (height = split(order, layers, " < "); height > 0; height--)
    for (i = split(layers[height], folders, ", "); i > 0; i--) heightOf[folders[i]] = height
}

function Complain(text) { print FILENAME ":" FNR ": " text }
function Top(path) { sub(/\/.*/, "", path); return path }
function Folder(path) { sub(/[^\/]*$/, "", path); return path }

# Among levels a file sees the toolkit, its own folder and those above it. The pets' screens may know each other.
function MaySee(file, header) {
  return header ~ /^levels\/toolkit\// || index(file, Folder(header)) == 1 || Top(file) Top(header) == "petspets"
}

# Screens, pets, puzzles and levels don't see how the engine works, but for those that draw or measure by themselves.
function MayLookInside(file) {
  return file !~ /^(ui|pets|puzzles|levels)\// || file ~ /^(puzzles\/fold|ui\/DebugPanel|ui\/SplashView)\// ||
    file ~ /\/(dot_read_config_controller|item_look|nut_board|piece_look)\./
}

FILENAME !~ /^src\/.*\// || FILENAME ~ /_test\./ { next }  # tests and main.cpp may look anywhere

FNR == 1 {
  file = substr(FILENAME, length("src/") + 1)
  if (!(Top(file) in heightOf)) Complain("src/" Top(file) " is no layer. Give it its place in tools/check/layers.awk.")
}

/^#include ["<]/ {
  header = substr($2, 2, length($2) - 2)
  if ($2 ~ /^</ && !(Top(header) in heightOf)) next  # a library's
  if (!(Top(header) in heightOf) || header ~ /\.\./)
    Complain("name " header " by its whole path below src, as in \"game/level.h\".")
  else if (!(Top(file) in heightOf)) next
  else if (heightOf[Top(header)] > heightOf[Top(file)])
    Complain(header " is of a higher layer (" order "). Move what you need down, or have it handed in.")
  else if (heightOf[Top(header)] == heightOf["levels"] && heightOf[Top(file)] == heightOf["levels"] && !MaySee(file, header))
    Complain(header " is another level's. What levels share lies at the top of their family, or in levels/toolkit.")
  else if (header ~ /^engine\/.*\// && header !~ /^engine\/store\// && !MayLookInside(file))
    Complain(header " is the engine's own. Look for what you need in src/engine/*.h and src/engine/store.")
}
