// Shows the game's drawings side by side under their names, on the board's colour and on the interface's cream.
//
//   ./sheet OUT.png [ATLAS...]
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <vector>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"

using namespace engine;

namespace {

constexpr float side = 100, gap = 8, label = 16;
// Two squares with a gap before, between and after them, and below them the name: 224 by 132. Nine
// such columns make a sheet 2016 wide.
constexpr Vec2 cell{2 * side + 3 * gap, side + 2 * gap + label};
constexpr int columns = 9;

// Scales the drawing, up or down, until its longer side is `side`, and keeps its shape: 200 by 50
// becomes 100 by 25. `middle` is counted from the middle of the sheet, with y upwards.
void AddPicture(SceneObject& sheet, const Sprite& sprite, Vec2 middle) {
  SceneObject& object = World::Current().Make(sprite.name, &sheet);
  object.MakeRect().SetSize(sprite.size * (side / std::max(sprite.size.x, sprite.size.y)));
  object.GetRect().SetAnchoredPosition(middle);
  object.Add<Image>().SetSprite(&sprite);
}

void AddName(SceneObject& sheet, const std::string& name, Vec2 middle) {
  SceneObject& object = World::Current().Make("name", &sheet);
  object.MakeRect().SetSize({cell.x - gap, label + 4});
  object.GetRect().SetAnchoredPosition(middle);
  Text& text = object.Add<Text>();
  text.style = {.size = 15, .color = {1, 1, 1, 1}};
  text.lines = 1;
  text.SetText(name);
}

// Adds a square of 108, which leaves a rim of 4 round a picture of 100. All squares go into one
// mesh, and each call numbers its corners from 0: two triangles that share the diagonal from 0 to
// 2.
void AddCream(Mesh& cream, Vec2 middle) {
  const float half = (side + gap) / 2;
  const Color color = Color::Hex(0xFFF5DC);
  cream.Add({{{middle + Vec2{-half, -half}, {}, color},
              {middle + Vec2{half, -half}, {}, color},
              {middle + Vec2{half, half}, {}, color},
              {middle + Vec2{-half, half}, {}, color}},
             {0, 1, 2, 0, 2, 3}});
}

void Draw(const std::string& file, const std::vector<const Sprite*>& sprites) {
  // Rounds up, so that a last row that is not full still counts: ten drawings give (10 + 8) / 9 =
  // 2 rows.
  const auto rows = static_cast<float>((static_cast<int>(sprites.size()) + columns - 1) / columns);
  const Vec2 size{cell.x * columns, cell.y * rows};
  World world;
  Renderer::Current().OpenUnseen(size);
  world.Make("camera").Add<Camera>().background = Color::Hex(0x2A2152);
  SceneObject& sheet = world.Make("sheet");
  Canvas& canvas = sheet.Add<Canvas>();
  canvas.reference = size;
  canvas.Fit();
  // One mesh for all the cream, made before the pictures so that it lies beneath them. The view
  // already holds it when the loop below fills it.
  const auto cream = std::make_shared<Mesh>();
  world.Make("cream", &sheet).Add<MeshView>().mesh = cream;
  for (std::size_t i = 0; i < sprites.size(); ++i) {
    // The cell's middle, counted from the top left corner with y downwards; the next line turns
    // this into the sheet's own way of counting. In a sheet of one row, 2016 by 132, the first
    // cell has its place at (112, 66) and so its middle at (-896, 0).
    const Vec2 place = Vec2{static_cast<float>(i % columns) + 0.5f, static_cast<float>(i / columns) + 0.5f} * cell;
    const Vec2 middle{place.x - size.x / 2, size.y / 2 - place.y};
    // From the cell's middle to that of the cream picture: 54 to the right and 8 up, which leaves
    // room for the name. The other picture stands as far to the left, at the same height.
    const Vec2 aside{(side + gap) / 2, label / 2};
    AddPicture(sheet, *sprites[i], {middle.x - aside.x, middle.y + aside.y});
    AddCream(*cream, middle + aside);
    AddPicture(sheet, *sprites[i], middle + aside);
    AddName(sheet, sprites[i]->name, {middle.x, middle.y - (side + gap) / 2});
  }
  Renderer::Current().Save(file);
  Renderer::Current().Close();
}

}  // namespace

int main(int count, char** words) try {
  if (count < 2) return std::fputs("sheet OUT.png [ATLAS...]\n", stderr), 2;
  Sprites::Open(DRAWINGS);
  std::vector<const Sprite*> sprites = Sprites::All();
  const auto isWanted = [&](const Sprite* sprite) {
    // Without atlas names every drawing is wanted.
    return count == 2 || std::find(words + 2, words + count, sprite->atlas) != words + count;
  };
  std::erase_if(sprites, [&](const Sprite* sprite) { return !isWanted(sprite); });
  // Reached only if nothing at all is left. An unknown atlas named beside a known one is passed
  // over without a word.
  if (sprites.empty()) return std::fputs("there is no such atlas\n", stderr), 1;
  Draw(words[1], sprites);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
