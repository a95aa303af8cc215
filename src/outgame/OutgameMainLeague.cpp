// How the lobby changes into the one of the champions league and back.

#include "foundation/ZDSoundHelper.h"
#include "outgame/LeagueTransitionQuestion.h"
#include "outgame/OutgameMain.h"
#include "session/Course.h"
#include "session/Music.h"
#include "ui/screens/SceneUIManager.h"

static void SetLeague(bool isLeague) { Course::SetLobby(isLeague ? Course::League() : Course::Path()); }
static bool IsLeague() { return Course::Current().isLeague; }

// From so far away to where it stands.
static void SlideIn(const Ref<SceneObject>& object, float fromY) {
  if (!object) return;
  object->SetActive(true);
  // The place where it lies now is taken as its rest, so it must not be sliding already: a place
  // half way would become the new rest.
  const Vec2 rest = object->GetRect().AnchoredPosition();
  object->GetRect().SetAnchoredPosition(rest + Vec2{0, fromY});
  AnchorTo(object, rest, 0.5f).Eased(Ease::OutCirc);
}

// Where the transition cannot be shown, the change comes with its end.
static void Change(std::function<void()> change, std::function<void()> finished) {
  // The transition may call this while all is covered, and the answer calls it once more. The flag
  // is shared by all copies of the function, so the change happens a single time.
  const auto once = [change = std::move(change), isDone = std::make_shared<bool>(false)] {
    if (!std::exchange(*isDone, true)) change();
  };
  Ask(LeagueTransitionQuestion{.change = once}, [once, finished = std::move(finished)] {
    once();
    finished();
  });
}

void OutgameMain::SwitchToChampionsLeagueMode(std::function<void()> finCallback) {
  // In the league already, so nothing happens and finCallback is not called either.
  if (IsLeague()) return;
  Music::Stop();
  const Ref<OutgameMain> self = this;
  const auto change = [self] {
    // The course changes even if the screen has gone meanwhile; what follows the check needs the
    // screen.
    SetLeague(true);
    if (!self) return;
    self->Lobby()->HideBannerAndPlayButton();
    self->Lobby()->Refresh(false);
    // Hidden under the cover, until SlideIn makes them active again at the end.
    for (const Ref<SceneObject>& part : {self->rightTopMenus, self->bottomMenuBar}) part->SetActive(false);
    SceneUIManager::Instance()->SetTopMenuActive(false);
    self->DressForLeague();
    ZDSoundHelper::Play("trophy_shine_03");
  };
  const auto finished = [self, finCallback = std::move(finCallback)] {
    Music::Play("champs_home");
    if (!self) return;
    self->Lobby()->ShowBannerAndPlayButton();
    SlideIn(self->rightTopMenus, 200);
    SlideIn(self->bottomMenuBar, -200);
    if (const Ref<TopMenuBase> topMenu = SceneUIManager::Instance()->TopMenu()) SlideIn(&topMenu->Object(), 200);
    // Comes when the slides have begun, not when they have ended.
    if (finCallback) finCallback();
  };
  Change(change, finished);
}

void OutgameMain::SwitchToNormalMode(bool withoutAnim) {
  if (!IsLeague()) return;
  const auto change = [self = Ref(this)] {
    SetLeague(false);
    if (!self) return;
    self->Lobby()->Refresh(true);
    self->DressForLeague();
  };
  const auto finished = [] { Music::Play("main"); };
  if (!withoutAnim) {
    Music::Stop();
    return Change(change, finished);
  }
  // Without the transition both run within this call, so the caller finds the normal lobby as soon
  // as it returns.
  finished();
  change();
}
