/*
 * Runs the screen between levels as a row of pages on one strip that moves sideways. GoTo chooses
 * a page, keeps its index in activatePageIdx_ and moves the strip there; a drag moves the strip
 * directly, and its end leads to GoTo again. All of them go through MoveRow, which places the
 * strip and derives from its position how the tab marker, the icons and the side buttons look.
 * OnOpen lays the pages out first, and the first GoTo follows a frame later.
 */
#include "outgame/OutgameMain.h"

#include <algorithm>

#include "album/CollectionManager.h"
#include "analytics/AnalyticsHelper.h"
#include "cloudcopy/CommonDBPrefs.h"
#include "config/ResourcesCacheHelper.h"
#include "config/SpriteCacheHelper.h"
#include "engine/data/Date.h"
#include "engine/device/Device.h"
#include "engine/draw/Image.h"
#include "engine/draw/Renderer.h"
#include "foundation/Guard.h"
#include "outgame/MenuQuestions.h"
#include "outgame/OutgameTutorialManager.h"
#include "platform/CheatWrapper.h"
#include "player/PathProgress.h"
#include "session/Course.h"
#include "session/DelayedQuitHelper.h"
#include "session/Music.h"
#include "session/SceneLoading.h"
#include "session/SettingsQuestion.h"
#include "time/ServerTime.h"
#include "ui/screens/FoldingMenu.h"
#include "ui/screens/PressSound.h"
#include "ui/screens/Question.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/TSNToggle.h"

Ref<OutgameMain> OutgameMain::Current() {
  const Ref<UIBase> screen = SceneUIManager::Instance()->GetUIBase("OutgameMain");
  return screen ? screen->Get<OutgameMain>() : Ref<OutgameMain>();
}

// ---- opening and closing ----

void OutgameMain::CreateImpl() { rightBtn->name = "rightBtn"; }  // as guides call it

// What the whole game needs once in a while. Whatever goes wrong with it keeps nobody from the lobby.
static void DoChores() try {
  ServerTime::Instance().IsCheater = CheatWrapper::CanUseCheatFunctions();
  ResourcesCacheHelper::InitializeAsync().Forget();
  SpriteCacheHelper::AddSpriteCacheScriptable(
      engine::Resources::Load<utility::SpriteCacheScriptable>("SpriteCacheScriptable"));
}
FAILS_WITH()

void OutgameMain::OnOpen(const OutgameEnterParams& params) {
  Lobby()->SetParam(params);
  SceneLoading::HideIndicator();
  DoChores();
  DressForLeague();
  Music::Play(Course::Current().isLeague ? "champs_home" : "main");
  LayOutPages();
  CoFirstUpdate();
}

// A frame later the screen stands on the stack, and the lobby can open others.
Routine OutgameMain::CoFirstUpdate() {
  co_await NextFrame();
  GoTo(OutgamePageType::Lobby, false);
  CoPrepareDrawings();
}

// Those of the pages at the sides, one a frame, or the first swipe would wait for them.
Routine OutgameMain::CoPrepareDrawings() {
  for (const Ref<engine::Image>& image : content->GetBelow<engine::Image>(true))
    if (image && image->GetSprite() && engine::Renderer::Current().Prepare(*image->GetSprite())) co_await NextFrame();
}

void OutgameMain::DressForLeague() {
  const bool isLeague = Course::Current().isLeague;
  lobbyIcon->SetSprite(isLeague ? "trophy" : "icon_home");
  if (episodeBtn) episodeBtn->SetActive(!isLeague);
}

void OutgameMain::OnPostExit() {
  for (const Ref<OutgamePageBase>& page : pages) page->OnOutgameExit();
}

// ---- the row of pages ----

const Ref<OutgamePageBase>& OutgameMain::Page(OutgamePageType type) const {
  return pages.at(static_cast<std::size_t>(type));
}

float OutgameMain::Width() const { return Object().GetRect().Size().x; }

void OutgameMain::LayOutPages() {
  laidOutWidth_ = Width();
  // With a width of 1000, page 2 lies at 2000, and the strip has to stand at -2000 to bring it
  // into view.
  for (std::size_t i = 0; i < pages.size(); ++i)
    pages[i]->Object().GetRect().SetAnchoredPosition({static_cast<float>(i) * Width(), 0});
  if (!slide_.IsPlaying()) MoveRow(-static_cast<float>(activatePageIdx_) * Width());
}

// The window may get another width.
void OutgameMain::LateFrameTick() {
  // Zero means that nothing has been laid out yet, so there is nothing to correct.
  if (laidOutWidth_ > 0 && laidOutWidth_ != Width()) LayOutPages();
}

// Pages come and go as the row moves; marker and icons of the tabs move along.
void OutgameMain::MoveRow(float x) {
  const auto last = static_cast<float>(pages.size() - 1);
  // The strip stops at the first and the last page, however far a finger pulls.
  x = std::clamp(x, -last * Width(), 0.0f);
  content->GetRect().SetAnchoredPosition({x, 0});
  for (const Ref<OutgamePageBase>& page : pages) page->OnDrag(x, Width());

  // The position counted in pages, with fractions: x = -1500 at a width of 1000 gives 1.5, half
  // way between pages 1 and 2.
  const float place = -x / Width();
  const float from = toggles.front()->Object().Position().x, to = toggles.back()->Object().Position().x;
  // The marker goes the same share of the way from the first tab to the last: with five pages,
  // place 1.5 gives 1.5 / 4 = 0.375. As last is the divisor, the row needs at least two pages.
  pageIndicator->SetPosition({from + (to - from) * place / last, pageIndicator->Position().y, 0});
  const auto nearnessOf = [&](std::size_t page) {
    // 1 on the page itself, falling to 0 one whole page away. At place 1.5, pages 1 and 2 both get
    // 0.5 and the others 0.
    return std::max(0.0f, 1 - std::abs(place - static_cast<float>(page)));
  };
  for (const Ref<SceneObject>& button : {rightBtn, mailBtn})  // other pages need their room
    button->SetScale(nearnessOf(static_cast<std::size_t>(OutgamePageType::Lobby)));
  for (std::size_t i = 0; i < tabIcons.size(); ++i) {
    const float nearness = nearnessOf(i);
    // At a nearness of 0.5 an icon has the scale 1.15 and is raised by 7; at 0 it has its plain
    // size and place.
    tabIcons[i]->SetScale(1 + 0.3f * nearness);
    tabIcons[i]->GetRect().SetAnchoredPosition({0, 14 * nearness});
  }
}

