#pragma once

#include <string>

#include "engine/data/Date.h"
#include "foundation/PlayerPrefs.h"
#include "platform/AsyncUtility.h"

namespace platform {

// What is known of this installation and its player: the user level, whose bits open things for single players; the
// versions at the first start, the last one and now; ids, country, campaign, and how long and how often the game runs.
class Profile {
 public:
  // At the platform's start.
  static Task<> Init(Progress progress = {});

  // ---- the user level, as the server or a link sets it ----

  enum Flag : int {
    SUPERUSER = 1 << 30,
    LOG_LOCAL = 1 << 29,
    LOG_REMOTE = 1 << 28,
    ENABLE_CHEAT = 1 << 27,
    AD_TEST = 1 << 26,
    DUMMY_IAP = 1 << 25,
    DUMMY_AD = 1 << 24,
    ECHO_INPUT = 1 << 23,
    BIG_MOUTH = 1 << 22,
    IAP_WHALE = 1 << 14,
    AD_FREQ = 15 << 8  // in quarters
  };
  static constexpr int DEFAULT_USER_LV = 1024;

  // Takes no level below 1, and none of the bits that would cheat or fake purchases and advertisements.
  static void SetUserLv(int level);
  static int UserLv();
  static Event<>& OnCompleteSetUserLv();

  static bool IsSuperUser() { return Has(SUPERUSER); }
  static bool IsLogLocal() { return Has(LOG_LOCAL); }
  static bool IsLogRemote() { return Has(LOG_REMOTE); }
  static bool IsAdTest() { return Has(AD_TEST); }
  static bool IsDummyIAP() { return Has(DUMMY_IAP); }
  static bool IsDummyAD() { return Has(DUMMY_AD); }
  static bool IsEchoInput() { return Has(ECHO_INPUT); }
  static bool IsBigMouth() { return Has(BIG_MOUTH); }
  static bool IsIapWhale() { return Has(IAP_WHALE); }
  static float AdFrequency() { return static_cast<float>((UserLv() & AD_FREQ) >> 8) / 4; }
  static std::string ToString();

  // No user level opens the cheats: only tests and tools do, from code. The server's clock goes by it too.
  static bool IsEnableCheat();
  static void SetEnableCheat(bool enable);

  // ---- the installation ----

  static std::string UUID();  // made at the first use
  static std::string VID();   // the device's
  static std::string CurrentVersion();
  static std::string InstallVersion();
  // Of the last start before this one.
  static std::string OldVersion();
  static bool IsVersionChanged() { return OldVersion() != CurrentVersion(); }
  static Event<const std::string&, const std::string&>& OnAppVersionChanged();  // from, to

  // In the device's zone.
  static engine::Date InstallTime();
  static void SetInstallTime(engine::Date time);
  // As it is stored and sent: "2024-05-06+07%3a08%3a09+GMT".
  static std::string InstallTimeStr();
  static int DaysAfterInstall();

  // The label of the player's data set.
  static std::string Prefix();
  static void SetPrefix(std::string prefix);
  static Event<>& OnSetPrefix();
  // The one that the player had last in the version of the first start.
  static std::string InstallPrefix();

  // "ZZ" as long as nobody has told.
  static std::string UserCountry();
  static void SetUserCountry(const std::string& country);
  // Asks a server. One question at a time.
  static Task<> GetUserCountry();

  static inline const StringPlayerPrefs Campaign{"Campaign"}, AFSiteID{"AFSiteID"}, MediaSource{"MediaSource"},
      AFKeywords{"AFKeywords"};

  // A player at school, for this run. An empty code is refused.
  static bool AuthorizeEduUser(const std::string& userCode);
  static std::string EduUserCode();
  static bool IsEduUser() { return !EduUserCode().empty(); }
  static Event<>& OnSetEduUserCode();

  // ---- sessions: from the start or the last way back until now ----

  static void UpdateSessionStartTime();
  static float ElapseTime();
  // Seconds of play today, UTC.
  static float DailySessionTime();
  static int DailySessionCount();
  static void SetDailySessionCount(int count);
  // Of all earlier sessions and this one.
  static float AccumSessionTime();
  static void SetAccumSessionTime(float seconds);
  static inline const IntPlayerPrefs AccumSessionCount{"AccumSessionCount"};

  // The player's statistics are due.
  static bool IsServerReportDate();

  static std::string LastStageName();
  static void SetLastStageName(const std::string& name);

  static void UpdateFPSHistory(float fps);
  // The mean of the last four minutes; a thousand millions without a sample.
  static float FPS();
  static float UsedMemory();  // megabytes

 private:
  static bool Has(Flag flag) { return UserLv() & flag; }
};

}  // namespace platform
using platform::Profile;
