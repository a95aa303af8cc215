/*
 * Shows a joined team: its head, its talk as a table of pooled rows, the request for lives and the
 * chat field. Enabled subscribes to the team's data, builds lines_ from the known chats and begins
 * to wait for the talk; Disabled undoes this. Shown turns raw chats into sorted lines with keys,
 * and the table reads them back through the callbacks that CreateImpl sets, so lines_ has to be
 * filled before the table is refreshed. The other way round, OnChatFinished checks the player's
 * words and sends them, while the tick brings unheard ones back into the field.
 */
#include "team/screens/TeamUIAfterJoinNew.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <set>
#include <sstream>

#include "account/VantorHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "cloudcopy/DuplaneHelper.h"
#include "cloudcopy/UserGameData.h"
#include "consent/Controllers.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "lives/PostSystem.h"
#include "outgame/CountdownText.h"
#include "platform/CheatWrapper.h"
#include "platform/NativeInterface.h"
#include "rewards/EarnAndSpend.h"
#include "rewards/RewardAnimation.h"
#include "team/BadWordFilter.h"
#include "team/Messages.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamChatLine.h"
#include "team/screens/TeamLooks.h"
#include "time/TimerTypeImpl.h"
#include "ui/screens/Question.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/OthersWords.h"
#include "ui/widgets/TableView.h"
#include "utilities/ObjectPoolManager.h"
#include "wallet/Items.h"

static constexpr float toastSeconds = 2.5f;

struct TeamSearchQuestion {
  const char* screen = "TeamSearchPopup";
};

static TeamDBController& Teams() { return TeamDBController::Instance(); }

void TeamUIAfterJoinNew::CreateImpl() {
  // Each pool goes by the name of its pattern's object, and rows are fetched by
  // TeamChatLine::KindOf, so the two names have to agree.
  for (const Ref<TeamChatLine>& pattern : patterns)
    ObjectPoolManager::Instance()->RegisterPool(pattern->Object().name, &pattern->Object());
  // The callbacks look into lines_ when they are called and hold no copy. Whoever changes lines_
  // must therefore tell the table, or its rows and indices belong to the former list.
  tableView->OnGetTotalCellItemCount = [this] { return static_cast<int>(lines_.size()); };
  tableView->OnGetCellKey = [this](int index) { return lines_.at(static_cast<std::size_t>(index)).key; };
  tableView->OnGetCellItemSize = [this](int index) { return SizeOf(lines_.at(static_cast<std::size_t>(index))); };
  tableView->OnGetCellItem = [this](int index) {
    const Line& line = lines_.at(static_cast<std::size_t>(index));
    const Ref<SceneObject> cell =
        ObjectPoolManager::Instance()->GetObject(TeamChatLine::KindOf(line.message), tableView->content);
    cell->GetRect().SetSize(SizeOf(line));
    cell->Get<TeamChatLine>()->SetData(line.message);
    return cell;
  };
  tableView->OnReleaseCellItem = [](Ref<SceneObject> cell) { ObjectPoolManager::Instance()->ReturnObject(cell); };
}

void TeamUIAfterJoinNew::Enabled() {
  CheckTeamFirstJoinReward();
  Teams().OnMyDataValueChanged.Add(Ref(this), &TeamUIAfterJoinNew::UpdateTeamInfoUI);
  Teams().OnMyChatValueChanged.Add(Ref(this), &TeamUIAfterJoinNew::ChatUpdate);
  UpdateTeamInfoUI(Teams().MyData(), Teams().TeamData());
  UpdateRequestHeartBtns();
  // What was begun for one team is not for the next.
  if (const std::string& team = Teams().MyData().TeamId; std::exchange(teamId_, team) != team) {
    // The exchange stores the new team and compares the old one, so a draft survives closing and
    // opening the page within one team, and is dropped after a change of team.
    chatInputField->SetText("");
    returned_ = nullptr;
  }
  // The table asks for counts, keys and sizes out of lines_, so this comes before RefreshAll.
  lines_ = Shown(Teams().Chats());
  engine::Layout::Run();  // lines are as broad as the list
  tableView->RefreshAll(true, static_cast<int>(lines_.size()) - 1, 1);
  reaching_ = CoReachTalk();
}

