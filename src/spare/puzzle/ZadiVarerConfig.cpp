/*
 * Asking for the instance brings up the switches; initializing them makes the helper object.
 */
#include "spare/puzzle/ZadiVarerConfig.h"

void ZadiVarerConfig::DoNothing() try { Instance(); }
FAILS_WITH()

void ZadiVarerConfig::OnInitialize() { World::Current().Make("ZadiVarerConfigHelper").Add<VeziVeduzConfigHelper>(); }
