#include "engine/assets/model.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>

#include "engine/assets/package.h"
#include "engine/store/binary.h"

namespace engine {
namespace {

// The first bytes of a packed model. A new form gets a new number, and older files are refused.
constexpr std::uint32_t modelMark = 0x316c644d;

static_assert(sizeof(MeshVertex) == 20, "records are packed as they lie in memory, so they must have no gaps");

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

bool IsSound(const Mesh& mesh) {
  return mesh.indices.size() % 3 == 0 &&
         std::ranges::all_of(mesh.indices, [&](std::uint16_t index) { return index < mesh.vertices.size(); });
}

}  // namespace

std::string Pack(const Model& model) {
  std::string bytes;
  Put(bytes, modelMark);
  for (const Mesh* mesh : {&model.fine, &model.plain, &model.rough}) {
    PutList(bytes, mesh->vertices);
    PutList(bytes, mesh->indices);
  }
  PutList(bytes, model.hull);
  Put(bytes, model.low);
  Put(bytes, model.high);
  Put(bytes, model.bulk);
  return bytes;
}

std::optional<Model> UnpackModel(std::string_view bytes) {
  BinaryReader reader(bytes);
  if (reader.Read<std::uint32_t>() != modelMark) return {};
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
  if (!reader.IsRight() || reader.Left() > 0) return {};
  return model;
}

namespace inside {

const Model* ModelOf(std::string_view name) {
  static std::map<std::string, Model, std::less<>> models;
  if (auto known = models.find(name); known != models.end()) return &known->second;

  const std::string file = "toys/" + std::string(name) + ".model";
  std::optional<Model> model = UnpackModel(ReadText(file, IfMissing::Fine));
  if (model) return &(models[std::string(name)] = std::move(*model));
  LogError(IsInPackage(file) ? file + " is broken" : "There is no toy \"" + std::string(name) + "\"");
  return nullptr;
}

std::vector<std::string> NamesOfModels() {
  std::vector<std::string> names;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(PackageFolder() + "/toys", error))
    if (entry.path().extension() == ".model") names.push_back(entry.path().stem());
  std::ranges::sort(names);
  return names;
}

}  // namespace inside

}  // namespace engine
