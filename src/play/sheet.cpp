/*
 * Plays a script on a hidden display and turns the run into one image. WriteSheet lets Recorder
 * play, then hands the shots, sound tracks and loudness to Arrange, which draws them and reads the
 * pixels back. Recorder gives its Hand NextFrame as a callback, so pictures and sounds are
 * collected while the hand moves the game on. Frames are the common clock of shots, spans and the
 * chart, 60 to a second. In the drawing code y grows upwards, so layouts start at the top and
 * subtract.
 */
#include "play/sheet.h"

#include <cmath>
#include <iostream>

#include "engine/camera.h"
#include "engine/draw/line.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "engine/sound.h"
#include "play/ear.h"
#include "play/game.h"
#include "play/overlay.h"
#include "play/picture.h"
#include "play/rough_play.h"

namespace play {

namespace {

constexpr size_t fewest = 8, most = 16;
constexpr float sheetWidth = 1560, gap = 18, titleHeight = 84, captionHeight = 62;
constexpr float trackHeight = 26, rulerHeight = 40, namesWidth = 300;  // the chart of sounds, below the pictures
constexpr float loudnessHeight = 80;
const Color ground("#F3ECFA"), ink("#3B2D5C"), pale("#8A7CA8"), red("#D93A55");
const Color onceColor("#8E7BDB"), loopColor("#F29A4A");

struct Shot {
  draw::Picture picture;
  std::string caption;
  int frame = 0;
  bool isExtra = false;  // used only if there are few others
};

// The times at which a sound was heard
struct Track {
  struct Span {
    HeardSound sound;
    // Counted from 1, since Note runs after frame_ has been increased. Frame n fills the time from
    // n - 1 to n, so DrawTrack begins a bar at first - 1.
    int first = 0, last = 0;  // frames
  };
  SoundClip clip;
  std::vector<Span> spans;
};

// Plays a script, takes a picture after each action, and records the sounds.
class Recorder {
 public:
  // The callback holds this, so a Recorder must stay where it was constructed.
  Recorder() : hand_([this] { NextFrame(); }) {
    Vec half = Vec(Screen().width, Screen().height) * 0.5f;
    target_ = draw::MakeTexture(int(half.x), int(half.y));
  }

  std::string Play(const Script& script) {
    std::string failure = play::Play(script, hand_, [this](const Line& line) { line_ = line.text; });
    // A win has its picture from TakeWon already. Otherwise the last state is added here, so that
    // Arrange, which reads the last shot, has at least one.
    if (!IsWon()) Take(failure.empty() ? "" : line_, false);
    return failure;
  }

  // Moves the shots out of the Recorder, so call it once, after Play.
  std::vector<Shot> Best() {
    size_t main = std::ranges::count(shots_, false, &Shot::isExtra);
    if (main >= fewest) std::erase_if(shots_, [](const Shot& shot) { return shot.isExtra; });
    while (shots_.size() > most) {  // removes the shot with the shortest time since the previous one
      // The search leaves out the first and the last shot, so the start and the end survive. With
      // shots at frames 0, 100, 110 and 300, least becomes 2, because 110 comes only 10 frames
      // after its predecessor.
      size_t least = 1;
      for (size_t i = 1; i + 1 < shots_.size(); i++)
        if (shots_[i].frame - shots_[i - 1].frame < shots_[least].frame - shots_[least - 1].frame) least = i;
      shots_.erase(shots_.begin() + least);
    }
    return std::move(shots_);
  }

  const std::vector<Track>& Tracks() const { return tracks_; }  // in the order in which they were first heard
  const Ear& Heard() const { return ear_; }

 private:
  // Pictures of touches come before the game's frame and show the state after frame_ frames. The
  // win and the sounds are checked after it, under the increased number.
  void NextFrame() {
    bool isDown = hand_.IsDown(), wasDown = std::exchange(wasDown_, isDown);
    if (isDown && !wasDown && shots_.empty()) Take("", false, false);
    if (isDown && !wasDown) pressed_ = frame_;
    if (wasDown && !isDown) Take(line_, false);
    // Half a second after a lift without a new touch, an extra shot shows what the action led to.
    if (!isDown && frame_ - lifted_ == 30 && !IsWon()) Take("", true, false);
    // A long touch gives an extra shot every 1.5 s: pressed at frame 200, it is shown at 290 and
    // 380.
    if (isDown && frame_ > pressed_ && (frame_ - pressed_) % 90 == 0) Take(line_, true);
    if (wasDown && !isDown) lifted_ = frame_;
    frame_++;
    // Read before the game moves on, so that TakeWon runs just in the frame in which the level
    // becomes won.
    const bool wasWon = IsWon();
    NextFrameOfGame();
    ear_.HearFrame();
    if (IsWon() && !wasWon) TakeWon();
    for (const HeardSound& sound : SoundsHeard()) Note(sound);
  }

