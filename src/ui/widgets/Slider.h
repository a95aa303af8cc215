#pragma once

#include <boost/describe.hpp>

#include "engine/controls/Control.h"
#include "engine/draw/Image.h"
#include "foundation/Host.h"

// A number between two bounds, chosen by a tap on a line or by moving the knob along it. Drags up and down belong to
// the list around it.
class Slider : public engine::Control, public engine::IDrag {
 public:
  // The player moves the knob; and has let go of it. Code that sets the value needs no telling.
  Event<float> changed, ended;

  // Takes the nearest number that it may have.
  void SetValue(float number);
  float Value() const { return value; }
  void SetBounds(float least, float most);
  bool IsHeld() const { return isHeld_; }

  void TakeClick() override;
  void Enabled() override;
  void Disabled() override;
  void OnPossibleDrag(const engine::PointerEvent& event) override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

  // For templates; code uses SetValue and SetBounds.
  float value = 0, minValue = 0, maxValue = 1;
  bool wholeNumbers = false;

 private:
  void MoveTo(Vec2 pixel);
  void Place();

  bool isHeld_ = false, belongsToOthers_ = false;
  Ref<SceneObject> way, knob;  // the knob's middle moves along the way's width
  Ref<engine::Image> fill;
  BOOST_DESCRIBE_CLASS(Slider, (engine::Control), (changed, ended, value, minValue, maxValue, wholeNumbers), (),
                       (way, knob, fill))
};
