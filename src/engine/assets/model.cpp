/*
 * Packs a model into a single compressed file, and checks such a file while unpacking it. Pack
 * lines up three meshes, the hull and three more values as raw bytes, compresses them together,
 * and puts the mark in front uncompressed, so that other files are refused before any
 * decompression. UnpackModel reads in exactly the order in which Pack writes, so the two must
 * change together.
 */
#include "engine/assets/model.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>

#include "engine/store/binary.h"

namespace engine {
namespace {

// The first bytes of a packed model. Change them whenever the format changes, so that old files are refused.
constexpr std::uint32_t modelMark = 0x326c644d;
constexpr unsigned long long largest = 4 << 20;

static_assert(sizeof(MeshVertex) == 20, "records are stored byte by byte, so they must not contain padding");

void Put(std::string& bytes, const auto& record) {
  bytes.append(reinterpret_cast<const char*>(&record), sizeof record);
}

template <class T> void PutList(std::string& bytes, const std::vector<T>& list) {
  Put(bytes, std::int32_t(list.size()));
  for (const T& item : list) Put(bytes, item);
}

void Get(BinaryReader& reader, auto& record) {
  std::string_view bytes = reader.ReadBytes(sizeof record);
  if (!bytes.empty()) std::memcpy(&record, bytes.data(), sizeof record);
}

template <class T> void GetList(BinaryReader& reader, std::vector<T>& list) {
  list.resize(reader.ReadCount(sizeof(T)));
  for (T& item : list) Get(reader, item);
}

// Indices come in threes, one for each corner of a triangle, and must point to existing vertices.
// A mesh without indices passes.
bool IsSound(const Mesh& mesh) {
  return mesh.indices.size() % 3 == 0 &&
         std::ranges::all_of(mesh.indices, [&](std::uint16_t index) { return index < mesh.vertices.size(); });
}

// Decompresses what follows modelMark in a model file. Returns an empty string if the data is broken.
std::string Unzip(std::string_view packed) {
  // If the size is unknown or the header is broken, zstd returns a value near the top of the
  // 64-bit range. This is above the limit of 4 MiB too, so nothing large is allocated.
  const unsigned long long size = ZSTD_getFrameContentSize(packed.data(), packed.size());
  std::string bytes(size <= largest ? size : 0, 0);
  if (ZSTD_decompress(bytes.data(), bytes.size(), packed.data(), packed.size()) != bytes.size()) bytes.clear();
  return bytes;
}

}  // namespace

std::string Pack(const Model& model) {
  std::string bytes;
  for (const Mesh* mesh : {&model.fine, &model.plain, &model.rough}) {
    PutList(bytes, mesh->vertices);
    PutList(bytes, mesh->indices);
  }
  PutList(bytes, model.hull);
  Put(bytes, model.low);
  Put(bytes, model.high);
  Put(bytes, model.bulk);

  std::string packed;
  Put(packed, modelMark);
  packed.resize(sizeof modelMark + ZSTD_compressBound(bytes.size()));
  constexpr int effort = 19;
  // The buffer has room for the worst case, and is cut here to the size that zstd really used.
  packed.resize(sizeof modelMark + ZSTD_compress(&packed[sizeof modelMark], packed.size() - sizeof modelMark,
                                                 bytes.data(), bytes.size(), effort));
  return packed;
}

std::optional<Model> UnpackModel(std::string_view bytes) {
  if (BinaryReader(bytes).Read<std::uint32_t>() != modelMark) return {};
  const std::string unzipped = Unzip(bytes.substr(sizeof modelMark));
  BinaryReader reader(unzipped);
  Model model;
  for (Mesh* mesh : {&model.fine, &model.plain, &model.rough}) {
    GetList(reader, mesh->vertices);
    GetList(reader, mesh->indices);
    if (!IsSound(*mesh)) return {};
  }
  GetList(reader, model.hull);
  Get(reader, model.low);
  Get(reader, model.high);
  Get(reader, model.bulk);
  // Single reads don't report errors, so this last check covers them together. It also refuses
  // data that goes on after the last value.
  if (!reader.IsRight() || reader.Left() > 0) return {};
  return model;
}

}  // namespace engine
