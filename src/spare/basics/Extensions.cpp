/*
 * Checks the form of texts without copying them: one test for Base64, one for patterns with
 * wildcards.
 */
#include "spare/basics/Extensions.h"

#include <algorithm>
#include <cctype>

namespace platform {

// Takes an unsigned char because std::isspace is undefined for negative values.
static bool IsSpace(unsigned char letter) { return std::isspace(letter); }

bool StringExt::IsBase64String(std::string_view text) {
  while (!text.empty() && IsSpace(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsSpace(text.back())) text.remove_suffix(1);
  // Measured with the padding still on. An empty text passes.
  if (text.size() % 4 != 0) return false;
  for (int i = 0; i < 3 && text.ends_with('='); ++i) text.remove_suffix(1);
  return std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '/'; });
}

bool StringExt::Like(std::string_view text, std::string_view pattern) {
  // Where to go on after the last "*" when the rest does not fit.
  std::size_t t = 0, p = 0, star = std::string_view::npos, retry = 0;
  const auto same = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
  while (t < text.size()) {
    // Tested first, or a "*" in the text would match it as a plain letter. The star begins by
    // covering nothing and takes one letter more at each misfit: "abcbd" fits "a*bd" once it
    // covers "bc".
    if (p < pattern.size() && pattern[p] == '*')
      star = p++, retry = t;
    else if (p < pattern.size() && (pattern[p] == '?' || same(pattern[p], text[t])))
      ++p, ++t;
    else if (star != std::string_view::npos)
      p = star + 1, t = ++retry;
    else
      return false;
  }
  // With the text used up, only stars may remain.
  return pattern.find_first_not_of('*', p) == std::string_view::npos;
}

}  // namespace platform
