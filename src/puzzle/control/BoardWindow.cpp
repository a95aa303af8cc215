/*
 * Places the board on the screen and, when it is larger than the window, scrolls it along one
 * axis. The grid's current position holds the window's centre, as the pan's destination; the board
 * itself moves the opposite way. `Begin` must come first: it picks the way and the centre, sets
 * the board, then builds the frame and the guest's seat from that place. Later `Follow` shifts the
 * centre towards the goals, and `HasLeft` judges cells by it. Each step of a pan refreshes the
 * frame from where the board really is.
 */
#include "puzzle/control/BoardWindow.h"

#include <algorithm>
#include <array>

#include "engine/draw/Image.h"
#include "puzzle/control/LevelStart.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/LevelData.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/MaskHandlers.h"
#include "puzzle/views/Widget.h"

namespace {

// The window thus covers 9 columns and 11 rows, the centre included.
constexpr int reachX = 4, reachY = 5;  // of the window, from its centre

bool IsUpDown(MapMove way) { return way == MapMove::DOWN || way == MapMove::UP; }
bool IsSideways(MapMove way) { return way == MapMove::LEFT || way == MapMove::RIGHT; }

// How far the middle of the used cells lies off the board's middle, in cells.
float OffCenter(int cells, int first, int last) {
  // The shift that brings the used cells to the middle: of 9 columns with 0 to 6 in use, (9 - 7) /
  // 2 - 0 = 1 cell to the right. Halving as float keeps half cells.
  return static_cast<float>(cells - (last - first + 1)) / 2 - static_cast<float>(first);
}

}  // namespace

void BoardWindow::Begin(const Ref<BlockGrid>& grid, const LevelStart& attempt) {
  const Data::LevelData& level = attempt.level;
  const int width = Coordinate::Now().width, height = Coordinate::Now().height;
  grid_ = grid;
  way_ = MapMove(level.mapMove);
  // A board that fits into the window does not scroll. This also keeps the lowest centre below the
  // highest one in the cases below.
  if ((IsUpDown(way_) && height <= 2 * reachY + 1) || (IsSideways(way_) && width <= 2 * reachX + 1))
    way_ = MapMove::NONE;

  const int lastX = width - 1 - reachX, lastY = height - 1 - reachY;
  const auto [first, last] = UsedCells();  // a board may be larger than what is used of it
  // Without scrolling this centre only feeds the grid's current position; `BoardPosition` does not
  // use it then.
  Point far{(first.x + last.x) / 2, (first.y + last.y) / 2}, start = far;
  switch (way_) {
    case MapMove::NONE: break;
    // Play begins at the end that the window moves away from. With 20 rows the centre starts at
    // row 14, while the far end shown first is row 5.
    case MapMove::DOWN: far = {reachX, reachY}, start = {reachX, lastY}; break;
    case MapMove::UP: far = {reachX, lastY}, start = {reachX, reachY}; break;
    case MapMove::LEFT: far = {reachX, reachY}, start = {lastX, reachY}; break;
    case MapMove::RIGHT: far = {lastX, reachY}, start = {reachX, reachY}; break;
  }
  // With both the same there is no pan, and `onStanding` is called before `Begin` returns.
  if (!attempt.isShownRound) far = start;
  grid_->currentPositionX = start.x;
  grid_->currentPositionY = start.y;

  // Without its callback: that belongs to the attempt before.
  World::Current().tweens.Complete(Ref<engine::Living>(&grid_->Object()), false);
  // Must come before the masks and the guest, which both read the board's position.
  grid_->Object().SetPosition(BoardPosition(far.x, far.y));
  MakeMasks();
  SeatGuest(level.stage);
  // Holds its own copy of the callback, since the pan outlasts this call.
  const auto stands = [onStanding = attempt.onStanding] {
    if (onStanding) onStanding();
  };
  if (start == far) return stands();
  PanTo(BoardPosition(start.x, start.y), 2).OnComplete(stands);
}

// The lowest column and row that hold a cell, and the highest.
std::pair<Point, Point> BoardWindow::UsedCells() const {
  // Starts beyond every cell, so that the first one found lowers it; without any cell it stays
  // there.
  Point first{Coordinate::Now().width, Coordinate::Now().height}, last;
  for (const Point cell : grid_->Layers().Cells()) {
    if (!grid_->Layers()[cell]) continue;
    first = {std::min(first.x, cell.x), std::min(first.y, cell.y)};
    last = {std::max(last.x, cell.x), std::max(last.y, cell.y)};
  }
  return {first, last};
}

