// What the player does about teams and their members, and what he says there.

#include <algorithm>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/PlayerPrefs.h"
#include "team/ChatConverter.h"
#include "team/TeamDBController.h"
#include "team/TeamLog.h"
#include "time/ServerTime.h"
#include "utilities/UniversalUtility.h"

using TeamRequests::ToWord;

static engine::Date Now() { return ServerTime::Instance().GetServerTime(true); }
static const char* TypeWord(bool isClosed) { return isClosed ? TeamWords::Closed : TeamWords::Open; }

// The connection is tested first: without it nobody can say whether the player has a team. The
// answer holds for the moment of asking and may be outdated after a wait for a turn.
DBErrorCode TeamDBController::WhyNot(bool needsTeam) const {
  if (!IsTeamDBValid()) return DBErrorCode::NoInternetConnection;
  return needsTeam && !HasTeam() ? DBErrorCode::UserNotJoinTeam : DBErrorCode::None;
}

// TransactionFail means that no answer came, though the server may have made the change. So the
// player's state is looked up again and isDone judges by it; other errors are real answers and
// stay. The caller must hold a turn, as the look replaces mine_. After such a rescue the result is
// a success, but its data is still what the failed question left.
template <class Question, class Answer>
Task<DBResult<Answer>> TeamDBController::Change(const TeamRequests::Row<Question, Answer>* row, Question question,
                                                std::function<bool()> isDone) {
  DBResult<Answer> result = co_await Ask(row, std::move(question));
  const bool isUnknown = result.error == DBErrorCode::TransactionFail;
  // The order matters: isDone reads mine_, which tells nothing new unless the look has worked.
  if (isUnknown && co_await LookOrWantTo() == DBErrorCode::None && isDone()) result.error = DBErrorCode::None;
  co_return result;
}

// ---- teams ----

Task<DBResult<Team>> TeamDBController::GetTeamInfoAsync(std::string teamId, bool forceUpdate) {
  if (!IsTeamDBValid()) co_return DBResult<Team>{DBErrorCode::NoInternetConnection};
  // One team is remembered at a time, so asking for A, B and A again goes to the server three
  // times.
  if (!forceUpdate && lastTeam_.UId == teamId && Now() < lastTeamEnd_) co_return DBResult<Team>{{}, lastTeam_};
  const DBResult<Team> result = co_await TeamRequests::ReadTeam(teamId);
  if (result.IsSuccess()) {
    lastTeam_ = result.data;
    lastTeamEnd_ = Now() + corlet_->TeamInfoCachingTimeSpan();
    // Nobody tells a player what others have made of his team, or of his rank.
    const auto me = lastTeam_.Members.find(mine_.me.UId);
    const bool hasOtherRank = me != lastTeam_.Members.end() && me->second.Rank != mine_.me.Rank;
    // No turn is held here, so mine_ is left alone; the wish lets the next look take over the
    // difference in its turn.
    if (teamId == mine_.me.TeamId && (lastTeam_ != mine_.team || hasOtherRank)) ++wanted_;
  }
  co_return result;
}

// Nobody sees teams that he was removed from.
Task<DBResult<std::vector<Team>>> TeamDBController::SearchTeamAsync(std::string teamName, std::string country,
                                                                    int maxCount) {
  using Result = DBResult<std::vector<Team>>;
  if (!IsTeamDBValid()) co_return Result{DBErrorCode::NoInternetConnection};
  if (country.empty()) country = corlet_->CurrentLocale();
  const auto [error, answer] = co_await Ask(&TeamRequests::list, {country, teamName});
  Result result{error};
  // The limit counts teams after the blacklist: with three teams, the first closed to this player
  // and a maxCount of 2, the second and third are returned. After an error the list is empty and
  // so is the result.
  for (const auto& team : answer.teams)
    if (std::ranges::count(team.blacklist, mine_.me.UId) == 0 && std::ssize(result.data) < maxCount)
      result.data.push_back(TeamRequests::ToTeam(team, answer.capacity));
  co_return result;
}

