/*
 * Stars out offensive words by reading the text several ways: as it stands, with digits as
 * letters, without digits, and then all of that backwards. Each reading ends in CheckThisText,
 * which does the starring. Where a harmless word stands in the text, CheckThisText cuts around it
 * and gives the parts to CensorText again, so the two call each other on ever shorter pieces.
 */
#include "spare/team/Censor.h"

#include <algorithm>
#include <sstream>

#include "engine/controls/TextInput.h"
#include "engine/data/Resources.h"

namespace {

// Splits at any white space, so an entry of two words would become two entries.
std::vector<std::string> WordsOf(const char* list) {
  std::istringstream lines(engine::Resources::Load<engine::TextAsset>(list)->text);
  std::vector<std::string> words;
  for (std::string word; lines >> word;) words.push_back(word);
  return words;
}

std::string Lower(std::string text) {
  // Taken as unsigned, because std::tolower is undefined for the negative values that bytes beyond
  // ASCII can have as char.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

// The two lists go by position: the digit at place 3 becomes the letter at place 3. `letters` must
// be at least as long as `digits`.
std::string Replaced(std::string text, std::string_view digits, std::string_view letters) {
  for (char& letter : text)
    if (const auto place = digits.find(letter); place != digits.npos) letter = letters[place];
  return text;
}

bool HasStars(const std::string& text) { return text.find('*') != text.npos; }

}  // namespace

Censor::Censor() : Censor(WordsOf("profanity-blacklist"), WordsOf("profanity-whitelist")) {}

// Offensive words have to be in lower case, since they are sought in lowered text. Neither list
// may hold an empty word: it is found everywhere, and the search would not end.
Censor::Censor(std::vector<std::string> offensive, std::vector<std::string> harmless)
    : offensive_(std::move(offensive)), harmless_(std::move(harmless)) {}

std::string Censor::CensorText(const std::string& text) const {
  std::string censored = CheckForInterspersedNumbers(CheckForLeet(CheckForLeet(CheckThisText(text))));
  // With "bad" on the list, "dab" is read as "bad" here and starred. The second turn puts the rest
  // back in order.
  std::ranges::reverse(censored);
  censored = CheckForInterspersedNumbers(CheckForLeet(CheckThisText(censored)));
  std::ranges::reverse(censored);
  return CheckThisText(censored);
}

// Around each harmless word, every part is looked at by itself.
std::string Censor::CheckThisText(std::string text) const {
  for (const std::string& word : offensive_) {
    if (Lower(text).find(word) == text.npos) continue;
    // Harmless words are matched in the case they are listed in, unlike the offensive ones.
    const auto harmless =
        std::ranges::find_if(harmless_, [&](const std::string& one) { return text.find(one) != text.npos; });
    if (harmless != harmless_.end()) {
      std::string whole;
      // With "bad" offensive and "badge" harmless, "bad badge" is cut into "bad ", "badge" and an
      // empty rest, and comes back as "*** badge".
      for (std::size_t from = 0, to = 0; to != text.npos; from = to + harmless->size()) {
        to = text.find(*harmless, from);
        whole += CensorText(text.substr(from, to == text.npos ? to : to - from));
        if (to != text.npos) whole += *harmless;
      }
      return whole;
    }
    // One star for each byte keeps the length, and a starred place no longer matches, so the loop
    // runs out.
    for (std::size_t place; (place = Lower(text).find(word)) != text.npos;)
      text.replace(place, word.size(), word.size(), '*');
  }
  return text;
}

// Reads 1 as i first, then as l. The first reading with stars is returned whole, its other digits
// turned to letters too: "b4d 7" gives "*** t".
std::string Censor::CheckForLeet(const std::string& text) const {
  for (const char* letters : {"oieastbg", "oleastbg"})
    if (const std::string read = CheckThisText(Replaced(text, "01345789", letters)); HasStars(read)) return read;
  return text;
}

// Finds "bad" in "b1a2d" and returns "***", shorter than what was typed. Without a find the digits
// stay.
std::string Censor::CheckForInterspersedNumbers(const std::string& text) const {
  std::string letters = text;
  std::erase_if(letters, [](char letter) { return letter >= '0' && letter <= '9'; });
  const std::string read = CheckThisText(letters);
  return HasStars(read) ? read : text;
}

void Example_FilterAnInputField::Tick() {
  const Ref<engine::TextInput> field = Get<engine::TextInput>();
  if (engine::Input::Current().IsHeld(engine::Key::Return)) field->SetText(censor_.CensorText(field->GetText()));
}
