/*
 * Paints a frame in nine pieces, from cuts worked out separately for each direction, and a picture
 * of which only a share is drawn.
 */
#include "spare/pictures/KitSprites.h"

#include "engine/draw/Painter.h"

namespace {

// One direction: where the three pieces begin and end, in shares of the drawing and on the object.
struct Cuts {
  float from[4], to[4];
};

// Edges keep their drawn size until the object is shorter than both together; then `fit` shrinks
// them alike and the middle vanishes. With a whole part, margin 0.1, inner 0.8 and 100 drawn, a
// length of 200 is cut at 0, 10, 190 and 200, and a length of 10 at 0, 5, 5 and 10.
Cuts Cut(float part, float partLength, float margin, float inner, float drawn, float length) {
  const float first = partLength * margin, last = partLength * (1 - margin - inner);
  const float fit = std::min(1.f, length / std::max((first + last) * drawn, 1e-5f));
  return {{part, part + first, part + partLength - last, part + partLength},
          {0, first * drawn * fit, length - last * drawn * fit, length}};
}

}  // namespace

void KitSpriteExpand::Paint(engine::Painter& painter, const Color& tint) {
  const engine::Sprite* sprite = GetSprite();
  if (!sprite) return;
  const engine::Box area = Area();
  const Vec2 drawn = Object().HasRect() ? sprite->size : sprite->size / engine::drawnUnitsInWorldUnit;
  const Cuts x = Cut(uvRate.x, uvRate.width, marginRate.x, marginRate.width, drawn.x, area.width);
  const Cuts y = Cut(uvRate.y, uvRate.height, marginRate.y, marginRate.height, drawn.y, area.height);
  // The cuts count upwards but the source box counts from the top, hence 1 - y.
  for (int i = 0; i < 3; ++i)
    for (int j = 0; j < 3; ++j)
      painter.Draw(*sprite, {x.from[i], 1 - y.from[j + 1], x.from[i + 1] - x.from[i], y.from[j + 1] - y.from[j]},
                   {area.x + x.to[i], area.y + y.to[j], x.to[i + 1] - x.to[i], y.to[j + 1] - y.to[j]}, tint, glows);
}

void KitSpriteProgress::Paint(engine::Painter& painter, const Color& tint) {
  // An empty range counts as full, which also keeps the division from zero.
  const float share = max == min ? 1 : std::clamp((value - min) / (max - min), 0.f, 1.f);
  if (style == Style::FromLeft) {
    amount = share;
    return Image::Paint(painter, tint);
  }
  const engine::Box area = Area();
  if (GetSprite() && share > 0)
    painter.Draw(*GetSprite(), {0, 1 - share, 1, share}, {area.x, area.y, area.width, area.height * share}, tint,
                 glows);
}
