/*
 * Shows how one team's chest stands, from a copy of the progress that comes with the question, and
 * hands out the player's shares. OnOpen sorts the members and fills list and gauge, then Show
 * chooses words, animation and button from the same copy. A click on the button asks the manager
 * for each open share in turn and marks the answered ones in the copy, so that Show can be run
 * again and offers only what is left.
 */
#include "events/chest/CorletChestPopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/LayoutBox.h"
#include "events/chest/CorletChestManager.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "presents/ChestQuestions.h"
#include "ranking/PrizeText.h"
#include "ranking/RankedList.h"
#include "rewards/Claims.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"
#include "ui/screens/BusyButton.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/AmountText.h"

// How full the player last saw it.
static const IntPlayerPrefs lastPoints{"TEAMCHEST_KEY_LAST_POPUP_POINT"};

static const std::string& Me() { return TeamDBController::Instance().MyData().UId; }
// Pictures and chest types are chosen by this number, so it is kept from 1 to 6: tier 0 becomes 1,
// tier 9 becomes 6.
static int LevelOf(const CorletChestProgress& progress) { return std::clamp(progress.Tier, 1, 6); }

void CorletChestPopup::CreateImpl() {
  members->entryAt = [this](int index) { return EntryAt(index); };
}

void CorletChestPopup::OnOpen(const CorletChestQuestion& question) {
  progress_ = question.progress;
  // The same order as the rank in the result log. It also puts members without stars last, which
  // the search for the first idle one relies on.
  std::ranges::stable_sort(progress_.Members, [](const TeamChestMember& one, const TeamChestMember& other) {
    return one.ContributedPointCount != other.ContributedPointCount
               ? one.ContributedPointCount > other.ContributedPointCount
               : one.LatestContributedDateTime < other.LatestContributedDateTime;
  });
  isTaking_ = false;
  // Fixed at opening: an event that ends while the popup is open does not change its words.
  isOver_ = ServerTime::Now() >= question.end;
  timeLeft->CountTo(question.end, CountdownText::Days);
  // Pictures start at 1, so index 0 shows img_teamBadge_01.
  badge->SetSprite(fmt::format("img_teamBadge_{:02}", std::max(progress_.BadgeIndex, 1)));
  chestBadge->SetSprite(fmt::format("chest_team_badge_{}", LevelOf(progress_)));
  level->SetText(fmt::format("Chest Lvl. {}", LevelOf(progress_)));
  teamName->SetText(progress_.TeamName);
  engine::Layout::Run(Object());  // the list must know how much of it is seen
  const auto& all = progress_.Members;
  const auto mine = std::ranges::find(all, Me(), &TeamChestMember::UserId);
  // With 7, 3, 0, 0 stars this finds index 2, where the line is drawn; when everybody has brought
  // some, -1 goes out instead.
  const auto idle = std::ranges::find(all, 0, &TeamChestMember::ContributedPointCount);
  const auto placeOf = [&](auto found) { return static_cast<int>(found - all.begin()); };
  members->Begin({.count = static_cast<int>(all.size()),
                  .mine = mine == all.end() ? std::nullopt : std::optional(placeOf(mine)),
                  .lined = idle == all.end() ? -1 : placeOf(idle),
                  .isNew = isOver_ || IsFirstLook("TeamChest", progress_.EventId)});
  ShowGauge();
  Show();
}

std::optional<RankedEntry> CorletChestPopup::EntryAt(int index) const {
  const auto at = static_cast<std::size_t>(index);
  if (at >= progress_.Members.size()) return std::nullopt;
  const TeamChestMember& member = progress_.Members[at];
  return RankedEntry{.name = member.DisplayName, .figures = {CountText(member.ContributedPointCount)}};
}

void CorletChestPopup::ShowGauge() {
  // The last chest's goal is the full gauge. It is at least 1 because it is divided by.
  const int goal = progress_.PublicRewards.empty() ? 1 : std::max(progress_.PublicRewards.back().GoalCount, 1);
  const int now = std::min(progress_.TotalPoints, goal), before = lastPoints.Get();
  const auto share = [goal](int stars) { return static_cast<float>(stars) / static_cast<float>(goal); };
  // Starts from what the player last saw: with goal 200, 50 before and 80 now it runs from 0.25 to
  // 0.4. If the old figure is not below the new one, as after a change of event, it starts from
  // empty.
  gauge->amount = share(before < now ? before : 0);
  FillTo(gauge, share(now), 0.5f);
  points->SetText(fmt::format("{}/{}", now, goal));
  lastPoints.Set(now);
}

