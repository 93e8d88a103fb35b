#include "assemble.h"

#include <glm/gtx/quaternion.hpp>
#include <glm/gtx/transform.hpp>
#include <utility>

namespace toys {
namespace {

class Assembler {
 public:
  explicit Assembler(const Book& book) : book_(book) {}

  void Use(const std::string& name, const mat4& place, Paint paint) {
    for (const Line& line : book_.at(name).lines) Follow(line, place, paint);
  }

  std::vector<Piece> TakePieces() { return std::move(pieces_); }

 private:
  using Chosen = std::vector<size_t>;  // indices in pieces_

  // `outer` and `given` are the transform and the paint of the part that contains the line.
  void Follow(const Line& line, const mat4& outer, Paint given) {
    if (inHand_.empty() && (line.action != Action::Add || line.sticks))
      throw Complaint(line.where, "there is no earlier shape to cut, keep or paint");
    Chosen begun;
    for (size_t i = 0; i < line.places.size(); i++) {
      const mat4 place = line.sticks ? Stuck(outer * line.places[i], line) : outer * line.places[i];
      const Paint paint{line.colours.empty() ? given.colour : line.colours[i % line.colours.size()],
                        line.isMatt || given.isMatt};
      for (size_t piece : line.form ? PutShape(line, place, paint) : PutPart(line.part, place, paint))
        begun.push_back(piece);
    }
    // Shapes placed with "stick" are ornaments: the next line still applies to the piece that they stick to.
    if (!begun.empty() && !line.sticks) inHand_ = begun;
  }

  // The two functions below return the new pieces that the next line applies to.
  Chosen PutPart(const std::string& name, const mat4& place, Paint paint) {
    const Chosen before = inHand_;
    Use(name, place, paint);
    const Chosen after = std::exchange(inHand_, before);
    return after == before ? Chosen() : after;
  }

  Chosen PutShape(const Line& line, const mat4& place, Paint paint) {
    const bool begins = line.action == Action::Add && (line.melt == 0 || inHand_.empty());
    Shape shape(*line.form, place);
    shape.action = line.action;
    shape.melt = line.melt;
    shape.soft = line.soft;
    if (begins || line.action == Action::Paint || !line.colours.empty()) shape.paint = paint;

    if (begins) return pieces_.push_back({shape}), Chosen{pieces_.size() - 1};
    if (line.action == Action::Add) NearestInHand(place[3]).push_back(shape);
    else
      for (size_t piece : inHand_) pieces_[piece].push_back(shape);
    return {};
  }

  Piece& NearestInHand(vec3 point) {
    return pieces_[std::ranges::min(inHand_, {}, [&](size_t piece) { return Distance(pieces_[piece], point); })];
  }

  // Moves a shape along its own z axis, from far in front, until it touches a piece, and rotates it to lie flat there.
  mat4 Stuck(const mat4& place, const Line& line) {
    constexpr float ahead = 200, longestStep = 5, touching = 0.02f;
    const vec3 front = normalize(vec3(place[2]));
    for (float out = ahead; out > -ahead;) {
      const vec3 point = vec3(place[3]) + front * out;
      const Piece& piece = NearestInHand(point);
      const float distance = Distance(piece, point);
      if (distance <= touching)
        return translate(point) * toMat4(rotation(front, Normal(piece, point, 1))) * mat4(glm::mat3(place));
      out -= std::min(0.7f * distance, longestStep);  // short steps, as distances from an ellipsoid are only estimates
    }
    throw Complaint(line.where, "the shape doesn't touch the piece that it should stick to");
  }

  const Book& book_;
  std::vector<Piece> pieces_;
  Chosen inHand_;  // indices of the pieces that melt, cut, keep, paint and stick apply to
};

}  // namespace

std::vector<Piece> Assemble(const Book& book, const std::string& name) {
  Assembler assembler(book);
  assembler.Use(name, mat4(1), Paint());
  return assembler.TakePieces();
}

}  // namespace toys
