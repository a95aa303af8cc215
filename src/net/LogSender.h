#pragma once

#include <string>

#include "foundation/Host.h"

// Posts a file of the log folder, as a form with the file and the account that its name tells. True once it has
// arrived.
Task<bool> SendLogFile(std::string url, std::string path);