void TeamUIAfterJoinNew::Disabled() {
  Teams().OnMyDataValueChanged.Remove(Ref(this), &TeamUIAfterJoinNew::UpdateTeamInfoUI);
  Teams().OnMyChatValueChanged.Remove(Ref(this), &TeamUIAfterJoinNew::ChatUpdate);
  reaching_.Stop();
  // The cells go first, as the table's callbacks index into the lines that are emptied next.
  tableView->ClearAllCells();
  lines_.clear();
}

void TeamUIAfterJoinNew::UpdateTick() {
  TakeBackWords();
  // For developers, who want to see a line come.
  const engine::Input& input = engine::Input::Current();
  if (input.WentUp(engine::Key::X) && !input.IsTyping() && CheatWrapper::CanUseCheatFunctions())
    TeamActs::Say("TEST").Forget();
}

// ---- the team ----

// Once on all devices. Where the game may still come from another one, the next look tells.
void TeamUIAfterJoinNew::CheckTeamFirstJoinReward() {
  constexpr const char* key = UserGameData::firstTeamKey;
  constexpr int coins = 70;
  // While the copy is under way this leaves without setting the mark, so the next time the page is
  // enabled the question is open again.
  if (engine::Preferences::GetInt(key) != 0 || DuplaneHelper::IsUnderWay()) return;
  // The mark stands before the coins are earned, so another call finds it and gives nothing twice.
  engine::Preferences::SetInt(key, 1);
  Earn(Where::TeamFirstJoin, {{Item::Coins, coins}});
  Ask(RewardAnimationQuestion{.rewards = {{.itemId = Item::Coins, .itemCount = coins}}});
}

void TeamUIAfterJoinNew::UpdateTeamInfoUI(const User&, const Team& team) {
  teamHead->SetActive(!team.Name.empty());  // until its record has come
  teamBadge->SetSprite(BadgeSprite(team.BadgeIndex));
  teamName->SetText(OthersWords(team.Name, teamNameLimit));
  memberCount->SetText(fmt::format("{}/{}", team.CurrentMemberCount, team.MaxMemberCount));
}

void TeamUIAfterJoinNew::OnClickMyTeam() {
  TeamActs::OpenCard(Teams().TeamData().UId, TeamInfoPopupOpenSite::MyTeam).Forget();
}

void TeamUIAfterJoinNew::OnClickSearchTeam() { Ask(TeamSearchQuestion{}); }

// ---- lives ----

void TeamUIAfterJoinNew::UpdateRequestHeartBtns() {
  TimerManager& timers = TimerManager::Instance();
  const bool isTooSoon = timers.IsRunning(TimerTypeImpl::TeamRequestHeartCooltime);
  // Two things forbid asking: the cooldown, and an inbox with fullInbox posts or more. Only the
  // cooldown has an end to count to, so a full inbox shows the disabled button without a timer.
  const bool canAsk = !isTooSoon && PostSystem::Posts().size() < TeamActs::fullInbox;
  requestHeartBtn->SetActive(canAsk);
  disabledRequestHeartBtn->SetActive(!canAsk);
  askLivesTimerArea->SetActive(isTooSoon);
  if (isTooSoon) disabledTimer->CountTo(timers.GetEndTime(TimerTypeImpl::TeamRequestHeartCooltime));
}

Routine TeamUIAfterJoinNew::OnClickRequestHeart() {
  // The buttons change places before the wait, so a second tap cannot ask again while the first is
  // under way. Afterwards the cooldown and the inbox decide which one shows.
  requestHeartBtn->SetActive(false);
  disabledRequestHeartBtn->SetActive(true);
  co_await TeamActs::AskForLives();
  UpdateRequestHeartBtns();
}

void TeamUIAfterJoinNew::OnClickDisabledRequestHeart() {
  const bool isTooSoon = TimerManager::Instance().IsRunning(TimerTypeImpl::TeamRequestHeartCooltime);
  // If both reasons hold, the cooldown is the one that is told.
  const bool isFull = !isTooSoon && PostSystem::Posts().size() >= TeamActs::fullInbox;
  MessageSystem::Instance()->ShowMessage(isFull ? Message::InboxIsFull : Message::WaitToRequestLives);
}

// ---- the talk ----

