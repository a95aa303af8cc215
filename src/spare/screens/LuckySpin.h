#pragma once

#include <span>
#include <string_view>

#include "wallet/Goods.h"

// The lucky spin's rules: what lies on its wheels and what a turn costs. One turn a day is free, the others cost coins,
// more with each, or a video.
struct LuckySpin {
  enum class Cost : int { Nothing, Coins, Video };

  // From its angle clockwise to that of the next one, in degrees.
  struct Field {
    float angle;
    int weight;  // in percent
    const char *item, *picture;
    int count;
  };
  static constexpr std::string_view jackpot = "jackpot";  // stands for three items, one of each

  static std::span<const Field> Fields(bool isFree);
  static std::size_t Draw(std::span<const Field> fields);
  // In coins, for the next turn of the day.
  static int Price();
  // Takes what a turn costs and pays its prize in one step, before the wheel moves. Nothing if it cannot be had. A
  // video has been watched by then.
  static Goods Turn(const Field& prize, Cost cost);
};
