/*
 * Keeps the player's view of a rush or race up to date from FlatBuffers tables. Most of it does
 * not come from the replies to its own requests: Initialize listens for a state and a board under
 * two keys, and ServerEntryManager::Send hands such tables to HearState and HearBoard before the
 * awaiting request goes on. Those two rewrite `state` and `board` and raise the events. Which
 * racer is the player depends on userId_, set by the requests that take a user id, so one of them
 * has to come before a board can be kept.
 */
#include "spare/servers/RushOrRaceManager.h"

#include <algorithm>

#include "net/GameServer.h"
#include "spare/servers/RushOrRace.fbs.h"
#include "spare/servers/TextOf.h"

using flatbuffers::FlatBufferBuilder;

static ServerEntryManager& Server() { return ServerEntryManager::Instance(); }

// Copies the finished bytes out, since the builder's own buffer goes away with the builder.
static ServerEntryManager::Bytes Finished(FlatBufferBuilder& builder, auto table) {
  builder.Finish(table);
  return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

// Nothing for bytes that are no such table.
template <class Table>
static const Table* Read(const ServerEntryManager::Bytes& bytes) {
  // The result points into `bytes` without a copy, so they must outlive it. With nullptr no file
  // identifier is compared; the check covers just whether the bytes fit the structure of Table.
  if (!bytes.empty() && flatbuffers::Verifier(bytes.data(), bytes.size()).VerifyBuffer<Table>(nullptr))
    return flatbuffers::GetRoot<Table>(bytes.data());
  GameServer::WarnOfBrokenTable();
  return nullptr;
}
template <class Table>
static const Table* Read(const ServerEntryManager::Answer& answer) {
  // An answer without data gives null quietly; the warning is for data that is there but cannot be
  // read.
  return answer.data ? Read<Table>(*answer.data) : nullptr;
}

// ---- the board ----

const RushOrRaceUser* RushOrRaceBoard::Find(const std::string& userId) const {
  // Points into `users`, so it is no longer valid once a racer is added or the board is replaced.
  const auto found = std::ranges::find(users, userId, &RushOrRaceUser::userId);
  return found == users.end() ? nullptr : &*found;
}

int RushOrRaceBoard::RankingOf(const std::string& userId) const {
  // Sorts a copy, as `users` has to keep its own order. With 5 stars at time 200, 5 at 100 and 7
  // at 300, the ranks are 2, 1 and 0. Racers equal in both keep the order in which they were told.
  std::vector<RushOrRaceUser> ranked = users;
  std::ranges::stable_sort(ranked, [](const RushOrRaceUser& one, const RushOrRaceUser& other) {
    return std::pair(-one.starCount, one.updateTime) < std::pair(-other.starCount, other.updateTime);
  });
  const auto found = std::ranges::find(ranked, userId, &RushOrRaceUser::userId);
  return found == ranked.end() ? -1 : static_cast<int>(found - ranked.begin());
}

// ---- what the server tells ----

void RushOrRaceManager::Initialize(Type type) {
  // Drops the earlier listeners first, or a second call would leave each table heard twice.
  Clear();
  const std::string key = type == Type::Race ? "race" : "rush";
  api_ = type == Type::Race ? "Race" : "Rush";
  listeners_ = {Server().AddStateChangedListener(key + "_state", [this](const Bytes& bytes) { HearState(bytes); }),
                Server().AddStateChangedListener(key + "_board", [this](const Bytes& bytes) { HearBoard(bytes); })};
}

// Raises neither event; whoever shows the state or board has to notice by other means.
void RushOrRaceManager::Clear() {
  for (const int listener : listeners_) Server().RemoveStateChangedListener(listener);
  listeners_.clear();
  state.reset();
  board.reset();
}

void RushOrRaceManager::HearState(const Bytes& bytes) {
  const auto* told = Read<rushOrRace::State>(bytes);
  if (!told) return;
  // The end time serves as the identity of a rush. If rank 4 was held and 2 is told with the same
  // end, prevRanking becomes 4; with another end it is -1, as ranks of different rushes do not
  // compare.
  const bool isSameRush = state && state->endTime == told->curr_end_time();
  state = {.startTime = told->curr_start_time(),
           .endTime = told->curr_end_time(),
           .joinEndTime = told->curr_join_end_time(),
           .ranking = told->curr_ranking(),
           .isBreakTime = told->is_break_time(),
           .prevRanking = isSameRush ? state->ranking : -1};
  onStateChanged(*state);
}

// Whoever is not told of any more stays, as long as it is the same board.
void RushOrRaceManager::HearBoard(const Bytes& bytes) {
  const auto* told = Read<rushOrRace::Board>(bytes);
  if (!told) return;
  // Taken before the merge overwrites the player's row; -1 stands for not being on a board.
  const int before = Me() ? Me()->starCount : -1;
  const bool isNew = !board;
  // Another uid starts from an empty list, so racers of the old board do not mix with the new
  // ones.
  if (isNew || board->uId != TextOf(told->uid())) board = {.uId = TextOf(told->uid())};
  board->tier = told->tier();
  board->startTime = told->start_time();
  board->endTime = told->end_time();
  if (told->users())
    for (const auto* row : *told->users()) {
      const RushOrRaceUser user{TextOf(row->user_id()), row->join_index(), row->star_count(), row->update_time(),
                                row->is_rewarded()};
      const auto known = std::ranges::find(board->users, user.userId, &RushOrRaceUser::userId);
      known == board->users.end() ? board->users.push_back(user) : void(*known = user);
    }
  // A move in rank is kept for showing when the player's stars changed: 3 before and 5 now keep
  // prevRanking, 3 and 3 clear it. This alone does not raise onStateChanged.
  if (state && (isNew || (Me() ? Me()->starCount : -1) == before)) state->prevRanking = -1;
  // The event still follows, with an empty optional, so listeners learn that the board is gone.
  if (!Me()) board.reset();
  onBoardChanged(board);
}

// ---- what it is asked ----

Task<bool> RushOrRaceManager::RequestGetConstData() {
  FlatBufferBuilder builder;
  const auto answer =
      co_await Server().Send(api_ + "/getConstData", Finished(builder, rushOrRace::CreateGetConstDataReq(builder)));
  const auto* reply = Read<rushOrRace::GetConstDataResp>(answer);
  if (!reply) co_return false;
  openLevel = reply->open_level();
  // A reply without rewards still counts as success and leaves the known ones in place.
  if (!reply->reward_infos() || reply->reward_infos()->size() == 0) co_return true;
  rewards.clear();
  for (const auto* reward : *reply->reward_infos()) {
    // Added even when the reward has no items, because a claim answers with a position in this
    // list and a skipped entry would shift those after it.
    Goods& goods = rewards.emplace_back();
    if (reward->items())
      for (const auto* item : *reward->items()) goods.emplace_back(TextOf(item->item_id()), item->item_count());
  }
  co_return true;
}

Task<bool> RushOrRaceManager::RequestGetCurrentState(std::string userId) {
  // Must be set before sending: a board told with the answer is checked against it during the
  // await.
  userId_ = std::move(userId);
  FlatBufferBuilder builder;
  const auto request = rushOrRace::CreateGetCurrentStateReqDirect(builder, userId_.c_str(), rewards.empty());
  // The request also says whether the rewards are still unknown. The reply's own table is not
  // read, as the state comes through HearState.
  co_return (co_await Server().Send(api_ + "/getCurrentState", Finished(builder, request))).error.IsSuccess();
}

Task<std::optional<int>> RushOrRaceManager::RequestGetReward(std::string userId) {
  userId_ = userId;
  FlatBufferBuilder builder;
  const auto request = rushOrRace::CreateGetRewardReqDirect(builder, userId.c_str());
  const auto answer = co_await Server().Send(api_ + "/getReward", Finished(builder, request));
  const auto* reply = Read<rushOrRace::GetRewardResp>(answer);
  if (!reply) co_return std::nullopt;
  // Looked up after the await, since the answer may have replaced or removed the board. Find gives
  // a const row, hence the second search for one that can be changed.
  if (board && board->Find(userId)) {
    std::ranges::find(board->users, userId, &RushOrRaceUser::userId)->isRewarded = true;
    onBoardChanged(board);
  }
  co_return reply->reward_index();
}
