#include "startup/MendStoredData.h"

#include <algorithm>
#include <array>

#include "account/VantorHelper.h"
#include "cloudcopy/AgreedCopy.h"
#include "engine/data/KeptPreferences.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"

using engine::KeptPreferences;
using engine::Preferences;

// The account and who has signed in to it, the wallet, the player's records, and which purchases were delivered. All
// else is made anew; notes of what a server owes would be paid once more.
static bool MayComeBack(std::string_view key) {
  constexpr std::array records{"VANTOR_LOGIN_INFO",
                               "LH_LOGGEDIN_TYPE",
                               "FB_LB_INFO",
                               "GO_LB_INFO",
                               "DUPLANE_USE_ALWAYS_SYNC",
                               "QSV_DEVICE_ID",
                               "wallet_inventory",
                               "wallet_inventory.unreadable",
                               "options",
                               "tutorialdata",
                               "gamedata",
                               "userdata",
                               "userName"};
  // What lies there twice is newer where one of the two is left.
  if (Preferences::Has(std::string(key) + ".copy")) return false;
  return std::ranges::count(records, key) > 0 || key.starts_with("levelData.") || key.starts_with("GrantedPurchase.");
}

static void Tell(const char* outcome) { TSNLogger::Critical({"the store was damaged", outcome}); }

// The cloud copy's notes must not be of another time than the wallet, or coins won in between count twice or not at
// all. Nobody knows all that damage has taken, so they go each time.
void MendStoredData() {
  // Neither another's game nor whoever has signed out is to come back.
  for (engine::Event<>* change : {&VantorHelper::OnAccountChanged(), &VantorHelper::OnCompleteSocialLogout()})
    change->Add(KeptPreferences::Renew);
  KeptPreferences::OnLateDamage([] { Tell("nothing was missing"); });
  if (!KeptPreferences::AreNeeded()) return;
  const bool hasComeBack = KeptPreferences::BringBack(MayComeBack);
  vantor::CopyNotes::Current().Forget();
  Tell(hasComeBack ? "some of it came back" : "nothing of it came back");
}