Task<DBResult<std::vector<Team>>> TeamDBController::GetTeamListAsync(std::string country, int maxCount,
                                                                     bool forceUpdate) {
  using Result = DBResult<std::vector<Team>>;
  if (!IsTeamDBValid()) co_return Result{DBErrorCode::NoInternetConnection};
  if (!forceUpdate && Now() < lastTeamsEnd_) co_return Result{{}, lastTeams_};
  const Result result = co_await SearchTeamAsync("", country, maxCount);
  // After a failure the old list and its end stay as they are, and the caller gets the error.
  if (result.IsSuccess()) {
    lastTeams_ = result.data;
    lastTeamsEnd_ = Now() + corlet_->TeamListCachingTimeSpan();
  }
  co_return result;
}

Task<DBResult<Team>> TeamDBController::CreateMyTeamAsync(std::string teamName, std::string teamDesc, int badgeIndex,
                                                         int minLevel, bool isClosed) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<Team>{error};
  const Turn turn = co_await MyTurn();
  // Tested after the wait, since whoever came before may have brought a team. Of two quick calls
  // the second ends here once the first has worked.
  if (HasTeam()) co_return DBResult<Team>{DBErrorCode::AlreadyHasJoinedTeam};
  const TeamCreateRequest question{.userName = mine_.me.Name,
                                   .country = corlet_->CurrentLocale(),
                                   .name = teamName,
                                   .description = teamDesc,
                                   .type = TypeWord(isClosed),
                                   .requiredLevel = minLevel,
                                   .score1 = mine_.me.Level,
                                   .score2 = mine_.me.Crown,
                                   .accessToken = VantorHelper::AccessToken(),
                                   .metaData = corlet_->GetTeamMetaData(std::to_string(badgeIndex))};
  // As there was no team when the turn began, having one afterwards is proof enough that the lost
  // request was carried out.
  const auto [error, answer] = co_await Change(&TeamRequests::create, question, [this] { return HasTeam(); });
  if (error != DBErrorCode::None) co_return DBResult<Team>{error};
  // If the answer was lost, the look in Change has already found the team, and answer.teamId would
  // be of no use.
  if (!HasTeam()) co_await LookAtNewTeam(answer.teamId, MemberRank::Leader);
  // The talk learns of the new team through Become, so the line has to come after that.
  talk_.SayAsSystem(ChatSubType::Join, corlet_->GetMemberJoinedSystemMessage(mine_.me.Name));
  TeamLogHelper::SendTeamLog(TeamLogAction::Create, mine_.team);
  UniversalUtility::InvokeSafely([this] { corlet_->AfterCreateMyTeam(mine_.team); });
  co_return DBResult<Team>{{}, mine_.team};
}

// Prefers the server's own record. If that cannot be had or shows no team yet, the id and rank are
// entered by hand; Become then keeps a team with nothing but its id, and the wish has the rest
// fetched later.
Task<> TeamDBController::LookAtNewTeam(std::string teamId, MemberRank rank) {
  if (co_await Look() == DBErrorCode::None && HasTeam()) co_return;
  MyTeam next = mine_;
  next.me.TeamId = std::move(teamId);
  next.me.Rank = rank;
  Become(std::move(next));
  ++wanted_;
}

