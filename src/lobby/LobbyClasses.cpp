#include "lobby/LobbyClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "lobby/LobbyMain.h"
#include "lobby/StarChestBanner.h"
#include "lobby/StarRushBanner.h"
#include "ui/widgets/AnimationHelpers.h"

using engine::Register;

void RegisterLobby() {
  Register<LobbyMain>("LobbyMain");
  Register<StarChestBanner>("StarChestBanner");
  Register<StarRushBanner>("StarRushBanner");
}
