/*
 * Shows a friend who has joined, with its profile, animation and presents, and pays the presents
 * on a claim. Opening it also ends the guide. A claim pays first and then closes with the rewards
 * to fly home, which are the answer that the album page waits for.
 */
#include "album/screens/CollectionPopup.h"

#include "album/CollectionManager.h"
#include "album/screens/CollectionAnimationHandler.h"
#include "album/screens/CollectionTutorial.h"
#include "album/screens/FriendPresents.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Text.h"
#include "player/PathProgress.h"
#include "presents/Present.h"

static std::string GetCollectionProfile(std::string_view name) {
  static constexpr std::pair<std::string_view, const char*> profiles[]{
      {"Lumi",
       "Lumi is a cute girl who is always energized. She takes care of her brothers and sisters and cherishes them a "
       "lot. "},
      {"Zive",
       "Zive is Lumi's best friend. He likes to take care of little birds and knit red sweaters for his friends."},
      {"Vezave",
       "Vezave looks at everybody with vacant eyes and shakes his head side to side. Everybody wonders what he's "
       "thinking about! Quite interesting!"},
      {"Vavi",
       "Vavi - the fox, is a jokester. He always messes with his friends! :( But, when his friends are in trouble, he "
       "always comes to help. Everybody thinks he's a little odd."},
      {"Daz",
       "Daz is Lumi's neighbor. She may seem cold on the outside but has a warm personality. She works as a software "
       "engineer. "},
  };
  // The name must match exactly; an unknown one gives an empty profile, not an error.
  for (const auto& [who, profile] : profiles)
    if (who == name) return profile;
  return {};
}

void CollectionPopup::OnOpen(const FriendQuestion& question) {
  const Collection& collection = CollectionManager::Instance().At(question.place);
  // The question brings a place, but the animation, the presents and the payment go by key, so the
  // key is kept for the claim.
  key_ = collection.key;
  CollectionTutorial::Instance().Finish();  // the player knows the album
  collectionName->SetText(collection.name);
  collectionProfile->SetText(GetCollectionProfile(collection.name));
  character->Show(key_);
  presents->Show(key_);
  // Exactly one of curtain and button shows, so a friend whose presents were taken offers no
  // claim.
  rewardCurtain->SetActive(collection.isItemRewarded);
  btnClaim->SetActive(!collection.isItemRewarded);
  AnalyticsHelper::LogEvent("collection_view", collection.name, collection.isItemRewarded ? "reward_get" : "reward_yet",
                            PathProgress::LastLevel());
}

void CollectionPopup::OnClickClaim() {
  const Goods presents = Pay(Present::Friend(key_));
  // If nothing was paid the popup stays open and no event is logged.
  if (presents.empty()) return;
  // Only the key was kept on opening, so the name is read back from its label.
  AnalyticsHelper::LogEvent("collection_reward", collectionName->GetText(), PathProgress::LastLevel());
  Close(FlyingHome(presents));
}
