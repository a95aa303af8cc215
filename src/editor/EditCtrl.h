#pragma once

#include <boost/describe.hpp>

#include "engine/controls/Pointer.h"
#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

class BlockGrid;
class CellMarks;
class GridBound;

// The board on the designer's table: it shows the open level as the game draws it, and turns strokes of the mouse or a
// finger into edits. It stands on what takes the touches, behind all else.
class EditCtrl : public Component, public engine::IPointerDown, public engine::IWheel {
 public:
  void Started() override;
  void Destroyed() override;
  void Tick() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  bool OnWheel(const engine::PointerEvent& event) override;

  // Moves the board by so many cells.
  void Pan(Point cells);
  // Blocks stand before the arrows, or behind them.
  void ChangeDepth();
  // Names the cells, or no longer.
  void ShowPoint();

 private:
  enum class Stroke { None, Paints, Erases, Zooms };

  void Show();
  void ShowCell(Point cell, std::size_t place);
  void ShowGround();
  void ShowNames();
  void Place();
  float FittingScale() const;
  void Zoom(float steps, Vec2 pixel);
  void Begin(Stroke stroke, Vec2 pixel);
  void Draw(Vec2 pixel);
  Point CellAt(Vec2 pixel) const;
  // Nothing stands before the table there.
  bool IsSeen(Vec2 pixel) const;

  Data::LevelGameData shown_;
  Stroke stroke_ = Stroke::None;
  bool isRight_ = false;  // with the mouse's right button
  Vec2 last_;             // of the stroke, in pixels
  Vec2 pointed_;          // the mouse's place on the board

  // Parts of the screen.
  Ref<SceneObject> board, names;
  Ref<BlockGrid> grid;
  Ref<GridBound> ground;
  Ref<CellMarks> marks;

  BOOST_DESCRIBE_CLASS(EditCtrl, (), (), (), (board, names, grid, ground, marks))
};