Task<DBResult<>> TeamDBController::JoinTeamAsync(std::string teamId, std::string enteredFrom) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  if (HasTeam()) co_return DBResult<>{DBErrorCode::AlreadyHasJoinedTeam};
  // One request serves open and closed teams, so it has worked if the player is either a member or
  // on the waiting list.
  const auto isThere = [this, teamId] { return mine_.me.TeamId == teamId || IsPendingTeamId(teamId); };
  const TeamMemberCreateRequest question{.teamId = teamId,
                                         .name = mine_.me.Name,
                                         .score1 = mine_.me.Level,
                                         .score2 = mine_.me.Crown,
                                         .accessToken = VantorHelper::AccessToken()};
  const auto result = co_await Change(&TeamRequests::createMember, question, isThere);
  // A yes does not say which of the two it was. If the state is still the old one, the player's
  // record is read below; when even that shows neither, the join is reported as failed.
  if (!result.IsSuccess()) co_return DBResult<>{result.error};
  // Only the player's own record tells whether the team was open.
  if (!isThere())
    if (const DBErrorCode error = co_await LookOrWantTo(); !isThere())
      co_return DBResult<>{error == DBErrorCode::None ? DBErrorCode::UnknownError : error};
  // Without a team at this point the request is waiting. That is reported as an error code
  // although the request has arrived, so callers must tell PendingJoinRequest from a real failure.
  if (!HasTeam()) {
    talk_.ForgetJoinRequest(teamId);
    talk_.SayJoinRequests(corlet_->GetJoinRequestSystemMessage(mine_.me.Name));
    co_return DBResult<>{DBErrorCode::PendingJoinRequest};
  }
  talk_.SayAsSystem(ChatSubType::Join, corlet_->GetMemberJoinedSystemMessage(mine_.me.Name));
  TeamLogHelper::SendTeamLog(TeamLogAction::Join, mine_.team, enteredFrom);
  co_return DBResult<>{};
}

// Works on a copy and goes through Become, which compares it with mine_ and tells the listeners; a
// change made directly in mine_ would reach nobody.
void TeamDBController::Edit(const std::function<void(Team&)>& change) {
  MyTeam next = mine_;
  change(next.team);
  Become(std::move(next));
}

Task<DBResult<>> TeamDBController::EditTeamAsync(int badgeIndex, std::string description, bool isClosed, int minLevel) {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  // Serves twice: isDone tries it on a copy of the team, and after success Edit applies it to what
  // is known.
  const auto change = [=](Team& team) {
    team.BadgeIndex = badgeIndex;
    team.Description = description;
    team.IsClosed = isClosed;
    team.MinLevel = minLevel;
  };
  // The edit is done if making it again changes nothing. With a wanted minimum of 20, a team that
  // was read with 20 stays equal, and one still at 10 does not.
  const auto isDone = [this, change] {
    Team changed = mine_.team;
    change(changed);
    return changed == mine_.team;
  };
  const TeamUpdateRequest question{.teamId = mine_.me.TeamId,
                                   .description = description,
                                   .type = TypeWord(isClosed),
                                   .requiredLevel = minLevel,
                                   .accessToken = VantorHelper::AccessToken(),
                                   .metaData = {{"badgeIndex", std::to_string(badgeIndex)}}};
  const auto result = co_await Change(&TeamRequests::update, question, isDone);
  if (!result.IsSuccess()) co_return DBResult<>{result.error};
  // If a look has already brought the new values, Become finds nothing different and tells nobody
  // twice.
  Edit(change);
  TeamLogHelper::SendTeamLog(TeamLogAction::Edit, mine_.team);
  co_return DBResult<>{};
}

