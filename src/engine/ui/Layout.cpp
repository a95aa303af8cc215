/*
 * Works out place and size of objects that have a LayoutBox and writes them to their rects. Begin
 * hooks the layout into the world; a run first lets Catch take over sizes that code has set, then
 * Inside goes from parent to child. Sizes come from below: Wish asks ContentSize, which for rows
 * and columns asks Share, which asks Wish of the children. Places come from above: Inside calls
 * LineUp, Wrap or PutFreely, and these end in Put. A parent must have its size before Inside
 * reaches it, because the room of its children is taken from it.
 */
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "engine/core/ObjectTable.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Parts.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"

// Places and sizes in this file count from the upper left corner, as one reads; Put turns them round.
namespace engine {

// Stands for room without a limit. Share compares with it and hands out no spare room in a
// direction that has no end.
static constexpr float endless = 1e6f;

// The number of the layout that runs now; 0 for none.
static std::uint32_t run = 0;
// Gives the run a fresh number, by which answers remembered in earlier runs no longer count and
// need no clearing. Two must not overlap: the end of the inner one would set the number to 0, and
// the outer would go on without remembered answers.
struct Running {
  Running() {
    static std::uint32_t last = 0;
    run = ++last;
  }
  ~Running() { run = 0; }
};

// Never destroyed, so Left can still reach the table when boxes go at the end of the program.
static ObjectTable<LayoutBox*>& Boxes() {
  static ObjectTable<LayoutBox*>& boxes = *new ObjectTable<LayoutBox*>;
  return boxes;
}

// Arranged from the start, so that anchors which code sets at once already lead out of the layout.
void LayoutBox::Joined() {
  Boxes().Of(Object()) = this;
  Rect& rect = Object().MakeRect();
  // Catch compares with this size, so only what changes after joining counts as set by code.
  given_ = rect.Size();
  rect.Arrange({}, given_);
}
// The entry stays with a null in it; BoxOf gives null for that just as for an object that never
// had a box.
void LayoutBox::Left() { Boxes().Of(Object()) = nullptr; }

namespace {

LayoutBox* BoxOf(const SceneObject& object) {
  LayoutBox** box = Boxes().Find(object);
  return box ? *box : nullptr;
}

// Objects without a box share one set of default rules, so callers need not ask whether there is a
// box.
const LayoutRules& Said(const SceneObject& object) {
  static const LayoutRules nothing;
  const LayoutBox* box = BoxOf(object);
  return box ? box->rules : nothing;
}

// Null when the object has no parts, no graphic, or a graphic of another type.
template <class T>
const T* Shown(const SceneObject& object) {
  const Parts* parts = Parts::Find(object);
  return parts ? dynamic_cast<const T*>(parts->graphic) : nullptr;
}

const Sprite* Picture(const SceneObject& object) {
  const Image* image = Shown<Image>(object);
  return image ? image->GetSprite() : nullptr;
}

// How much larger than drawn a picture is shown. One that stretches in one direction at most keeps its proportions and
// follows the side that the template gives.
float ShownScale(const Sprite& sprite, const LayoutRules& box) {
  // Slices at the left or right let a picture stretch in width, those at the top or bottom in
  // height. One drawn 100 by 50 with slices only at its left and right and a height of 25 is shown
  // at 0.5. Without any slices the height is asked before the width; with both kinds the scale is
  // 1.
  const bool isWide = sprite.slice.left + sprite.slice.right > 0, isHigh = sprite.slice.top + sprite.slice.bottom > 0;
  if (isWide && isHigh) return 1;
  if (!isHigh && box.height) return *box.height / sprite.size.y;
  if (!isWide && box.width) return *box.width / sprite.size.x;
  return 1;
}

// From the outline of the object's picture to the flat part on which its content stands.
Edges FaceOf(const SceneObject& object) {
  const Sprite* sprite = Picture(object);
  if (!sprite) return {};
  const Edges& face = sprite->face;
  // The face is measured on the sprite as drawn, so it shrinks or grows with the picture: 8 at a
  // scale of 0.5 leaves 4.
  const float scale = ShownScale(*sprite, Said(object));
  return {face.left * scale, face.top * scale, face.right * scale, face.bottom * scale};
}

// The face and the padding.
Edges AroundContent(const SceneObject& object) {
  const Edges face = FaceOf(object);
  const Vec2 pad = Said(object).pad;
  return {face.left + pad.x, face.top + pad.y, face.right + pad.x, face.bottom + pad.y};
}

// With no flow, text or picture, ContentSize would find nothing but padding, so PutFreely lets
// such an object fill its room.
bool IsGroup(const SceneObject& object) {
  return Said(object).flow == Flow::None && !Shown<Text>(object) && !Shown<Image>(object);
}

// The children that stand in line.
std::vector<SceneObject*> Flowing(const SceneObject& object) {
  // Keeps the order of the children, which is their order in the line. Inactive ones take up no
  // room and no gap.
  std::vector<SceneObject*> flowing;
  for (SceneObject* child : object.Children())
    if (child->IsActiveItself() && child->HasRect() && BoxOf(*child) && !Said(*child).isFree) flowing.push_back(child);
  return flowing;
}

// Three children have two gaps. None or one has 0, which also keeps count - 1 from wrapping round
// at zero.
float Gaps(const LayoutRules& box, std::size_t count) {
  return count > 1 ? box.gap * static_cast<float>(count - 1) : 0;
}

// The sizes of the children of a row or column in their room. While it only asks how large it would be, nothing
// stretches across.
std::vector<Vec2> Share(const SceneObject& object, const std::vector<SceneObject*>& flowing, Vec2 room, bool stretch) {
  const LayoutRules& line = Said(object);
  const bool isRow = line.flow == Flow::Row;
  std::vector<Vec2> sizes(flowing.size());
  // The first pass gives children without grow what they wish, and the second divides what is
  // left. In a row 320 wide with a gap of 10, a fixed child of 60 and two with grow 1 and 2: 320 -
  // 20 - 60 = 240, so these get 80 and 160.
  float left = (isRow ? room.x : room.y) - Gaps(line, flowing.size()), growth = 0;
  for (std::size_t i = 0; i < flowing.size(); ++i) {
    const float grow = Said(*flowing[i]).grow;
    growth += grow;
    if (grow > 0) continue;
    // A child in a row is asked with what those before it left over. A negative gap could make
    // that more than the room, hence the min.
    sizes[i] = Layout::Wish(*flowing[i], isRow ? std::min(left, room.x) : room.x);
    left -= isRow ? sizes[i].x : sizes[i].y;
  }
  for (std::size_t i = 0; i < flowing.size(); ++i) {
    const SceneObject& child = *flowing[i];
    const LayoutRules& box = Said(child);
    if (box.grow > 0) {
      // An overfull line gives 0 and no negative size. `left` is not lowered in this pass, so the
      // order of the children does not matter.
      const float part = std::max(0.0f, left) * box.grow / growth;
      sizes[i] = Layout::Wish(child, isRow && room.x < endless ? part : room.x);
      // In a row the part is the width, even if the child wishes for more. In a column the child
      // keeps at least the height it needs.
      if (isRow && room.x < endless) sizes[i].x = part;
      if (!isRow && room.y < endless) sizes[i].y = std::max(sizes[i].y, part);
    }
    if (!stretch) continue;
    // Across the line, whatever has no picture takes all the room; a picture does when both its sides are named.
    const bool fills = !Shown<Image>(child);
    if (isRow && !box.height && ((box.top && box.bottom) || fills) && room.y < endless)
      sizes[i].y = room.y - box.top.value_or(0) - box.bottom.value_or(0);
    if (!isRow && !box.width && ((box.left && box.right) || fills) && room.x < endless) {
      sizes[i].x = room.x - box.left.value_or(0) - box.right.value_or(0);
      // The new width may break text differently, so the height is asked again. The max keeps a
      // height that the child has gained by growing.
      if (!box.height) sizes[i].y = std::max(sizes[i].y, Layout::Wish(child, sizes[i].x).y);
    }
  }
  return sizes;
}

// Holds the cells from `from` up to but not including `to`. The width includes the gaps between
// them, the height is that of the highest.
struct GridLine {
  std::size_t from, to;
  Vec2 size;
};

// Puts cells in a line until the next would not fit or the line has `most` of them. Cells of 40
// with a gap of 10 in a room of 150 reach 40, 90, 140; a fourth would need 190 and begins a new
// line. A cell wider than the room still gets a line to itself.
std::vector<GridLine> Fill(const LayoutRules& grid, const std::vector<SceneObject*>& cells, float room,
                           std::size_t most) {
  std::vector<GridLine> lines;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    const Vec2 size = Layout::Wish(*cells[i], room);
    if (lines.empty() || i - lines.back().from == most || lines.back().size.x + grid.gap + size.x > room) {
      lines.push_back({i, i + 1, size});
      continue;
    }
    GridLine& line = lines.back();
    line.to = i + 1;
    line.size = {line.size.x + grid.gap + size.x, std::max(line.size.y, size.y)};
  }
  return lines;
}

// In the middle, five stand as three and two: the fifth alone below four would look left over.
std::vector<GridLine> Lines(const LayoutRules& grid, const std::vector<SceneObject*>& cells, float room) {
  std::vector<GridLine> lines = Fill(grid, cells, room, cells.size());
  if (grid.alignX != Side::Middle || lines.size() < 2) return lines;
  // Rounded up: five cells in two lines make (5 + 2 - 1) / 2 = 3 at most, so three and two. If
  // cells of unequal width then need more lines than before, the first division stays.
  std::vector<GridLine> even = Fill(grid, cells, room, (cells.size() + lines.size() - 1) / lines.size());
  return even.size() == lines.size() ? even : lines;
}

// The least that an object needs for what it holds.
Vec2 ContentSize(const SceneObject& object, float room) {
  const LayoutRules& box = Said(object);
  const Edges around = AroundContent(object);
  const float inner = room - around.left - around.right;
  Vec2 content;
  if (const Text* text = Shown<Text>(object)) content = text->PreferredSize(inner);
  const std::vector<SceneObject*> flowing = box.flow == Flow::None ? std::vector<SceneObject*>() : Flowing(object);
  if (box.flow == Flow::Grid) {
    const std::vector<GridLine> lines = Lines(box, flowing, inner);
    content.y += Gaps(box, lines.size());
    for (const GridLine& line : lines) content = {std::max(content.x, line.size.x), content.y + line.size.y};
  } else if (box.flow != Flow::None) {
    const bool isRow = box.flow == Flow::Row;
    // A named height lets children that grow in a column count with their part; without one they
    // count with their wish.
    const float high = box.height ? *box.height - around.top - around.bottom : endless;
    float along = Gaps(box, flowing.size()), across = 0;
    for (const Vec2 size : Share(object, flowing, {inner, high}, false)) {
      along += isRow ? size.x : size.y;
      across = std::max(across, isRow ? size.y : size.x);
    }
    content = {std::max(content.x, isRow ? along : across), std::max(content.y, isRow ? across : along)};
  }
  // Asked before face and padding are added, which would otherwise make an empty object look
  // filled. An empty one takes the full drawn size of its picture, also when that could stretch.
  const bool isFilled = content.x > 0 || content.y > 0;
  content = {content.x + around.left + around.right, content.y + around.top + around.bottom};
  if (const Sprite* sprite = Picture(object)) {
    // A picture is as large as it was drawn; one that stretches round content needs room for its corners only.
    const Edges& slice = sprite->slice;
    const Vec2 corners = sprite->Stretches() ? Vec2{slice.left + slice.right, slice.top + slice.bottom} : sprite->size;
    const Vec2 least = (isFilled ? corners : sprite->size) * ShownScale(*sprite, box);
    content = {std::max(content.x, least.x), std::max(content.y, least.y)};
  }
  return content;
}

// As high as the highest of its children.
float ContentHeight(const SceneObject& object, float room) {
  float height = 0;
  for (const SceneObject* child : Flowing(object)) height = std::max(height, Layout::Wish(*child, room).y);
  return height;
}

// The part of the spare room that goes before the content: of 30 it is 0, 30 or 15. When the
// content is too large, the middle lets it stick out equally on both sides.
float Spare(Side side, float spare) { return side == Side::Low ? 0 : side == Side::High ? spare : spare / 2; }

}  // namespace

