/*
 * Insets a panel by 0.4 of the strips outside the safe area: with 100 units below it, the lower
 * edge rises by 40.
 */
#include "spare/screens/MinMaxSafeArea.h"

#include "engine/device/Device.h"

void MinMaxSafeArea::Created() {
  constexpr float share = 0.4f;
  const engine::DeviceFacts& facts = engine::Device::Current().facts;
  const engine::Box& area = facts.safeArea;
  const float above = facts.screenSize.y - (area.y + area.height);
  engine::Rect& rect = Object().GetRect();
  rect.SetOffsets(rect.OffsetMin() + Vec2{0, share * area.y}, rect.OffsetMax() - Vec2{0, share * above});
}
