// The play screen's menu: three buttons that rise over a dark curtain.

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "play/IngameMain.h"
#include "play/PlayExitPopup.h"
#include "session/Director.h"

// Raises and sinks the menu's buttons with one shared sequence, seqFloatingButtons_, which is
// killed before another takes its place. isShowMenu_ follows the end of a movement, not its start:
// it turns true when the rise is complete and false when the sinking is. So a close during the
// rise does nothing but click, and an open during the sinking is ignored.
static constexpr float foldedHeight = -130, curtainAlpha = 0.85f;

// Changes the height alone, so each button keeps its own column.
static Vec3 AtHeight(const Ref<SceneObject>& button, float height) {
  Vec3 place = button->Position();
  place.y = height;
  return place;
}

void IngameMain::OnClickMenu() try {
  if (puzzleCtrl->IsTouchBlocker() || isShowMenu_) return;
  ZDSoundHelper::Play("button_click");
  seqFloatingButtons_.Kill();
  // A second click during the rise gets here too, so the buttons are put back to the bottom before
  // they start again.
  for (const Ref<SceneObject>& button : {bgmRoot, sfxRoot, exitRoot})
    button->SetPosition(AtHeight(button, foldedHeight));
  floatingButtons->SetActive(true);
  menuCurtain->SetActive(true);
  const auto rise = [](const Ref<SceneObject>& button) {
    return MoveTo(button, AtHeight(button, 0), 0.2f).Eased(Ease::OutQuad);
  };
  // The starts are staggered: the last button sets off at 0.09 and takes 0.2, so the menu counts
  // as open after 0.29 seconds.
  seqFloatingButtons_ = Sequence::Begin()
                            .Insert(0, rise(bgmRoot))
                            .Insert(0.06f, rise(sfxRoot))
                            .Insert(0.09f, rise(exitRoot))
                            .Insert(0, FadeTo(menuCurtain, curtainAlpha, 0.15f).Eased(Ease::Linear));
  seqFloatingButtons_.OnComplete([self = Ref(this)] { self->isShowMenu_ = true; });
}
FAILS_WITH()

void IngameMain::OnCloseFloatingButtons() try {
  ZDSoundHelper::Play("button_click");
  if (!isShowMenu_) return;
  seqFloatingButtons_.Kill();
  const auto sink = [](const Ref<SceneObject>& button) {
    return MoveTo(button, AtHeight(button, foldedHeight), 0.15f).Eased(Ease::InQuad);
  };
  // The order is reversed, and the last button arrives after 0.17 seconds.
  seqFloatingButtons_ = Sequence::Begin()
                            .Insert(0, sink(exitRoot))
                            .Insert(0.01f, sink(sfxRoot))
                            .Insert(0.02f, sink(bgmRoot))
                            .Insert(0, FadeTo(menuCurtain, 0, 0.15f).Eased(Ease::Linear));
  // The objects go off only now, or the buttons and the curtain would vanish before they had
  // moved.
  seqFloatingButtons_.OnComplete([self = Ref(this)] {
    self->isShowMenu_ = false;
    self->floatingButtons->SetActive(false);
    self->menuCurtain->SetActive(false);
  });
}
FAILS_WITH()

void IngameMain::OnClickBgm() try { bgmCheck->SetActive(!Director::SwitchBGM()); }
FAILS_WITH()

void IngameMain::OnClickSfx() try { sfxCheck->SetActive(!Director::SwitchSFX()); }
FAILS_WITH()

void IngameMain::OnClickExit() try {
  // With the menu not fully open this only clicks, and the question is asked all the same.
  OnCloseFloatingButtons();
  // Any answer but Leaves changes nothing, and the level goes on.
  const auto answered = [this](PlayExitAnswer answer) {
    if (answer == PlayExitAnswer::Leaves) NoContinue(GameOver::EXITGAME);
  };
  Ask(PlayExitQuestion{}, Ref(this), answered, Turn::Queued);
}
FAILS_WITH()
