/*
 * Turns the player's progress into a text record and back, and merges the records of two devices.
 * LoadFromClient gathers the record from Root, the preferences, the streak, the posts and the
 * claims, and SaveToClient spreads it over them again. Read brings a foreign record within the
 * limits of this game. Join merges field by field, and where an agreed record is given it serves
 * as the base from which both sides' gains are counted. An absent optional means that a side tells
 * nothing, which SaveToClient and Join treat differently from field to field.
 */
#include "cloudcopy/UserGameData.h"

#include <algorithm>
#include <array>

#include "cloudcopy/JoinedAlbum.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "events/streak/service/WinningStreak.h"
#include "lives/PostSystem.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "player/RestoredProgress.h"
#include "player/Root.h"
#include "time/TimerTypeImpl.h"
#include "utilities/Collections.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using Timers = std::vector<Data::Timer>;
using Posts = std::vector<Data::PostSystem>;
using Names = std::vector<std::string>;
using Notes = std::vector<Claim>;

static constexpr const char* nameKey = "userName";
static constexpr char allStars = '3';
// Their lengths, 19 and 10 characters, also mark where the date ends within a longer text.
static constexpr std::string_view calendarTime = "yyyy/MM/dd HH:mm:ss", missionDay = "yyyy-MM-dd";

// A JsonError from here is caught in Read, while SaveToClient and Join pass it on to their caller.
UserGameData UserGameData::Of(const std::string& record) {
  return engine::FromJsonText<UserGameData>(record, {.skipBad = true});
}
std::string UserGameData::Text() const { return engine::ToJsonText(*this, {.leaveOutEmpty = true}); }

// Turns zero, false and empty values into nullopt, so that a record has one way to say "none" and
// Text can leave the field out.
template <class T>
static std::optional<T> UnlessEmpty(T value) {
  return value == T{} ? std::nullopt : std::optional<T>(std::move(value));
}

// Nothing unless it begins with a date. Of two such texts the later one is the larger.
static std::optional<std::string> Dated(std::string text, std::string_view form) {
  // Just the leading part is parsed: of "2026/08/11 19:05:00|1|1|0" the first 19 characters, while
  // the rest goes along unchecked. An empty text gives nothing.
  return engine::Date::Parse(text.substr(0, form.size()), form) ? std::optional(std::move(text)) : std::nullopt;
}

static bool IsUnlimited(const Data::Timer& timer) {
  using Kind = TimerTypeImpl;
  static const std::array kinds{&Kind::InfiniteHeart, &Kind::InfiniteColRow, &Kind::InfiniteBomb, &Kind::InfinitePop};
  return std::ranges::any_of(kinds, [&](const TimerType* kind) { return *kind == timer.key; });
}
// Drops timers of other kinds and orders the rest by key, so that the order in which they were
// started does not change the record's text.
static Timers Sorted(const Timers& timers) {
  Timers unlimited;
  std::ranges::copy_if(timers, std::back_inserter(unlimited), IsUnlimited);
  std::ranges::sort(unlimited, {}, &Data::Timer::key);
  return unlimited;
}

// ---- the game ----

bool UserGameDataConverter::IsReadyToSync() const { return !Root::GetPostfix().empty(); }

