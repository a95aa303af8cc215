/*
 * Asks a question with up to two buttons and closes with the answer.
 */
#include "session/CommonTwoButtonPopup.h"

#include <array>

#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"

void CommonTwoButtonPopup::OnOpen(const TwoButtonQuestion& question) {
  ZDSoundHelper::Play("popup");
  // The order is that of textContainers and texts: title, message, first button, second button.
  const std::array words{&question.title, &question.message, &question.first, &question.second};
  for (std::size_t i = 0; i < words.size(); ++i) {
    // Blanks alone count as empty, so a button with the text " " disappears with its container.
    const bool isShown = words[i]->find_first_not_of(" \t\n") != std::string::npos;
    textContainers.at(i)->SetActive(isShown);
    if (isShown) texts.at(i)->SetText(*words[i]);
  }
}

void CommonTwoButtonPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

// Leaving by the back button still gives the asker an answer, None, with the same click as a
// button.
void CommonTwoButtonPopup::OnBackButton(bool&) { Choose(TwoButtonAnswer::None); }

void CommonTwoButtonPopup::Choose(TwoButtonAnswer answer) {
  ZDSoundHelper::Play("button_click");
  Close(answer);
}
