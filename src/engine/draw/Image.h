#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

namespace engine {

// A picture. On an object with a rectangle it fills that, and one that stretches keeps its edges; elsewhere it has its
// drawn size round its middle, 100 drawn units to one of the world.
class Image : public Graphic {
 public:
  Image() { takesHits = true; }

  float amount = 1;  // how much of it is seen, from the left; acts between 0 and 1
  bool isMirrored = false;
  float goesOn = 0;    // its outer share is seen again beside it, as between mirrors: a garden in a wide window
  bool glows = false;  // adds its light to what lies behind

  // A name that no drawing has shows nothing, and the log tells it once.
  void SetSprite(std::string_view name);
  void SetSprite(const Sprite* sprite);
  const Sprite* GetSprite() const { return sprite_; }
  const std::string& SpriteName() const;
  // Makes the rectangle as large as the drawing.
  void SetNativeSize();

  void Paint(Painter& painter, const Color& tint) override;
  bool Covers(Vec2 place) const override;

 protected:
  Box Area() const;

 private:
  void PaintBeside(Painter& painter, const Color& tint, const Box& area);
  const Sprite* sprite_ = nullptr;
};

Tween FillTo(Ref<Image> image, float amount, float seconds);

}  // namespace engine
