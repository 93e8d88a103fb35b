#include "game/game_record_manager.h"

#include "engine/run/posted.h"
#include "engine/store/files.h"
#include "game/camera_helper.h"

namespace {

constexpr int startPictureSize = 512;  // pixels

draw::Picture textureBefore;

std::string FileOf(std::string_view folder, std::string_view name, const char* kind) {
  return std::string(folder) + "/" + std::string(name) + kind;
}

// Encodes and writes the picture in the background: that takes longer than a frame.
using Pack = std::vector<std::uint8_t> (*)(const draw::Picture&);
void Keep(const std::string& file, const draw::Picture& picture, Pack pack) {
  if (DataFolder().PathOf(file).empty()) return;
  InBackground([=] {
    const std::vector<std::uint8_t> bytes = pack(picture);
    if (!DataFolder().Write(file, std::string(bytes.begin(), bytes.end())))
      Post([file] { LogError("Can't save the picture " + file); });
  });
}

draw::Picture Read(const std::string& file) {
  std::string bytes = DataFolder().Read(file).value_or("");
  return draw::FromPng({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
}

}  // namespace

namespace GameRecordManager {

bool CheckTxtIsExists(std::string_view name) { return DataFolder().Exists(FileOf("Records", name, ".png")); }

Answer<draw::Picture> GetRecordBefore(std::string name) {
  PendingAnswer<draw::Picture> later;
  Answer<draw::Picture> answer = later.Ask();
  if (!CheckTxtIsExists(name)) {
    later.Give({});
    return answer;
  }
  auto picture = std::make_shared<draw::Picture>();
  InBackground([=] { *picture = Read(FileOf("Records", name, ".png")); },
               [=]() mutable { later.Give(std::move(*picture)); });
  return answer;
}

const draw::Picture& RecordBefore(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                  bool isUIRecordCamera, bool isOrthographic) {
  CameraHelper::ResetRecordCamera(position, angles, fieldOfViewOrSize, isUIRecordCamera, isOrthographic);
  Ref<Camera> camera = isUIRecordCamera ? CameraHelper::UIRecordCamera() : CameraHelper::RecordCamera();
  textureBefore = TakeTransparentScreenshot(camera, startPictureSize);
  PersistentRecordBefore(name, textureBefore);
  return textureBefore;
}

const draw::Picture& RecordLevel(std::string_view name, Vec position, Vec angles, float fieldOfViewOrSize,
                                 bool isOrthographic) {
  CameraHelper::ResetRecordCamera(position, angles, fieldOfViewOrSize, false, isOrthographic);
  textureBefore = TakeTransparentScreenshot(CameraHelper::RecordCamera(), int(Screen().width));
  PersistentRecordLevel(name, textureBefore);
  return textureBefore;
}

const draw::Picture& TextureBefore() { return textureBefore; }
void Release() { textureBefore = {}; }

draw::Picture TakeTransparentScreenshot(Ref<Camera> camera, int pixels) {
  draw::Texture target = draw::MakeTexture(2 * pixels, 2 * pixels);  // drawn larger, then shrunk, for smooth edges
  camera->Draw(Rect::Around(Screen().Centre(), {pixels, pixels}), target, MainCamera()->Background());
  draw::Picture picture = draw::Shrunk(draw::Read(target), pixels, pixels);
  draw::Free(target);
  return picture;
}

void PersistentRecordBefore(std::string_view name, const draw::Picture& picture, std::string_view folder) {
  Keep(FileOf(folder, name, ".png"), picture, draw::ToPng);
}
void PersistentRecordLevel(std::string_view name, const draw::Picture& picture, std::string_view folder) {
  Keep(FileOf(folder, name, ".jpg"), picture, [](const draw::Picture& taken) { return draw::ToJpg(taken); });
}

}  // namespace GameRecordManager
