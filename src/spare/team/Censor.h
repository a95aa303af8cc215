#pragma once

#include <string>
#include <vector>

#include "foundation/Host.h"

// Puts stars over offensive words, also over those that hide behind digits or run backwards. Harmless words that hold
// one stay as they are.
class Censor {
 public:
  // By the game's own lists.
  Censor();
  Censor(std::vector<std::string> offensive, std::vector<std::string> harmless);

  std::string CensorText(const std::string& text) const;

 private:
  std::string CheckThisText(std::string text) const;
  std::string CheckForLeet(const std::string& text) const;
  std::string CheckForInterspersedNumbers(const std::string& text) const;

  std::vector<std::string> offensive_, harmless_;
};

// Stands on a text field: Return censors it, for as long as it is held.
class Example_FilterAnInputField : public Component {
 public:
  void Tick() override;

 private:
  Censor censor_;
  BOOST_DESCRIBE_CLASS(Example_FilterAnInputField, (), (), (), ())
};
