#include "engine/sound/recordings.h"

#include <map>
#include <sstream>

#include "engine/assets/package.h"
#include "engine/run/posted.h"
#include "engine/sound/device.h"

namespace engine::inside {

namespace {

constexpr Seconds isMusic = 15s;

// Each line of the package's list names a sound, its length in seconds and its file.
std::map<std::string, Recording, std::less<>> ReadList() {
  std::map<std::string, Recording, std::less<>> all;
  std::istringstream list(ReadText("sounds/list.txt", IfMissing::Fine));
  std::string name, file;
  for (float length; list >> name >> length >> file;) all[name] = {name, file, Seconds(length), {}, {}};
  if (all.empty()) LogWarning("The package has no sounds");
  return all;
}

}  // namespace

const Recording* FindRecording(std::string_view name) {
  static const auto all = ReadList();
  auto found = all.find(name);
  if (found != all.end()) return &found->second;
  if (!all.empty()) LogError("There is no sound " + std::string(name));
  return nullptr;
}

std::shared_ptr<const Samples> SamplesOf(const Recording& recording) {
  if (auto known = recording.samples.lock()) return known;
  auto samples = std::make_shared<Samples>();
  recording.samples = samples;
  if (recording.length < isMusic) recording.kept = samples;
  InBackground([samples, file = ReadBytes("sounds/" + recording.file)] {
    samples->values = Decode(file);
    samples->isReady = true;
  });
  return samples;
}

}  // namespace engine::inside
