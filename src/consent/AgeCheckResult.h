#pragma once

#include <boost/describe.hpp>
#include <string>
#include <string_view>

namespace AgeSignals {

// What the law keeps from a minor; several are joined by "|".
enum class Restrictions : int {
  None = 0,
  TargetedAds = 1,
  ConsentPopup = 2,
  Chat = 4,
  Purchases = 8,
  DynamicMerchandising = 16,
  AttPrompt = 32,
  UmpPopup = 64
};
BOOST_DESCRIBE_ENUM(Restrictions, None, TargetedAds, ConsentPopup, Chat, Purchases, DynamicMerchandising, AttPrompt,
                    UmpPopup)

constexpr Restrictions operator|(Restrictions a, Restrictions b) {
  return static_cast<Restrictions>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Share(Restrictions a, Restrictions b) { return (static_cast<int>(a) & static_cast<int>(b)) != 0; }
// "TargetedAds, Chat"
std::string NameOf(Restrictions restrictions);

// The laws that speak of the stores' age signals.
struct StoreApiLaw {
  Restrictions Preset = Restrictions::None;
  int Threshold = 0;  // years
};

namespace RestrictionPresets {
using enum Restrictions;
inline constexpr Restrictions Coppa = TargetedAds | UmpPopup;
inline constexpr Restrictions Louisiana = ConsentPopup;
inline constexpr Restrictions Texas = ConsentPopup | AttPrompt;
inline constexpr Restrictions BrazilEca = TargetedAds | Chat | Purchases | DynamicMerchandising | AttPrompt;

// Nothing where there is no such law. The case of the country's letters does not matter.
const StoreApiLaw* LawOf(std::string_view country);
}  // namespace RestrictionPresets

// Whether a supervised user's parents have approved of the game's latest significant change.
enum class SignificantChangeStatus : int { Ok, Pending, Denied, NotGranted };
BOOST_DESCRIBE_ENUM(SignificantChangeStatus, Ok, Pending, Denied, NotGranted)

struct AgeCheckResult {
  bool IsMinor = false;
  AgeSignals::Restrictions Restrictions = AgeSignals::Restrictions::None;
  SignificantChangeStatus SignificantChange = SignificantChangeStatus::Ok;
  bool IsCompleted = true;  // the store was asked

  static AgeCheckResult Adult() { return {}; }
  // Nobody could be asked: the player may be a child, as far as advertisements go.
  static AgeCheckResult Fallback() {
    return {.IsMinor = true, .Restrictions = AgeSignals::Restrictions::TargetedAds, .IsCompleted = false};
  }

  bool IsRestricted(AgeSignals::Restrictions restrictions) const { return Share(Restrictions, restrictions); }
  std::string ToString() const;
};

}  // namespace AgeSignals
