#include "lobby/LobbyClasses.h"

#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "lobby/ItemCounter.h"
#include "lobby/LobbyMain.h"
#include "lobby/OutgameMain.h"
#include "session/SoundMenu.h"
#include "ui/widgets/AnimationHelpers.h"

using engine::Register;

void RegisterLobby() {
  Register<ItemCounter>("ItemCounter");
  Register<LobbyMain>("LobbyMain");
  Register<OutgameMain>("OutgameMain");
}
