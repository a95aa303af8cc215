#include "events/chest/TeamChest.h"

#include <fmt/format.h>

#include "account/VantorHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/chest/CorletChestLog.h"
#include "events/chest/CorletChestManager.h"
#include "events/chest/CorletChestPopup.h"
#include "events/team/TeamEventGuidePopup.h"
#include "foundation/Room.h"
#include "outgame/CountdownText.h"
#include "ranking/RankedList.h"
#include "session/LevelWon.h"
#include "team/CustomCorlet.h"
#include "team/TeamDBController.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/MessageSystem.h"

using enum CorletChestManagerState;

static CorletChestManager& Manager() { return CorletChestManager::Instance(); }
static const std::string& MyTeam() { return TeamDBController::Instance().TeamData().UId; }

// The season whose sign was tapped, and the one whose end the player has seen.
static const StringPlayerPrefs tapped{"TeamChest_Tapped"}, seen{"TeamChest_Seen"};

static bool HasShare(const CorletChestProgress& progress) {
  return progress.HasClaimablePublicReward(TeamDBController::Instance().MyData().UId) ||
         progress.HasClaimablePrivateReward();
}

TeamChest::TeamChest() : TeamEvent({"TeamChest", "Btn_TeamChestBanner", CorletChestQuestion{}.screen}) {
  Manager().changed.Add([this] { changed(); });
  VantorHelper::OnAccountChanged().Add([this] { last_.reset(); });
  OnLevelWon().Add([this](LevelWon& won) {
    if (Manager().managerState == Stable) found_ += won.NewStars();
  });
}

void TeamChest::RegisterClasses() {
  engine::Register<CorletChestPopup>("CorletChestPopup");
  engine::Register<TeamEventGuidePopup>("TeamEventGuidePopup");
}

namespace rooms {
extern const Room eventsChest{.player = {[] { CorletChestManager::Instance().Start(); }}};
}  // namespace rooms

// ---- what is seen of it ----

std::optional<engine::Date> TeamChest::End() const {
  return Manager().State ? std::optional(Manager().State->endTime) : std::nullopt;
}
std::string TeamChest::Season() const { return "TeamChest_"; }

bool TeamChest::HasRow() const { return IsOpen() && Manager().NeedToShowBanner(); }
LiveEvent::Row TeamChest::GetRow() const {
  return {.title = "Team Chest", .description = "Fill the chest together with your team!", .isFull = true};
}

// Open and shining until the first tap of a season, and whenever a share waits.
LiveEvent::Sign TeamChest::GetSign() const {
  const bool isShareWaiting =
      last_ ? HasShare(*last_) : Manager().managerState == Stable && HasShare(Manager().Progress);
  const bool isOpen = isShareWaiting || !Manager().State || tapped.Get() != Manager().State->_id;
  return {.text = IsWaiting()      ? "..."
                  : isShareWaiting ? "Open!"
                                   : "",
          .timeWords = CountdownText::Days,
          .found = "star",
          .drawing = isOpen ? "chest_team_cover_open" : "chest_team_body",
          .front = isOpen ? "chest_team_body" : "chest_team_cover_close",
          .isFull = isOpen || Manager().managerState == EventFinish};
}

std::optional<std::string> TeamChest::Guide() const {
  return Manager().managerState == Stable ? std::optional<std::string>("") : std::nullopt;
}

// ---- how it stands ----

Task<> TeamChest::Ask() {
  const CorletChestManagerState state = co_await Manager().UpdateCorletChestManagerState();
  if (state == EventFinish && !last_) {
    last_ = co_await Manager().Look(CorletChestManager::PreEventID.Get(), CorletChestManager::PreTeamID.Get());
    changed();  // the sign tells of a share in it
  }
  if (state != Stable && state != EndEvent) co_return;
  CorletChestManager::PreEventID.Set(Manager().State->_id);
  CorletChestManager::PreTeamID.Set(MyTeam());
}

Task<> TeamChest::Show() {
  const auto say = [](const std::string& words) { MessageSystem::Instance()->ShowMessage(words); };
  switch (Manager().managerState) {
    case Disconnected: co_return say("No Internet Connection!");
    case LowLevel: co_return say(fmt::format("Unlock at Level {}", CustomCorlet::UnlockLevel));
    case UnknownError: co_return say("Unknown Error occurred!");
    case NoTeam:
      say("You need to join the team to proceed");
      co_await Asked(TeamEventGuideQuestion{});
      co_return;
    case NoEvent: co_return;
    case EventFinish: co_return co_await Greet();
    case Stable:
    case EndEvent: break;
  }
  if (tapped.Get() != Manager().State->_id) SendCustomJoinLog(Manager().Progress);
  tapped.Set(Manager().State->_id);
  changed();
  const CorletChestQuestion question{.progress = Manager().Progress, .end = Manager().State->endTime};
  if (!co_await Asked(question)) co_await Ask();
}

Task<> TeamChest::Greet() {
  if (!last_) co_return;
  const CorletChestProgress last = *std::exchange(last_, std::nullopt);
  const bool isNews = !last.DidAchieveAllTheGoals() && seen.Get() != last.EventId;
  if (last.HasData() && (HasShare(last) || isNews)) {
    seen.Set(last.EventId);
    SendCustomResultLog(last);
    if (co_await Asked(CorletChestQuestion{.progress = last})) last_ = last;
  }
  Finish().Forget();  // what greets next does not wait for the server
}

// The next one waits until this is closed: when nothing is left that could be taken, also of what comes only now for
// those who have brought most. One that no longer knows the team is closed as well, or it would be told of for ever.
Task<> TeamChest::Finish() {
  const std::string event = CorletChestManager::PreEventID.Get(), team = CorletChestManager::PreTeamID.Get();
  const auto now = co_await Manager().Look(event, team);
  if (!now) co_return;
  if (HasShare(*now)) {
    last_ = now;  // the sign goes on saying so
    co_return changed();
  }
  last_.reset();
  co_await Manager().TeamChestEventComplete(event, team);
  CorletChestManager::PreEventID.Set("");
  co_await Ask();
}
