/*
 * Searches drawings for signs of a face and writes the findings to Faces.txt. WriteFaces first
 * collects the pictures and the latest change among them and the tool, and stops if the list is
 * newer. Otherwise LineOf asks HasFace about the pieces of each picture and builds its line, which
 * stays empty if there is no face.
 */
#include "faces.h"

#include <cache/cache.h>

#include <algorithm>
#include <array>
#include <set>
#include <stdexcept>
#include <string_view>
#include <thread>

#include "parallel.h"

namespace content {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view eyeColour = "#2e1d1a";

bool IsOfAFace(std::string_view name) {
  // "Cat/eyes" becomes "eyes". Without a slash, rfind gives npos, which plus 1 is 0, so the name
  // stays whole.
  name.remove_prefix(name.rfind('/') + 1);  // those of a prop begin with its name
  constexpr std::array words = {"eyes",  "Eyes",   "eyeShut", "eyeGlad", "face",   "Face",  "Asleep",
                                "Awake", "Waking", "Glad",    "Laugh",   "dozing", "Dozing"};
  // "eye" must be the whole name, so "eyelid" doesn't count, while the other words may stand
  // anywhere, as in "catEyes".
  return name == "eye" || std::ranges::any_of(words, [=](auto word) { return name.find(word) != name.npos; });
}

// The groups that a shape stands in come after the definitions, and say nothing of the shape itself.
bool UsesAFace(std::string_view svg) {
  constexpr std::string_view begin = "id=\"";
  svg = svg.substr(0, svg.find("</defs>"));
  for (size_t at = svg.find(begin); at != svg.npos; at = svg.find(begin, at)) {
    // Now at the first letter of the name, and past this match, so the next search can't find it
    // again.
    at += begin.size();
    if (IsOfAFace(svg.substr(at, svg.find('"', at) - at))) return true;
  }
  return false;
}

std::string LineOf(const std::string& name, const Picture& picture) {
  std::set<std::string> faces;
  for (const Piece& piece : picture.pieces) {
    if (!HasFace(piece)) continue;
    const bool isFront = piece.name.empty() && piece.parent >= 0;
    // Several nameless shapes of one parent give the same word, which the set keeps once.
    faces.insert(isFront ? picture.pieces[piece.parent].name + "/" : piece.name);
  }
  if (faces.empty()) return "";
  std::string line = name;
  for (const std::string& face : faces) line += "\t" + face;
  return line + "\n";
}

}  // namespace

bool HasFace(const Piece& piece) {
  // A piece without a drawing of its own has no face, whatever its name says.
  if (piece.svg.empty()) return false;
  return piece.svg.find(eyeColour) != piece.svg.npos || IsOfAFace(piece.name) || UsesAFace(piece.svg);
}

void WriteFaces(const fs::path& package, const std::vector<fs::path>& folders, const fs::path& tool) {
  Props pictures;
  fs::file_time_type latest = fs::last_write_time(tool);
  for (const fs::path& folder : folders) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
      if (entry.path().extension() != ".svg" || entry.path().parent_path().extension() == ".drawings") continue;
      pictures[entry.path().stem()] = entry.path();
      latest = std::max(latest, entry.last_write_time());
    }
  }
  const fs::path file = package / "Faces.txt";
  // At equal times the list is written again, since a picture may have changed just after it.
  if (fs::exists(file) && fs::last_write_time(file) > latest) return;

  const std::vector<std::pair<std::string, fs::path>> all(pictures.begin(), pictures.end());
  std::vector<std::string> lines(all.size());
  ForEach(int(all.size()), int(std::thread::hardware_concurrency()), [&](int i) {
    try {
      // Each call writes only its own element, so no lock is needed and the order of lines doesn't
      // depend on which call ends first. A picture that can't be read leaves its line empty.
      lines[i] = LineOf(all[i].first, ReadPicture(all[i].second, pictures));
    } catch (const std::runtime_error&) {  // the build tells what is wrong with it
    }
  });
  std::string text;
  for (const std::string& line : lines) text += line;
  cache::Write(file, text);
}

}  // namespace content
