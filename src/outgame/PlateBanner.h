#pragma once

#include "outgame/BannerBase.h"

namespace engine {
class Animator;
class Image;
}  // namespace engine

// A sign on the lobby's plate, which glows for what can be taken. All others are a shade paler, for there are many.
class PlateBanner : public BannerBase {
 public:
  // The player can take something now. Such signs sway now and then, in turns; all others stand still.
  virtual bool HasPresent() const { return false; }
  void Sway();

 protected:
  void SetPlate(bool glows);
  // A full one is golden.
  static void FillBar(const Ref<engine::Image>& bar, float share);

 private:
  Ref<engine::Image> plate;
  Ref<engine::Animator> picture;
  BOOST_DESCRIBE_CLASS(PlateBanner, (BannerBase), (), (), (plate, picture))
};