std::string UserGameDataConverter::LoadFromClient() const {
  Data::Root& root = Root::Data();
  UserGameData data{.coinCount = Wallet::GetItemCount(Item::Coins), .username = engine::Preferences::GetText(nameKey)};
  for (Data::LevelRecordData& level : root.levelData) {
    const Data::LevelRecord& record = level.record();
    // The count stops at the first level that is not won, so the list has one digit for each level
    // from the first up to levelClearCount.
    if (!record.isClear) break;
    ++data.levelClearCount;
    data.starCount += record.starCount;
    data.starList += static_cast<char>('0' + record.starCount);
  }
  // The digits were appended from the first level upwards. Stars 3, 1 and 2 on levels one to three
  // give "312", which becomes "213".
  std::ranges::reverse(data.starList);
  const Data::UserRecord& user = root.userdata.record();
  data.collectionInfo = UnlessEmpty(user.collectionInfo);
  data.timers = UnlessEmpty(Sorted(user.timers.value_or(Timers())));
  data.episodeRewardInfo = user.episodeRewardInfo;
  data.isShowedTutorial = UnlessEmpty(root.tutorialdata.record().isShowedTutorial);
  // Without a stored date the text begins with "|", and Dated turns it into nothing.
  data.calendar = Dated(user.dailyCalendarDateTime.value_or("") + "|" + user.dailyCalendarReward, calendarTime);
  data.missionRewardDate = Dated(user.collectEventRewardDate, missionDay);
  data.piggyBankCoin = UnlessEmpty(user.piggyBankCoin);
  // The streak and the posts do not pass through UnlessEmpty: Join merges them if their side has
  // them, so a streak of zero must still be told apart from a game that knows no streaks.
  data.streak = WinningStreak::Length();
  data.posts = PostSystem::Posts();
  data.takenPosts = PostSystem::Taken();
  data.isFirstTeamPaid = UnlessEmpty(engine::Preferences::GetInt(UserGameData::firstTeamKey) != 0);
  data.claims = UnlessEmpty(Claims::Notes());
  return data.Text();
}

void UserGameDataConverter::SaveToClient(const std::string& record) {
  // Parsed before anything is changed, so a damaged record leaves the player's data as it was.
  const UserGameData data = UserGameData::Of(record);
  // The level count and the stars go nowhere else in this method. The record's coinCount is not
  // written back at all.
  ProcessOfferPack(data.levelClearCount, data.starList);
  engine::Preferences::SetText(nameKey, data.username);
  Data::Root& root = Root::Data();
  const auto user = root.userdata.Change();
  user->collectionInfo = data.collectionInfo.value_or("");
  user->episodeRewardInfo = data.episodeRewardInfo;
  Timers timers = user->timers.value_or(Timers());
  // This device's other timers stay. The unlimited ones are replaced by those of the record and
  // must go first, or they would stand there twice.
  std::erase_if(timers, IsUnlimited);
  for (const Data::Timer& timer : data.timers.value_or(Timers())) timers.push_back(timer);
  user->timers = std::move(timers);
  // There must be at least the separator behind the date: with exactly 19 characters, substr(20)
  // would throw. Without a calendar the stored one stays, unlike the savings or the streak, which
  // fall to zero.
  if (data.calendar && data.calendar->size() > calendarTime.size()) {
    user->dailyCalendarDateTime = data.calendar->substr(0, calendarTime.size());
    user->dailyCalendarReward = data.calendar->substr(calendarTime.size() + 1);
  }
  if (data.missionRewardDate) user->collectEventRewardDate = *data.missionRewardDate;
  user->piggyBankCoin = data.piggyBankCoin.value_or(0);
  root.tutorialdata.Change()->isShowedTutorial = data.isShowedTutorial.value_or(false);
  engine::Preferences::SetInt(UserGameData::firstTeamKey, data.isFirstTeamPaid.value_or(false));
  WinningStreak::Restore(data.streak.value_or(0));
  PostSystem::Restore(data.posts.value_or(Posts()), data.takenPosts.value_or(Names()));
  // A record without claims leaves the notes on this device alone, and so does MakeRoom, which
  // saves such a record.
  if (data.claims) Claims::Restore(*data.claims);
}

// Also levels behind a gap, which no copy counts.
void UserGameDataConverter::MakeRoom() {
  Data::Root& root = Root::Data();
  for (Data::LevelRecordData& level : root.levelData)
    if (level.record() != Data::LevelRecord()) *level.Change() = {};
  // SaveToClient keeps the calendar, the mission date and the ordinary timers when the record
  // lacks them, so they are reset here by hand.
  const Data::UserRecord fresh;
  const auto user = root.userdata.Change();
  user->dailyCalendarDateTime = fresh.dailyCalendarDateTime;
  user->dailyCalendarReward = fresh.dailyCalendarReward;
  user->collectEventRewardDate = fresh.collectEventRewardDate;
  user->collectEventTodayMissionCount = fresh.collectEventTodayMissionCount;
  user->timers = fresh.timers;
  // Three values outlive the reset. They are read from the old record while the new one is being
  // built, before the assignment replaces it.
  const auto tutorial = root.tutorialdata.Change();
  *tutorial = {.isFirstHeartZero = tutorial->isFirstHeartZero,
               .isReviewed = tutorial->isReviewed,
               .ratePopupCount = tutorial->ratePopupCount};
  PiggyBankEventSystem::ResetPiggyBankCoin();
  // An empty record clears the rest: name, album, chests, first team mark, streak and posts.
  SaveToClient(UserGameData().Text());
}

