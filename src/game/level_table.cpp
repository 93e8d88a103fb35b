#include "game/level_table.h"

#include "data/global.h"
#include "engine/assets/package.h"
#include "engine/assets/scene.h"
#include "engine/room.h"
#include "engine/run/frame.h"
#include "engine/store/formats.h"
#include "engine/time.h"

namespace {

constexpr Vec usualPosition{0, 0, -10};

const Json& Table() {
  static const Json table = [] {
    std::string message;
    auto read =
        Json::Parse(engine::inside::ReadText("LevelTable.json"), "LevelTable.json", message, Json::Comments::Allowed);
    if (!read) LogError(message);
    return read.value_or(Json::Object());
  }();
  return table;
}

const Json* RowOf(std::string_view part, std::string_view name) {
  const Json* rows = Table().Find(part);
  return rows ? rows->Find(name) : nullptr;
}

// What a row says for this screen: its own words go before those of the row that it is like.
const Json* Find(const Json* row, std::string_view word) {
  while (row) {
    const Json* here = row->Find(Global::IS_IPHONEX ? "tall" : Global::IS_IPAD ? "tablet" : "");
    if (const Json* said = here ? here->Find(word) : nullptr) return said;
    if (const Json* said = row->Find(word)) return said;
    const Json* like = row->Find("like");
    row = like && like->Text() ? RowOf("levels", *like->Text()) : nullptr;
  }
  return nullptr;
}

template <class T> T Read(const Json* row, std::string_view word, T otherwise) {
  if (const Json* said = row ? Find(row, word) : nullptr) FromJson(*said, otherwise);
  return otherwise;
}

std::string SceneOf(const Json& row, std::string_view name) {
  const Json* like = row.Find("like");
  return Read(&row, "scene", std::string(like && like->Text() ? *like->Text() : name));
}

// ---- What the level is seen with

void SetLight(const Json* row) {
  static const Ref<Light> light = Scene().Create("Directional Light").Add<Light>();
  light.SetPosition({0, 3, 0});
  light.SetAngles(Read(row, "angles", Vec(50, -30, 0)));
  light->color = Read(row, "color", Color("#FFF4D6"));
  light->intensity = Read(row, "intensity", 1.f);
  light->shadow = Read(row, "shadow", 1.f);
  light.Show(!Read(row, "hidden", false));
}

void SetCamera(const Json* row) {
  Ref<Camera> camera = MainCamera();
  camera.StopMoving();
  Vec position = Read(row, "position", usualPosition);
  if (position.z == 0) position.z = usualPosition.z;  // most rows name two axes only
  camera.SetPosition(position);
  camera.SetLocalAngles(Read(row, "angles", Vec()));
  camera->SetSize(Read(row, "size", 9.f));
  camera->SetFieldOfView(Read(row, "fieldOfView", 0.f));
  camera->SetBackground(Read(row, "background", Color("#80858C")));
  CameraNamed("UIRecordCamera")->SetBackground(camera->Background());
  SetLight(row ? Find(row, "light") : nullptr);
}

Node Create(const Json* row, std::string_view name, const Json* settings) {
  if (!row) return LogError("The level table has no row for " + std::string(name)), Node();
  SetCamera(row);
  engine::inside::Object& all = engine::inside::Object::Must(Scene());
  engine::inside::Object* scene = engine::inside::CreateScene(SceneOf(*row, name), all, settings);
  if (!scene) return {};
  if (settings)
    for (const Json::Member* word : settings->Unread())
      LogError(word->value.Where() + ": nobody reads " + word->name + " of " + std::string(name));
  return scene->Handle();
}

}  // namespace

Node LevelTable::Create(CalmoGameEnum kind) {
  const Json* row = RowOf("levels", NameOf(kind));
  return ::Create(row, NameOf(kind), row ? row->Find("with") : nullptr);
}

// Some categories have a file for each level. Its number stands in the level's id, after six letters: "Level_12".
Node LevelTable::Create(GameCategoryEnum category, std::string_view levelId) {
  const Json* row = RowOf("categories", NameOf(category));
  if (!Read(row, "isNumbered", false)) return ::Create(row, NameOf(category), nullptr);
  static Json settings;  // the scene keeps to it as long as it is there
  settings = Json::Object();
  auto number = ParseNumber(levelId.substr(std::min(levelId.size(), size_t(6))));
  if (!number) return LogError("There is no number in the level id " + std::string(levelId)), Node();
  settings["currentLevel"] = int(*number);
  return ::Create(row, NameOf(category), &settings);
}

std::string LevelTable::SceneOf(CalmoGameEnum kind) {
  const Json* row = RowOf("levels", NameOf(kind));
  return row ? ::SceneOf(*row, NameOf(kind)) : "";
}

CalmoGameEnum LevelTable::KindOf(std::string_view name) {
  if (RowOf("levels", name)) return ValueNamed<CalmoGameEnum>(name).value_or(CalmoGameEnum::None);
  const Json* levels = Table().Find("levels");
  for (const Json::Member& level : levels ? levels->AllMembers() : std::span<const Json::Member>())
    if (::SceneOf(level.value, level.name) == name)
      return ValueNamed<CalmoGameEnum>(level.name).value_or(CalmoGameEnum::None);
  return CalmoGameEnum::None;
}

bool LevelTable::HasHint(CalmoGameEnum kind) { return Read(RowOf("levels", NameOf(kind)), "hasHint", false); }

void LevelTable::ResetCamera() {
  SetCamera(nullptr);
  CameraNamed("UICamera")->SetSize(5);
  SetTimeScale(1);
  SetPhysicsStep(0.02s);
}
