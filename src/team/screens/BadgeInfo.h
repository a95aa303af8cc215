/*
 * One cell of a badge wall, which hands its number back when clicked.
 */
#pragma once

#include <functional>

#include "foundation/Host.h"

namespace engine {
class Image;
}

// A badge on the wall.
class BadgeInfo : public Component {
 public:
  void Init(int index, std::function<void(int)> callback);
  // Init must come first, as calling an empty std::function throws.
  void OnClickIcon() { callback_(index_); }

 private:
  int index_ = 0;
  std::function<void(int)> callback_;

  Ref<engine::Image> badgeIcon;
  BOOST_DESCRIBE_CLASS(BadgeInfo, (), (OnClickIcon), (), (badgeIcon))
};
