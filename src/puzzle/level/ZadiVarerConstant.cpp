#include "puzzle/level/ZadiVarerConstant.h"

ZadiVarerConstant& ZadiVarerConstant::Instance() {
  static ZadiVarerConstant table;
  return table;
}
