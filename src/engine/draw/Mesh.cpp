/*
 * Joins meshes of triangles and paints them with a material's sprite, colour and offset. Paint
 * hands a mesh on as it is when its texture places stay within the drawing; otherwise it moves
 * each triangle by the offset and has AddRepeated cut it into pieces, for which Keep does the
 * cutting. The pieces gather in cut_, which is emptied and used again at each such painting. Hits
 * are tested against the bounding box, not the triangles.
 */
#include "engine/draw/Mesh.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"

namespace engine {

Box Mesh::Bounds() const {
  if (vertices.empty()) return {};
  Vec2 low = vertices[0].place, high = low;
  for (const Vertex& vertex : vertices) {
    low = {std::min(low.x, vertex.place.x), std::min(low.y, vertex.place.y)};
    high = {std::max(high.x, vertex.place.x), std::max(high.y, vertex.place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Mesh::Add(const Mesh& other, Vec2 by) {
  // Taken before anything is added, since the other mesh counts its corners from its own start:
  // behind 4 vertices its 0, 1, 2 become 4, 5, 6.
  const auto first = static_cast<std::uint32_t>(vertices.size());
  for (Vertex vertex : other.vertices) {
    vertex.place = vertex.place + by;
    vertices.push_back(vertex);
  }
  for (const std::uint32_t corner : other.triangles) triangles.push_back(first + corner);
}

bool MeshView::Covers(Vec2 place) const { return mesh && mesh->Bounds().Contains(place); }

namespace {

using Corners = std::vector<Vertex>;

// The part of a polygon on one side of a line across the texture.
Corners Keep(const Corners& corners, float Vec2::* axis, float line, bool above) {
  Corners kept;
  // Zero or more on the side that is kept, so a corner right on the line stays.
  const auto distance = [&](const Vertex& v) { return above ? v.texture.*axis - line : line - v.texture.*axis; };
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vertex &a = corners[i], &b = corners[(i + 1) % corners.size()];
    const float da = distance(a), db = distance(b);
    if (da >= 0) kept.push_back(a);
    // Only an edge with its ends on different sides goes on, so da - db is never zero. From 0.5 to
    // 1.5 with the line at 1, keeping what is below, da is 0.5 and db -0.5, and the new corner
    // lies at t = 0.5.
    if ((da < 0) == (db < 0)) continue;
    const float t = da / (da - db);
    const auto mix = [t](float from, float to) { return from + (to - from) * t; };
    kept.push_back(
        {a.place + (b.place - a.place) * t,
         a.texture + (b.texture - a.texture) * t,
         {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b), mix(a.color.a, b.color.a)}});
  }
  return kept;
}

// A page holds each drawing once, so a texture that repeats is cut at whole numbers and each piece moved back.
void AddRepeated(const Vertex (&triangle)[3], std::vector<Vertex>& vertices, std::vector<std::uint32_t>& triangles) {
  Vec2 low = triangle[0].texture, high = low;
  for (const Vertex& v : triangle) {
    low = {std::min(low.x, v.texture.x), std::min(low.y, v.texture.y)};
    high = {std::max(high.x, v.texture.x), std::max(high.y, v.texture.y)};
  }
  // The last tile to visit, leaving out one that is merely touched: 0 to 2 gives tiles 0 and 1.
  // The max keeps one tile when there is no extent: from 1 to 1 it is tile 1, where ceil alone
  // would give 0.
  const auto last = [](float from, float to) { return std::max(std::floor(from), std::ceil(to) - 1); };
  for (float x = std::floor(low.x); x <= last(low.x, high.x); ++x)
    for (float y = std::floor(low.y); y <= last(low.y, high.y); ++y) {
      Corners piece(triangle, triangle + 3);
      piece = Keep(Keep(piece, &Vec2::x, x, true), &Vec2::x, x + 1, false);
      piece = Keep(Keep(piece, &Vec2::y, y, true), &Vec2::y, y + 1, false);
      // The triangle's bounds may reach into tiles that the triangle itself misses; nothing that
      // has an area is left there.
      if (piece.size() < 3) continue;
      const auto first = static_cast<std::uint32_t>(vertices.size());
      for (Vertex v : piece) {
        // Rounding in the cuts may lead slightly past the edge, and there a neighbouring drawing
        // on the page would show.
        v.texture = {std::clamp(v.texture.x - x, 0.0f, 1.0f), std::clamp(v.texture.y - y, 0.0f, 1.0f)};
        vertices.push_back(v);
      }
      // A fan from the first corner fills the piece, because a triangle cut by straight lines
      // stays convex. Five corners give three triangles.
      for (std::uint32_t i = 2; i < piece.size(); ++i)
        triangles.insert(triangles.end(), {first, first + i - 1, first + i});
    }
}

}  // namespace

void MeshView::Paint(Painter& painter, const Color& tint) {
  if (!mesh || mesh->vertices.empty()) return;
  const Color color = tint * material->color;
  const Vec2 offset = material->offset;
  const auto leaves = [&](const Vertex& vertex) {
    const Vec2 texture = vertex.texture + offset;
    return texture.x < 0 || texture.x > 1 || texture.y < 0 || texture.y > 1;
  };
  // Without a sprite there is no texture to repeat. Any offset but zero takes the longer way, even
  // if all places would stay within the drawing.
  const bool isPlain = !material->sprite || (offset == Vec2{} && std::ranges::none_of(mesh->vertices, leaves));
  if (isPlain) return painter.Draw(material->sprite, mesh->vertices, mesh->triangles, color);
  cut_.vertices.clear();
  cut_.triangles.clear();
  // One or two corners left over at the end make no triangle and are passed over.
  for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
    Vertex corners[3];
    for (std::size_t k = 0; k < 3; ++k) {
      corners[k] = mesh->vertices.at(mesh->triangles[i + k]);
      corners[k].texture = corners[k].texture + offset;
    }
    AddRepeated(corners, cut_.vertices, cut_.triangles);
  }
  painter.Draw(material->sprite, cut_.vertices, cut_.triangles, color);
}

}  // namespace engine
