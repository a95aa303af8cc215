/*
 * Forwards both questions to the shared data root, which is loaded if nobody has used it yet.
 */
#include "player/PathProgress.h"

#include "player/Root.h"

int PathProgress::LastLevel() { return Root::Data().LastLevel(); }
int PathProgress::LastClearLevelIndex() { return Root::Data().LastClearLevelIndex(); }
