/*
 * Enters Help::Start among the things this room runs before login.
 */
#include "foundation/Room.h"

#include "account/Help.h"

namespace rooms {
// A const at namespace scope has internal linkage unless it is declared extern.
extern const Room account{.beforeLogin = {Help::Start}};
}
