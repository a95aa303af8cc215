/*
 * Cuts a text into runs of letters and digits, lowers their case and looks each up in a word list.
 * The list is loaded from the resources at the first lookup and then kept in the World.
 */
#include "team/BadWordFilter.h"

#include <cctype>
#include <set>
#include <sstream>

#include "engine/data/Resources.h"
#include "foundation/Guard.h"

static const std::set<std::string>& CensoredWords() {
  struct Words {
    std::set<std::string> all;
  };
  std::set<std::string>& words = World::Current().Own<Words>().all;
  if (!words.empty()) return words;
  const engine::Asset<engine::TextAsset> list = engine::Resources::Load<engine::TextAsset>("profanity-blacklist");
  std::istringstream lines(list->text);
  // Words are split at white space and kept as written. The filter looks up lower-case letters and
  // digits, so an entry must consist of these to be found.
  for (std::string word; lines >> word;) words.insert(word);
  return words;
}

bool BadWordFilter::IsContainBadWord(const std::string& text) try {
  std::string word;
  // The added space closes the last word, which would otherwise go unchecked. "Big-CAT9" is looked
  // up as "big" and "cat9", so an entry "cat" does not match it.
  for (const char letter : text + ' ') {
    if (std::isalnum(static_cast<unsigned char>(letter))) {
      word += static_cast<char>(std::tolower(letter));
      continue;
    }
    if (CensoredWords().contains(word)) return true;
    word.clear();
  }
  return false;
}
FAILS_WITH(false)
