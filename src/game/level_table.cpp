#include "game/level_table.h"

#include "data/global.h"
#include "engine/assets/scene.h"
#include "engine/room.h"
#include "engine/run/clock.h"
#include "engine/store/formats.h"
#include "engine/time.h"
#include "foundation/res_manager.h"
#include "game/camera_helper.h"
#include "game/view.h"

namespace {

constexpr Vec usualPosition{0, 0, -10};

const Json* RowOf(std::string_view part, std::string_view name) {
  const Json* rows = GameData::LevelRows().Find(part);
  return rows ? rows->Find(name) : nullptr;
}

// Looks up a key for this screen size: in the row itself, then in the row named by its "like".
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

std::string SceneOf(const Json* row, std::string_view name) {
  const Json* like = row ? row->Find("like") : nullptr;
  return Read(row, "scene", std::string(like && like->Text() ? *like->Text() : name));
}

std::optional<Color> TitleColorOf(const Json* row) {
  return Find(row, "titleColor") ? std::optional(Read(row, "titleColor", Color())) : std::nullopt;
}

// ---- Camera and light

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
  CameraHelper::StopCamera();
  Vec position = Read(row, "position", usualPosition);
  if (position.z == 0) position.z = usualPosition.z;  // most rows give only x and y
  camera.SetPosition(position);
  camera.SetLocalAngles(Read(row, "angles", Vec()));
  camera->SetSize(Read(row, "size", 9.f));
  camera->SetFieldOfView(Read(row, "fieldOfView", 0.f));
  camera->SetBackground(Read(row, "background", Color("#80858C")));
  camera->LeaveOut("Water", false);  // shows this layer again: levels with liquids exclude it from the main camera
  ViewController::SetUICameraSize(Read(row, "uiSize", ViewController::usualUICameraSize));
  CameraNamed("UIRecordCamera")->SetBackground(camera->Background());
  SetLight(row ? Find(row, "light") : nullptr);
}

Node Create(const Json* row, std::string_view name, const Json* settings) {
  SetCamera(row);
  engine::inside::Object& all = engine::inside::Object::Must(Scene());
  engine::inside::Object* scene = engine::inside::CreateScene(SceneOf(row, name), all, settings);
  if (!scene) return {};
  if (settings)
    for (const Json::Member* word : settings->Unread())
      LogError(word->value.Where() + ": unknown setting \"" + word->name + "\" of " + std::string(name));
  return scene->Handle();
}

Node CreateNumbered(const Json* row, std::string_view name, int number) {
  static Json settings;  // static, since the scene keeps a pointer to it
  const Json* said = row ? row->Find("with") : nullptr;
  settings = said ? *said : Json::Object();
  settings["currentLevel"] = number;
  return Create(row, name, &settings);
}

}  // namespace

Node LevelTable::Create(std::string_view level) {
  const Json* row = RowOf("levels", level);
  return ::Create(row, level, row ? row->Find("with") : nullptr);
}

Node LevelTable::Create(std::string_view level, int currentLevel) {
  return CreateNumbered(RowOf("levels", level), level, currentLevel);
}

std::optional<int> LevelTable::NumberIn(std::string_view levelId) {
  auto number = ParseWhole(levelId.substr(std::min(levelId.size(), size_t(6))));
  return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

Node LevelTable::Create(GameCategoryEnum category, std::string_view levelId) {
  const Json* row = RowOf("categories", NameOf(category));
  if (!Read(row, "isNumbered", false)) return ::Create(row, NameOf(category), nullptr);
  auto number = NumberIn(levelId);
  if (!number) return LogError("There is no number in the level id " + std::string(levelId)), Node();
  return CreateNumbered(row, NameOf(category), *number);
}

std::string LevelTable::SceneOf(std::string_view level) { return ::SceneOf(RowOf("levels", level), level); }

std::string LevelTable::LevelOfScene(std::string_view name) {
  if (RowOf("levels", name)) return std::string(name);
  const Json* levels = GameData::LevelRows().Find("levels");
  for (const Json::Member& level : levels ? levels->AllMembers() : std::span<const Json::Member>())
    if (::SceneOf(&level.value, level.name) == name) return level.name;
  return "";
}

LevelTable::Mode LevelTable::CategorySettings(GameCategoryEnum category) {
  Mode mode;
  if (const Json* row = RowOf("categories", NameOf(category))) FromJson(*row, mode);
  return mode;
}

bool LevelTable::HasHint(std::string_view level) { return Read(RowOf("levels", level), "hasHint", false); }

std::optional<Color> LevelTable::TitleColor(std::string_view level) { return TitleColorOf(RowOf("levels", level)); }

std::optional<Color> LevelTable::TitleColor(GameCategoryEnum category) {
  return TitleColorOf(RowOf("categories", NameOf(category)));
}

void LevelTable::ResetCamera() {
  SetCamera(nullptr);
  SetClockRunning(true);
  SetPhysicsStep(0.02s);
  engine::inside::BeginStepsAnew();
}
