/*
 * Holds the fixed vocabulary of the wallet and offer events: what happened, where, how it was
 * shown and how it ended. Each enumeration is followed by a Boost description, from which the
 * senders take the text of a value. Renaming an enumerator therefore changes what is sent, while
 * its number plays no part in the text.
 */
#pragma once

#include <boost/describe.hpp>

// What the game's own events say of where and why something happened. The names are sent.
struct LogHelperDataSource {
  // What the wallet did.
  enum class Status : int { Use, Earn, Earn_ad, Earn_iap, Buy };
  // Wallet events send these with their capitals, as in "Earn_ad"; the other enumerations here go
  // through LowerName.
  BOOST_DESCRIBE_NESTED_ENUM(Status, Use, Earn, Earn_ad, Earn_iap, Buy)

  enum class Where : int {
    Daily_LumisCalendar,
    // Sent with the retry count behind it, as in "daily_dailyspin_3".
    Daily_DailySpin,
    StarChest,
    EpisodeChest,
    LivesSceneInventory,
    TeamChatSendHeart,
    TeamFirstJoin,
    TeamCreate,
    InGameBooster,
    ReadyBooster,
    LevelFail,
    UpdateNoticeReward,
    Event_DailyMission,
    Event_StarRush,
    Event_TeamChest,
    Event_TeamRush,
    Event_RezidUderuv,
    Iap_PiggyBank,
    ReadyBoosterUnlockReward,
    ItemStorePopup,
    HeartTimeCharge,
    RefillLives,
    MetaReward,
    // In CustomMercanLog this and the next two put the retry count in the middle: 2 gives
    // "continue_2_coin", "continue_2_free" and "continue_2_ad".
    Continue,
    Continue_Free,
    Continue_AD,
    FindingTreasure,
    Shop,
    Shop_Popup,
    Popup,
    Banner
  };
  // Must repeat the list above: an enumerator left out here compiles, but has no name in the
  // description.
  BOOST_DESCRIBE_NESTED_ENUM(Where, Daily_LumisCalendar, Daily_DailySpin, StarChest, EpisodeChest, LivesSceneInventory,
                             TeamChatSendHeart, TeamFirstJoin, TeamCreate, InGameBooster, ReadyBooster, LevelFail,
                             UpdateNoticeReward, Event_DailyMission, Event_StarRush, Event_TeamChest, Event_TeamRush,
                             Event_RezidUderuv, Iap_PiggyBank, ReadyBoosterUnlockReward, ItemStorePopup,
                             HeartTimeCharge, RefillLives, MetaReward, Continue, Continue_Free, Continue_AD,
                             FindingTreasure, Shop, Shop_Popup, Popup, Banner)

  // A chance to earn something by the player, or to sell something: what kind, how it was shown, how it ended, where.
  enum class ChanceStatus : int { Reward, Interstitial, Iap, UseCoin, Chance };
  // Chance is what an Offer holds until Try gives it another status.
  BOOST_DESCRIBE_NESTED_ENUM(ChanceStatus, Reward, Interstitial, Iap, UseCoin, Chance)

  enum class ChanceType : int { Start_Exposure, Event_Exposure, Lack_of_Coin, Icon_Touch };
  // Offer::TypeOf chooses between Event_Exposure and Icon_Touch.
  BOOST_DESCRIBE_NESTED_ENUM(ChanceType, Start_Exposure, Event_Exposure, Lack_of_Coin, Icon_Touch)

  enum class ChanceResult : int { None, Success, Cancel, Connection_Error, Store_Error, Failed_to_Ads_Load };
  // None is sent as an empty result with the outcome "fail"; Success alone gives "success".
  BOOST_DESCRIBE_NESTED_ENUM(ChanceResult, None, Success, Cancel, Connection_Error, Store_Error, Failed_to_Ads_Load)

  enum class ChanceZone : int {
    Shop,
    MainScene,
    PackageScene,
    LevelScene,
    PlayScene,
    TeamScene,
    Ready,
    Clear,
    Fail,
    Life,
    Sync,
    Quest,
    Daily,
    // The one zone that gets the retry count added, as in "continue_2".
    Continue,
    Event,
    FreeCoinPopup,
    Iap_AdFree,
    Iap_Beginner,
    Iap_DontGiveUpVol1,
    Iap_DontGiveUpVol2,
    Iap_Weekend,
    Iap_Victorious,
    Iap_EpisodeMaster,
    Iap_HardLevel,
    Iap_PiggyBank,
    Iap_NiceWeekend,
    Iap_Vezave,
    Iap_Daz
  };
  // A new zone has to be added here as well as above, or its name cannot be looked up.
  BOOST_DESCRIBE_NESTED_ENUM(ChanceZone, Shop, MainScene, PackageScene, LevelScene, PlayScene, TeamScene, Ready, Clear,
                             Fail, Life, Sync, Quest, Daily, Continue, Event, FreeCoinPopup, Iap_AdFree, Iap_Beginner,
                             Iap_DontGiveUpVol1, Iap_DontGiveUpVol2, Iap_Weekend, Iap_Victorious, Iap_EpisodeMaster,
                             Iap_HardLevel, Iap_PiggyBank, Iap_NiceWeekend, Iap_Vezave, Iap_Daz)
};
