#pragma once

#include <cstdint>
#include <span>

#include "engine/draw/Renderer.h"
#include "foundation/Host.h"

namespace core {

// Makes and changes pictures in memory.
class ZDTool {
 public:
  static engine::Picture CreateDummyTexture(int width, int height, Color color);
  // Puts pictures side by side, row below row, each as large as its cell. What the cells leave of the target is clear.
  // More pictures than cells change nothing and give false.
  static bool MergeTexture2D(engine::Picture& target, std::span<const engine::Picture> pictures, int xCount,
                             int yCount);
  static void ConvertToNonTransparent(engine::Picture& target);
  // Cuts off edges on which nothing is seen. Of a clear picture one pixel stays.
  static void Trim(engine::Picture& target);
  // `area` counts from the upper left corner; what lies outside the picture is clear.
  static engine::Picture Cut(const engine::Picture& whole, int left, int top, int width, int height);

  // 0xAARRGGBB
  static Color UIntToColor(std::uint32_t color) { return Color::Hex(color, static_cast<float>(color >> 24) / 255); }
  static std::uint32_t ColorToUInt(Color color);
};

}  // namespace core
