/*
 * Describes each kind of present as two functions, a proof that it is due and a list of its
 * contents, and pays it in Pay. The factories only bind their arguments: nothing is drawn, spent
 * or noted before Pay calls contents and then take. A proof checks and notes in one call, so
 * whoever gets a yes from it has to pay. The state behind the proofs lies in the player's record,
 * the wallet, the album and DailyMission.
 */
#include "presents/Present.h"

#include <algorithm>
#include <array>

#include "album/CollectionManager.h"
#include "engine/data/Text.h"
#include "events/weekday/service/DailyMission.h"
#include "lives/PostSystem.h"
#include "player/Root.h"
#include "presents/RewardBadges.h"
#include "session/Director.h"
#include "utilities/Chances.h"
#include "utilities/Collections.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// ---- contents ----

void AddFriendPieces(Goods& goods) {
  constexpr int pieces = 3;
  CollectionManager& album = CollectionManager::Instance();
  // With no collection selected, the goods stay as they were.
  if (const auto index = album.SelectedCollectionIndex()) goods.emplace_back(album.At(*index).PieceId(), pieces);
}

// Coins, and two different things that the player knows.
static Goods ChestContents() {
  using Data::TutorialRecord;
  // A null isKnown makes a candidate of the thing for everybody. Three entries have none, so two
  // draws find enough even for a player who has unlocked nothing.
  struct Chance {
    int weight;
    const char* id;
    bool TutorialRecord::* isKnown = nullptr;
  };
  // The weights add up to 100 only when everything is unlocked. With nothing unlocked, 15, 15 and
  // 10 remain, 40 in all.
  static constexpr std::array chances{Chance{25, Item::Hammer, &TutorialRecord::isUnlockHammer},
                                      Chance{10, Item::CarrotCar, &TutorialRecord::isUnlockFirerocketRow},
                                      Chance{10, Item::Barrel, &TutorialRecord::isUnlockFirerocketCol},
                                      Chance{15, Item::Cube, &TutorialRecord::isUnlockShuffle},
                                      Chance{15, Item::Rocket},
                                      Chance{15, Item::Bomb},
                                      Chance{10, Item::Windmill}};
  const TutorialRecord& tutorial = Root::Data().tutorialdata.record();
  std::vector<std::pair<int, std::string>> candidates;
  for (const auto& [weight, id, isKnown] : chances)
    if (!isKnown || tutorial.*isKnown) candidates.emplace_back(weight, id);

  Goods goods{{Item::Coins, 30}};
  for (int i = 0; i < 2; ++i) {
    goods.emplace_back(utility::ProbabilityCalculator::Calculate(candidates), 1);
    // Takes the thing just drawn off the list, so that the second draw gives another one.
    std::erase_if(candidates, [&](const auto& candidate) { return candidate.second == goods.back().first; });
  }
  AddFriendPieces(goods);
  return goods;
}

static Goods AllPiecesOfTheFirst() {
  const Collection& first = CollectionManager::Instance().At(0);
  return {{first.PieceId(), first.maxPieceCount}};
}

// ---- proofs ----

static bool TakeStars() { return Spend(Where::StarsForChest, {{Item::Stars, Director::STARCHEST_COUNT}}); }

// The record holds one number for each episode, parted by '|', and only a 0 can be taken: "1|0|0"
// becomes "1|1|0" for episode 1. An entry that is no number is refused, and so is a negative
// episode, which turns into a huge index.
static bool TakeEpisode(int episode) {
  Data::UserData& user = Root::Data().userdata;
  std::vector<std::string> rewards = utility::Split(user.record().episodeRewardInfo.value_or(""), '|');
  const auto place = static_cast<std::size_t>(episode);
  if (place >= rewards.size() || engine::ParseInt(rewards[place]) != 0) return false;
  rewards[place] = "1";
  user.Change()->episodeRewardInfo = utility::Join(rewards, '|');
  RewardBadges::CheckBadges();
  return true;
}

// Only today's mission is checked for being complete. For another day SaveRewardDate alone
// decides.
static bool TakeMission(const std::string& day) {
  if (day == DailyMission::GetStrTodayDate() && !DailyMission::IsMissionComplete()) return false;
  return DailyMission::SaveRewardDate(day);
}

// Finishing the guide is the note that the present was taken: it is what the first condition asks
// about.
static bool WelcomeOldFriend() {
  if (CollectionManager::IsTutorialComplete() || !CollectionManager::Instance().IsOldUser()) return false;
  CollectionManager::FinishTutorial();
  return true;
}

bool Present::IsStarChestFull() { return Wallet::GetItemCount(Item::Stars) >= Director::STARCHEST_COUNT; }
Present Present::StarChest() { return {TakeStars, ChestContents, Where::StarChest}; }
Present Present::EpisodeChest(int episode) {
  return {[episode] { return TakeEpisode(episode); }, ChestContents, Where::EpisodeChest};
}
Present Present::WeekdayMission(const Goods& pieces, const std::string& day) {
  Goods goods{{Item::Coins, DailyMission::RewardCoin}};
  // Copied here and again into the lambda, so later changes to the caller's pieces do not alter
  // what is paid.
  goods.insert(goods.end(), pieces.begin(), pieces.end());
  return {[day] { return TakeMission(day); }, [goods] { return goods; }, Where::DailyMission};
}
Present Present::Friend(int collectionKey) {
  return {[collectionKey] { return CollectionManager::Instance().TakeItemReward(collectionKey); },
          [collectionKey] { return CollectionManager::GetItemRewardList(collectionKey); }, Where::Album};
}
Present Present::ForOldFriends() { return {WelcomeOldFriend, AllPiecesOfTheFirst, Where::Album}; }

Present Present::Apology() {
  // The exchange sets the flag and returns its old value, so only the first call says yes.
  const auto take = [] { return !std::exchange(Root::Data().userdata.Change()->dataSyncBugFixReward, true); };
  return {take, [] { return Goods{{Item::UnlimitedLives, 30}}; }, Where::Apology};
}

// ---- paying ----

// The contents come first: what a proof changes may decide about them.
Goods Pay(const Present& present) {
  // Runs even when the present turns out not to be due, so contents must not change anything.
  const Goods goods = present.contents();
  if (!present.take()) return {};
  // Lives are kept out of this list and posted one by one: a count of 3 makes three posts of 1.
  // The returned goods still name them.
  Goods earned;
  for (const auto& [id, count] : goods)
    if (id != Item::Lives)
      earned.emplace_back(id, count);
    else
      for (int i = 0; i < count; ++i) PostSystem::AddPost(id, 1, present.where.name);
  Earn(present.where, earned);
  return goods;
}
