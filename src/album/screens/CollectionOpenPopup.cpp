/*
 * Fills the popup that announces a new friend with its piece's picture, its name and a line of
 * text, all read from the album by the question's place.
 */
#include "album/screens/CollectionOpenPopup.h"

#include <fmt/format.h>

#include "album/CollectionManager.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "wallet/ItemSpriteName.h"

void CollectionOpenPopup::OnOpen(const NewFriendQuestion& question) {
  const Collection& found = CollectionManager::Instance().At(question.place);
  collection->SetSprite(ItemSpriteName::GetItemName(found.PieceId()));
  collectionName->SetText(found.name);
  collectionDescription->SetText(fmt::format("{} has been opened!\nKeep playing for more pieces!", found.name));
}