// ---- what comes from outside ----

static bool IsLife(const Data::PostSystem& post) { return post.itemId == Item::Lives && post.itemCount == 1; }

// A character outside '0' to '3' counts as full stars: '7' becomes '3', while '2' stays.
static char Stars(char digit) { return digit >= '0' && digit <= allStars ? digit : allStars; }

std::optional<std::string> UserGameDataConverter::Read(const std::string& foreign) const try {
  UserGameData data = UserGameData::Of(foreign);
  // Whatever the foreign record says here is overwritten with this game's own values.
  data.Key = data.ConverterKey = UserGameData::key;
  data.Index = -1;
  // A larger game than this one has more levels. The path's end is no limit: the studio moves it, and nobody is to lose
  // what he had won beyond.
  const int known = std::clamp(data.levelClearCount, 0, static_cast<int>(Root::Data().levelData.size()));
  // The highest levels stand first, so the surplus is cut from the front: with 120 levels won and
  // 100 known, the first 20 digits go. A negative count cuts nothing here and ends as zero levels.
  data.starList.erase(0, static_cast<std::size_t>(std::max(data.levelClearCount, 0) - known));
  data.levelClearCount = known;
  // A list that is too short is filled up at its end, where the lowest levels stand: five levels
  // with "21" become "21333". One that is too long loses its end.
  data.starList.resize(static_cast<std::size_t>(data.levelClearCount), allStars);
  std::ranges::transform(data.starList, data.starList.begin(), Stars);
  // Counted anew from the digits, so that the sum fits the list: "21333" makes 12, whatever the
  // record claimed.
  data.starCount = 0;
  for (const char digit : data.starList) data.starCount += digit - '0';
  data.coinCount = std::max(data.coinCount, 0);
  data.timers = UnlessEmpty(Sorted(data.timers.value_or(Timers())));
  data.calendar = Dated(data.calendar.value_or(""), calendarTime);
  data.missionRewardDate = Dated(data.missionRewardDate.value_or(""), missionDay);
  data.piggyBankCoin = UnlessEmpty(std::clamp(data.piggyBankCoin.value_or(0), 0, PiggyBankEventSystem::FullCoin));
  if (data.streak) data.streak = std::clamp(*data.streak, 0, WinningStreak::longest);
  // Posts must have a uId, because JoinPosts tells them apart by it, and must hold exactly one
  // life. Other presents do not get in from outside.
  if (data.posts) std::erase_if(*data.posts, [](const Data::PostSystem& post) { return !post.uId || !IsLife(post); });
  return data.Text();
} catch (const engine::JsonError&) {
  return std::nullopt;
}

// ---- both ----

// The same level may have been won on both sides: the better stars count.
static std::string JoinStars(const std::string& theirs, const std::string& ours) {
  const bool isLonger = theirs.size() > ours.size();
  std::string joined = isLonger ? theirs : ours;
  const std::string& fewer = isLonger ? ours : theirs;
  for (std::size_t i = 0; i < fewer.size(); ++i) {
    // The lists are aligned at their ends, where the first level stands. Theirs "3123" and ours
    // "213" are compared from the second digit on and give "3223".
    char& stars = joined[joined.size() - fewer.size() + i];
    stars = std::max(stars, fewer[i]);
  }
  return joined;
}

static std::optional<std::string> JoinChests(const std::optional<std::string>& theirs,
                                             const std::optional<std::string>& ours) {
  if (!theirs || !ours) return ours ? ours : theirs;
  const std::vector<std::string> there = utility::Split(*theirs, '|');
  std::vector<std::string> here = utility::Split(*ours, '|');
  // The result has as many chests as ours: theirs "0|1|1|1" and ours "1|0|0" give "1|1|1". If one
  // side is missing, the other has been returned as it is.
  for (std::size_t i = 0; i < std::min(here.size(), there.size()); ++i)
    if (there[i] == "1") here[i] = "1";
  return utility::Join(here, '|');
}

