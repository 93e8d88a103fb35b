/*
 * Finds and reads whole files in the one folder whose path OpenPackage stores. That call has to
 * come first, since the paths of files and fonts are built from it. ReadBytes and ReadText share
 * one template, which opens a file only if IsInPackage accepts its path, so a path that isn't
 * plain counts as missing.
 */
#include "engine/assets/package.h"

#include <filesystem>
#include <fstream>

#include "engine/draw/words.h"
#include "engine/store/files.h"
#include "engine/values.h"

namespace engine::inside {

namespace {

std::string folder;

template <class Bytes> Bytes Read(std::string_view file, IfMissing ifMissing) {
  std::ifstream in;
  // Has to come before open to be sure to take effect.
  in.rdbuf()->pubsetbuf(nullptr, 0);  // no buffer, as the file is read in one go
  if (IsInPackage(file)) in.open(folder + "/" + std::string(file), std::ios::binary | std::ios::ate);
  if (!in.is_open()) {
    if (ifMissing == IfMissing::Error) LogError("Missing file: " + std::string(file));
    return {};
  }
  // The file was opened at its end, so tellg gives its size.
  Bytes bytes(size_t(in.tellg()), 0);
  in.seekg(0);
  in.read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size()));
  return bytes;
}

}  // namespace

void OpenPackage(std::string at) {
  folder = std::move(at);
  WriteChinese(false);
}

void WriteChinese(bool isChinese) {
  const draw::FontFile letters{folder + "/Quicksand-Bold.ttf"}, greekAndCyrillic{folder + "/DejaVuSans-Bold.ttf"},
      chinese{folder + "/NotoSansSC-Bold.otf"}, others{folder + "/NotoSansCJK-Bold.otf"};
  if (isChinese) draw::SetFonts({letters, greekAndCyrillic, chinese, others});
  else draw::SetFonts({letters, greekAndCyrillic, others, chinese});
}

const std::string& PackageFolder() { return folder; }

std::string_view NameIn(std::string_view path) {
  // Without a slash, rfind returns npos, and npos + 1 wraps to 0, so nothing is removed.
  path.remove_prefix(path.rfind('/') + 1);
  // Cuts at the last dot only: "a.b.json" becomes "a.b".
  return path.substr(0, path.rfind('.'));
}

std::vector<std::uint8_t> ReadBytes(std::string_view file, IfMissing ifMissing) {
  return Read<std::vector<std::uint8_t>>(file, ifMissing);
}
std::string ReadText(std::string_view file, IfMissing ifMissing) { return Read<std::string>(file, ifMissing); }

// Also returns false for paths that lead out of the package: file names are made from ids, some of them from servers.
bool IsInPackage(std::string_view file) {
  std::error_code error;
  return IsPlainPath(file) && std::filesystem::is_regular_file(folder + "/" + std::string(file), error);
}

}  // namespace engine::inside
