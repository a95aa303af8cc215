#include "rewards/screens/PresentClasses.h"

void RegisterPresentScreens() {}
