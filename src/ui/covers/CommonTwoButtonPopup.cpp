/*
 * Puts the four texts of a question into their places and hides the place of each blank one.
 */
#include "ui/covers/CommonTwoButtonPopup.h"

#include <array>

#include "engine/draw/Text.h"
#include "ui/screens/PressSound.h"

void CommonTwoButtonPopup::OnOpen(const TwoButtonQuestion& question) {
  texts.at(1)->hasMarkup = question.hasMarkup;
  // This order must be that of both lists in the template; it makes index 1, used above, the
  // message.
  const std::array words{&question.title, &question.message, &question.first, &question.second};
  for (std::size_t i = 0; i < words.size(); ++i) {
    const bool isShown = words[i]->find_first_not_of(" \t\n") != std::string::npos;
    textContainers.at(i)->SetActive(isShown);
    if (isShown) texts.at(i)->SetText(*words[i]);
  }
}

void CommonTwoButtonPopup::OnBackButton(bool&) {
  const PressSound sound;
  Close();
}
