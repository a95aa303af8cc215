/*
 * Shows a sprite as a picture that may be stretched with fixed edges, filled in part, mirrored or
 * continued at its sides. Paint takes the area, lets Cut divide each direction into one or three
 * pieces, and draws every pair of pieces that has room. Parts of the drawing are given in shares
 * from 0 to 1, and a negative width reads them backwards.
 */
#include "engine/draw/Image.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"

namespace engine {

const std::string& Image::SpriteName() const {
  static const std::string none;
  return sprite_ ? sprite_->name : none;
}

void Image::SetSprite(std::string_view name) {
  struct Missing {
    std::set<std::string, std::less<>> names;
  };
  const Sprite* sprite = Sprites::Find(name);
  // emplace reports true only for a name new to the set, so a missing drawing that is set again
  // and again warns once. An empty name takes the picture away without a warning.
  if (!sprite && !name.empty() && World::Current().Own<Missing>().names.emplace(name).second)
    Warn(fmt::format("There is no drawing '{}'", name));
  SetSprite(sprite);
}

void Image::SetSprite(const Sprite* sprite) {
  if (sprite == sprite_) return;
  sprite_ = sprite;
  if (Object().HasRect()) Rect::NoteChange();
}

void Image::SetNativeSize() {
  if (sprite_) Object().MakeRect().SetSize(sprite_->size);
}

Box Image::Area() const {
  if (Object().HasRect()) return Object().GetRect().Area();
  if (!sprite_) return {};
  // A drawing of 200 by 100 covers 2 by 1 world units, from (-1, -0.5).
  const Vec2 size = sprite_->size / drawnUnitsInWorldUnit;
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

bool Image::Covers(Vec2 place) const { return Area().Contains(place); }

// One direction of a stretched drawing: where its up to three pieces begin, in shares of the drawing and on the screen.
struct Cuts {
  float from[4], to[4];
  int pieces;
};

// The edges grow with a drawing that is shown larger in the other direction than it was drawn, and give way when there
// is no room for both.
static Cuts Cut(float first, float last, float drawn, float length, float scale) {
  if (first + last <= 0) return {{0, 1}, {0, length}, 1};
  // Edges of 20 and 20 in a drawing of 100, shown 300 long at scale 1, are cut at 0, 20, 280 and
  // 300. At a length of 30 they need 40, so fit is 0.75, the cuts are 0, 15, 15 and 30, and the
  // middle vanishes.
  const float edges = (first + last) * scale;
  const float fit = edges > length ? length / edges : 1;
  return {{0, first / drawn, 1 - last / drawn, 1}, {0, first * scale * fit, length - last * scale * fit, length}, 3};
}

void Image::PaintBeside(Painter& painter, const Color& tint, const Box& area) {
  const float width = area.width * goesOn;
  constexpr float farthest = 2;  // times its own width, at each side
  // With goesOn at 0.5 this draws four strips at each side. Paint calls it only for goesOn above
  // 0, without which the loop would not end.
  for (int i = 0; static_cast<float>(i) * goesOn < farthest; ++i) {
    const float beyond = static_cast<float>(i) * width;
    // Every second strip is turned, so that neighbours meet at the same column of the drawing and
    // no seam shows.
    const bool turns = i % 2 == 0;
    const Box left{turns ? goesOn : 0, 0, turns ? -goesOn : goesOn, 1};
    const Box right{turns ? 1 : 1 - goesOn, 0, left.width, 1};
    painter.Draw(*sprite_, left, {area.x - beyond - width, area.y, width, area.height}, tint, glows);
    painter.Draw(*sprite_, right, {area.x + area.width + beyond, area.y, width, area.height}, tint, glows);
  }
}

void Image::Paint(Painter& painter, const Color& tint) {
  const float shown = std::clamp(amount, 0.0f, 1.0f);
  if (!sprite_ || shown <= 0) return;
  const Box area = Area();
  const Edges& slice = sprite_->slice;
  // A drawing that stretches in one direction only is shown at the scale of the other.
  const bool isWide = slice.left + slice.right > 0, isHigh = slice.top + slice.bottom > 0;
  float scale = Object().HasRect() ? 1 : 1 / drawnUnitsInWorldUnit;
  // A drawing 50 high that is shown 100 high gets scale 2, so its left and right edges keep their
  // proportions.
  if (isWide && !isHigh) scale = area.height / sprite_->size.y;
  if (isHigh && !isWide) scale = area.width / sprite_->size.x;
  const Cuts x = Cut(slice.left, slice.right, sprite_->size.x, area.width, scale);
  const Cuts y = Cut(slice.top, slice.bottom, sprite_->size.y, area.height, scale);
  if (goesOn > 0) PaintBeside(painter, tint, area);
  const float end = area.width * shown;
  for (int i = 0; i < x.pieces; ++i) {
    const float left = x.to[i], right = std::min(x.to[i + 1], end), whole = x.to[i + 1] - left;
    // Also keeps `whole` above zero for the division below.
    if (right <= left) continue;
    // A piece cut by `amount` shows less of the drawing instead of squeezing it: a middle from 20
    // to 180 that ends at 100 shows 80 / 160 of its share.
    const float seen = (x.from[i + 1] - x.from[i]) * (right - left) / whole;
    for (int j = 0; j < y.pieces; ++j) {
      const float top = y.to[j], high = y.to[j + 1] - top;
      if (high <= 0) continue;
      Box part{x.from[i], y.from[j], seen, y.from[j + 1] - y.from[j]};
      if (isMirrored) part = {1 - part.x, part.y, -part.width, part.height};
      // The cuts count down from the top while the area counts upwards, hence the turn in y.
      painter.Draw(*sprite_, part, {area.x + left, area.y + area.height - top - high, right - left, high}, tint, glows);
    }
  }
}

static const Property<Image> amountOf{1, [](Image& image, float* n) { *n = image.amount; },
                                      [](Image& image, const float* n) { image.amount = *n; }};

Tween FillTo(Ref<Image> image, float amount, float seconds) { return TweenTo(image, amountOf, {amount}, seconds); }

}  // namespace engine
