#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

struct Collection;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A friend's card in the album.
class CollectionItemHandler : public Component {
 public:
  void SetCollectionInfo(const Collection& collection);

 private:
  Ref<engine::Image> characterBG, progressBar;
  Ref<SceneObject> character, lockedIcon, progressArea;
  Ref<SceneObject> newBadge, badge;  // may be celebrated; has presents
  Ref<engine::Text> pieceCount;
  BOOST_DESCRIBE_CLASS(CollectionItemHandler, (), (), (),
                       (characterBG, progressBar, character, lockedIcon, progressArea, newBadge, badge, pieceCount))
};
