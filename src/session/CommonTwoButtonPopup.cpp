#include "session/CommonTwoButtonPopup.h"

#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "ui/screens/SceneUIManager.h"

void CommonTwoButtonPopup::OnPreEnter(const UIParameter& parameter) {
  ZDSoundHelper::Play("popup");
  const auto& words = Expect<std::vector<std::string>>(parameter);
  if (words.size() > texts.size()) throw std::invalid_argument("too many texts");
  for (std::size_t i = 0; i < texts.size(); ++i) {
    const bool isShown = i < words.size() && words[i].find_first_not_of(" \t\n") != std::string::npos;
    textContainers.at(i)->SetActive(isShown);
    if (isShown) texts[i]->SetText(words[i]);
  }
}

void CommonTwoButtonPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

void CommonTwoButtonPopup::OnBackButton(bool&) { Close(0); }

void CommonTwoButtonPopup::Close(int answer) {
  ZDSoundHelper::Play("button_click");
  SceneUIManager::Instance()->RequestPopUI(*this, answer);
}
