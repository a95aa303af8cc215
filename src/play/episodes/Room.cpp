/*
 * Registers the classes of the episode list under their names and offers that step as a Room.
 */
#include "foundation/Room.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "play/episodes/EpisodeListItem.h"
#include "play/episodes/EpisodePopup.h"
#include "play/episodes/LevelWidget.h"
#include "ui/widgets/TableView.h"

using engine::Register;

static void Classes() {
  Register<EpisodePopup>("EpisodePopup");
  Register<EpisodeListItemBase>("EpisodeListItemBase");
  Register<EpisodeListItem_Open>("EpisodeListItem_Open");
  Register<LevelWidget>("LevelWidget");
}

namespace rooms {
// A const at namespace scope is visible only in its own source file by default; extern lets others
// link to it.
extern const Room playEpisodes{.classes = Classes};
}
