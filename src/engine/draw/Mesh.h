#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

namespace engine {

struct Vertex {
  Vec2 place;
  Vec2 texture;  // shares of the material's drawing, from its upper left
  Color color;
};

// Triangles in the object's own units.
struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<std::uint32_t> triangles;  // three numbers of vertices each

  Box Bounds() const;
  // Adds the triangles of another, moved there.
  void Add(const Mesh& other, Vec2 by = {});
};

// What a mesh is covered with. A view may share one or have its own. Where texture coordinates leave the drawing, it
// repeats.
struct Material {
  const Sprite* sprite = nullptr;  // none: plain colour
  Color color;
  Vec2 offset;  // of the texture
};

class MeshView : public Graphic {
 public:
  std::shared_ptr<const Mesh> mesh;
  std::shared_ptr<Material> material = std::make_shared<Material>();

  void Paint(Painter& painter, const Color& tint) override;
  bool Covers(Vec2 place) const override;

 private:
  Mesh cut_;  // what was drawn last where the texture repeats
};

}  // namespace engine
