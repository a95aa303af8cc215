#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool IsEmpty() const { return left + top + right + bottom == 0; }
  friend bool operator==(const Edges&, const Edges&) = default;
};

// A drawing. Sizes are in drawn units.
struct Sprite {
  std::string name;
  std::string atlas;  // the folder it was drawn in
  Vec2 size;
  Edges slice;                                 // the edges that keep their shape when it stretches
  Edges face;                                  // from the outline to the flat part on which content stands
  int width = 0, height = 0;                   // pixels
  std::size_t firstByte = 0, packedBytes = 0;  // where the build packed them
  bool isOpaque = false;                       // everywhere

  bool Stretches() const { return !slice.IsEmpty(); }
};

// Room for one drawing's pixels after the other. It comes from the system in large pages: thousands of small ones would
// take longer than the pixels themselves, just before the first picture.
class PixelRoom {
 public:
  // Holds anything.
  std::uint32_t* Get(std::size_t pixels);

 private:
  struct Free {
    void operator()(std::uint32_t* memory) const { std::free(memory); }
  };
  std::unique_ptr<std::uint32_t, Free> memory_;
  std::size_t bytes_ = 0;
};

// All drawings of the game, found by name. They are there from the start and never leave; their pixels are unpacked
// when they are first shown.
class Sprites {
 public:
  // Reads the index that the build wrote beside the pixels.
  static void Open(const std::string& folder);

  // Nothing for a name that no drawing has.
  static const Sprite* Find(std::string_view name);
  static const Sprite* Find(std::string_view atlas, std::string_view name);
  static std::vector<const Sprite*> All();

  // Blue, green, red and opacity of a byte each, row by row from above. Valid until the room is used again; null when
  // they are missing.
  static const std::uint32_t* Unpack(const Sprite& sprite, PixelRoom& room);
};

}  // namespace engine
