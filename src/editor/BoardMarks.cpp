/*
 * Paints the editor's marks over the board, reading the open level, the palette and the measured
 * Coordinate afresh at each paint. FlowMarks draws arrows where a cell's way or entry differs from
 * the plain flow, or everywhere while such a brush is in hand. CellMarks lays grid lines, carrots,
 * faults and the brush's area over each other in that order; the cell under the mouse comes from
 * EditCtrl through the field pointed.
 */
#include "editor/BoardMarks.h"

#include <array>

#include "editor/Brush.h"
#include "editor/OpenLevel.h"
#include "editor/Palette.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"
#include "puzzle/level/Coordinate.h"

namespace {

// An arrow that points down, turned that way about the cell's middle.
void DrawArrow(engine::Painter& painter, const engine::Sprite* arrow, Point cell, int way, Color color) {
  // Indexed by the direction's number. The arrow points away from its upper edge, so the entry {1,
  // 0}, whose upper edge looks right, gives an arrow to the left.
  static constexpr std::array<Vec2, 5> ups{{{}, {0, 1}, {0, -1}, {1, 0}, {-1, 0}}};  // where its upper edge looks
  if (way == DirectionType::NONE || !arrow) return;
  const Vec2 up = ups.at(static_cast<std::size_t>(way)) * (Coordinate::Now().sizeX / 2);
  // The third argument is the upward vector turned a quarter clockwise: (0, 1) gives (1, 0), so
  // the arrow is turned and not mirrored.
  painter.Draw(*arrow, Coordinate::PuzzleToWorld(cell).XY(), {up.y, -up.x}, up, color);
}

void DrawBox(engine::Painter& painter, const engine::Box& box, Color color) {
  const float right = box.x + box.width, top = box.y + box.height;
  // The color sits in the corners, so the draw call itself takes no sprite and a white tint.
  const std::array<engine::Vertex, 4> corners{
      {{{box.x, box.y}, {}, color}, {{box.x, top}, {}, color}, {{right, top}, {}, color}, {{right, box.y}, {}, color}}};
  static constexpr std::array<std::uint32_t, 6> triangles{0, 1, 2, 0, 2, 3};
  painter.Draw(nullptr, corners, triangles, {1, 1, 1, 1});
}

engine::Box BoxOf(Point cell) {
  const Coordinate& board = Coordinate::Now();
  const Vec3 middle = Coordinate::PuzzleToWorld(cell);
  return {middle.x - board.sizeX / 2, middle.y - board.sizeY / 2, board.sizeX, board.sizeY};
}

// The side strips leave out the height of the lower and upper ones. Otherwise the corners would be
// painted twice and show darker or denser in a translucent color.
void DrawFrame(engine::Painter& painter, const engine::Box& box, float width, Color color) {
  DrawBox(painter, {box.x, box.y, box.width, width}, color);
  DrawBox(painter, {box.x, box.y + box.height - width, box.width, width}, color);
  DrawBox(painter, {box.x, box.y + width, width, box.height - 2 * width}, color);
  DrawBox(painter, {box.x + box.width - width, box.y + width, width, box.height - 2 * width}, color);
}

// Players cannot tell a carrot from the mole that wears its leaves; the designer can.
void DrawCarrots(engine::Painter& painter, Color tint) {
  static const engine::Sprite* carrot = engine::Sprites::Find("carrot");
  const Data::LevelGameData& level = OpenLevel::Current().Level();
  const float size = 0.2f * Coordinate::Now().sizeX;
  for (int x = 0; x < level.width && carrot; ++x)
    for (int y = 0; y < level.height; ++y)
      if (level.blockInfo[PlaceOf(level, {x, y})].Is(BlockBlocker::CARROT)) {
        // The picture's middle lies a fifth of a cell's width in from the upper and right edges.
        const engine::Box box = BoxOf({x, y});
        painter.Draw(*carrot, {box.x + box.width - size, box.y + box.height - size}, {size, 0}, {0, size}, tint);
      }
}

}  // namespace

void FlowMarks::Paint(engine::Painter& painter, const Color& tint) {
  static const engine::Sprite *flow = engine::Sprites::Find("edit_flow"), *entry = engine::Sprites::Find("edit_entry");
  const Data::LevelGameData& level = OpenLevel::Current().Level();
  const Brush::Kind brush = Palette::Current().Now().kind;
  const bool isPainted = brush == Brush::Kind::Flow || brush == Brush::Kind::Entry;
  // An empty list stands for the plain flow, which is drawn only for someone who paints ways.
  if (level.directionInfo.empty() && !isPainted) return;
  for (int x = 0; x < level.width; ++x)
    for (int y = 0; y < level.height; ++y) {
      // Plain means that blocks fall down and enter in the top row alone. Rows count from below,
      // so on a board 9 high that is y = 8.
      const DirectionInfo plain(+DirectionType::DOWN, y == level.height - 1 ? +InDirectionType::DOWN : 0);
      const DirectionInfo way = level.directionInfo.empty() ? plain : level.directionInfo[PlaceOf(level, {x, y})];
      if (isPainted || way.directionType != plain.directionType)
        DrawArrow(painter, flow, {x, y}, way.directionType, tint);
      if (isPainted || way.startDirectionType != plain.startDirectionType)
        DrawArrow(painter, entry, {x, y}, way.startDirectionType, tint);
    }
}

void CellMarks::Paint(engine::Painter& painter, const Color& tint) {
  const Coordinate& board = Coordinate::Now();
  const Vec2 size{board.sizeX * static_cast<float>(board.width), board.sizeY * static_cast<float>(board.height)};
  // The board's middle is the origin, so its lower left corner lies half its size to the left and
  // below.
  const Vec2 corner = size * -0.5f;
  constexpr float line = 0.008f;
  const Color pale = tint * Color::Hex(0xFFFAF0, 0.35f);
  // One line more than there are columns, to close the right side; half the line's width is taken
  // off so that it lies centered on the border.
  for (int x = 0; x <= board.width; ++x)
    DrawBox(painter, {corner.x + board.sizeX * static_cast<float>(x) - line / 2, corner.y, line, size.y}, pale);
  for (int y = 0; y <= board.height; ++y)
    DrawBox(painter, {corner.x, corner.y + board.sizeY * static_cast<float>(y) - line / 2, size.x, line}, pale);

  DrawCarrots(painter, tint);
  const Color coral = tint * Color::Hex(0xFF6F61);
  for (const LevelFault& fault : OpenLevel::Current().Faults())
    for (const int place : fault.cells) {
      // Undoes PlaceOf: with a height of 9, place 21 is column 21 / 9 = 2 and row 21 % 9 = 3.
      const engine::Box box = BoxOf({place / board.height, place % board.height});
      DrawBox(painter, box, coral * Color{1, 1, 1, 0.35f});
      DrawFrame(painter, box, 0.035f, coral);
    }
  if (!pointed) return;
  const Data::LevelGameData& level = OpenLevel::Current().Level();
  const Brush brush = Palette::Current().Now();
  // One frame runs round the whole area, from the lower left of its lowest cell to the upper right
  // of its highest. For a 2 x 2 piece at the edge it reaches past the board, and is then faint
  // because CanPaint refuses.
  const auto [lowest, highest] = brush.AreaFrom(level, *pointed);
  const engine::Box low = BoxOf(lowest), high = BoxOf(highest);
  DrawFrame(painter, {low.x, low.y, high.x + high.width - low.x, high.y + high.height - low.y}, 0.035f,
            tint * Color::Hex(0xFFFAF0, brush.CanPaint(level, *pointed) ? 1 : 0.3f));
}
