#include "puzzle/level/ZadiVarerConstant.h"

// Here, so that its readers need not know how the table is read.
ZadiVarerConstant& ZadiVarerConstant::Instance() { return BidirectionalScriptableBase::Instance(); }
bool ZadiVarerConstant::Save() const { return BidirectionalScriptableBase::Save(); }
