#include "engine/draw/Scenery.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Parts.h"

namespace engine {

Scenery& Scenery::Current() {
  static Scenery& scenery = *new Scenery;
  return scenery;
}

// The world as the main camera puts it on the screen.
static Placement CameraView() {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return {};
  const Vec2 screen = Device::Current().facts.screenSize;
  const float scale = screen.y / (2 * camera->size);
  const Vec3 eye = camera->Object().WorldPosition();
  return {{scale, 0}, {0, scale}, 1, {screen.x / 2 - eye.x * scale, screen.y / 2 - eye.y * scale, 0}};
}

const std::vector<Scenery::Item>& Scenery::Collect() {
  entries_.clear();
  top_.clear();
  items_.clear();
  crops_.clear();
  std::vector<const SceneObject*> overlays;
  const Placement view = CameraView();
  for (const SceneObject* root : World::Current().Roots()) {
    const Parts* parts = Parts::Find(*root);
    if (parts && parts->canvas && parts->canvas->IsOverlay())
      overlays.push_back(root);
    else
      Visit(*root, {.toScreen = view}, false);
  }
  entries_.insert(entries_.end(), top_.begin(), top_.end());
  top_.clear();
  Flatten(0);

  // Over everything, by their order.
  std::stable_sort(overlays.begin(), overlays.end(), [](const SceneObject* a, const SceneObject* b) {
    return Parts::Find(*a)->canvas->sortingOrder < Parts::Find(*b)->canvas->sortingOrder;
  });
  for (const SceneObject* overlay : overlays) {
    entries_.clear();
    Visit(*overlay, {.toScreen = overlay->Local()}, true);
    Flatten(0);
  }
  return items_;
}

int Scenery::Crop(const SceneObject& object, const Around& around) {
  const Box area = object.GetRect().Area();
  const Vec3 a = around.toScreen.Apply({area.x, area.y, 0});
  const Vec3 b = around.toScreen.Apply({area.x + area.width, area.y + area.height, 0});
  float left = std::min(a.x, b.x), right = std::max(a.x, b.x), low = std::min(a.y, b.y), high = std::max(a.y, b.y);
  if (around.crop >= 0) {
    const Box& outer = crops_[static_cast<std::size_t>(around.crop)];
    left = std::max(left, outer.x), right = std::min(right, outer.x + outer.width);
    low = std::max(low, outer.y), high = std::min(high, outer.y + outer.height);
  }
  crops_.push_back({left, low, std::max(right - left, 0.0f), std::max(high - low, 0.0f)});
  return static_cast<int>(crops_.size()) - 1;
}

// `around` is that of the parent, but for a piece's root, where it is the root's own.
void Scenery::Visit(const SceneObject& object, Around around, bool isPieceRoot) {
  if (!object.IsActiveItself()) return;
  if (!isPieceRoot) around.toScreen = around.toScreen * object.Local();
  const Parts* parts = Parts::Find(object);
  if (parts && !isPieceRoot) {
    if (const Canvas* canvas = parts->canvas; canvas && canvas->IsActive())
      return AddPiece(object, around, canvas->sortingLayer, canvas->sortingOrder,
                      canvas->overridesSorting ? top_ : entries_);
    if (const SortingGroup* group = parts->group; group && group->IsActive())
      return AddPiece(object, around, group->sortingLayer, group->sortingOrder, entries_);
  }
  around.alpha *= object.alpha;
  around.takesHits &= object.takesHits;
  if (around.alpha <= 0) return;
  if (parts) {
    if (parts->canvas) around.takesHits &= parts->canvas->takesHits;
    if (parts->crop && parts->crop->IsActive() && object.HasRect()) around.crop = Crop(object, around);
    for (Graphic* graphic = parts->graphic; graphic; graphic = graphic->next_)
      if (graphic->IsActive())
        entries_.push_back(
            {graphic->sortingLayer, graphic->sortingOrder, around.toScreen.origin.z, graphic, nullptr, around});
  }
  for (const SceneObject* child : object.Children()) Visit(*child, around, false);
}

void Scenery::AddPiece(const SceneObject& object, const Around& around, int layer, int order, std::vector<Entry>& to) {
  to.push_back({layer, order, around.toScreen.origin.z, nullptr, &object, around});
}

// Puts the entries from `from` on in order and turns them into items, each piece with its content in its place.
void Scenery::Flatten(std::size_t from) {
  const std::size_t to = entries_.size();
  const auto isBehind = [](const Entry& a, const Entry& b) {
    if (a.layer != b.layer) return a.layer < b.layer;
    if (a.order != b.order) return a.order < b.order;
    return a.z > b.z;
  };
  const auto first = entries_.begin() + static_cast<std::ptrdiff_t>(from);
  if (!std::is_sorted(first, entries_.end(), isBehind)) std::stable_sort(first, entries_.end(), isBehind);
  for (std::size_t i = from; i < to; ++i) {
    const Entry entry = entries_[i];
    if (entry.graphic) {
      const Around& around = entry.around;
      items_.push_back({entry.graphic, around.toScreen, around.alpha, around.crop, around.takesHits});
      continue;
    }
    Visit(*entry.piece, entry.around, true);
    Flatten(to);
  }
  entries_.resize(from);
}

std::vector<Ref<SceneObject>> Scenery::At(Vec2 pixel) {
  std::vector<Ref<SceneObject>> hit;
  const std::vector<Item>& items = Collect();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    if (!item->takesHits || !item->graphic->takesHits) continue;
    if (item->crop >= 0 && !crops_[static_cast<std::size_t>(item->crop)].Contains(pixel)) continue;
    if (item->graphic->Covers(item->toScreen.Undo({pixel.x, pixel.y, 0}).XY())) hit.push_back(&item->graphic->Object());
  }
  return hit;
}

}  // namespace engine
