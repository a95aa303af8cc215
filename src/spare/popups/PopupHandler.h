#pragma once

#include <optional>
#include <vector>

#include "spare/popups/Handler.h"
#include "ui/widgets/PopupAnimation.h"

namespace engine {
class Canvas;
}

// A popup that the PopupManager shows. It comes and goes with the motion that stands beside it, if any.
class PopupHandler : public SceneHandler {
 public:
  // ---- for the manager ----

  virtual bool IsActivePopup() const { return IsActive(); }
  Ref<IAnimationHandler> GetAnimation() const { return Get<IAnimationHandler>(); }

  // Its canvases keep their order among themselves, and stand together above what lies below the popup.
  int GetSortingOrder() const;
  void AddSortingOrder(int order);
  void ResetSortingOrder() { AddSortingOrder(0); }

  // Also when it never was active.
  void Left() override;

 private:
  struct Layer {
    Ref<engine::Canvas> canvas;
    int initialOrder;
  };
  const std::vector<Layer>& Layers() const;
  mutable std::optional<std::vector<Layer>> layers_;

  BOOST_DESCRIBE_CLASS(PopupHandler, (), (), (), ())
};

// One that stays awake while it is hidden: only its canvases are switched off.
class CanvasPopupHandler : public PopupHandler {
 public:
  void Show() override;
  void Hide() override { SwitchCanvases(false); }
  bool IsActivePopup() const override;

 private:
  void SwitchCanvases(bool on);
  BOOST_DESCRIBE_CLASS(CanvasPopupHandler, (PopupHandler), (), (), ())
};
