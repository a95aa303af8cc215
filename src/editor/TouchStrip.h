#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/controls/Input.h"
#include "foundation/Host.h"

// What a phone lacks, in a strip at its lower edge: the arrows, both Shifts, which stay down until they are pressed
// again, the key that plays the level, and what a finger stands for. Its buttons press the keys themselves.
class TouchStrip : public Component {
 public:
  void Created() override;
  void Disabled() override;

  void OnClickKey(std::string key);
  void OnClickShift(int index);
  void OnClickFinger(int index);

 private:
  void Show();

  // Parts of the template: what shows that a button is down.
  std::vector<Ref<SceneObject>> shifts, fingers;
  BOOST_DESCRIBE_CLASS(TouchStrip, (), (OnClickKey, OnClickShift, OnClickFinger), (), (shifts, fingers))
};