Task<DBResult<>> TeamDBController::LeaveTeamAsync() {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  // Become empties mine_ further down, but the messages and the log still need the name and the
  // team.
  const MyTeam left = mine_;
  const TeamMemberDeleteRequest question{left.me.UId, left.me.TeamId, TeamWords::Leave, VantorHelper::AccessToken()};
  // Asks directly and not through Change, whose look would call Become too early.
  auto result = co_await Ask(&TeamRequests::deleteMember, question);
  if (result.error == DBErrorCode::TransactionFail) {
    // The player's record tells whether it was done. A look would close the team's room before his good-bye.
    const auto [error, answer] = co_await Ask(&TeamRequests::readMember, {});
    // Without a reply, a record that names another team or none shows that the player is out. A
    // record that still names this team leaves the failure standing, and a later look settles it.
    const bool isElsewhere = error == DBErrorCode::None && answer.member.teamId != left.me.TeamId;
    if (isElsewhere || error == DBErrorCode::NotExistUserID)
      result.error = DBErrorCode::None;
    else
      ++wanted_;
  }
  if (!result.IsSuccess()) co_return DBResult<>{result.error};
  // From here to Become the player still counts as a member, so listeners can read the team and
  // the last lines go to its room.
  OnLeavingTeam();
  talk_.DeleteHeartRequest(left.me.UId);
  talk_.SayAsSystem(ChatSubType::Leave, corlet_->GetMemberLeftSystemMessage(left.me.Name));
  if (const std::string& leader = result.data.newLeaderName; !leader.empty()) {
    talk_.SayAsSystem(ChatSubType::Leave, corlet_->GetTeamLeaderLeftSystemMessage());
    talk_.SayAsSystem(ChatSubType::Promote, corlet_->GetUserBecomeNewLeaderSystemMessage(leader));
  }
  // Has to come before Become: a listener told there may call TakeLostTeam, which would take a
  // name still stored for a removal by others.
  engine::Preferences::Delete(KeyOfTeam());
  // Team and pending requests start empty; the rank None set below makes Become clear the team id
  // that came along with me.
  MyTeam next{.me = left.me};
  next.me.Rank = MemberRank::None;
  Become(std::move(next));
  TeamLogHelper::SendTeamLog(TeamLogAction::Leave, left.team);
  co_return DBResult<>{};
}

// ---- members ----

Task<DBResult<>> TeamDBController::SetRank(std::string memberId, MemberRank rank) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  // Looks into the member list that the look in Change has just brought; whoever is not in it does
  // not have the rank.
  const auto isDone = [this, memberId, rank] {
    const auto member = mine_.team.Members.find(memberId);
    return member != mine_.team.Members.end() && member->second.Rank == rank;
  };
  const TeamMemberRankUpdateRequest question{memberId, mine_.me.TeamId, ToWord(rank), VantorHelper::AccessToken()};
  const auto result = co_await Change(&TeamRequests::updateRank, question, isDone);
  if (!result.IsSuccess()) co_return DBResult<>{result.error};
  // Someone just accepted may not be in the list yet. Then nothing changes here, and
  // AcceptJoinRequestAsync wishes for a look that brings him.
  Edit([&](Team& team) {
    if (const auto member = team.Members.find(memberId); member != team.Members.end()) member->second.Rank = rank;
  });
  co_return DBResult<>{};
}

Task<DBResult<>> TeamDBController::PromoteMemberAsync(std::string memberId) {
  const DBResult<> result = co_await SetRank(memberId, MemberRank::CoLeader);
  if (result.IsSuccess()) TeamLogHelper::SendTeamLog(TeamLogAction::Promote, mine_.team);
  co_return result;
}
Task<DBResult<>> TeamDBController::DemoteMemberAsync(std::string memberId) {
  return SetRank(std::move(memberId), MemberRank::Member);
}

Task<DBResult<>> TeamDBController::KickMemberAsync(std::string memberId, std::string memberName) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  const std::string teamId = mine_.me.TeamId;
  const TeamMemberDeleteRequest question{memberId, teamId, TeamWords::Kick, VantorHelper::AccessToken()};
  // HasTeam belongs to the test: without a team the member list is empty, and the member would
  // seem to be gone.
  const auto result = co_await Change(&TeamRequests::deleteMember, question,
                                      [this, memberId] { return HasTeam() && !mine_.team.Members.contains(memberId); });
  if (!result.IsSuccess()) co_return DBResult<>{result.error};
  talk_.SayKicked(memberId);
  talk_.DeleteHeartRequest(memberId);
  talk_.SayAsSystem(ChatSubType::Kicked, corlet_->GetMemberKickedOutSystemMessage(memberName, mine_.me.Name));
  // The count goes down only with a real removal. If a look has already lowered it from 10 to 9,
  // erase finds nobody and it stays 9.
  Edit([&](Team& team) {
    if (team.Members.erase(memberId) > 0) --team.CurrentMemberCount;
  });
  TeamLogHelper::SendTeamLog(TeamLogAction::Kick, mine_.team, memberId);
  co_return DBResult<>{};
}

