/*
 * Sets the panel's anchors from the device's safe area, once when created and again whenever the
 * screen changes.
 */
#include "ui/widgets/SafeArea.h"

#include "engine/device/Device.h"
#include "platform/ApplicationUtil.h"

void SafeArea::Created() {
  UpdateAnchor();
  engine::Device::Current().screenChanged.Add(Ref(this), &SafeArea::UpdateAnchor);
}

void SafeArea::UpdateAnchor() {
  constexpr float widest = 3.f / 4;  // of a tablet
  const engine::DeviceFacts& facts = engine::Device::Current().facts;
  const engine::Box& area = facts.safeArea;
  const Vec2 screen = facts.screenSize;
  // A window of 2000 by 1200 may use 900 across, so 1100 are left over, 550 on each side. An
  // upright phone gets 0.
  const float beside = std::max(screen.x - screen.y * widest, 0.f);
  const bool hasNotch = ApplicationUtil::IsRuntimeIOS() && Vec2{area.width, area.height} != screen;
  engine::Rect& rect = Object().GetRect();
  rect.SetAnchors({(area.x + beside / 2) / screen.x, area.y / screen.y + (hasNotch ? bottomRatioOffset : 0)},
                  {(area.x + area.width - beside / 2) / screen.x,
                   (area.y + area.height) / screen.y + (hasNotch ? topRatioOffset : 0)});
  // Without offsets the anchors alone decide the edges.
  rect.SetOffsets({}, {});
}