void OutgameMain::GoTo(int targetIndex, bool withAnim) {
  SetCollectionNewBadge();
  activatePageIdx_ = std::clamp(targetIndex, 0, static_cast<int>(pages.size()) - 1);
  const auto index = static_cast<std::size_t>(activatePageIdx_);
  // Marks the tab silently, so that its listeners do not take this for a tap.
  toggles.at(index)->SetIsOnWithoutNotify(true);
  // The old slide must end before the position is read: the new one starts from wherever the strip
  // stands now.
  slide_.Kill();
  const float from = content->GetRect().AnchoredPosition().x, to = -static_cast<float>(index) * Width();
  const Ref<OutgamePageBase> page = pages[index];
  // Without a slide the page hears of its turn at once, otherwise only when the strip has arrived.
  if (!withAnim) {
    MoveRow(to);
    return page->OnGoTo();
  }
  slide_ = engine::CountTo(Ref(this), from, to, animDuration, [this](float x) { MoveRow(x); })
               .Eased(Ease::OutCirc)
               .OnComplete([page] {
                 // The page may be gone by the time the slide ends.
                 if (page) page->OnGoTo();
               });
}

void OutgameMain::OnClickBottomMenu(int toggleIdx) {
  const PressSound sound;
  // The same index picks the name here and the page in GoTo, so both must keep one order.
  static constexpr const char* names[]{"Store", "Events", "Lobby", "Team", "Collection"};
  AnalyticsHelper::LogEvent("GNB_tab", names[std::clamp(toggleIdx, 0, 4)], PathProgress::LastLevel());
  GoTo(toggleIdx, true);
}

// The last finger to begin a drag leads; OnDrag ignores the others.
void OutgameMain::OnBeginDrag(const engine::PointerEvent& event) { pointerId_ = event.id; }

void OutgameMain::OnDrag(const engine::PointerEvent& event) {
  if (event.id != pointerId_ || OutgameTutorialManager::IsShowing()) return;
  // The finger takes over from a running slide, or both would move the strip.
  slide_.Kill();
  // Positive when the finger goes left: from 800 to 500 on a screen 1000 wide gives 0.3, so from
  // page 2 the strip moves to 2.3 widths.
  const float share = (event.pressPosition.x - event.position.x) / engine::Device::Current().facts.screenSize.x;
  MoveRow(-(static_cast<float>(activatePageIdx_) + share) * Width());
}

// The end of any finger's drag decides.
void OutgameMain::OnEndDrag(const engine::PointerEvent& event) {
  if (OutgameTutorialManager::IsShowing()) return;
  const float share = (event.pressPosition.x - event.position.x) / engine::Device::Current().facts.screenSize.x;
  // With the threshold at 0.2, a share of 0.3 turns one page on and -0.3 one back. A share of 0.1
  // gives step 0, and GoTo then slides the strip back to the page it came from.
  const int step = std::abs(share) < percentThreshold ? 0 : share > 0 ? 1 : -1;
  GoTo(activatePageIdx_ + step, true);
}

// ---- what other screens look for here ----

Ref<SceneObject> OutgameMain::GetIngameRewardItemTarget() const {
  // A page without a target of its own sends rewards to the tab of the lobby.
  const Ref<SceneObject> target = pages.at(static_cast<std::size_t>(activatePageIdx_))->GetRewardTarget();
  return target ? target : &toggles.at(static_cast<std::size_t>(OutgamePageType::Lobby))->Object();
}

// GoTo calls this first, so a failure in the album is caught here and does not stop the change of
// page.
void OutgameMain::SetCollectionNewBadge() try {
  collectionNewBadge->SetActive(CollectionManager::Instance().GetNewCollectionCount() > 0);
}
FAILS_WITH()

bool OutgameMain::HasMenuOut() const { return menu->IsInSight(); }

void OutgameMain::OnClickEpisode() {
  menu->OnCloseFloatingButtons();
  Ask(EpisodeQuestion{});
}

void OutgameMain::OnClickLeaderboard() {
  menu->OnCloseFloatingButtons();
  Ask(LeaderboardQuestion{});
}

void OutgameMain::OnClickSetting() {
  menu->OnCloseFloatingButtons();
  Ask(SettingsQuestion{.canChangeName = true});
}

void OutgameMain::OnClickLives() {
  menu->OnCloseFloatingButtons();
  Ask(LivesQuestion{}, Ref(this), [this](bool joinsTeam) {
    if (joinsTeam) GoTo(OutgamePageType::Team, true);
  });
  CommonDBPrefs::Set("test_time", engine::Date::Now().Text("HH:mm:ss"));
  CommonDBPrefs::Save();
}

void OutgameMain::OnBackButton(bool&) {
  if (menu->IsOpen()) {
    const PressSound sound;
    menu->OnCloseFloatingButtons();
  }
  DelayedQuitHelper::AskPlayer();
}
