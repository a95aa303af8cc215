/*
 * Lets the player arm a booster with a press and settles the cost when the board reports its use.
 * The board knows whether something is armed; ShowArmed only makes the bar look like it. One index
 * serves both buttons and playBoosters, so the two must agree in order and length. Wallet changes
 * redraw the buttons but leave the armed look alone.
 */
#include "play/BoosterBar.h"

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "gamelog/GameStats.h"
#include "gamelog/LogHelper.h"
#include "outgame/RewardAnimationV2.h"
#include "play/BoosterButton.h"
#include "play/popups/PlayBooster.h"
#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "rewards/EarnAndSpend.h"
#include "session/Course.h"
#include "store/OfferQuestions.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Wallet.h"

void BoosterBar::Created() {
  Wallet::itemChangedCallback().Add(Ref(this), &BoosterBar::OnChangedItem);
  PuzzleCtrlEventHandler::Current().onUseItem.Add(Ref(this), &BoosterBar::OnUseItem);
}

void BoosterBar::Refresh() {
  RefreshButtons();
  ShowArmed(nullptr);
}

void BoosterBar::RefreshButtons() {
  for (std::size_t i = 0; i < playBoosters.size(); ++i) buttons.at(i)->Refresh(playBoosters[i]);
}

void BoosterBar::OnChangedItem(const InventoryItem&, int) { RefreshButtons(); }

bool BoosterBar::IsArmed() const { return board->IsArmed(); }

static std::size_t PlaceOf(int itemIndex) {
  // Row and column change places: the tutorial's 1 is place 2 of the bar and its 2 is place 1,
  // while hammer and shuffle keep theirs. An index outside 0 to 3 throws.
  static constexpr std::array<std::size_t, 4> places{0, 2, 1, 3};
  return places.at(static_cast<std::size_t>(itemIndex));
}

Ref<SceneObject> BoosterBar::ButtonOf(int itemIndex) const { return &buttons.at(PlaceOf(itemIndex))->Object(); }

void BoosterBar::ArmForTutorial(int itemIndex) {
  const std::size_t place = PlaceOf(itemIndex);
  // Each booster names the board function that arms it, and the answer sets the check. EndTutorial
  // later finds the armed booster by this check.
  buttons.at(place)->check->SetActive(((*board).*playBoosters.at(place).arm)());
}

void BoosterBar::EndTutorial() {
  if (!IsArmed()) return;
  // The board tells only that something is armed; which booster it is shows in the check that
  // ArmForTutorial left on.
  const auto armed = std::ranges::find_if(buttons, [](const auto& button) { return button->check->IsActiveItself(); });
  ShowArmed(&playBoosters.at(static_cast<std::size_t>(armed - buttons.begin())));
}

// The bars step back; the armed booster stays in the light, with a word on what its tap does. The goals live on unseen,
// for marks may still fly to them.
void BoosterBar::ShowArmed(const PlayBooster* armed) {
  itemBlackBg->SetActive(armed);
  itemTutorial->SetActive(armed);
  top->alpha = armed ? 0 : 1;
  bottom->alpha = armed ? 0.35f : 1;
  for (std::size_t i = 0; i < playBoosters.size(); ++i) {
    // Compares addresses, so the argument must point into playBoosters and not at a copy. A null
    // pointer matches none, which sends every button back to the normal area.
    const bool isArmed = armed == &playBoosters[i];
    buttons.at(i)->check->SetActive(isArmed);
    buttons[i]->Object().SetParent(isArmed ? activeIngameBoosterArea : deactiveIngameBoosterArea,
                                   SceneObject::Keep::World);
  }
  if (!armed) return;
  itemIcon->SetSprite(armed->picture);
  itemTitle->SetText(armed->name);
  itemTutorialText->SetText(armed->hint);
}

void BoosterBar::OnClickItem(int place) {
  if (board->IsTouchBlocker()) return PressSound::Omit();
  const PlayBooster& clicked = playBoosters.at(static_cast<std::size_t>(place));
  if (!clicked.IsUnlocked()) {
    MessageSystem::Instance()->ShowMessage(Message::OpensAtLevel, std::to_string(clicked.unlockLevel()));
  } else if (IsArmed() || clicked.IsFree() || Wallet::GetItemCount(clicked.id) >= 1) {
    // While something is armed, neither price nor stock is asked, so the press still reaches the
    // board. Its answer decides whether this booster is shown as armed or the bar returns to
    // normal.
    ShowArmed(((*board).*clicked.arm)() ? &clicked : nullptr);
  } else {
    CoBuyMore(buttons.at(static_cast<std::size_t>(place)), clicked.id);
  }
}

Routine BoosterBar::CoBuyMore(Ref<BoosterButton> button, std::string itemId) {
  // Button and id are parameters by value because they must outlast this wait. An empty answer
  // means nothing was gained, and no effect plays.
  const auto goods = co_await Asked(ItemStoreQuestion{.itemId = itemId}, Turn::Queued);
  if (!goods.empty()) RewardAnimationV2::GainEffect(&button->Object());
}

// On a level that introduces a booster, all of them are free.
void BoosterBar::OnUseItem(UseItem item, bool) {
  const auto used = std::ranges::find(playBoosters, item, &PlayBooster::item);
  // Comes before the checks, so the bar returns to normal even when the use costs nothing: for an
  // item that is not in the bar, or a play that is no attempt.
  ShowArmed(nullptr);
  if (used == playBoosters.end() || !Course::Current().isAttempt) return;
  if (std::ranges::none_of(playBoosters, &PlayBooster::IsNew)) {
    Spend(Where::InGameBooster, {{used->id, 1}});
    if (Course::Current().keepsRecord) GameStatsReporter::ReportUseItem();
  } else {
    // No Spend on this path, so the free use is written to the log here.
    LogHelper::CustomMercanLog(LogHelper::GetTransactionId(), LogHelperDataSource::Status::Use,
                               LogHelperDataSource::Where::InGameBooster, used->id, 1);
  }
  AnalyticsHelper::LogEvent("af_item_use", ANALYTICS_TYPE::APPSFLYER, {{"af_item_use", "1"}});
}
