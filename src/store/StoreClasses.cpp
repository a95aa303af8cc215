#include "store/StoreClasses.h"

void RegisterStore() {}