// Along the way in which the board scrolls, the window's centre stands in the middle of the screen; across it, the
// middle of the cells that are used.
Vec3 BoardWindow::BoardPosition(int centerX, int centerY) const {
  const auto [first, last] = UsedCells();
  const Vec3 center = Coordinate::PuzzleToWorld({centerX, centerY});
  return {IsSideways(way_) ? -center.x : Coordinate::Now().sizeX * OffCenter(Coordinate::Now().width, first.x, last.x),
          IsUpDown(way_) ? -center.y : Coordinate::Now().sizeY * OffCenter(Coordinate::Now().height, first.y, last.y),
          0};
}

// A friend looks over the rail of a small board, in each level another.
void BoardWindow::SeatGuest(int stage) {
  constexpr int mostRows = 8;
  static constexpr std::array friends{"friend_vavi", "friend_daz", "friend_zive", "friend_vezave"};
  // The highest column and the highest row need not meet in a cell, so the search goes left along
  // the top row.
  auto [first, last] = UsedCells();
  while (last.x > 0 && !grid_->Layers()[last]) --last.x;  // to the end of the highest row
  // The guest needs two neighbouring cells. `Contains` is asked before the lookup, because this
  // column is -1 when the row ends at column 0.
  const Point beside{last.x - 1, last.y};
  const bool hasSeat = way_ == MapMove::NONE && last.y - first.y < mostRows && grid_->Layers().Contains(beside) &&
                       grid_->Layers()[beside];
  seat->SetActive(hasSeat);
  if (!hasSeat) return;
  guest->SetSprite(friends.at(static_cast<std::size_t>(stage) % friends.size()));
  // The mean of both centres is the middle of their shared edge; half a cell more lifts it to the
  // top of the row.
  const Vec3 edge = (Coordinate::PuzzleToWorld(last) + Coordinate::PuzzleToWorld(beside)) * 0.5f;
  seat->SetPosition(grid_->Object().Position() + edge + Vec3{0, Coordinate::Now().sizeY / 2, 1});
}

// ---- the window's frame ----

template <class View>
void BoardWindow::AddMask(MapMask side, int line, const Ref<SceneObject>& parent, const char* name, Vec3 position,
                          bool isFirst) {
  const Ref<View> mask = Widget::Create<View>();
  const Ref<SceneObject> piece = &mask->Object();
  piece->SetParent(parent, SceneObject::Keep::Local);
  piece->name = name;
  piece->SetPosition(position);
  piece->SetScale(Coordinate::Now().sizeX);
  mask->SetData(isFirst);
  masks_.push_back({side, line, mask});
}

void BoardWindow::MakeMasks() {
  // The list is emptied first, so a further `Begin` does not mix old pieces with new ones.
  for (const Mask& mask : std::exchange(masks_, {}))
    if (mask.view) World::Current().Destroy(mask.view->Object());

  const bool isUpDown = IsUpDown(way_), isSideways = IsSideways(way_);
  // Across its way the board stands still, but perhaps not in the middle.
  const Vec3 board = grid_->Object().Position();
  // A zero for x or y means the board's own coordinate, which keeps the pieces in line with its
  // columns or rows.
  const auto place = [&board](const Ref<SceneObject>& parent, bool isShown, int x, int y) {
    parent->SetActive(isShown);
    parent->SetPosition({x == 0 ? board.x : Coordinate::Now().sizeX * static_cast<float>(x),
                         y == 0 ? board.y : Coordinate::Now().sizeY * static_cast<float>(y), 0});
  };
  place(topMask, isUpDown, 0, reachY + 1);
  place(bottomMask, isUpDown, 0, -reachY - 1);
  place(leftMask, isSideways, -reachX - 1, 0);
  place(rightMask, isSideways, reachX + 1, 0);

  constexpr float depth = -4.5f;  // before the blocks, behind the effects
  for (int x = 0; x < Coordinate::Now().width && isUpDown; ++x) {
    const Vec3 place{Coordinate::PuzzleToWorld({x, 0}).x, 0, depth};
    AddMask<MaskUpDownHandler>(MapMask::UP, x, topMask, "MaskUp", place, true);
    AddMask<MaskUpDownHandler>(MapMask::DOWN, x, bottomMask, "MaskDown", place, false);
  }
  for (int y = 0; y < Coordinate::Now().height && isSideways; ++y) {
    // Each row lies 0.01 before the one below it, row 10 at -4.6, so no two pieces of a side share
    // a depth.
    const Vec3 place{0, Coordinate::PuzzleToWorld({0, y}).y, depth - 0.01f * static_cast<float>(y)};
    AddMask<MaskLeftRightHandler>(MapMask::LEFT, y, leftMask, "MaskLeft", place, true);
    AddMask<MaskLeftRightHandler>(MapMask::RIGHT, y, rightMask, "MaskRight", place, false);
  }
  RefreshMasks();
}