  void Note(const HeardSound& sound) {
    auto track = std::ranges::find(tracks_, sound.clip, &Track::clip);
    if (track == tracks_.end()) track = tracks_.insert(track, {sound.clip});
    // A sound equal to one noted before extends that span instead of starting another.
    auto span = std::ranges::find(track->spans, sound, &Track::Span::sound);
    if (span == track->spans.end()) span = track->spans.insert(span, {sound, frame_});
    span->last = frame_;
  }

  void Take(const std::string& caption, bool isExtra, bool withHand = true) {
    inside::DrawScene(target_);
    if (withHand) DrawHand(hand_, target_);
    shots_.push_back({draw::Read(target_), caption, frame_, isExtra});
  }

  // Takes a picture of the won level, without the screen that opens in front of it.
  void TakeWon() {
    MainCamera()->Draw(Screen(), target_, MainCamera()->Background());
    shots_.push_back({draw::Read(target_), "won", frame_});
  }

  Hand hand_;
  Ear ear_;
  draw::Texture target_;
  std::vector<Shot> shots_;
  std::vector<Track> tracks_;
  std::string line_;
  // lifted_ starts far in the past: with 0, frame 30 would count as half a second after a lift.
  int frame_ = 0, pressed_ = 0, lifted_ = -1000;
  bool wasDown_ = false;
};

void Write(const std::string& text, Vec leftTop, draw::TextStyle style) {
  draw::TextMesh words = draw::Write(text, style);
  DrawWords(words, leftTop + Vec(words.size.x / 2, -words.size.y / 2));
}

// Cuts words from the end until the text fits. The ellipsis hangs on the last word, so the next
// round removes it too: "drag the red fish" becomes "drag the red…", then "drag the…". A single
// word stays whole, even if it is too high.
std::string Shortened(std::string text, const draw::TextStyle& style, float height) {
  while (draw::SizeOf(text, style).y > height && text.find(' ') != text.npos)
    text = text.substr(0, text.find_last_of(' ')) + "…";
  return text;
}

// ---- The chart of sounds: a row for each, along a time axis

struct Ruler {
  float left, width;
  int frames;
  float At(int frame) const { return left + width * float(frame) / float(std::max(frames, 1)); }
};

void WriteAbout(const std::string& text, Vec middle, draw::TextStyle style) {
  DrawWords(draw::Write(text, style), middle);
}

void DrawBar(Rect place, Color color) {
  draw::Draw({}, RoundedRect(place, std::min(place.width, place.height) / 2, color));
}

void DrawSeconds(const Ruler& ruler, Rect card) {
  // Widens the step until at most 20 intervals remain, or 60 s is reached. For 3000 frames, 50
  // intervals of 1 s are too many, and so are 25 of 2 s, but 10 of 5 s fit.
  int step = 60;
  for (int seconds : {2, 5, 10, 30, 60})
    if (ruler.frames / step > 20) step = seconds * 60;
  for (int frame = 0; frame <= ruler.frames; frame += step) {
    float x = ruler.At(frame), top = card.y + card.height;
    WriteAbout(std::to_string(frame / 60) + " s", {x, top - rulerHeight / 2}, {.size = 15, .color = pale});
    DrawBar({x - 1, card.y + gap / 2, 2, card.height - rulerHeight - gap / 2}, ground);
  }
}

void DrawKey(Vec left) {
  for (auto [word, color] : {std::pair("once", onceColor), {"looping", loopColor}}) {
    DrawBar({left.x, left.y - 6, 22, 12}, color);
    Write(word, left + Vec(28, 10), {.size = 15, .color = pale});
    left.x += 84;
  }
}

void DrawTrack(const Track& track, const Ruler& ruler, Vec left) {
  Write(std::string(track.clip.Name()), left + Vec(0, 11), {.size = 17, .color = ink});
  DrawBar({ruler.left, left.y - 1, ruler.width, 2}, ground);
  for (const Track::Span& span : track.spans) {
    float begin = ruler.At(span.first - 1), length = std::max(ruler.At(span.last) - begin, 5.f);
    DrawBar({begin - 1.5f, left.y - 8.5f, length + 3, 17}, {});  // a white rim separates overlapping bars
    DrawBar({begin, left.y - 7, length, 14}, span.sound.isLooping ? loopColor : onceColor);
  }
}

// A bar for every few frames, and Ear's remarks above them
void DrawLoudness(const Ear& ear, const Ruler& ruler, Vec left) {
  constexpr float step = 3, lowest = -45, highest = -5;
  Write("loudness", left + Vec(0, 11), {.size = 17, .color = ink});
  const std::vector<float>& loudness = ear.Loudness();
  for (float x = 0; x < ruler.width; x += step) {
    const auto frame = [&](float at) {
      return loudness.begin() + ptrdiff_t(at / ruler.width * float(loudness.size()));
    };
    // A bar shows the loudest of its frames. With fewer frames than bars the range could be empty,
    // so it takes in at least one value.
    const float most = *std::max_element(frame(x), std::max(frame(x) + 1, frame(std::min(x + step, ruler.width))));
    // A loudness of -45 or less leaves a stub of 1.6 pixels, -25 gives half the height, 40 pixels,
    // and -5 or more all 80.
    const float height = loudnessHeight * std::clamp((most - lowest) / (highest - lowest), 0.02f, 1.f);
    DrawBar({ruler.left + x, left.y - loudnessHeight, step - 1, height}, most > Ear::tooLoud ? red : onceColor);
  }
  Write(ear.Told(), {ruler.left, left.y - loudnessHeight - 10}, {.size = 15, .color = pale});
}

void DrawSounds(const std::vector<Track>& tracks, const Ear& ear, Rect card) {
  draw::Draw({}, RoundedRect(card, 18, {}));
  Ruler ruler{card.x + namesWidth, card.width - namesWidth - 2 * gap, int(ear.Loudness().size())};
  Vec left(card.x + gap, card.y + card.height - rulerHeight / 2);
  if (tracks.empty()) return Write("no sounds", left + Vec(0, 6), {.size = 17, .color = pale});
  DrawKey(left);
  DrawSeconds(ruler, card);
  // From the middle of the ruler to the middle of the first track: half of each height, 20 + 13 =
  // 33 pixels.
  left.y -= (rulerHeight + trackHeight) / 2;
  for (const Track& track : tracks) {
    DrawTrack(track, ruler, left);
    left.y -= trackHeight;
  }
  DrawLoudness(ear, ruler, left);
}

// ---- The whole sheet

void DrawTitle(const std::string& name, const std::string& told, Color color, Vec leftTop) {
  const draw::TextStyle large{.size = 40, .color = ink};
  Write(name, leftTop, large);
  Write(told, leftTop + Vec(draw::SizeOf(name, large).x + gap, -14),
        {.size = 22, .color = color, .align = draw::Align::Left});
}

void DrawShot(const Shot& shot, Rect place) {
  const Rect rim{place.x - 3, place.y - 7, place.width + 6, place.height + 10};
  draw::Draw({}, RoundedRect(rim, 21, Color(0.23f, 0.18f, 0.36f, 0.16f)));
  const int width = int(place.width + 0.5f), height = int(place.height + 0.5f);
  draw::Texture picture = draw::MakeTexture(draw::Shrunk(shot.picture, width, height));
  draw::Draw({.picture = picture}, RoundedRect(place, 18, {}));
  draw::Free(picture);
  Write(Clock(shot.frame), {place.x + 2, place.y - 12}, {.size = 15, .color = pale});
  const draw::TextStyle told{.size = 17, .color = ink, .align = draw::Align::Left, .width = place.width};
  Write(Shortened(shot.caption, told, captionHeight - 15), {place.x + 2, place.y - 30}, told);
}

draw::Picture Arrange(const std::string& name, const std::vector<Shot>& shots, const std::vector<Track>& tracks,
                      const Ear& ear, const std::string& failure) {
  // Up to 6 shots stay in one row; more are split into two. So 7 shots give 4 columns and 16 give
  // 8. With 3 there are still 4, which limits the size of the pictures.
  size_t columns = std::clamp(shots.size() > 6 ? (shots.size() + 1) / 2 : shots.size(), size_t(4), size_t(8));
  size_t rows = (shots.size() + columns - 1) / columns;
  float width = (sheetWidth - gap) / columns - gap, height = width * Screen().height / Screen().width;
  Rect sounds{gap, gap, sheetWidth - 2 * gap, rulerHeight + tracks.size() * trackHeight + loudnessHeight + 3 * gap};
  Vec size(sheetWidth, titleHeight + rows * (height + captionHeight + gap) + sounds.height + gap);
  draw::Texture sheet = draw::MakeTexture(int(size.x), int(size.y));
  draw::Begin(sheet, draw::View::Of({0, 0, size.x, size.y}), ground);
  const std::string played = (IsWon() ? "won in " : "played for ") + Clock(shots.back().frame);
  DrawTitle(name, failure.empty() ? played : failure, failure.empty() ? pale : red, {gap, size.y - 20});
  for (size_t i = 0; i < shots.size(); i++) {
    float x = gap + (i % columns) * (width + gap);
    float top = size.y - titleHeight - (i / columns) * (height + captionHeight + gap);
    DrawShot(shots[i], {x, top - height, width, height});
  }
  DrawSounds(tracks, ear, sounds);
  draw::End();
  return draw::Read(sheet);
}

}  // namespace

// Saves the sheet even if the script fails, with the failure in red beside the name. The result is
// 0 only if both playing and saving succeed.
int WriteSheet(const Options& options) {
  draw::Open(draw::Display::Hidden, options.screen);
  Script script = ScriptFor(options);
  Recorder recorder;
  std::string failure = recorder.Play(script);
  if (!failure.empty()) std::cerr << failure << "\n";
  draw::Picture sheet = Arrange(script.name, recorder.Best(), recorder.Tracks(), recorder.Heard(), failure);
  bool isSaved = Save(sheet, options.file.empty() ? script.name + "-sheet.png" : options.file);
  return isSaved && failure.empty() ? 0 : 1;
}

}  // namespace play
