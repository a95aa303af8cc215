/*
 * Shows the palette as a row of tiles with pictures, and the brush in hand as a larger one beside
 * it. Started builds both and subscribes to the palette; from then on a click changes the palette,
 * and its signal brings Show to refresh what differs. Each Tile remembers the brush it was drawn
 * for, and MakePicture builds the picture from the same widgets the board uses, or from sprites.
 */
#include "editor/BrushShelf.h"

#include <fmt/format.h>

#include "editor/Hint.h"
#include "engine/controls/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/Widget.h"

namespace {

// It has the size of its drawing and is scaled as a whole, or corners that keep their shape would fill it.
SceneObject& MakeSprite(SceneObject& picture, const char* sprite, float size = 1) {
  constexpr float drawn = 100;
  SceneObject& made = World::Current().Make(sprite, &picture);
  made.MakeRect().SetSize({drawn, drawn});
  // With size 1 the scale is 0.01, so the sprite measures one unit and the scale of the picture
  // sets its real size.
  made.SetScale(size / drawn);
  made.Add<engine::Image>().SetSprite(sprite);
  return made;
}

// An empty cell, with a rim that sets it off from the shelf.
constexpr float rimSize = 1.14f;
void MakeCell(SceneObject& picture) {
  // The rim is made first and is larger, so that it shows round the cell.
  MakeSprite(picture, "bg_in", rimSize);
  MakeSprite(picture, "cell");
}

// It points down, and is turned.
void MakeArrow(SceneObject& picture, const Brush& brush) {
  // Indexed by the brush's way, in the same order as the arrows on the board: 3 turns the arrow by
  // -90 degrees, from down to left.
  static constexpr float angles[]{0, 0, 180, -90, 90};
  MakeSprite(picture, brush.kind == Brush::Kind::Flow ? "edit_flow" : "edit_entry").SetAngle(angles[brush.way]);
}

// What the brush leaves on a board, in a place that is so large.
void MakePicture(SceneObject& place, const Brush& brush, float size) {
  // Runs over a copy of the list, because destroying a child may change the list itself.
  for (SceneObject* before : std::vector(place.Children())) World::Current().Destroy(*before);
  SceneObject& picture = World::Current().Make("Picture", &place);
  picture.SetScale(size);
  if (brush.kind != Brush::Kind::Block && brush.layer.layerType == LayerType::NONE) {
    // Makes room for the rim: in a place of 60 the cell measures about 52.6 and its rim 60.
    picture.SetScale(size / rimSize);
    MakeCell(picture);
  }
  const auto put = [&picture](SceneObject& view) { view.SetParent(&picture, SceneObject::Keep::Local); };
  switch (brush.kind) {
    case Brush::Kind::Block: {
      const Ref<BlockHandler> block = Widget::Create<BlockHandler>();
      put(block->Object());
      block->SetData({}, {}, brush.block, {}, true);
      if (!IsLarge(brush.block)) return;
      // A large piece covers two cells each way. At half the scale it fits, and moving its main
      // cell by half a cell to the lower left centers the four.
      picture.SetScale(size / 2);
      block->Object().SetPosition({-0.5f, -0.5f, 0});
      return;
    }
    case Brush::Kind::Layer: {
      const Ref<LayerHandler> layer = Widget::Create<LayerHandler>();
      put(layer->Object());
      return layer->SetData(brush.layer, false);
    }
    case Brush::Kind::Gate: MakeSprite(picture, "sinkerhole"); return;
    case Brush::Kind::Flow:
    case Brush::Kind::Entry: return MakeArrow(picture, brush);
  }
}

constexpr float tileSize = 60, chosenSize = 96;

}  // namespace

void BrushShelf::Started() {
  // Tiles are added in the order of the kinds, so Show can use one index for both.
  for (std::size_t kind = 0; kind < Palette::Kinds().size(); ++kind) AddTile(kind);
  inHand_.picture = chosen;
  MakePicture(*chosen, Palette::Current().Now(), chosenSize);
  // Show compares with this brush, so it must be the one just drawn.
  inHand_.shown = Palette::Current().Now();
  Palette::Current().changed.Add(Ref(this), &BrushShelf::Show);
  Show();
}

void BrushShelf::AddTile(std::size_t kind) {
  if (kind > 0 && Palette::Kinds()[kind].beginsGroup) engine::Templates::Copy(*gap, list);
  const Ref<SceneObject> made = engine::Templates::Copy(*tile, list);
  // Keeps the index and not the brush, since the brush of a kind can change, for example with its
  // hits.
  made->Get<engine::Button>()->click.Add([kind] { Palette::Current().Take(kind); });
  made->Add<Hint>().words = Palette::Kinds()[kind].name;
  Tile& added = tiles_.emplace_back(Tile{made, made->Find("Frame"), made->Find("Picture"), {}});
  added.shown = Palette::Current().BrushOf(kind);
  MakePicture(*added.picture, added.shown, tileSize);
}

void BrushShelf::Show() {
  const Palette& palette = Palette::Current();
  const auto refresh = [](Tile& shown, const Brush& brush, float size) {
    // Drawing means destroying and making objects, so a tile whose brush is the same is left as it
    // is.
    if (shown.shown == brush) return;
    shown.shown = brush;
    MakePicture(*shown.picture, brush, size);
  };
  for (std::size_t kind = 0; kind < tiles_.size(); ++kind) {
    refresh(tiles_[kind], palette.BrushOf(kind), tileSize);
    tiles_[kind].frame->SetActive(kind == palette.InHand());
  }
  refresh(inHand_, palette.Now(), chosenSize);

  const Palette::Kind& kind = Palette::Kinds()[palette.InHand()];
  name->SetText(kind.name);
  hits->SetActive(kind.HasHits());
  count->SetText(std::to_string(palette.Hits()));
  lines->SetActive(kind.brush.kind == Brush::Kind::Flow || kind.brush.kind == Brush::Kind::Entry);
}
