#pragma once

#include <string>
#include <vector>

#include "gamelog/LogHelperDataSource.h"
#include "rewards/RewardAnimation.h"
#include "store/purchase/PurchaseOutput.h"

// What other rooms open of the store. What was bought is in the wallet already; the answer is what is still to fly
// home.

// A popup that sells one thing: "BeginnerPopup", "VezaveBundlePopup", "DazBundlePopup", "EpisodeMasterPackagePopup",
// "HardLevelPackagePopup", "VictoriousPackagePopup", "WeekendPopup", "NiceWeekendBundlePopup", "PiggyBankPopup",
// "AdFreePopup".
struct OfferQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "";
  std::string referrer = "Popup";  // "Banner": the player opened it from its sign
  std::string offerId;             // a new VictoriousOffer; otherwise its last one
};

// The last thing offered to a player who gives a level up. True: something was bought, and the level may go on.
struct DontGiveUpQuestion {
  using Answer = bool;
  const char* screen = "DontGiveUpPopup";
};

// Sells a tool of the play screen for coins.
struct ItemStoreQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "ItemStorePopup";
  std::string itemId;
};

// Coins for videos, three times a day.
struct FreeCoinQuestion {
  const char* screen = "FreeCoinPopup";
  LogHelperDataSource::ChanceZone zone = LogHelperDataSource::ChanceZone::FreeCoinPopup;
  LogHelperDataSource::ChanceType type = LogHelperDataSource::ChanceType::Icon_Touch;
};

// Says how a purchase ended.
struct StoreCompleteQuestion {
  const char* screen = "StoreCompletePopup";
  PurchaseOutput output;
};
