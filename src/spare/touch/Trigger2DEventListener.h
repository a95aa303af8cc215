#pragma once

#include <vector>

#include "engine/controls/Collider.h"
#include "engine/core/Event.h"
#include "foundation/Host.h"

// Tells when another collider comes to lie over the one on its object. Turned ones count with the box round them.
class Trigger2DEventListener : public Component {
 public:
  using Collider = Ref<engine::Collider>;
  Event<Collider, Collider> onTriggerEnter;  // the own one, and the other

  void FixedTick() override;

 private:
  std::vector<Collider> inside_;
};