// Rows in columns in rows ask the same again and again, so each object remembers its last answers of this run.
Vec2 Layout::Wish(const SceneObject& object, float room) {
  LayoutBox* box = BoxOf(object);
  if (!box) return ContentSize(object, room);
  const LayoutRules& rules = box->rules;
  if (rules.width && rules.height) return {*rules.width, *rules.height};
  // Answers hold for the same room in the same run only. Outside a run the number is 0 and nothing
  // remembered is used, as sizes may have changed since.
  for (const LayoutBox::Answer& answer : box->answers_)
    if (run != 0 && answer.run == run && answer.room == room) return answer.size;
  Vec2 content = ContentSize(object, rules.width.value_or(room));
  // With `most`, the highest child in line sets the height in place of the content, up to that
  // limit.
  if (rules.most) content.y = std::min(ContentHeight(object, rules.width.value_or(room)), *rules.most);
  const Vec2 size{rules.width.value_or(content.x), rules.height.value_or(content.y)};
  // The newest answer goes to the front and the one before it moves back, so the last two rooms
  // are remembered.
  box->answers_[1] = std::exchange(box->answers_[0], {run, room, size});
  return size;
}

// Sizes that code gave since the last layout become the objects' own.
void Layout::Catch(SceneObject& object) {
  if (LayoutBox* box = BoxOf(object); box && object.GetRect().IsArranged()) {
    // The comparison is with what the layout gave last, so its own results do not turn into rules.
    // Given 100 by 40 and found at 120 by 40, the object gets a width of 120 and its height stays
    // open. This has to come before any Put, which overwrites given_.
    const Vec2 now = object.GetRect().Size();
    if (now.x != box->given_.x) box->rules.width = now.x;
    if (now.y != box->given_.y) box->rules.height = now.y;
    box->given_ = now;
  }
  for (SceneObject* child : object.Children())
    if (child->HasRect()) Catch(*child);
}