// By the names that people have now, oldest first. Only whoever leads sees who wants to join.
std::vector<TeamUIAfterJoinNew::Line> TeamUIAfterJoinNew::Shown(const std::vector<ChatMessage>& chats) const {
  std::set<std::string> reported;
  // The ids stand in one text with bars between them: "a|b" hides the normal messages a and b.
  std::istringstream list(engine::Preferences::GetText("TeamReportChats"));
  for (std::string id; std::getline(list, id, '|');) reported.insert(id);
  const bool isLeader = Teams().MyData().Rank >= (coLeadersAccept ? MemberRank::CoLeader : MemberRank::Leader);
  const std::map<std::string, TeamMember>& members = Teams().TeamData().Members;

  std::vector<Line> lines;
  std::set<std::string> applicants;  // one line for each, however often he has asked, until he is in
  // Whoever is in the team already counts as seen, so the insert below fails for him and his old
  // request stays hidden. A record with a rank below Member does not count as being in.
  for (const auto& [id, member] : members)
    if (member.Rank >= MemberRank::Member) applicants.insert(id);
  for (const ChatMessage& chat : chats) {
    // The insert both asks and remembers: the first request of a sender is new and shows, his
    // second finds him in the set and is hidden. It runs for join requests alone, and only if the
    // player may see them. The comparison with JoinRequest relies on the order of ChatType, so a
    // type added behind it stays hidden until it is allowed here.
    const bool isHidden =
        chat.Type == ChatType::None || chat.Type > ChatType::JoinRequest ||
        (chat.Type == ChatType::JoinRequest && !(isLeader && applicants.insert(chat.SenderId).second)) ||
        (chat.Type == ChatType::Normal && reported.contains(chat.UId));
    if (isHidden) continue;
    Line& line = lines.emplace_back(Line{chat});
    // A sender who is no longer among the members keeps the name that came with the message.
    if (const auto sender = members.find(chat.SenderId); sender != members.end())
      line.message.Sender = sender->second.UserName;
    // The name is part of the key, so a renamed sender gets a new row and a newly measured height
    // instead of those kept for the old name.
    line.key = std::hash<std::string>()(chat.UId + "/" + line.message.Sender);
  }
  // Being stable, the sort leaves lines of the same time in the order in which they came.
  std::ranges::stable_sort(lines, {}, [](const Line& line) { return line.message.SendTime; });
  return lines;
}

// A new line brings the list to its end, though never under a finger.
void TeamUIAfterJoinNew::ChatUpdate(const std::vector<ChatMessage>& chats) {
  // Taken before lines_ is replaced, to tell below whether the talk has grown.
  const std::size_t before = lines_.size();
  lines_ = Shown(chats);
  tableView->Update();
  // What has been given to a request changes neither its id nor its sender, so its key stays the
  // same, and its row is filled again here by hand. Lines without a row at the moment are passed
  // over.
  for (std::size_t i = 0; i < lines_.size(); ++i)  // what is given since
    if (lines_[i].message.Type == ChatType::HeartRequest)
      if (const Ref<SceneObject> row = tableView->GetListItem(static_cast<int>(i)))
        row->Get<TeamChatLine>()->SetData(lines_[i].message);
  // Growth is judged by the count: from 20 lines to 21 the list moves to its end, from 20 to 20 or
  // 19 it stays where it is.
  if (lines_.size() <= before || tableView->IsDragged()) return;
  const int last = static_cast<int>(lines_.size()) - 1;
  tableView->FocusItem(last, 1, 0);
  // Looked up after the focus, since the last line may have had no row until the list moved there.
  if (const Ref<SceneObject> newest = tableView->GetListItem(last)) newest->Get<TeamChatLine>()->Grow();
}

Vec2 TeamUIAfterJoinNew::SizeOf(const Line& line) {
  // Heights are measured once for each key and outlive Disabled. The emplace leaves an existing
  // height alone and otherwise adds a 0, which is replaced at once.
  const auto [height, isNew] = heights_.try_emplace(line.key);
  if (isNew) {
    const std::string kind = TeamChatLine::KindOf(line.message);
    // The result is used directly, so patterns must hold one for each kind that KindOf can name
    // for a shown line.
    const auto pattern =
        std::ranges::find(patterns, kind, [](const Ref<TeamChatLine>& one) { return one->Object().name; });
    height->second = (*pattern)->HeightOf(line.message);
  }
  return {tableView->Object().GetRect().Size().x, height->second};
}

