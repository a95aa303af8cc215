/*
 * Gives the game a check for newly unlocked friends and the album's start function.
 */
#include "foundation/Room.h"

#include "album/CollectionManager.h"

namespace rooms {
extern const Room album{.records = {[] { CollectionManager::Instance().CheckUnlockedCollection(); }},
                        .levels = {CollectionManager::Start}};
}  // namespace rooms
