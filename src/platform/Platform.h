#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/PlayerPrefs.h"
#include "platform/AsyncUtility.h"
#include "utilities/UniversalUtility.h"

namespace platform {

// What all services share: the program's start in steps, what the player has agreed to, and the moments that concern
// everybody.
class Platform {
 public:
  // ---- the start ----

  // Brings the platform up step by step: consent, the services behind the game, the modules, the profile, and those who
  // asked to come last. A step that fails is logged, and the start goes on.
  static Task<int> InitAsync(Progress progress = {});
  // It has come to its end, once and for all.
  static bool IsInitialized();
  // The services behind the game may start.
  static Event<>& InitBAAS();
  // Joins those who come last, each when the one before has ended.
  static void OnCompleteInitialize(std::function<Task<>(Progress)> listener);

  // ---- what the player has agreed to ----

  enum class CONSENT : int { TOS_Agreed, Targeting_Ads_Agreed };

  // The terms of service.
  static bool IsTOSAgreed();
  // Advertisements that go by what the player does.
  static bool IsTargetingAdsAgreed();
  // The player has answered that question, one way or the other.
  static bool IsShownTargetingAdsAgreed();
  // When the player first agreed to it, "MM/dd/yyyy HH:mm:ss" in the device's zone; empty after a refusal.
  static std::string GetTargetingAdsAgreedTime();
  static void SetConsentAgree(CONSENT type, bool isAgree);
  // With each answer, and with those that are stored once at every start.
  static Event<CONSENT, bool>& OnChangeConsentAgree();

  // Whether the law of a country asks for consent to such advertisements; without a code that of this device.
  static bool IsNeedTargetingAdsAgree(const std::optional<std::string>& country = {});
  static bool IsEU(const std::optional<std::string>& country = {}) { return IsNeedTargetingAdsAgree(country); }

  // Whether other programs may be told who plays.
  static Event<bool>& ATTAgree();
  static void SetATTAgree(bool isAgree);

  // ---- moments ----

  // The player is back, and not from something that the game itself had opened.
  static Event<>& OnEnterFromApplicationPause();
  // Says so before the game opens something that covers it: the next way back is no return.
  static void SetRecoverPoint(std::string_view name);

  // Asks the player whether the device may show the game's notices. It asks once; who has refused and now insists is
  // led to its settings.
  static void ShowPushPermission(bool insists = false);

  // ---- small services ----

  // The system's own alert, as NativeInterface shows it.
  static void SystemAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                          const std::string& negativeButton, std::function<void(bool)> callback);
  // Calls what may be missing and may fail. False if it failed.
  template <class Action, class... Values>
  static bool SafeCallback(const Action& action, const Values&... values) {
    return UniversalUtility::InvokeSafely(action, values...);
  }

  // What the player has brought in, for whoever reports it.
  static inline const IntPlayerPrefs TotalPurchaseCount{"total_purchase_count"};
  static inline const IntPlayerPrefs TotalPurchaseAmount{"total_purchase_amount"};
  static inline const FloatPlayerPrefs LTV{"ltv"};
  static inline const IntPlayerPrefs IAARewardImp{"iaa_reward_imp"};
  static inline const FloatPlayerPrefs IAARevenue{"iaa_revenue"};
  static inline const FloatPlayerPrefs IAARewardRevenue{"iaa_reward_revenue"};
};

}  // namespace platform
using platform::Platform;