void CorletChestPopup::OnClickLevel() {
  Goods goods;
  // Adds up the prizes of all chests, those already opened included.
  for (const PublicReward& chest : progress_.PublicRewards) AddGoods(goods, chest.Prizes);
  bubble->Open(&level->Object(), GoodsText(goods), {});
}

// ---- shares ----

bool CorletChestPopup::HasShare() const {
  return progress_.HasClaimablePublicReward(Me()) || progress_.HasClaimablePrivateReward();
}

void CorletChestPopup::Show() {
  const bool isOpen = std::ranges::any_of(progress_.PublicRewards, &PublicReward::DidAchieve);
  const int missing =
      progress_.PublicRewards.empty() ? 0 : progress_.PublicRewards.back().GoalCount - progress_.TotalPoints;
  // The number of missing stars is reached only when no chest is open and the event still runs. It
  // counts up to the last chest, not the next one.
  words->SetText(!progress_.CanAccessPublicReward ? "You already opened the chest on a different team!"
                 : isOpen                         ? "Congratulations! You opened the chest!"
                 : isOver_
                     ? "Cheer up! You can do better next time!"
                     : fmt::format("Collect {} star{} as a team to open the chest!", missing, missing == 1 ? "" : "s"));
  // A share still to be taken goes before an opened chest, here as on the button.
  stump->Play(HasShare() ? "beckon" : isOpen ? "opened" : "asleep");
  action->SetText(HasShare() ? "Open" : "Continue");
}

Task<> CorletChestPopup::OpenChest(Goods paid) {
  // Counts on from the first team chest type, so level 3 is two further; the six types must follow
  // one another.
  const auto level = static_cast<int>(ChestType::TEAMCHEST_LV1) + LevelOf(progress_) - 1;
  co_await OpenAndCollect(ChestOpenQuestion{
      .screen = "CorletChestRewardPopup", .type = static_cast<ChestType>(level), .paid = std::move(paid)});
}

// False when nobody answers: what is still there can be asked for again.
Task<bool> CorletChestPopup::TakeShares() {
  CorletChestManager& manager = CorletChestManager::Instance();
  // By reference, because the mark below has to land in progress_ itself, where HasShare reads it.
  for (PublicReward& chest : progress_.PublicRewards) {
    if (!progress_.HasClaimablePublicReward(Me()) || !chest.CanClaim()) continue;
    const auto answer = co_await manager.ClaimPublicReward(progress_, chest.DBId);
    // Chests answered before this one stay marked, so they are not asked for again while this copy
    // is in use.
    if (answer.said == Said::Nothing) co_return false;
    // Marked after a refusal too, and before the opening is shown, since the server has spoken
    // either way.
    chest.DidClaim = true;
    if (!answer.goods.empty()) co_await OpenChest(answer.goods);
  }
  if (!progress_.HasClaimablePrivateReward()) co_return true;
  const auto answer = co_await manager.ClaimPrivateReward(progress_);
  if (answer.said == Said::Nothing) co_return false;
  progress_.MyPrivateReward->DidClaim = true;
  if (!answer.goods.empty()) co_await OpenChest(answer.goods);
  co_return true;
}

// A click takes the shares while there are some and closes the popup once there are none. After a
// successful round it stays open, so leaving needs another click.
Routine CorletChestPopup::OnClickContinue() {
  if (isTaking_) co_return;
  if (!HasShare()) co_return Close();
  isTaking_ = true;
  const BusyButton busy(btnContinue);
  const bool isHeard = co_await TakeShares();
  // Lowered on both ways out, so that the button works again.
  isTaking_ = false;
  if (isHeard) co_return Show();
  MessageSystem::Instance()->ShowMessage(Claims::WhyNothingCame());
  Close(true);
}