// Filled by position in the order of the struct's fields. It takes a user and not mine_, so that
// ChangeNameAsync can describe the player under a name that is not yet his.
static TeamMemberScoreUpdateRequest Described(const User& me) {
  return {me.UId, me.Name, me.TeamId, me.Level, me.Crown, VantorHelper::AccessToken()};
}

// Takes no turn of its own: UpdateMyScoreAsync already holds one, and a second would wait for it
// forever.
Task<DBResult<>> TeamDBController::UploadMe() {
  if (!HasTeam()) co_return DBResult<>{DBErrorCode::UserNotJoinTeam};
  co_return DBResult<>{(co_await Ask(&TeamRequests::updateScore, Described(mine_.me))).error};
}

// The player keeps his name until the team has the new one.
Task<DBResult<>> TeamDBController::ChangeNameAsync(std::string userName) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const Turn turn = co_await MyTurn();
  // What a player without a team gets in the end. His name is changed all the same, so this code
  // does not mean here that the name was refused.
  DBErrorCode error = DBErrorCode::UserNotJoinTeam;
  if (HasTeam()) {
    // The new name goes into a copy, so an error from the server leaves the known name as it was.
    User renamed = mine_.me;
    renamed.Name = userName;
    error = (co_await Ask(&TeamRequests::updateScore, Described(renamed))).error;
    if (error != DBErrorCode::None) co_return DBResult<>{error};
  }
  MyTeam next = mine_;
  next.me.Name = std::move(userName);
  Become(std::move(next));
  co_return DBResult<>{error};
}

Task<DBResult<>> TeamDBController::UpdateMyScoreAsync(int score1, int score2) {
  // Comes before the test for a connection, so that the level is kept offline, too; an error then
  // speaks of the upload alone. UpdateMyScoreAsync(31) sets the level to 31 and leaves the crowns.
  const Turn turn = co_await MyTurn();
  MyTeam next = mine_;
  next.me.Level = score1;
  if (score2 >= 0) next.me.Crown = score2;
  Become(std::move(next));
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  co_return co_await UploadMe();
}

Task<DBResult<>> TeamDBController::UploadMyTeamMemberMetaDataAsync() {
  // Tested apart from IsTeamDBValid, so a missing network and an account that is not ready give
  // different errors.
  if (!isConnected_) co_return DBResult<>{DBErrorCode::NoInternetConnection};
  if (!IsTeamDBValid()) co_return DBResult<>{DBErrorCode::NotInitialized};
  if (!HasTeam()) co_return DBResult<>{DBErrorCode::UserNotJoinTeam};
  co_return DBResult<>{co_await UploadHelps(mine_.me)};
}

// ---- the talk ----

static DBResult<> Ended(bool isSaid) { return {isSaid ? DBErrorCode::None : DBErrorCode::TransactionFail}; }

bool TeamDBController::IsTeamChatBanned() {
  return std::ranges::count(VantorHelper::BanInfos(), vantor::RestrictionType::TeamChatBan, &BanRestriction::reason) >
         0;
}

// Takes no turn, so a line does not wait behind a change to the team. Age and ban are tested for
// normal lines alone; lines of other types pass without these tests.
Task<DBResult<>> TeamDBController::SendChatMessageAsync(std::string teamId, std::string userId, std::string userName,
                                                        ChatType type, std::string message, ChatSubType subType) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  if (type == ChatType::Normal && !TeamTalk::IsForPlayer()) co_return DBResult<>{DBErrorCode::AgeRestricted};
  if (type == ChatType::Normal && IsTeamChatBanned()) co_return DBResult<>{DBErrorCode::ChatBannedUser};
  co_return Ended(co_await talk_.Say({teamId, CodeOf(type), CodeOf(subType), userId, userName, message}));
}

Task<DBResult<>> TeamDBController::SendNormalChatMessageAsync(std::string message) {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  // A copy, since mine_ may be replaced while the line is under way.
  const User me = mine_.me;
  const DBResult<> result = co_await SendChatMessageAsync(me.TeamId, me.UId, me.Name, ChatType::Normal, message);
  if (result.IsSuccess()) TeamLogHelper::SendTeamLog(TeamLogAction::Chat, mine_.team);
  co_return result;
}

