/*
 * Trims white space, demands that the first and last characters form a pair, and counts that one
 * kind of bracket. The other kind is not compared, so {"a":[} passes.
 */
#include "net/JsonValidator.h"

// Only this pair of brackets counts, and none within strings.
static bool AreBalanced(std::string_view json, char open, char close) {
  // Falling below zero fails at once: {}}{{} has three of each, yet its third character closes
  // what was never opened.
  int depth = 0;
  bool isInString = false, isEscaped = false;
  for (const char c : json) {
    if (c == '"' && !isEscaped)
      isInString = !isInString;
    else if (!isInString && c == open)
      ++depth;
    else if (!isInString && c == close && --depth < 0)
      return false;
    // A backslash that is itself escaped escapes nothing, so after two in a row a quote still ends
    // the string.
    isEscaped = c == '\\' && !isEscaped;
  }
  return depth == 0 && !isInString;
}

bool JsonValidator::Validate(std::string_view json) {
  constexpr std::string_view white = " \t\r\n\v\f";
  const std::size_t first = json.find_first_not_of(white);
  if (first == json.npos) return false;
  json = json.substr(first, json.find_last_not_of(white) + 1 - first);
  if (json.front() == '{' && json.back() == '}') return AreBalanced(json, '{', '}');
  if (json.front() == '[' && json.back() == ']') return AreBalanced(json, '[', ']');
  return false;
}
