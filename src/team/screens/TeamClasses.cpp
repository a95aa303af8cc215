#include "team/screens/TeamClasses.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "team/screens/InputNamePopup.h"

using engine::Register;

void RegisterTeam() { Register<InputNamePopup>("InputNamePopup"); }