// For timers of the same key the later end counts. Their durations are not added up, so no
// agreement is needed.
static std::optional<Timers> JoinTimers(const std::optional<Timers>& theirs, const std::optional<Timers>& ours) {
  Timers joined = ours.value_or(Timers());
  for (const Data::Timer& timer : theirs.value_or(Timers())) {
    const auto same = std::ranges::find(joined, timer.key, &Data::Timer::key);
    if (same == joined.end())
      joined.push_back(timer);
    else if (same->endTimestamp < timer.endTimestamp)
      *same = timer;
  }
  return UnlessEmpty(Sorted(joined));
}

// What both have put in since they agreed. A bank that was bought on one side is empty on the other, too.
static std::optional<int> JoinSavings(int theirs, int ours, std::optional<int> agreed) {
  // Agreed 300, theirs 0 after buying and ours 340 leave 40, the coins put in since. Without an
  // agreement common coins cannot be told from new ones, so the larger amount counts.
  const int joined = agreed ? theirs + ours - *agreed : std::max(theirs, ours);
  return UnlessEmpty(std::clamp(joined, 0, PiggyBankEventSystem::FullCoin));
}

// Wins on both sides add up, and a loss on one takes away what was agreed: from 5, theirs 6 and
// ours 7 make 8, but theirs 0 and ours 7 make 2.
static int JoinStreaks(int theirs, int ours, std::optional<int> agreed) {
  return agreed ? std::clamp(theirs + ours - *agreed, 0, WinningStreak::longest) : std::max(theirs, ours);
}

static Names JoinTaken(Names theirs, const Names& ours) {
  for (const std::string& id : ours)
    if (std::ranges::count(theirs, id) == 0) theirs.push_back(id);
  // What exceeds the limit is cut from the front, where their ids stand, so the ids that only ours
  // has go last.
  if (theirs.size() > PostSystem::mostTaken) theirs.erase(theirs.begin(), theirs.end() - PostSystem::mostTaken);
  return theirs;
}

static bool Holds(const Posts& posts, const Data::PostSystem& post) {
  return std::ranges::count(posts, post.uId, &Data::PostSystem::uId) > 0;
}

// The mailbox is full for both. What was taken on one side is gone: it is noted, or both had it when they agreed.
static Posts JoinPosts(const Posts& theirs, const Posts& ours, const Posts& agreed, const Names& taken) {
  Posts joined;
  for (const Posts* side : {&theirs, &ours})
    for (const Data::PostSystem& post : *side) {
      // With a and b agreed, theirs holding a, and ours holding a, b and c, b counts as taken and
      // a and c remain.
      const bool isTaken = std::ranges::count(taken, post.uId) > 0 ||
                           (Holds(agreed, post) && !(Holds(theirs, post) && Holds(ours, post)));
      // Theirs are put in first, so in a full mailbox it is posts found only in ours that find no
      // room.
      if (!isTaken && !Holds(joined, post) && joined.size() < PostSystem::Capacity) joined.push_back(post);
    }
  return joined;
}

static const Claim* Find(const Notes& notes, const Claim& claim) {
  const auto found = std::ranges::find_if(notes, [&](const Claim& note) { return note.IsSame(claim); });
  return found == notes.end() ? nullptr : &*found;
}

