/*
 * Lists PostSystem::Init among the record steps of the room `lives`.
 */
#include "foundation/Room.h"

#include "lives/PostSystem.h"

namespace rooms {
extern const Room lives{.records = {PostSystem::Init}};
}
