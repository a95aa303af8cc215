#include "spare/pages/ScreenCover.h"

#include <array>
#include <numbers>

#include "engine/draw/Canvas.h"
#include "engine/draw/Painter.h"

Ref<ScreenCover> ScreenCover::Make(const std::string& name) {
  SceneObject& root = World::Current().Make(name);
  engine::Canvas& canvas = root.Add<engine::Canvas>();
  canvas.kind = engine::CanvasKind::Overlay;
  canvas.sortingOrder = 1000;
  canvas.Fit();
  SceneObject& object = World::Current().Make("Cover", &root);
  object.MakeRect().SetAnchors({0, 0}, {1, 1});
  return &object.Add<ScreenCover>();
}

float ScreenCover::Reach() const { return Object().GetRect().Size().Length() / 2; }

// A ring from the hole's edge to beyond the corners.
void ScreenCover::Paint(engine::Painter& painter, const Color& tint) {
  constexpr std::uint32_t corners = 96;
  constexpr float beyond = 1.01f;  // between two corners the ring is flatter than the circle
  std::array<engine::Vertex, 2 * corners> vertices;
  std::array<std::uint32_t, 6 * corners> triangles;
  for (std::uint32_t i = 0; i < corners; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / corners;
    const Vec2 direction{std::cos(angle), std::sin(angle)};
    const std::uint32_t inner = 2 * i, outer = inner + 1, nextInner = (inner + 2) % (2 * corners);
    vertices[inner] = {direction * hole, {}, {}};
    vertices[outer] = {direction * std::max(hole, Reach() * beyond), {}, {}};
    const std::uint32_t quad[] = {inner, outer, nextInner, nextInner, outer, nextInner + 1};
    std::ranges::copy(quad, triangles.begin() + 6 * i);
  }
  painter.Draw(nullptr, vertices, triangles, tint);
}
