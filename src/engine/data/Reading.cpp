/*
 * Finds the borders of letters and words in UTF-8 text with ICU's break iterators, and composes
 * accents by its NFC rules. Each question builds a Borders, which lays the text under an iterator
 * shared by all questions of that kind. So two Borders of one kind must not be in use at once, and
 * the text must outlive its Borders.
 */
#include "engine/data/Reading.h"

#include <unicode/ubrk.h>
#include <unicode/unorm2.h>
#include <unicode/ustring.h>
#include <unicode/utext.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {

// ICU's functions do nothing once the code holds a failure, so one check can follow several calls.
// Warnings pass.
void Check(UErrorCode error) {
  if (U_FAILURE(error)) throw std::runtime_error(std::string("ICU: ") + u_errorName(error));
}

// Walks over the borders of one text.
class Borders {
 public:
  Borders(std::string_view text, UBreakIteratorType kind) : end_(static_cast<int>(text.size())) {
    UErrorCode error = U_ZERO_ERROR;
    UBreakIterator*& known = Known(kind);
    if (!known) known = ubrk_open(kind, "", nullptr, 0, &error);
    Check(error);
    iterator_ = known;
    text_ = utext_openUTF8(nullptr, text.data(), end_, &error);
    ubrk_setUText(iterator_, text_, &error);
    Check(error);
  }
  ~Borders() { utext_close(text_); }
  Borders(const Borders&) = delete;

  // Gives a border strictly behind the place, or the text's end when there is none; Before mirrors
  // this with 0.
  int After(std::size_t place) const {
    const int found = ubrk_following(iterator_, static_cast<int>(place));
    return found == UBRK_DONE ? end_ : found;
  }
  int Before(std::size_t place) const {
    const int found = ubrk_preceding(iterator_, static_cast<int>(place));
    return found == UBRK_DONE ? 0 : found;
  }
  // Whether the last border found ends a word, not the blanks between two.
  bool EndsWord() const { return ubrk_getRuleStatus(iterator_) >= UBRK_WORD_NONE_LIMIT; }

 private:
  // Made once: each costs a thousand times what a question does.
  static UBreakIterator*& Known(UBreakIteratorType kind) {
    static UBreakIterator* known[2]{};
    // Letters use slot 0 and words slot 1. A third kind would need a slot of its own, or it would
    // share that of the letters.
    return known[kind == UBRK_WORD];
  }

  int end_;
  UBreakIterator* iterator_;
  UText* text_;
};

}  // namespace

std::size_t NextLetter(std::string_view text, std::size_t from) { return Borders(text, UBRK_CHARACTER).After(from); }
std::size_t PreviousLetter(std::string_view text, std::size_t from) {
  return Borders(text, UBRK_CHARACTER).Before(from);
}

std::size_t NextWord(std::string_view text, std::size_t from) {
  const Borders borders(text, UBRK_WORD);
  while (from < text.size()) {
    // In "ab cd" from 2, the first step reaches 3 behind the blank, which is no word, and the
    // second reaches 5. With no word left it stops at the text's end.
    from = borders.After(from);
    if (borders.EndsWord()) break;
  }
  return from;
}

std::size_t PreviousWord(std::string_view text, std::size_t from) {
  const Borders borders(text, UBRK_WORD);
  while (from > 0) {
    from = borders.Before(from);
    // The status tells of the piece that ends at the last border found. Stepping forward again
    // asks about the piece that begins at from: in "ab cd" from 3, the blank at 2 is passed over
    // and 0 is returned.
    borders.After(from);
    if (borders.EndsWord()) break;
  }
  return from;
}

std::pair<std::size_t, std::size_t> WordAt(std::string_view text, std::size_t place) {
  if (text.empty()) return {0, 0};
  const Borders borders(text, UBRK_WORD);
  // A place at the end counts as the last byte: in "ab cd", 5 gives {3, 5}, while 2 gives the
  // blank, {2, 3}. An empty text has left already, as its size less one would wrap around.
  const std::size_t end = borders.After(std::min(place, text.size() - 1));
  return {borders.Before(end), end};
}

std::string Composed(std::string_view text) {
  // Pure ASCII is composed already, so it skips the conversions.
  if (std::ranges::all_of(text, [](char byte) { return static_cast<signed char>(byte) >= 0; }))
    return std::string(text);
  UErrorCode error = U_ZERO_ERROR;
  const UNormalizer2* rules = unorm2_getNFCInstance(&error);
  // A UTF-8 text has no more UTF-16 units than bytes, and NFC makes those at most three times as
  // many.
  std::vector<UChar> wide(text.size() + 1), composed(text.size() * 3 + 1);
  int length = 0;
  u_strFromUTF8WithSub(wide.data(), static_cast<int>(wide.size()), &length, text.data(), static_cast<int>(text.size()),
                       0xFFFD, nullptr, &error);
  length = unorm2_normalize(rules, wide.data(), length, composed.data(), static_cast<int>(composed.size()), &error);
  // One UTF-16 unit needs at most three bytes. An e with a separate accent is two units, becomes
  // one, gets room for three bytes and is cut to the two it uses.
  std::string result(static_cast<std::size_t>(length) * 3, '\0');
  u_strToUTF8(result.data(), static_cast<int>(result.size()), &length, composed.data(), length, &error);
  Check(error);
  result.resize(static_cast<std::size_t>(length));
  return result;
}

}  // namespace engine
