/*
 * Registers two session classes by name and, through the player hook, counts this run among
 * today's.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/ui/Classes.h"
#include "session/Director.h"
#include "session/SceneLoading.h"
#include "session/SoundMenu.h"

using engine::Register;

static void Classes() {
  Register<SoundMenu>("SoundMenu");
  Register<SceneLoading>("SceneLoading");
}

namespace rooms {
// Without extern a const at namespace scope could not be reached from other files.
extern const Room session{.classes = Classes, .player = {[] { Director::Instance().SetTodaySessionCount(); }}};
}  // namespace rooms