// Paid is paid. What both have paid since they agreed came twice, and so does its note: `Claims::Restore` sees to that.
static Notes JoinClaims(const Notes& theirs, const Notes& ours, const std::optional<Notes>& agreed) {
  // A claim is new if the agreement lacks it or has it with another payment. One that is not new
  // and is missing on a side was dropped there, and stays away.
  const auto isNew = [&agreed](const Claim& claim) {
    const Claim* known = agreed ? Find(*agreed, claim) : nullptr;
    return !known || known->payment != claim.payment;
  };
  Notes joined;
  for (const Claim& there : theirs) {
    const Claim* here = Find(ours, there);
    if (!here) {
      if (isNew(there)) joined.push_back(there);
      continue;
    }
    // Of two notes for the same claim the paid one is kept, and theirs if both are paid.
    joined.push_back(there.IsPaid() ? there : *here);
    const bool isPaidTwice = agreed && there.IsPaid() && here->IsPaid() && there.payment != here->payment;
    // Two different payments since the agreement keep both notes. If ours was already part of the
    // agreement, or there is none, one note is enough.
    if (isPaidTwice && isNew(*here)) joined.push_back(*here);
  }
  std::ranges::copy_if(ours, std::back_inserter(joined),
                       [&](const Claim& here) { return !Find(theirs, here) && isNew(here); });
  return joined;
}

std::string UserGameDataConverter::Join(const std::string& theirText, const std::string& ourText,
                                        const std::optional<std::string>& agreedText) const {
  const UserGameData theirs = UserGameData::Of(theirText), ours = UserGameData::Of(ourText);
  // Without an agreement this is a blank record, which would look like an agreement on zero. That
  // is why the album, the savings and the claims ask agreedText itself.
  const UserGameData agreed = agreedText ? UserGameData::Of(*agreedText) : UserGameData{};
  // Starting from ours keeps our value wherever nothing is joined below, as with coinCount, or
  // where theirs tells nothing.
  UserGameData joined = ours;
  joined.starList = JoinStars(theirs.starList, ours.starList);
  // The list has one digit per won level, which LoadFromClient and Read both see to, so its length
  // is the count.
  joined.levelClearCount = static_cast<int>(joined.starList.size());
  joined.starCount = 0;
  for (const char digit : joined.starList) joined.starCount += digit - '0';
  // Their name counts if ours has not changed since the agreement. If both have changed, ours
  // stays; without an agreement theirs is taken just when ours is empty.
  if (ours.username == agreed.username && !theirs.username.empty()) joined.username = theirs.username;
  joined.collectionInfo =
      UnlessEmpty(JoinAlbums(theirs.collectionInfo.value_or(""), ours.collectionInfo.value_or(""),
                             agreedText ? std::optional(agreed.collectionInfo.value_or("")) : std::nullopt));
  joined.timers = JoinTimers(theirs.timers, ours.timers);
  joined.episodeRewardInfo = JoinChests(theirs.episodeRewardInfo, ours.episodeRewardInfo);
  joined.isShowedTutorial =
      UnlessEmpty(theirs.isShowedTutorial.value_or(false) || ours.isShowedTutorial.value_or(false));
  joined.isFirstTeamPaid = UnlessEmpty(theirs.isFirstTeamPaid.value_or(false) || ours.isFirstTeamPaid.value_or(false));
  // An absent optional is less than any text, so a side with a date wins over one without, and
  // otherwise the later date wins.
  joined.calendar = std::max(theirs.calendar, ours.calendar);
  joined.missionRewardDate = std::max(theirs.missionRewardDate, ours.missionRewardDate);
  joined.piggyBankCoin = JoinSavings(theirs.piggyBankCoin.value_or(0), ours.piggyBankCoin.value_or(0),
                                     agreedText ? std::optional(agreed.piggyBankCoin.value_or(0)) : std::nullopt);
  if (theirs.streak) joined.streak = JoinStreaks(*theirs.streak, ours.streak.value_or(0), agreed.streak);
  if (theirs.posts) {
    // Must come before the posts are joined, since JoinPosts leaves out whatever this list names.
    joined.takenPosts = JoinTaken(theirs.takenPosts.value_or(Names()), ours.takenPosts.value_or(Names()));
    joined.posts =
        JoinPosts(*theirs.posts, ours.posts.value_or(Posts()), agreed.posts.value_or(Posts()), *joined.takenPosts);
  }
  if (theirs.claims)
    joined.claims = UnlessEmpty(JoinClaims(*theirs.claims, ours.claims.value_or(Notes()),
                                           agreedText ? std::optional(agreed.claims.value_or(Notes())) : std::nullopt));
  return joined.Text();
}
