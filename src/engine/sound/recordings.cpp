#include "engine/sound/recordings.h"

#include <cmath>
#include <map>
#include <sstream>

#include "engine/assets/package.h"
#include "engine/run/posted.h"
#include "engine/sound/device.h"
#include "engine/store/latest.h"

namespace engine::inside {

namespace {

constexpr Seconds isMusic = 15s;

// The file of an endless sound goes on for a moment after its end. That fades into its beginning: where they would only
// meet, they would click.
void JoinEnds(std::vector<std::int16_t>& values, Seconds length) {
  const size_t end = 2 * size_t(std::lround(length.count() * samplesPerSecond));
  if (values.size() <= end) return;
  const size_t more = std::min(values.size() - end, end);
  for (size_t i = 0; i < more; i++)
    values[i] = std::int16_t(std::lerp(float(values[end + i]), float(values[i]), float(i) / float(more)));
  values.resize(end);
}

// Each line of the package's list names a sound, its length in seconds and its file.
std::map<std::string, Recording, std::less<>> ReadList() {
  std::map<std::string, Recording, std::less<>> all;
  std::istringstream list(ReadText("sounds/list.txt", IfMissing::Fine));
  std::string name, file;
  for (float length; list >> name >> length >> file;) all[name] = {name, file, Seconds(length), {}};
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
  std::shared_ptr<Samples> samples = recording.samples.lock();
  if (!samples) {
    recording.samples = samples = std::make_shared<Samples>();
    const std::string path = "sounds/" + recording.file;
    InBackground([samples, length = recording.length, path, file = ReadBytes(path)] {
      samples->values = Decode(file);
      if (samples->values.empty()) LogError("This sound can't be read: " + path);
      JoinEnds(samples->values, length);
      samples->isReady = true;
    });
  }
  static Latest<Samples> latest(40);  // short sounds come again and again, but all of them would take 40 MB
  if (recording.length < isMusic) latest.Keep(samples);
  return samples;
}

}  // namespace engine::inside
