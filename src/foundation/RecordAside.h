#pragma once

#include <string>

// For a stored text that is no record of its kind: it is kept beside the others, since the next save takes its place,
// and the studio hears of it at once.
void SetRecordAside(const std::string& key);
