#pragma once

#include <boost/describe.hpp>
#include <functional>

#include "puzzle/board/BlockGrid.h"

class EdgeMask;
struct LevelStart;
namespace engine {
class Image;
}

// Where the board stands, and how the window moves over one that is larger than the screen. Pieces of a frame show
// where such a board goes on.
class BoardWindow final : public Component {
 public:
  // The window pans from the level's far end to where play begins, or stands there at once; then comes `onStanding`.
  void Begin(const Ref<BlockGrid>& grid, const LevelStart& start);
  // Sets off for the nearest goal left, unless it is well in the window already. False when the window stays.
  bool Follow(const LevelGoals& goals);
  // The window has passed the cell and never comes back.
  bool HasLeft(Point cell) const;
  // Where a friend looks over the rail, or nothing.
  Ref<SceneObject> Seat() const { return seat->IsActiveItself() ? seat : nullptr; }

 private:
  std::pair<Point, Point> UsedCells() const;
  Vec3 BoardPosition(int centerX, int centerY) const;
  Tween PanTo(Vec3 position, float seconds);
  void MakeMasks();
  void SeatGuest(int stage);
  template <class View>
  void AddMask(MapMask side, int line, const Ref<SceneObject>& parent, const char* name, Vec3 position, bool isFirst);
  void RefreshMasks();

  Ref<BlockGrid> grid_;
  MapMove way_ = MapMove::NONE;  // in which the window moves over the board

  struct Mask {
    MapMask side;
    int line;  // its column or row
    Ref<EdgeMask> view;
  };
  std::vector<Mask> masks_;

  // Parts of the scene.
  Ref<SceneObject> topMask, bottomMask, leftMask, rightMask, seat;
  Ref<engine::Image> guest;

  BOOST_DESCRIBE_CLASS(BoardWindow, (), (), (), (topMask, bottomMask, leftMask, rightMask, seat, guest))
};
