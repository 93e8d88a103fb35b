#include "play/sheet.h"

#include <cmath>
#include <iostream>
#include <numbers>

#include "engine/camera.h"
#include "engine/draw/line.h"
#include "engine/draw/scene.h"
#include "engine/run/frame.h"
#include "play/overlay.h"
#include "play/picture.h"
#include "play/script.h"

namespace play {

namespace {

constexpr size_t fewest = 8, most = 16;
constexpr float sheetWidth = 1560, gap = 18, titleHeight = 84, captionHeight = 62;
const Color ground("#F3ECFA"), ink("#3B2D5C"), pale("#8A7CA8"), red("#D93A55");

struct Shot {
  draw::Picture picture;
  std::string caption;
  int frame = 0;
  bool isExtra = false;  // shown only when there are few
};

// Looks over the player's shoulder, and takes a picture whenever something is done.
class Recorder {
 public:
  Recorder() : hand_([this] { NextFrame(); }) {
    Vec half = Vec(Screen().width, Screen().height) * 0.5f;
    target_ = draw::MakeTexture(int(half.x), int(half.y));
  }

  std::string Play(const Script& script) {
    std::string failure = play::Play(script, hand_, [this](const Line& line) { line_ = line.text; });
    if (failure.empty()) hand_.Wait(0.5s);
    Take(failure.empty() ? "" : line_, false);
    return failure;
  }

  std::vector<Shot> Best() {
    size_t main = std::ranges::count(shots_, false, &Shot::isExtra);
    if (main >= fewest) std::erase_if(shots_, [](const Shot& shot) { return shot.isExtra; });
    while (shots_.size() > most) {  // the one that comes soonest after another says least
      size_t least = 1;
      for (size_t i = 1; i + 1 < shots_.size(); i++)
        if (shots_[i].frame - shots_[i - 1].frame < shots_[least].frame - shots_[least - 1].frame) least = i;
      shots_.erase(shots_.begin() + least);
    }
    return std::move(shots_);
  }

 private:
  void NextFrame() {
    bool isDown = hand_.IsDown(), wasDown = std::exchange(wasDown_, isDown);
    if (isDown && !wasDown && shots_.empty()) Take("", false, false);
    if (isDown && !wasDown) pressed_ = frame_;
    if (wasDown && !isDown) Take(line_, false);
    if (!isDown && frame_ - lifted_ == 30) Take("", true, false);
    if (isDown && frame_ > pressed_ && (frame_ - pressed_) % 90 == 0) Take(line_, true);
    if (wasDown && !isDown) lifted_ = frame_;
    frame_++;
    NextFrameOfGame();
  }

  void Take(const std::string& caption, bool isExtra, bool withHand = true) {
    inside::DrawScene(target_);
    if (withHand) DrawHand(hand_, target_);
    shots_.push_back({draw::Read(target_), caption, frame_, isExtra});
  }

  Hand hand_;
  draw::Texture target_;
  std::vector<Shot> shots_;
  std::string line_;
  int frame_ = 0, pressed_ = 0, lifted_ = -1000;
  bool wasDown_ = false;
};

std::vector<draw::Vertex> RoundedRect(Rect place, float radius, Color color) {
  std::vector<draw::Vertex> corners;
  for (int corner = 0; corner < 4; corner++)
    for (int i = 0; i <= 8; i++) {
      float angle = (corner + i / 8.f) * std::numbers::pi_v<float> / 2;
      Vec middle(corner == 0 || corner == 3 ? place.x + place.width - radius : place.x + radius,
                 corner < 2 ? place.y + place.height - radius : place.y + radius);
      Vec at = middle + Vec(std::cos(angle), std::sin(angle)) * radius;
      corners.push_back({at, (at.x - place.x) / place.width, 1 - (at.y - place.y) / place.height, color});
    }
  return corners;
}

void Write(const std::string& text, Vec leftTop, draw::TextStyle style) {
  draw::Words words = draw::Write(text, style);
  DrawWords(words, leftTop + Vec(words.size.x / 2, -words.size.y / 2));
}

std::string Shortened(std::string text, const draw::TextStyle& style, float height) {
  while (draw::SizeOf(text, style).y > height && text.find(' ') != text.npos)
    text = text.substr(0, text.find_last_of(' ')) + "…";
  return text;
}

std::string Clock(int frame) {
  std::string tenths = std::to_string(frame / 6 % 10);
  return std::to_string(frame / 60) + "." + tenths + " s";
}

draw::Picture Arrange(const std::string& name, const std::vector<Shot>& shots, const std::string& failure) {
  size_t columns = std::clamp(shots.size() > 6 ? (shots.size() + 1) / 2 : shots.size(), size_t(4), size_t(8));
  size_t rows = (shots.size() + columns - 1) / columns;
  float width = (sheetWidth - gap) / columns - gap, height = width * Screen().height / Screen().width;
  Vec size(sheetWidth, titleHeight + rows * (height + captionHeight + gap));
  draw::Texture sheet = draw::MakeTexture(int(size.x), int(size.y));
  draw::Begin(sheet, draw::View::Of({0, 0, size.x, size.y}), ground);
  Write(name, {gap, size.y - 20}, {.size = 40, .color = ink});
  float nameWidth = draw::SizeOf(name, {.size = 40}).x;
  Write(failure.empty() ? "won in " + Clock(shots.back().frame) : failure, {2 * gap + nameWidth, size.y - 34},
        {.size = 22, .color = failure.empty() ? pale : red, .align = draw::Align::Left});
  for (size_t i = 0; i < shots.size(); i++) {
    float x = gap + (i % columns) * (width + gap);
    float top = size.y - titleHeight - (i / columns) * (height + captionHeight + gap);
    Rect place{x, top - height, width, height};
    draw::Draw({}, RoundedRect({x - 3, place.y - 7, width + 6, height + 10}, 21, Color(0.23f, 0.18f, 0.36f, 0.16f)));
    draw::Texture picture = draw::MakeTexture(draw::Shrunk(shots[i].picture, int(width + 0.5f), int(height + 0.5f)));
    draw::Draw({.picture = picture}, RoundedRect(place, 18, {}));
    draw::Free(picture);
    std::string time = Clock(shots[i].frame);
    Write(time, {x + 2, place.y - 12}, {.size = 15, .color = pale});
    draw::TextStyle told{.size = 17, .color = ink, .align = draw::Align::Left, .width = width};
    Write(Shortened(shots[i].caption, told, captionHeight - 15), {x + 2, place.y - 30}, told);
  }
  draw::End();
  return draw::Read(sheet);
}

}  // namespace

int WriteSheet(const Options& options) {
  draw::Open(draw::Display::Hidden, options.screen);
  Script script = ReadScript(FindScript(options.name));
  Recorder recorder;
  std::string failure = recorder.Play(script);
  if (!failure.empty()) std::cerr << failure << "\n";
  draw::Picture sheet = Arrange(script.name, recorder.Best(), failure);
  bool isSaved = Save(sheet, options.file.empty() ? script.name + "-sheet.png" : options.file);
  return isSaved && failure.empty() ? 0 : 1;
}

}  // namespace play
