#pragma once

#include <optional>
#include <string>

// The friends and their pieces that two devices have found, as the player's record keeps them. Without an agreement
// the larger number of pieces counts.
std::string JoinAlbums(const std::string& theirs, const std::string& ours, const std::optional<std::string>& agreed);
