#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "editor/Palette.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// The shelf below the board: each brush as what it paints. Beside it lies the one in hand, with its hits.
class BrushShelf : public Component {
 public:
  void Started() override;

  void OnClickMore(int by) { Palette::Current().ChangeHits(by); }
  void OnSetLines(bool takes) { Palette::Current().SetTakesLines(takes); }

 private:
  struct Tile {
    Ref<SceneObject> object, frame, picture;
    Brush shown;
  };
  void AddTile(std::size_t kind);
  void Show();

  std::vector<Tile> tiles_;
  Tile inHand_;

  // Parts of the template.
  Ref<SceneObject> tile, gap, list, chosen, hits, lines;
  Ref<engine::Text> name, count;
  BOOST_DESCRIBE_CLASS(BrushShelf, (), (OnClickMore, OnSetLines), (),
                       (tile, gap, list, chosen, hits, lines, name, count))
};
