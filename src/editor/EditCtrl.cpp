/*
 * Shows the open level on a board in the world and turns the hand's movements into strokes of the
 * brush. Edits go through OpenLevel, whose signal calls Show; that compares the level with shown_,
 * the copy last drawn, and rebuilds what differs. Tick places the camera and board first, then
 * carries on the stroke and finds the cell under the mouse. Scale and pan live in a View that the
 * world owns, so they outlast this component.
 */
#include "editor/EditCtrl.h"

#include <algorithm>
#include <cmath>

#include "editor/BoardMarks.h"
#include "editor/Brush.h"
#include "editor/EditDesk.h"
#include "editor/OpenLevel.h"
#include "editor/Palette.h"
#include "engine/controls/Input.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "puzzle/board/BlockGrid.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/LayerHandler.h"

using engine::Input;
using engine::Key;

namespace {

// How the designer looks at a level: as long as it is open, also over a trial.
struct View {
  // The level that this view belongs to; when another is open, Show starts scale and pan afresh.
  std::string set;
  int stage = -1;
  float scale = 0;  // 1: as in play; 0: as large as it fits
  Vec2 pan;         // in units of the world
  bool isForward = false, showsNames = false;
};
View& Look() { return World::Current().Own<View>(); }

constexpr float railWidth = 0.6f;  // in cells, at each side of a board
constexpr float zoomStep = 0.1f, leastZoom = 0.5f, mostZoom = 1;

}  // namespace

void EditCtrl::Started() {
  board->SetParent({}, SceneObject::Keep::Local);  // it is a thing of the world, not of the canvas
  OpenLevel::Current().changed.Add(Ref(this), &EditCtrl::Show);
  // Comes before the other two because it measures Coordinate, on which names and placing depend.
  Show();
  ShowNames();
  Place();
}

void EditCtrl::Destroyed() {
  OpenLevel::Current().EndStroke();  // a trial may begin with the hand still on the board
  // Started took the board off the canvas, so it does not go together with this object.
  if (board) World::Current().Destroy(*board);
}

// ---- what is seen ----

void EditCtrl::Show() {
  const OpenLevel& open = OpenLevel::Current();
  const Data::LevelGameData& level = open.Level();
  if (View& view = Look(); view.stage != open.Stage() || view.set != open.DataSet()) {
    // Another level starts fitted and centered, while depth and names stay as the designer set
    // them.
    view = {open.DataSet(), open.Stage(), 0, {}, view.isForward, view.showsNames};
    stroke_ = Stroke::None;  // it belongs to the level before
  }

  const bool isOtherSize = shown_.layerInfo.empty() || level.width != shown_.width || level.height != shown_.height;
  // Also true the first time, when nothing has been drawn. The copy then becomes a board of empty
  // cells, so each cell that holds something counts as changed below.
  if (isOtherSize) {
    Coordinate::Measure(level.width, level.height);
    grid->Init();
    shown_.layerInfo.assign(level.layerInfo.size(), {+LayerType::EMPTY, 0, 0});
    shown_.blockInfo.assign(level.blockInfo.size(), {});
    shown_.directionInfo.clear();
    shown_.width = level.width, shown_.height = level.height;
  }
  const auto isHole = [](const LayerInfo& layer) { return layer.layerType == LayerType::EMPTY; };
  // The ground depends only on which cells are holes, so a layer that turns into another kind does
  // not rebuild it.
  const bool isOtherShape = isOtherSize || !std::ranges::equal(level.layerInfo, shown_.layerInfo, {}, isHole, isHole);
  // Any change of flow redraws all cells, since the ways turn what lies on their layers.
  const bool isOtherFlow = level.directionInfo != shown_.directionInfo;
  bool anyPicture = false;
  for (int x = 0; x < level.width; ++x)
    for (int y = 0; y < level.height; ++y) {
      const std::size_t i = PlaceOf(level, {x, y});
      const BlockInfo &before = shown_.blockInfo[i], &now = level.blockInfo[i];
      // Noted when such a block comes or goes, as SetMarvane works on the whole grid and has to
      // wait until the cells are done.
      anyPicture |= before != now && (before.Is(BlockBlocker::MARVANE) || now.Is(BlockBlocker::MARVANE));
      if (before != now || level.layerInfo[i] != shown_.layerInfo[i] || isOtherFlow) ShowCell({x, y}, i);
    }
  // Not earlier, because the loop and ShowCell compare with the old copy.
  shown_ = level;
  if (anyPicture) grid->SetMarvane();
  if (isOtherShape) ShowGround();
  if (isOtherSize) ShowNames();
}