void Layout::Put(SceneObject& object, Vec2 corner, Vec2 size) {
  LayoutBox* box = BoxOf(object);
  if (!box || !object.GetRect().IsArranged()) return;  // code took it over
  const Box parent = object.Parent()->GetRect().Area();
  const Vec2 pivot = object.GetRect().Pivot();
  // Noted along with the arranging, so the next Catch does not mistake this size for one set by
  // code.
  box->given_ = size;
  // The rect wants its pivot counted from below. In a parent 200 high whose area begins at 0, a
  // corner at 30, a height of 50 and a pivot of 0.5 give 200 - 30 - 25 = 145.
  object.GetRect().Arrange(
      {parent.x + corner.x + size.x * pivot.x, parent.y + parent.height - corner.y - size.y * (1 - pivot.y)}, size);
}

// One side named: hugs it. Both or none: stretches between them if it may, and stands in the middle if not.
void Layout::PutFreely(SceneObject& object, const Box& room) {
  const LayoutRules& box = Said(object);
  const bool isGroup = IsGroup(object);
  const float left = box.left.value_or(0), right = box.right.value_or(0);
  const float top = box.top.value_or(0), bottom = box.bottom.value_or(0);
  const bool fillsX = !box.width && ((box.left && box.right) || isGroup);
  const bool fillsY = !box.height && ((box.top && box.bottom) || isGroup);
  // The width is settled first, because the height of the content depends on it.
  Vec2 size = Wish(object, fillsX ? room.width - left - right : room.width);
  if (fillsX) size.x = room.width - left - right;
  if (fillsY) size.y = room.height - top - bottom;
  // In a room of 300, a size of 100 with 20 and 40 named leaves a spare of 140, so it stands at 20
  // + 70 = 90. An object that fills leaves no spare and stands at its low side.
  const auto along = [](const auto& low, const auto& high, float whole, float size) {
    const float spare = whole - low.value_or(0) - high.value_or(0) - size;
    if (low && !high) return *low;
    if (high && !low) return whole - *high - size;
    return low.value_or(0) + spare / 2;
  };
  Put(object,
      {room.x + along(box.left, box.right, room.width, size.x),
       room.y + along(box.top, box.bottom, room.height, size.y)},
      size);
}

