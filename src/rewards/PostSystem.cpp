/*
 * Keeps the player's letters in the saved game data and pays out their goods when they are taken.
 * Init gives each letter an id, and that id names both its badge and the letter to GetPost.
 * AddPost and GetPost change the list, save it, switch the badge and then raise OnChangePost, so
 * listeners find the new state.
 */
#include "rewards/PostSystem.h"

#include <algorithm>

#include "engine/data/Codecs.h"
#include "player/Root.h"
#include "rewards/EarnAndSpend.h"
#include "rewards/RewardBadges.h"
#include "ui/screens/BadgeManager.h"

static std::vector<Data::PostSystem>& List() {
  auto& posts = Root::Data().gamedata.record().postSystem;
  // Creates the list on first use, so callers need not ask whether there is one.
  if (!posts) posts.emplace();
  return *posts;
}

static std::string BadgePath(const Data::PostSystem& post) { return "post/heart/" + post.uId.value_or(""); }

const std::vector<Data::PostSystem>& PostSystem::Posts() { return List(); }

Event<>& PostSystem::OnChangePost() {
  // A type of its own for the World to own, because a bare Event<> would be the same type for
  // everyone who asks for one.
  struct Changed {
    Event<> event;
  };
  return World::Current().Own<Changed>().event;
}

// Older letters bear their sender's name, which two of them may share.
void PostSystem::Init() {
  for (Data::PostSystem& post : List()) {
    // Replaces ids that are there already too, so an id remembered from before Init finds no
    // letter afterwards.
    post.uId = engine::NewGuid();
    RewardBadges::Show(BadgePath(post), true);
  }
  Root::Data().gamedata.SaveContext();
}

void PostSystem::AddPost(const std::string& itemId, int count, const std::string& message) {
  // When the box is full the letter is dropped, with no save and no event.
  if (List().size() >= Capacity) return;
  const Data::PostSystem& post = List().emplace_back(Data::PostSystem{engine::NewGuid(), message, itemId, count});
  Root::Data().gamedata.SaveContext();
  RewardBadges::Show(BadgePath(post), true);
  // Nobody is to be asked for more than fits in.
  if (List().size() >= Capacity) BadgeManager::Instance().RemoveBadge(BadgeType::GreenDot, "team/req_heart");
  BadgeManager::Instance().UpdateAllBadges();
  OnChangePost()();
}

void PostSystem::GetPost(const std::string& uId) {
  const auto found = std::ranges::find(List(), uId, &Data::PostSystem::uId);
  // An unknown id, or one that was taken before, pays nothing.
  if (found == List().end()) return;
  // A copy, because the erase ends the life of the stored letter while its goods and its badge are
  // still needed.
  const Data::PostSystem post = *found;
  List().erase(found);
  // Saved without the letter before the goods are paid, so that the same letter is not paid twice.
  Root::Data().gamedata.SaveContext();
  Earn(Where::Mailbox, {{post.itemId.value_or(""), post.itemCount}});
  RewardBadges::Show(BadgePath(post), false);
  OnChangePost()();
}
