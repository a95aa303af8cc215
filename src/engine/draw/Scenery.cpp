/*
 * Gathers what is to be drawn, back to front, and finds what lies under a pixel. Collect walks
 * down from the roots, handing place, opacity, crop and sorting piece on by value, and enters the
 * active graphics it reaches into their pieces. Flatten then sorts a piece and puts the pieces
 * within it in their places. At runs Collect itself, so it replaces what an earlier Collect
 * returned, crops included.
 */
#include "engine/draw/Scenery.h"

#include <algorithm>
#include <cmath>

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
  // The camera's size is half the height it sees: with a screen 1080 high and a size of 5, one
  // unit is 108 pixels. The origin then puts the camera's own place in the middle of the screen.
  const float scale = screen.y / (2 * camera->size);
  const Vec3 eye = camera->Object().WorldPosition();
  return {{scale, 0}, {0, scale}, 1, {screen.x / 2 - eye.x * scale, screen.y / 2 - eye.y * scale, 0}};
}

const std::vector<Scenery::Item>& Scenery::Collect() {
  // The inner lists are emptied but kept, so their memory serves again. The outer one may thus be
  // longer than pieceCount_, which tells how many are in use.
  for (std::vector<Entry>& piece : pieces_) piece.clear();
  if (pieces_.size() < FirstOther) pieces_.resize(FirstOther);
  pieceCount_ = FirstOther;
  entryCount_ = 0;
  inTree_.clear();
  items_.clear();
  crops_.clear();
  const Placement view = CameraView();
  for (const SceneObject* root : World::Current().Roots()) {
    const Parts* parts = Parts::Find(*root);
    const bool isOverlay = parts && parts->canvas && parts->canvas->IsOverlay();
    const int piece = isOverlay ? Overlays : TheScene;
    Visit(*root, {.item = {.toScreen = isOverlay ? Placement{} : view}, .piece = piece, .outermost = piece});
  }
  Flatten(TheScene);
  Flatten(Overlays);
  return items_;
}

void Scenery::Visit(const SceneObject& object, Around around) {
  if (!object.IsActiveItself()) return;
  const Placement local = object.Local();
  // The step counts in the parent's depth, so it is added before depth takes in the object's own.
  // A parent at z 1 with depth 2 and a child at 3 give 1 + 2 * 3 = 7.
  around.z += around.depth * static_cast<double>(local.origin.z);
  around.depth *= static_cast<double>(local.depth);
  Item& item = around.item;
  item.toScreen = item.toScreen * local;
  item.alpha *= object.alpha;
  item.takesHits &= object.takesHits;
  if (item.alpha <= 0) return;
  if (const Parts* parts = Parts::Find(object)) {
    if (parts->canvas && !parts->canvas->IsEnabled()) return;
    // Comes before the graphics, so that the object's own ones already fall into the new piece and
    // under the new crop.
    Enter(object, *parts, around);
    for (Graphic* graphic = parts->graphic; graphic; graphic = graphic->next_) {
      if (!graphic->IsActive()) continue;
      item.graphic = graphic;
      Add(around.piece, graphic->sortingLayer, graphic->sortingOrder, around.z, static_cast<int>(inTree_.size()), -1);
      inTree_.push_back(item);
    }
  }
  for (const SceneObject* child : object.Children()) Visit(*child, around);
}

// A canvas or a sorting group begins a piece of its own.
void Scenery::Enter(const SceneObject& object, const Parts& parts, Around& around) {
  // The first argument is a copy taken before around.piece changes, so the new piece is entered
  // into the one around it and not into itself.
  const auto begin = [&](int in, int layer, int order) {
    around.piece = pieceCount_++;
    if (pieces_.size() < static_cast<std::size_t>(pieceCount_)) pieces_.emplace_back();
    Add(in, layer, order, around.z, -1, around.piece);
  };
  if (const Canvas* canvas = parts.canvas; canvas) {
    around.item.takesHits &= canvas->takesHits;
    // A canvas with its own sorting is ranked among the outermost things instead of within the
    // piece around it.
    begin(canvas->overridesSorting ? around.outermost : around.piece, canvas->sortingLayer, canvas->sortingOrder);
  } else if (const SortingGroup* group = parts.group; group && group->IsActive()) {
    begin(around.piece, group->sortingLayer, group->sortingOrder);
  }
  if (parts.crop && parts.crop->IsActive() && object.HasRect()) around.item.crop = Crop(object, around.item);
}

void Scenery::Add(int piece, int layer, int order, double z, int item, int child) {
  pieces_[static_cast<std::size_t>(piece)].push_back({layer, order, std::llround(z * 1e6), entryCount_++, item, child});
}

int Scenery::Crop(const SceneObject& object, const Item& around) {
  const Box area = object.GetRect().Area();
  const Vec3 a = around.toScreen.Apply({area.x, area.y, 0});
  const Vec3 b = around.toScreen.Apply({area.x + area.width, area.y + area.height, 0});
  float left = std::min(a.x, b.x), right = std::max(a.x, b.x), low = std::min(a.y, b.y), high = std::max(a.y, b.y);
  const Vec2 screen = Device::Current().facts.screenSize;
  // An area from 80 to 150 within an outer one from 0 to 100 leaves 80 to 100, a width of 20. One
  // from 120 to 150 ends before it begins, and its width becomes 0 rather than negative.
  const Box outer = around.crop < 0 ? Box{0, 0, screen.x, screen.y} : crops_[static_cast<std::size_t>(around.crop)];
  left = std::max(left, outer.x), right = std::min(right, outer.x + outer.width);
  low = std::max(low, outer.y), high = std::min(high, outer.y + outer.height);
  crops_.push_back({left, low, std::max(right - left, 0.0f), std::max(high - low, 0.0f)});
  return static_cast<int>(crops_.size()) - 1;
}

// Puts what belongs to a piece in order, other pieces with all their content in their place.
void Scenery::Flatten(int piece) {
  std::vector<Entry>& entries = pieces_[static_cast<std::size_t>(piece)];
  // Larger z lies farther back. No two entries share a place, so equal ones keep the order of the
  // tree although the sort itself is not stable.
  std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
    if (a.layer != b.layer) return a.layer < b.layer;
    if (a.order != b.order) return a.order < b.order;
    if (a.z != b.z) return a.z > b.z;
    return a.place < b.place;
  });
  for (const Entry& entry : entries) {
    if (entry.item < 0)
      Flatten(entry.piece);
    else
      items_.push_back(inTree_[static_cast<std::size_t>(entry.item)]);
  }
}

// What is shrunk to nothing has no place to touch.
static bool HasArea(const Placement& placement) {
  // Also zero when both axes lie on one line: right (1, 2) and up (2, 4) give 4 on both sides.
  // Such a placement cannot be undone, and At has to undo it.
  return placement.right.x * placement.up.y != placement.right.y * placement.up.x;
}

std::vector<Ref<SceneObject>> Scenery::At(Vec2 pixel) {
  std::vector<Ref<SceneObject>> hit;
  const std::vector<Item>& items = Collect();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    if (!item->takesHits || !item->graphic->takesHits || !HasArea(item->toScreen)) continue;
    if (item->crop >= 0 && !crops_[static_cast<std::size_t>(item->crop)].Contains(pixel)) continue;
    // An object is listed once for each of its graphics that covers the pixel, so it can appear
    // more than once.
    if (item->graphic->Covers(item->toScreen.Undo({pixel.x, pixel.y, 0}).XY())) hit.push_back(&item->graphic->Object());
  }
  return hit;
}

}  // namespace engine