void Layout::LineUp(SceneObject& object) {
  const LayoutRules& line = Said(object);
  const bool isRow = line.flow == Flow::Row;
  const Edges around = AroundContent(object);
  const Vec2 whole = object.GetRect().Size();
  const Vec2 room{whole.x - around.left - around.right, whole.y - around.top - around.bottom};
  const std::vector<SceneObject*> flowing = Flowing(object);
  const std::vector<Vec2> sizes = Share(object, flowing, room, true);
  float used = Gaps(line, sizes.size());
  for (const Vec2 size : sizes) used += isRow ? size.x : size.y;
  // Children that grow have usually used the room up, so the alignment along the line shows only
  // where some is left.
  float along = Spare(isRow ? line.alignX : line.alignY, (isRow ? room.x : room.y) - used);
  for (std::size_t i = 0; i < flowing.size(); ++i) {
    const LayoutRules& box = Said(*flowing[i]);
    const Vec2 size = sizes[i];
    const float spare = isRow ? room.y - size.y : room.x - size.x;
    float across = Spare(isRow ? line.alignY : line.alignX, spare);
    // A named side overrides the alignment across the line. If both are named the low one decides,
    // and Share has stretched what may stretch between them.
    const auto &low = isRow ? box.top : box.left, &high = isRow ? box.bottom : box.right;
    if (low) across = *low;
    if (high && !low) across = spare - *high;
    const Vec2 place = isRow ? Vec2{along, across} : Vec2{across, along};
    Put(*flowing[i], place + Vec2{around.left, around.top}, size);
    along += (isRow ? size.x : size.y) + line.gap;
  }
}

