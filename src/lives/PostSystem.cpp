/*
 * Keeps the player's letters and the ids of those already taken in the game record, and keeps the
 * red dots in step with them. Reads go through List, which copes with a record that has no letters
 * yet; writes to the letters go through Change, which creates the list first. AddPost, GetPost and
 * Restore raise OnChangePost as their last step, once record and dots agree, and raise nothing
 * when they return early.
 */
#include "lives/PostSystem.h"

#include <algorithm>

#include "engine/data/Codecs.h"
#include "player/Root.h"
#include "rewards/EarnAndSpend.h"
#include "ui/screens/BadgeManager.h"

using Letters = std::vector<Data::PostSystem>;

static const Letters& List() {
  static const Letters none;
  const auto& posts = Root::Data().gamedata.record().postSystem;
  return posts ? *posts : none;
}
static void Change(const std::function<void(Letters& posts)>& change) {
  const auto game = Root::Data().gamedata.Change();
  if (!game->postSystem) game->postSystem.emplace();
  change(*game->postSystem);
}

static std::string BadgePath(const Data::PostSystem& post) { return "post/heart/" + post.uId.value_or(""); }
static void ShowDots(bool areOn) {
  for (const Data::PostSystem& post : List()) BadgeManager::Instance().ShowDot(BadgePath(post), areOn);
}

const std::vector<Data::PostSystem>& PostSystem::Posts() { return List(); }
const std::vector<std::string>& PostSystem::Taken() { return Root::Data().gamedata.record().takenPosts; }

Event<>& PostSystem::OnChangePost() {
  struct Changed {
    Event<> event;
  };
  return World::Current().Own<Changed>().event;
}

// The oldest letters bear their sender's name, which two of them may share.
void PostSystem::Init() {
  // GetPost and the dots find a letter by its id alone, so one without an id, or with its message
  // for an id, gets a new one before the dots are lit.
  Change([](Letters& posts) {
    for (Data::PostSystem& post : posts)
      if (!post.uId || post.uId == post.message) post.uId = engine::NewGuid();
  });
  ShowDots(true);
}

void PostSystem::AddPost(const std::string& itemId, int count, const std::string& message, std::string uId) {
  // The ids of taken letters count too, so a letter that is heard of again after it was taken is
  // not delivered twice.
  const bool isKnown =
      std::ranges::count(List(), uId, &Data::PostSystem::uId) > 0 || std::ranges::count(Taken(), uId) > 0;
  if (isKnown || List().size() >= Capacity) return;
  const Data::PostSystem post{uId.empty() ? engine::NewGuid() : std::move(uId), message, itemId, count};
  Change([&post](Letters& posts) { posts.push_back(post); });
  BadgeManager::Instance().ShowDot(BadgePath(post), true);
  // Nobody is to be asked for more than fits in.
  if (List().size() >= Capacity) BadgeManager::Instance().RemoveBadge(BadgeType::GreenDot, "team/req_heart");
  BadgeManager::Instance().UpdateAllBadges();
  OnChangePost()();
}

void PostSystem::GetPost(const std::string& uId) {
  const auto found = std::ranges::find(List(), uId, &Data::PostSystem::uId);
  if (found == List().end()) return;
  // A copy, because Change erases the letter that `found` points to, while its item, count and dot
  // are still needed.
  const Data::PostSystem post = *found;
  std::vector<std::string> taken = Taken();
  taken.push_back(uId);
  // The oldest id is forgotten first: with 28 noted, a 29th pushes out the one at the front.
  if (taken.size() > mostTaken) taken.erase(taken.begin());
  Root::Data().gamedata.Change()->takenPosts = std::move(taken);
  Change([&post](Letters& posts) { std::erase(posts, post); });
  Earn(Where::Mailbox, {{post.itemId.value_or(""), post.itemCount}});
  BadgeManager::Instance().ShowDot(BadgePath(post), false);
  OnChangePost()();
}

void PostSystem::Restore(Letters posts, std::vector<std::string> taken) {
  if (posts == List() && taken == Taken()) return;
  // ShowDots walks the current list, so the old dots must go out before the letters are replaced;
  // afterwards their ids would be lost.
  ShowDots(false);
  Change([&posts](Letters& mailbox) { mailbox = std::move(posts); });
  Root::Data().gamedata.Change()->takenPosts = std::move(taken);
  ShowDots(true);
  OnChangePost()();
}
