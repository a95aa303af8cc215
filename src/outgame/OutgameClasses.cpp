#include "outgame/OutgameClasses.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "outgame/OutgameTutorialManager.h"

using engine::Register;

void RegisterOutgame() { Register<OutgameTutorialManager>("OutgameTutorialManager"); }