void Layout::Wrap(SceneObject& object) {
  const LayoutRules& grid = Said(object);
  const Edges around = AroundContent(object);
  const Vec2 whole = object.GetRect().Size();
  const Vec2 room{whole.x - around.left - around.right, whole.y - around.top - around.bottom};
  const std::vector<SceneObject*> cells = Flowing(object);
  // Divided by the same function that ContentSize uses, so a grid as wide as it was measured gets
  // the lines it was measured with.
  const std::vector<GridLine> lines = Lines(grid, cells, room.x);
  float high = Gaps(grid, lines.size());
  for (const GridLine& line : lines) high += line.size.y;
  float y = around.top + Spare(grid.alignY, room.y - high);
  for (const GridLine& line : lines) {
    float x = around.left + Spare(grid.alignX, room.x - line.size.x);
    for (std::size_t i = line.from; i < line.to; ++i) {
      // Asked with the same room as in Fill, so the size agrees with the one that the line was
      // built from.
      const Vec2 size = Wish(*cells[i], room.x);
      // Cells stand in the middle of their line: one of 40 in a line of 60 begins 10 lower.
      Put(*cells[i], {x, y + (line.size.y - size.y) / 2}, size);
      x += size.x + grid.gap;
    }
    y += line.size.y + grid.gap;
  }
}

void Layout::Inside(SceneObject& object) {
  const Flow flow = Said(object).flow;
  if (flow == Flow::Grid) Wrap(object);
  if (flow == Flow::Row || flow == Flow::Column) LineUp(object);
  const Edges face = FaceOf(object);
  const Vec2 whole = object.GetRect().Size();
  // Children that stand freely get the whole face; the padding applies only to those in line.
  const Box room{face.left, face.top, whole.x - face.left - face.right, whole.y - face.top - face.bottom};
  for (SceneObject* child : object.Children()) {
    if (!child->IsActiveItself() || !child->HasRect()) continue;
    // Those in line already have their places from LineUp or Wrap. A child without a box is left
    // where it is, but its own children are still laid out.
    if (BoxOf(*child) && (flow == Flow::None || Said(*child).isFree)) PutFreely(*child, room);
    Inside(*child);
  }
}

void Layout::Run(SceneObject& root) {
  if (!root.HasRect()) return;
  const Running running;
  Catch(root);
  if (const Ref<SceneObject> parent = root.Parent(); parent && parent->HasRect() && BoxOf(root)) {
    const Edges face = FaceOf(*parent);
    const Vec2 whole = parent->GetRect().Size();
    // In a row, column or grid the parent decides about this object, so here it keeps its place
    // and size and only its inside is arranged.
    if (Said(*parent).flow == Flow::None || Said(root).isFree)
      PutFreely(root, {face.left, face.top, whole.x - face.left - face.right, whole.y - face.top - face.bottom});
  }
  Inside(root);
}

// The outermost canvases; those within are laid out with what is around them.
void Layout::RunBelow(const std::vector<SceneObject*>& objects) {
  for (SceneObject* object : objects) {
    if (!object->IsActive()) continue;
    const Parts* parts = Parts::Find(*object);
    if (!parts || !parts->canvas) {
      RunBelow(object->Children());
      continue;
    }
    // The canvas comes first, since Inside takes the room for the children from its size.
    parts->canvas->Fit();
    Catch(*object);
    Inside(*object);
  }
}

void Layout::Run() {
  const Running running;
  RunBelow(World::Current().Roots());
}

void Layout::Begin() {
  Device::Current().screenChanged.Add([] { Rect::NoteChange(); });
  World::Current().arranges.Add([seen = std::uint32_t{0}]() mutable {
    // Nothing is laid out while no rect has changed. A new screen counts as a change through the
    // listener above.
    if (seen == Rect::Changes()) return;
    Run();
    // Read again after the run, because arranging may change rects itself; with the count from
    // before, the layout would start again each time.
    seen = Rect::Changes();
  });
}

}  // namespace engine
