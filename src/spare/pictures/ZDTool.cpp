/*
 * Works on pictures as rows of 0xAARRGGBB pixels, the top row first. Operations that change the
 * size or layout build a new picture from a clear one and assign it to the target at the end;
 * Place turns coordinates into an index for them.
 */
#include "spare/pictures/ZDTool.h"

#include <algorithm>
#include <cmath>

using engine::Picture;

namespace core {

static constexpr std::uint32_t opacity = 0xFF000000;

static Picture Clear(int width, int height) {
  return {width, height,
          std::vector<std::uint32_t>(static_cast<std::size_t>(width) * static_cast<std::size_t>(height))};
}

static std::size_t Place(const Picture& picture, int x, int y) {
  return static_cast<std::size_t>(y) * static_cast<std::size_t>(picture.width) + static_cast<std::size_t>(x);
}

std::uint32_t ZDTool::ColorToUInt(Color color) {
  const auto byte = [](float share) {
    // Clamped first, so that a share of 1.2 gives 255 and does not spill into the neighbouring
    // channel; 0.5 gives 128.
    return static_cast<std::uint32_t>(std::lround(std::clamp(share, 0.f, 1.f) * 255));
  };
  return byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

Picture ZDTool::CreateDummyTexture(int width, int height, Color color) {
  Picture picture = Clear(width, height);
  std::ranges::fill(picture.colors, ColorToUInt(color));
  return picture;
}

bool ZDTool::MergeTexture2D(Picture& target, std::span<const Picture> pictures, int xCount, int yCount) {
  if (static_cast<int>(pictures.size()) > xCount * yCount) return false;
  Picture merged = Clear(target.width, target.height);
  // Whole pixels: a target 100 wide with 3 columns has cells of 33, and the last column of pixels
  // stays clear.
  const int width = target.width / xCount, height = target.height / yCount;
  for (int i = 0; i < static_cast<int>(pictures.size()); ++i) {
    const Picture& picture = pictures[static_cast<std::size_t>(i)];
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        merged.colors[Place(merged, i % xCount * width + x, i / xCount * height + y)] =
            picture.colors.at(Place(picture, x * picture.width / width, y * picture.height / height));
  }
  // Assigned last, so a picture with too few pixels, at which at() throws, leaves the target as it
  // was.
  target = std::move(merged);
  return true;
}

void ZDTool::ConvertToNonTransparent(Picture& target) {
  for (std::uint32_t& color : target.colors) color |= opacity;
}

void ZDTool::Trim(Picture& target) {
  // The bounds start crossed over, so left > right afterwards means that no visible pixel was
  // found.
  int left = target.width, top = target.height, right = 0, bottom = 0;
  for (int y = 0; y < target.height; ++y)
    for (int x = 0; x < target.width; ++x) {
      if ((target.colors[Place(target, x, y)] & opacity) == 0) continue;
      left = std::min(left, x), right = std::max(right, x);
      top = std::min(top, y), bottom = std::max(bottom, y);
    }
  // Both bounds are inclusive, hence the 1: columns 3 to 7 are 5 wide.
  target = left > right ? Clear(1, 1) : Cut(target, left, top, right - left + 1, bottom - top + 1);
}

Picture ZDTool::Cut(const Picture& whole, int left, int top, int width, int height) {
  Picture part = Clear(width, height);
  // Stops at the edge of the whole; the rest of the part keeps the zeros from Clear.
  for (int y = 0; y < std::min(height, whole.height - top); ++y)
    for (int x = 0; x < std::min(width, whole.width - left); ++x)
      part.colors[Place(part, x, y)] = whole.colors[Place(whole, left + x, top + y)];
  return part;
}

}  // namespace core
