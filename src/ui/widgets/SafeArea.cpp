#include "ui/widgets/SafeArea.h"

#include "engine/device/Device.h"

void SafeArea::Created() {
  UpdateAnchor();
  engine::Device::Current().screenChanged.Add(Ref(this), &SafeArea::UpdateAnchor);
}

void SafeArea::UpdateAnchor() {
  const engine::DeviceFacts& facts = engine::Device::Current().facts;
  const engine::Box& area = facts.safeArea;
  const Vec2 screen = facts.screenSize;
  engine::Rect& rect = Object().GetRect();
  rect.SetAnchors({area.x / screen.x, area.y / screen.y},
                  {(area.x + area.width) / screen.x, (area.y + area.height) / screen.y});
  rect.SetOffsets({}, {});
}