Task<DBResult<>> TeamDBController::DeleteChatMessageAsync(std::string teamId, std::string chatId) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  co_return Ended(co_await talk_.Delete(teamId, chatId));
}

Task<bool> TeamDBController::ManuallyConnectSocketAsync() {
  co_return co_await UntilOrTimeout([this] { return IsSocketConnected(); }, TSNChatServerConnector::Patience());
}

void TeamDBController::SendLogForTeamRewardAction(const std::string& teamRewardEvent) const {
  TeamLogHelper::SendTeamLog(TeamLogAction::Team_reward, mine_.team, teamRewardEvent);
}

// ---- lives ----

Task<DBResult<>> TeamDBController::RequestHeartAsync() {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  if (!co_await talk_.RequestHeart(corlet_->GetHeartRequestSystemMessage(mine_.me.Name)))
    co_return DBResult<>{DBErrorCode::TransactionFail};
  TeamLogHelper::SendTeamLog(TeamLogAction::Ask_Lives, mine_.team);
  UniversalUtility::InvokeSafely([this] { corlet_->AfterRequestHeart(); });
  co_return DBResult<>{};
}

Task<DBResult<>> TeamDBController::SendHeartAsync(ChatMessage heartMessage) {
  if (const DBErrorCode error = WhyNot(); error != DBErrorCode::None) co_return DBResult<>{error};
  if (talk_.HasHelped(heartMessage.UId)) co_return DBResult<>{DBErrorCode::AlreadySendHeart};
  // Remembered before the wait: if the player changes teams meanwhile, CountHelp sees the
  // difference and does not count the help for the new team.
  const std::string teamId = mine_.me.TeamId;
  if (!co_await talk_.SendHeart(heartMessage)) co_return DBResult<>{DBErrorCode::TransactionFail};
  // Not awaited, because the upload may have to stand in line for a turn while the life has
  // already been given.
  CountHelp(teamId).Forget();
  TeamLogHelper::SendTeamLog(TeamLogAction::Help, mine_.team);
  UniversalUtility::InvokeSafely([this] { corlet_->AfterSendHeart(); });
  co_return DBResult<>{};
}

// Noted at once, as the game may end before the server has the number. That is sent in its turn, or an older look would
// undo it.
Task<> TeamDBController::CountHelp(std::string teamId) {
  if (mine_.me.TeamId != teamId) co_return;
  JsonPlayerPrefs<UnsentHelps> note(KeyOfHelps());
  UnsentHelps helps = note.Get();
  // A note from another team is replaced, starting at the count known now. With 7 helps known the
  // note says 7 and 7, and given then becomes 8; a second help before the upload makes it 9, with
  // known still 7.
  if (helps.teamId != teamId) helps = {teamId, mine_.me.HelpCount, mine_.me.HelpCount};
  ++helps.given;
  note.Set(helps);
  const Turn turn = co_await MyTurn();
  // The wait may have been long, and a count must not be carried into another team.
  if (mine_.me.TeamId != teamId) co_return;
  MyTeam next = mine_;
  next.me.HelpCount = HelpsOf(teamId, mine_.me.HelpCount);
  Become(std::move(next));
  // A look that came first may have sent the note and deleted it; then nothing is left to do.
  if (HasUnsentHelps()) co_await UploadHelps(mine_.me);
  // The note is still there if no answer came or another help was added, and LookAgain goes on
  // trying as long as it exists.
  if (HasUnsentHelps()) ++wanted_;
}

// The note counts while the server's number lies from known up to below given. With a note of 7
// and 9, a server that says 7 or 8 is behind and 9 is used; 9 or more has caught up, and less than
// 7 does not fit the note, so both stand as they are.
int TeamDBController::HelpsOf(const std::string& teamId, int known) const {
  const UnsentHelps helps = JsonPlayerPrefs<UnsentHelps>(KeyOfHelps()).Get();
  return helps.teamId == teamId && helps.known <= known && known < helps.given ? helps.given : known;
}