void EditCtrl::ShowCell(Point cell, std::size_t place) {
  const Data::LevelGameData& level = OpenLevel::Current().Level();
  const LayerInfo& layer = level.layerInfo[place];
  const BlockInfo& block = level.blockInfo[place];
  // A block that is already there would show how it changes.
  if (block != shown_.blockInfo[place] || layer.layerType == LayerType::EMPTY) grid->BlockDestroy(cell);
  // A hole gets neither layer nor block; its old block was destroyed just above.
  if (layer.layerType == LayerType::EMPTY) return grid->LayerDestroy(cell);
  grid->CreateLayer(cell, layer, true);
  if (!level.directionInfo.empty())
    grid->Layers()[cell]->TurnSinkerHole(DirectionType(level.directionInfo[place].directionType));
  // Finds no block where the old one was destroyed or none ever stood; an unchanged block stays as
  // it is.
  if (!grid->Blocks()[cell]) grid->CreateBlock(&Object(), cell, block, {}, true, Look().isForward);
}

void EditCtrl::ShowGround() {
  std::vector<Point> cells;
  // Reads the layers of the grid and not the level, so the cells must have been shown before.
  for (const Point cell : grid->Layers().Cells())
    if (grid->Layers()[cell]) cells.push_back(cell);
  ground->Object().SetActive(!cells.empty());
  if (cells.empty()) return;
  ground->blockScale = {Coordinate::Now().sizeX, Coordinate::Now().sizeY};
  ground->Object().SetPosition(Coordinate::PuzzleToWorld({0, 0}));
  ground->SetBlockPositions(cells);
}

void EditCtrl::ShowNames() {
  // A copy again, as destroying changes the children. Old names go first even when none are
  // wanted, which is how switching them off works.
  for (SceneObject* name : std::vector(names->Children())) World::Current().Destroy(*name);
  if (!Look().showsNames) return;
  for (const Point cell : grid->Layers().Cells()) {
    SceneObject& name = World::Current().Make("Name", &*names);
    name.SetPosition(Coordinate::PuzzleToWorld(cell));
    engine::Text& text = name.Add<engine::Text>();
    text.style = {.size = 15, .color = Color::Hex(0xFFFAF0), .outline = Color::Hex(0x3B1F4A), .stroke = 3};
    text.SetText(cell.ToString());
  }
}

void EditCtrl::ChangeDepth() {
  Look().isForward = !Look().isForward;
  // The depth is given to a block when it is created. Forgetting the shown blocks makes Show
  // destroy and create them again.
  shown_.blockInfo.assign(shown_.blockInfo.size(), {});
  Show();
}

void EditCtrl::ShowPoint() {
  Look().showsNames = !Look().showsNames;
  ShowNames();
}

// ---- where the board stands ----

float EditCtrl::FittingScale() const {
  // Measures the free room in world units and divides it by the board with its rails: 9 columns
  // count as 9 + 2 * 0.6 = 10.2 cells. The tighter direction decides, and 0.1 is the least, so a
  // tiny room cannot give zero or a negative scale.
  const Ref<engine::Camera> camera = engine::Camera::Main();
  const engine::Box room = EditDesk::Instance()->BoardRoom();
  const Vec2 corner = camera->ScreenToWorld({room.x, room.y, 0}).XY();
  const Vec2 size = camera->ScreenToWorld({room.x + room.width, room.y + room.height, 0}).XY() - corner;
  const Coordinate& now = Coordinate::Now();
  return std::max(0.1f, std::min(size.x / (now.sizeX * (static_cast<float>(now.width) + 2 * railWidth)),
                                 size.y / (now.sizeY * (static_cast<float>(now.height) + 2 * railWidth))));
}

void EditCtrl::Place() {
  const Ref<engine::Camera> camera = engine::Camera::Main();
  const float unit = Object().GetAround<engine::Canvas>()->UnitPixels();
  // Set before the calls of ScreenToWorld, which depend on it. It is half the screen's height in
  // canvas units, turned into world units: 900 pixels at 1.5 pixels a unit give 300 units.
  camera->size = engine::Device::Current().facts.screenSize.y / unit / 2 * Coordinate::worldOfUnit;
  const engine::Box room = EditDesk::Instance()->BoardRoom();
  const Vec3 middle = camera->ScreenToWorld({room.x + room.width / 2, room.y + room.height / 2, 0});
  // A stored 0 is worked out anew each time, so a fitted board follows changes of the window.
  const float scale = Look().scale > 0 ? Look().scale : FittingScale();
  board->SetPosition(AtDepth(middle.XY() + Look().pan, 0));
  board->SetScale({scale, scale, 1});
}

void EditCtrl::Pan(Point cells) {
  // One step is a cell as it appears now, so it is larger on screen when the board is zoomed in.
  const Vec2 cell = Vec2{Coordinate::Now().sizeX, Coordinate::Now().sizeY} * board->Scale().x;
  Look().pan = Look().pan + Vec2{static_cast<float>(cells.x), static_cast<float>(cells.y)} * cell;
}