// A talk that cannot be reached is not one in which nobody has spoken.
Routine TeamUIAfterJoinNew::CoReachTalk() {
  constexpr float patience = 8;
  const auto isKnown = [] { return Teams().IsTalkKnown(); };
  unreachable->SetActive(false);
  spinner->SetActive(!isKnown());
  // If the talk becomes known within 8 seconds, only the spinner is seen. After that the notice
  // takes its place, and the wait goes on without a limit, so a late answer still clears it.
  // Disabled stops the routine at either wait.
  if (!co_await UntilOrTimeout(isKnown, patience)) {
    spinner->SetActive(false);
    unreachable->SetActive(true);
    co_await Until(isKnown);
  }
  spinner->SetActive(false);
  unreachable->SetActive(false);
}

// ---- what the player says ----

bool TeamUIAfterJoinNew::MayTalk() {
  const std::vector<BanRestriction>& bans = VantorHelper::BanInfos();
  // A ban is looked for before the age limit, so a player under both is told of the ban.
  const auto ban = std::ranges::find(bans, vantor::RestrictionType::TeamChatBan, &BanRestriction::reason);
  if (ban != bans.end()) {
    MessageSystem::Instance()->ShowMessage("Team chat is restricted until " + ban->GetExpiredAtLocalString(),
                                           toastSeconds);
    return false;
  }
  if (!AgeSignals::Controllers::IsRestricted(AgeSignals::Restrictions::Chat)) return true;
  // While the alert is open, further tries are refused without opening a second one; its answer
  // lowers the flag again.
  if (std::exchange(isExplaining_, true)) return false;
  NativeInterface::ShowAlert("Aviso: Lei nº 15.211/2025",
                             "Em conformidade com a Lei nº 15.211/2025, o chat foi desativado para menores de 18 anos "
                             "no Brasil. \nPriorizamos sua proteção e o seu melhor interesse.",
                             "Entendi", [self = Ref(this)](bool) {
                               // The answer may come after this object is gone, so the reference
                               // is tested first. The event is logged either way.
                               if (self) self->isExplaining_ = false;
                               AnalyticsHelper::LogEvent("chatban");
                             });
  return false;
}

// What nobody has heard returns as soon as the field is empty, and leaves it again if it is heard after all.
void TeamUIAfterJoinNew::TakeBackWords() {
  // A text that differs from the returned line means that the player has changed or emptied the
  // field, so the old line is given up and cannot come back beside the new words.
  if (returned_ && chatInputField->GetText() != returned_->line.message) Teams().GiveUp(std::exchange(returned_, {}));
  // Here the field still holds exactly the returned line, as the step above has let go of anything
  // else, so clearing it loses nothing that the player wrote.
  if (returned_ && returned_->isHeard) {
    chatInputField->SetText("");
    returned_ = nullptr;
  }
  // One line returns at a time, and words that the player is writing are not overwritten.
  if (returned_ || !chatInputField->IsEmpty()) return;
  returned_ = Teams().FindUnheardLine();
  if (!returned_) return;
  chatInputField->SetText(returned_->line.message);
  MessageSystem::Instance()->ShowMessage(Messages::network_is_unstable);
}

void TeamUIAfterJoinNew::OnChatFinished() {
  // Trimming comes before the test for emptiness, so a message of mere spaces is not sent.
  const std::string words = engine::Trimmed(chatInputField->TakeText());
  if (!MayTalk()) return chatInputField->EndEditing();
  if (words.empty()) return;
  if (BadWordFilter::IsContainBadWord(words))
    return MessageSystem::Instance()->ShowMessage(Message::MessageIsInappropriate);
  if (Teams().IsTeamDBValid()) {
    TeamActs::Say(words).Forget();
  } else {
    // The words were taken out of the field above, so they are put back for another try.
    chatInputField->SetText(words);
    MessageSystem::Instance()->ShowMessage(Messages::network_is_unstable);
  }
}

void TeamUIAfterJoinNew::OnChatFull(const std::string& letters) {
  // Letters that could not be shown anyway raise no message about the length.
  if (engine::Text::CanShow(letters))
    MessageSystem::Instance()->ShowMessage(Messages::chat_message_too_long, toastSeconds);
}