// Each piece is shown where the board goes on beyond it.
void BoardWindow::RefreshMasks() {
  // Read from the board, not from the grid's current position, which already holds the destination
  // during a pan. The board stands at minus the centre, so the cell found is the centre's mirror
  // image: of 15 columns, 10 stands for 14 - 10 = 4.
  const Point opposite = Coordinate::WorldToPuzzle(grid_->Object().Position());
  const int column = Coordinate::Now().width - 1 - opposite.x, row = Coordinate::Now().height - 1 - opposite.y;
  const auto cellsBeyond = [&](MapMask side) {
    switch (side) {
      // With 20 rows and the centre at row 14 this gives 0 above and 14 - 5 = 9 below.
      case MapMask::UP: return Coordinate::Now().height - 1 - row - reachY;
      case MapMask::DOWN: return row - reachY;
      case MapMask::LEFT: return column - reachX;
      case MapMask::RIGHT: return Coordinate::Now().width - 1 - column - reachX;
      case MapMask::NONE: break;
    }
    return 0;
  };
  for (const Mask& mask : masks_) {
    const bool isRow = mask.side == MapMask::LEFT || mask.side == MapMask::RIGHT;
    const Point line = isRow ? Point{0, mask.line} : Point{mask.line, 0};
    mask.view->Object().SetActive(grid_->IsActiveMask(line.x, line.y, mask.side, isRow ? column : row));
    mask.view->SetReach(cellsBeyond(mask.side) - 1);
  }
}

Tween BoardWindow::PanTo(Vec3 position, float seconds) {
  return MoveTo(&grid_->Object(), position, seconds).OnStep([self = Ref<BoardWindow>(this)] { self->RefreshMasks(); });
}

// ---- on to the next goals ----

bool BoardWindow::Follow(const LevelGoals& goals) {
  constexpr int margin = 2;
  // References into the grid: what is assigned below is the new centre at once, before the board
  // has moved.
  int &x = grid_->currentPositionX, &y = grid_->currentPositionY;
  const Point before{x, y};
  if (const auto goal = grid_->GetFinalMissionX(goals, way_)) {
    // The inner bound keeps the window on the board, the outer one keeps it from turning back. The
    // centre goes two cells past the goal, which stays in view.
    if (way_ == MapMove::LEFT) x = std::min(x, std::max(*goal - margin, reachX));
    if (way_ == MapMove::RIGHT) x = std::max(x, std::min(*goal + margin, Coordinate::Now().width - 1 - reachX));
  }
  if (const auto goal = grid_->GetFinalMissionY(goals, way_)) {
    // From centre 14 with a goal in row 6: max(6 - 2, 5) = 5, then min(14, 5) = 5.
    if (way_ == MapMove::DOWN) y = std::min(y, std::max(*goal - margin, reachY));
    if (way_ == MapMove::UP) y = std::max(y, std::min(*goal + margin, Coordinate::Now().height - 1 - reachY));
  }
  if (before == Point{x, y}) return false;
  // A pan still under way would pull the board towards the old centre.
  World::Current().tweens.Kill(Ref<engine::Living>(&grid_->Object()));
  PanTo(BoardPosition(x, y), ZadiVarerConstant::Instance().timing.mapMoveDuration);
  return true;
}

bool BoardWindow::HasLeft(Point cell) const {
  switch (way_) {
    // With the centre at row 5 the window ends at row 10, so row 11 is left behind and row 10 is
    // not. Cells still ahead give false.
    case MapMove::DOWN: return cell.y > grid_->currentPositionY + reachY;
    case MapMove::UP: return cell.y < grid_->currentPositionY - reachY;
    case MapMove::LEFT: return cell.x > grid_->currentPositionX + reachX;
    case MapMove::RIGHT: return cell.x < grid_->currentPositionX - reachX;
    case MapMove::NONE: break;
  }
  return false;
}
