/*
 * Fits text to one line of at most `limit` UTF-16 units, leaving out what the font cannot show;
 * the second function also keeps it from being read as markup.
 */
#include "ui/widgets/OthersWords.h"

#include "engine/data/Reading.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"

std::string OthersWords(std::string_view text, int limit) {
  constexpr std::string_view more = "...";
  const auto room = static_cast<std::size_t>(limit);
  const bool wereThere = !text.empty();
  std::string words, withRoom;  // the second leaves it to the dots
  while (!text.empty()) {
    const std::size_t size = engine::NextLetter(text, 0);
    std::string letter(text.substr(0, size));
    text.remove_prefix(size);
    if (letter == "\n" || letter == "\r\n" || letter == "\t") letter = " ";
    if (static_cast<unsigned char>(letter[0]) < ' ' || !engine::Text::CanShow(letter)) continue;
    words += letter;
    const std::size_t length = engine::Utf16Length(words);
    if (length > room) return withRoom + std::string(more);
    // The last beginning that leaves room for the dots. With a limit of 5, "abcde" stays whole and
    // "abcdef" becomes "ab...".
    if (length + more.size() <= room) withRoom = words;
  }
  // Text of which nothing visible remains becomes dots; an empty one stays empty.
  const bool isBlank = words.find_first_not_of(' ') == words.npos;
  return wereThere && isBlank ? std::string(more) : engine::Composed(words);
}

std::string OthersWordsInMarkup(std::string_view text, int limit) {
  std::string words;
  for (const char letter : OthersWords(text, limit)) {
    words += letter;
    if (letter == '<') words += "\u2060";  // unseen, and no tag begins with it
  }
  return words;
}
