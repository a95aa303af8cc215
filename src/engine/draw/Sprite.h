#pragma once

#include <cstdint>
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

// A drawing as it stands on a page of its atlas. Sizes are in drawn units.
struct Sprite {
  std::string name;
  std::string atlas;  // the folder it was drawn in
  Vec2 size;
  Edges slice;  // the edges that keep their shape when it stretches
  Edges face;   // from the outline to the flat part on which content stands
  int page = 0;
  Box place;  // on the page, as shares of its size, from the upper left

  bool Stretches() const { return !slice.IsEmpty(); }
};

// All drawings of the game, found by name. They are there from the start and never leave; their pictures come from the
// disk when they are first shown.
class Sprites {
 public:
  // Reads the index that the build wrote beside the pages.
  static void Open(const std::string& folder);

  // Nothing for a name that no drawing has.
  static const Sprite* Find(std::string_view name);
  static const Sprite* Find(std::string_view atlas, std::string_view name);
  static std::vector<const Sprite*> All();

  struct Page {
    std::string file;
    int width = 0, height = 0;
  };
  static const std::vector<Page>& Pages();
};

}  // namespace engine
