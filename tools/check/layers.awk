# Checks that files include only lower layers, that no level includes another one, and that screens, pets, puzzles and
# levels don't include the engine's internal headers.
BEGIN {
  order = "engine < foundation < data < services < game < ui < levels, puzzles, pets < play < stock"
  for (height = split(order, layers, " < "); height > 0; height--)
    for (i = split(layers[height], folders, ", "); i > 0; i--) heightOf[folders[i]] = height
}

function Complain(text) { print FILENAME ":" FNR ": " text }
function Top(path) { sub(/\/.*/, "", path); return path }
function Folder(path) { sub(/[^\/]*$/, "", path); return path }

# A file of a level may include the toolkit, its own folder and the parent folders. Pet screens may include each other.
function MaySee(file, header) {
  return header ~ /^levels\/toolkit\// || index(file, Folder(header)) == 1 || Top(file) Top(header) == "petspets"
}

# Of the screens, pets, puzzles and levels, only a few may include internal headers: they draw by themselves.
function MayLookInside(file) {
  return file !~ /^(ui|pets|puzzles|levels)\// || file ~ /^(puzzles\/fold|ui\/DebugPanel|ui\/SplashView)\// ||
    file ~ /\/(dot_read_config_controller|item_look|nut_board|piece_look)\./
}

FILENAME !~ /^src\/.*\// || FILENAME ~ /_test\./ { next }  # tests and main.cpp may look anywhere

FNR == 1 {
  file = substr(FILENAME, length("src/") + 1)
  if (!(Top(file) in heightOf)) Complain("src/" Top(file) " is an unknown layer. Add it in tools/check/layers.awk.")
}

/^#include ["<]/ {
  header = substr($2, 2, length($2) - 2)
  if ($2 ~ /^</ && !(Top(header) in heightOf)) next  # header of a library
  if (!(Top(header) in heightOf) || header ~ /\.\./)
    Complain("include " header " by its path relative to src, as in \"game/level.h\".")
  else if (!(Top(file) in heightOf)) next
  else if (heightOf[Top(header)] > heightOf[Top(file)])
    Complain(header " is of a higher layer (" order "). Move the code that you need down, or pass it as a parameter.")
  else if (heightOf[Top(header)] == heightOf["levels"] && heightOf[Top(file)] == heightOf["levels"] && !MaySee(file, header))
    Complain(header " belongs to another level. Move shared code to the family's folder, or to levels/toolkit.")
  else if (header ~ /^engine\/.*\// && header !~ /^engine\/store\// && !MayLookInside(file))
    Complain(header " is internal to the engine. Use src/engine/*.h and src/engine/store.")
}
