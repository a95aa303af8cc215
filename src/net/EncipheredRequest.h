#pragma once

#include <string>
#include <utility>
#include <vector>

#include "foundation/Host.h"

// Older services of the studio are asked in the address alone, with a text that only they can read. Its key is the
// setting "RequestKey". It keeps the curious out, no more.
namespace EncipheredRequest {

// As the last value of an address.
std::string Encipher(const std::string& query);

using Query = std::vector<std::pair<std::string, std::string>>;
// From a service whose answer is enciphered, too. `url` ends with "data=". Empty when nothing came that can be read.
Task<std::string> Get(std::string url, Query query);

}  // namespace EncipheredRequest
