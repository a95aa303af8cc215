/*
 * Puts together folder, data set and name into the path of a .txt file and reads it; when there is
 * no content, value() throws and the caller gets an empty text.
 */
#include "spare/puzzle/StandaloneJsonFileSystem.h"

#include "engine/data/Files.h"
#include "foundation/Guard.h"

using engine::Files;

StandaloneJsonFileSystem::StandaloneJsonFileSystem(const std::string& project, const std::string& subPath)
    : folder_(project + "/assets/text/" + (subPath.empty() ? "" : Files::PathPart(subPath) + "/")) {}

std::string StandaloneJsonFileSystem::Read(std::string_view name) try {
  return Files::Read(folder_ + Files::PathPart(name) + ".txt").value();
}
FAILS_WITH({})
