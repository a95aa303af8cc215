#pragma once

#include <string>
#include <string_view>

// Under which names the pictures of what the player can own lie in the atlases.
namespace ItemSpriteName {

// The icon of an item by its id, as rewards show it. Empty where there is none.
std::string GetItemName(std::string_view id);

}  // namespace ItemSpriteName