// Sends the whole count and not the difference, so sending it again after a lost answer does not
// count a help twice. It takes the user as a parameter because Look calls it before its new state
// is in mine_.
Task<DBErrorCode> TeamDBController::UploadHelps(User me) {
  const std::string key = KeyOfHelps(), sent = engine::Preferences::GetText(key);
  const TeamMemberMetaDataUpdateRequest question{me.UId, me.TeamId,
                                                 corlet_->GetTeamMemberMetaData(std::to_string(me.HelpCount))};
  const DBErrorCode error = (co_await Ask(&TeamRequests::updateMetaData, question)).error;
  const bool isNewest = engine::Preferences::GetText(key) == sent;  // or another help was given meanwhile
  // An answer of any kind, even a refusal, settles the note; without one it is kept for the next
  // try. If given went from 8 to 9 meanwhile, the texts differ and the note stays for the newer
  // help.
  if (error != DBErrorCode::TransactionFail && isNewest) engine::Preferences::Delete(key);
  co_return error;
}

// ---- those who want to join ----

// By this line in his own name the new member's game learns of it: it is said again if nobody heard it.
Task<> TeamDBController::Welcome(ChatMessage joinRequest) {
  // The sender is the one who asked to join, not the player who accepts; the latter appears in the
  // text alone.
  const ChatRequestData line{
      mine_.me.TeamId,       ChatCodes::System,
      ChatCodes::AcceptJoin, joinRequest.SenderId,
      joinRequest.Sender,    corlet_->GetMemberAcceptedSystemMessage(joinRequest.Sender, mine_.me.Name)};
  // Stops after five tries, or when the player is no longer in the team for which the line was
  // made.
  for (int tries = 0; tries < 5 && line.teamId == mine_.me.TeamId; ++tries)
    if (co_await talk_.Say(line)) co_return;
}

Task<DBResult<>> TeamDBController::AcceptJoinRequestAsync(ChatMessage joinRequest) {
  // Accepting is a change of rank to Member, so it shares the turn and the check after a lost
  // answer with promotion and demotion.
  const DBResult<> result = co_await SetRank(joinRequest.SenderId, MemberRank::Member);
  // The one who asked no longer exists or has found a team, so the request is answered as
  // unsuccessful. After other errors it stays open and can be tried again.
  const bool isGone = result.error == DBErrorCode::NotExistUserID || result.error == DBErrorCode::AlreadyHasJoinedTeam;
  if (result.IsSuccess() || isGone) talk_.AnswerJoinRequest(joinRequest, result.IsSuccess());
  if (!result.IsSuccess()) co_return result;
  // Not awaited: the repeated tries may take a while, and the membership is already settled.
  Welcome(joinRequest).Forget();
  talk_.SayAsSystem(ChatSubType::Join, corlet_->GetMemberJoinedSystemMessage(joinRequest.Sender));
  // SetRank cannot add someone who is missing from the list, so a look has to fetch the new
  // member.
  ++wanted_;
  co_return result;
}

Task<DBResult<>> TeamDBController::DeclineJoinRequestAsync(ChatMessage joinRequest) {
  if (const DBErrorCode error = WhyNot(false); error != DBErrorCode::None) co_return DBResult<>{error};
  const RefuseJoinRequest question{joinRequest.SenderId, mine_.me.TeamId};
  const DBErrorCode error = (co_await Ask(&TeamRequests::refuseJoin, question)).error;
  // If he is no longer waiting, there is nothing left to refuse: the request is closed as after a
  // success, but the caller still gets NotAwaitingUser.
  if (error != DBErrorCode::None && error != DBErrorCode::NotAwaitingUser) co_return DBResult<>{error};
  talk_.AnswerJoinRequest(joinRequest, false);
  TeamLogHelper::SendTeamLog(TeamLogAction::Decline, mine_.team);
  co_return DBResult<>{error};
}
