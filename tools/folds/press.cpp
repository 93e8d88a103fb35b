/*
 * Draws motifs and masks into a square Cairo image, and returns them as PNG data or as a grid of
 * inked points. The constructor scales the pen so that Print and FillAround work in sheet pixels
 * at any resolution. EvenOut and InkedPoints bypass the pen and read the image's memory, so they
 * flush Cairo's pending drawing first.
 */
#include "press.h"

#include <content/even_out.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace folds {

using engine::Vec;

constexpr float drawnSize = 200;  // width of every motif in its drawing, which is centred at the origin

Plate::Plate(int pixels)
    : pixels_(pixels),
      surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels, pixels), &cairo_surface_destroy),
      pen_(cairo_create(surface_.get()), &cairo_destroy) {
  cairo_scale(pen_.get(), pixels / Fold::ImageWidth, pixels / Fold::ImageHeight);
}

void Plate::Print(const std::string& drawings, const Motif& motif) {
  // The quotes make the whole name match, so "cat" isn't found in "cat2". Without this check, a
  // missing motif would leave the plate blank.
  if (drawings.find("id=\"" + motif.name + '"') == drawings.npos)
    throw std::runtime_error("unknown motif \"" + motif.name + "\"");
  std::ostringstream page;
  // The drawing is centred at the origin, so the translation puts its middle on motif.middle. A
  // size of 100 gives a scale of 0.5.
  page << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512">)" << drawings << "<use href=\"#"
       << motif.name << "\" transform=\"translate(" << motif.middle.x << ' ' << motif.middle.y << ") scale("
       << motif.size / drawnSize << ")\"/></svg>";
  const std::string text = page.str();
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), nullptr), &g_object_unref);
  const RsvgRectangle sheet{0, 0, Fold::ImageWidth, Fold::ImageHeight};
  if (!svg || !rsvg_handle_render_document(svg.get(), pen_.get(), &sheet, nullptr))
    throw std::runtime_error("can't draw the motifs");
  EvenOut();
}

void Plate::EvenOut() {
  cairo_surface_flush(surface_.get());
  std::uint8_t* pixels = cairo_image_surface_get_data(surface_.get());
  // Copies the pixels as one block. This works because rows of ARGB32 have exactly four bytes per
  // pixel, without padding.
  engine::Page page{pixels_, pixels_, {pixels, pixels + std::size_t(pixels_) * pixels_ * 4}};
  content::EvenOut(page);
  std::ranges::copy(page.pixels, pixels);
  // Tells Cairo that the memory was changed without its knowledge; otherwise it might go on using
  // old contents.
  cairo_surface_mark_dirty(surface_.get());
}

void Plate::FillAround(const std::vector<Fold::Shape>& shapes) {
  cairo_t* pen = pen_.get();
  cairo_set_source_rgb(pen, 1, 1, 1);
  cairo_paint(pen);
  for (const Fold::Shape& shape : shapes) {
    // Starts a separate outline, so that no line joins this shape to the previous one.
    cairo_new_sub_path(pen);
    for (const engine::draw::Vertex& corner : shape) {
      const Vec pixel = Fold::WorldToImagePosition(corner.position);
      cairo_line_to(pen, pixel.x, pixel.y);
    }
  }
  // This operator makes the filled shapes transparent whatever the pen's colour. It stays set, so
  // anything drawn on this plate afterwards would erase too.
  cairo_set_operator(pen, CAIRO_OPERATOR_CLEAR);
  cairo_fill(pen);
}

std::vector<Vec> Plate::InkedPoints() const {
  constexpr int step = 16;
  constexpr Vec offGrid{0.3, 0.6};  // keeps the points off the edges of flaps
  cairo_surface_flush(surface_.get());
  const auto* ink = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface_.get()));
  std::vector<Vec> points;
  for (int y = 0; y < pixels_; y += step)
    for (int x = 0; x < pixels_; x += step)
      if (ink[y * pixels_ + x] >> 24 > 127)
        points.push_back(Fold::ImageToWorldPosition(Vec(x, y) + offGrid, float(pixels_), float(pixels_)));
  return points;
}

std::string Plate::ToPng() const {
  std::string png;
  // Cairo takes a plain function pointer, so the lambda can't capture `png` and receives it
  // through `to`.
  auto append = [](void* to, const unsigned char* bytes, unsigned count) {
    static_cast<std::string*>(to)->append(bytes, bytes + count);
    return CAIRO_STATUS_SUCCESS;
  };
  cairo_surface_write_to_png_stream(surface_.get(), append, &png);
  return png;
}

}  // namespace folds