// What lies under the mouse stays there. On its way the scale stops where all fits, and the board in the middle again.
void EditCtrl::Zoom(float steps, Vec2 pixel) {
  const Vec2 place = engine::Canvas::ToObject(*board, pixel);
  const float before = board->Scale().x, fitting = FittingScale();
  // The limits widen to take in the fitting scale: if a board fits at 0.4, it may shrink to 0.4
  // and not just to 0.5.
  float scale = std::clamp(before + zoomStep * steps, std::min(leastZoom, fitting), std::max(mostZoom, fitting));
  // From 0.75 with a fit at 0.8, a step to 0.85 stops at 0.8. The next step starts on the fit
  // itself and is let through.
  if ((before < fitting) != (scale < fitting) && before != fitting) scale = fitting;
  const bool fits = scale == fitting;
  Look().scale = fits ? 0 : scale;
  // A point 2 units right of the middle moves outwards by 0.2 when the scale goes from 0.8 to 0.9,
  // so the board shifts by 2 * (0.8 - 0.9) = -0.2.
  Look().pan = fits ? Vec2() : Look().pan + place * (before - scale);
}

bool EditCtrl::OnWheel(const engine::PointerEvent& event) {
  Zoom(event.moved.y, event.position);
  return true;
}

// ---- strokes ----

Point EditCtrl::CellAt(Vec2 pixel) const {
  return Coordinate::WorldToPuzzle(AtDepth(engine::Canvas::ToObject(*board, pixel), 0));
}

// False where another object lies on top, so nothing is painted through a page or the shelf.
bool EditCtrl::IsSeen(Vec2 pixel) const { return engine::Pointer::HitAt(pixel) == Ref<SceneObject>(&Object()); }

void EditCtrl::OnPointerDown(const engine::PointerEvent& event) {
  // A further finger does not begin a stroke of its own; Tick ends the running one when it sees
  // two.
  if (event.id != 0 && Input::Current().Touches().size() > 1) return;
  const Palette::Finger finger = Palette::Current().finger;
  Begin(finger == Palette::Finger::Paints   ? Stroke::Paints
        : finger == Palette::Finger::Erases ? Stroke::Erases
                                            : Stroke::Zooms,
        event.position);
}

void EditCtrl::Begin(Stroke stroke, Vec2 pixel) {
  stroke_ = stroke;
  last_ = pixel;
  // Draws at once, so a click without movement paints its cell. A zoom gets a distance of 0 here
  // and changes nothing yet.
  Draw(pixel);
}

// Every cell on the way from the last place, however fast the hand is.
void EditCtrl::Draw(Vec2 pixel) {
  if (stroke_ == Stroke::Zooms) {
    constexpr float pixelsOfStep = 30;
    Zoom((pixel.y - last_.y) / pixelsOfStep, pixel);
    last_ = pixel;
    return;
  }
  const Point from = CellAt(last_), to = CellAt(pixel);
  // The longer of the two distances in cells, so from {2, 3} to {5, 4} there are 3 steps and 4
  // places. At least 1 keeps the division below from dividing by zero.
  const int steps = std::max({std::abs(to.x - from.x), std::abs(to.y - from.y), 1});
  const Brush brush = Palette::Current().Now();
  const bool isWhollySeen = IsSeen(last_) && IsSeen(pixel);  // or the hand goes over the brushes or a page
  OpenLevel::Current().Stroke([&](Data::LevelGameData& level) {
    for (int i = 0; i <= steps; ++i) {
      const Vec2 place = last_ + (pixel - last_) * (static_cast<float>(i) / static_cast<float>(steps));
      // Asked place by place only if one end is covered; otherwise the whole way counts as seen.
      if (!isWhollySeen && !IsSeen(place)) continue;
      const Point cell = CellAt(place);
      stroke_ == Stroke::Paints ? brush.Paint(level, cell) : brush.Erase(level, cell);
    }
  });
  last_ = pixel;
}

void EditCtrl::Tick() {
  // Comes first because CellAt and Zoom turn pixels into places through the board's position and
  // scale.
  Place();
  const Input& input = Input::Current();
  const Vec2 mouse = input.MousePosition();
  const bool isRight = input.IsHeld(Key::MouseRight);
  if (input.WentDown(Key::MouseRight) && IsSeen(mouse)) {
    // Remembers which button leads the stroke, so that Tick follows the mouse and waits for the
    // right button, not for the press. It erases whatever the palette's finger is set to.
    isRight_ = true;
    Begin(Stroke::Erases, mouse);
  }
  if (stroke_ != Stroke::None) {
    const Vec2 pixel = isRight_ ? mouse : input.PressPosition();
    // Drawn before the check for release, so the last bit of the way is not lost.
    if (!(pixel == last_)) Draw(pixel);
    // A second finger ends a stroke just as letting go does.
    if (isRight_ ? !isRight : !input.IsPressed() || input.Touches().size() > 1) {
      stroke_ = Stroke::None;
      isRight_ = false;
      OpenLevel::Current().EndStroke();
    }
  }
  // The board moves below a mouse that rests, too.
  if (const Vec2 place = engine::Canvas::ToObject(*board, mouse); !(place == pointed_)) {
    pointed_ = place;
    const Point cell = CellAt(mouse);
    // Both are needed: the mouse may be over the board's surface but outside its cells, or over a
    // cell that something covers. Without a cell, CellMarks draws no frame for the brush.
    const bool isOver = Coordinate::Contains(cell) && IsSeen(mouse);
    marks->pointed = isOver ? std::optional(cell) : std::nullopt;
  }
}
