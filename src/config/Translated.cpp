/*
 * Translates a text line by line, each line being its own key; lines without a translation stay as
 * they are.
 */
#include "config/Translated.h"

#include "config/LocalizationHelper.h"
#include "utilities/Collections.h"

std::string Translated(const std::string& english) {
  std::vector<std::string> lines = utility::Split(english, '\n');
  for (std::string& line : lines) line = LocalizationHelper::TryGetString(line).value_or(line);
  return utility::Join(lines, '\n');
}
