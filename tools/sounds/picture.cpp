/*
 * Renders named recipes into one PNG, as a grid of cells with up to six in a row. Draw makes each
 * sound with the Book, passes it through Finish and moves Cairo's origin to the sound's cell, so
 * DrawSound can work from 0, 0. A cell holds a line of text, the waveform and the spectrum, and a
 * pixel column stands for the same moment in both pictures.
 */
#include "picture.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>

#include "finish.h"
#include "tones.h"

namespace sounds {

namespace {

constexpr int width = 300, waveHeight = 70, tonesHeight = 130, margin = 10, lineHeight = 16, inARow = 6;
constexpr float lowest = 50, highest = 16000;

void DrawSound(cairo_t* context, const std::string& name, const Sound& sound) {
  char text[100];
  std::snprintf(text, sizeof text, "%s  %.2f s  peak %.2f  %.0f dB", name.c_str(), sound.Seconds(), Peak(sound),
                Loudness(sound));
  cairo_set_source_rgb(context, 0.2, 0.2, 0.2);
  cairo_move_to(context, 0, lineHeight - 4);
  cairo_show_text(context, text);
  cairo_rectangle(context, 0, lineHeight, width, waveHeight);
  cairo_set_source_rgb(context, 0.95, 0.95, 0.95);
  cairo_fill(context);

  const Wave& wave = sound.sides[0];
  for (int x = 0; x < width; x++) {
    // With 48000 samples, each column covers 160. The minimum of one sample keeps the range from
    // being empty when the wave has fewer samples than the cell has columns.
    const size_t begin = wave.size() * size_t(x) / width,
                 end = std::max(wave.size() * size_t(x + 1) / width, begin + 1);
    auto [low, high] = std::minmax_element(wave.begin() + std::ptrdiff_t(begin), wave.begin() + std::ptrdiff_t(end));
    const double middle = lineHeight + waveHeight / 2.0;
    cairo_set_source_rgb(context, 0.2, 0.5, 0.7);
    cairo_rectangle(context, x, middle - *high * waveHeight / 2, 1, std::max((*high - *low) * waveHeight / 2., 1.));
    cairo_fill(context);

    const Tones tones = TonesAt(wave, (begin + end) / 2);
    for (int y = 0; y < tonesHeight; y += 2) {
      // Equal steps of y are equal ratios of pitch: the top row is 16000 Hz, and y = 65, halfway
      // down, is about 894 Hz.
      float pitch = lowest * std::pow(highest / lowest, float(tonesHeight - y) / tonesHeight);
      float loud = std::abs(tones[size_t(pitch / samplesPerSecond * float(tones.size()))]);
      // Maps -40 to 40 dB to 0 to 1, so a strength of 1 gives 0.5. The small addend keeps the
      // logarithm finite in silence.
      double light = std::clamp((20 * std::log10(loud + 1e-6f) + 40) / 80, 0.f, 1.f);
      cairo_set_source_rgb(context, light, light * light, 0.25 * (1 - light));
      cairo_rectangle(context, x, lineHeight + waveHeight + y, 1, 2);
      cairo_fill(context);
    }
  }
}

}  // namespace

void Draw(const Book& book, const std::filesystem::path& picture, const std::vector<std::string>& names) {
  constexpr int cellWidth = width + margin, cellHeight = lineHeight + waveHeight + tonesHeight + margin;
  const int count = int(names.size()), rows = (count + inARow - 1) / inARow;
  std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_RGB24, std::min(count, inARow) * cellWidth, rows * cellHeight),
      &cairo_surface_destroy);
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()), &cairo_destroy);
  cairo_set_source_rgb(context.get(), 1, 1, 1);
  cairo_paint(context.get());
  for (int i = 0; i < count; i++) {
    // Translations add up, so each cell must start from the saved origin. For i = 7 the cell is at
    // 310, 226.
    cairo_save(context.get());
    cairo_translate(context.get(), i % inARow * cellWidth, i / inARow * cellHeight);
    DrawSound(context.get(), names[i], Finish(book.Make(names[i])));
    cairo_restore(context.get());
  }
  if (cairo_surface_write_to_png(surface.get(), picture.c_str()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error("can't write " + picture.string());
}

}  // namespace sounds
