#pragma once

#include <string>

#include "foundation/Singleton.h"

// The weekday's mission: each day asks for so many of something else that levels bring, and pays once for it. Days
// change at the device's midnight, by the server's clock.
class DailyMission : public Singleton<DailyMission> {
 public:
  // From now on won levels count.
  static void Start();

  static constexpr int RewardCoin = 70;
  static constexpr int EventOpenLevel = 45;

  struct Mission {
    const char *title, *description;
    int count;
    const char *item, *progressItem;  // sprites: large, and beside a bar
  };
  static const Mission& GetMission();

  // ---- today ----

  static std::string GetStrTodayDate();  // "2026-12-23"
  // Sunday is 0.
  static int GetDayOfWeek();

  static bool IsOpenEvent(int userLevel) { return userLevel >= EventOpenLevel; }
  static bool IsTutorialComplete();
  static void FinishTutorial();

  static int GetCurrentMissionCount();
  static bool IsMissionComplete() { return GetCurrentMissionCount() >= GetMission().count; }
  static bool IsRewardComplete();
  static bool IsTodayOpenPopup();
  static void SaveCollectionPopupOpenDate();

  // ---- progress ----

  // What the level in play has brought so far: nothing for today, if that has begun meanwhile.
  int Collected() const { return weekday_ == GetDayOfWeek() ? collected_ : 0; }
  // What a won level brought. It counts while the mission is open and the server's clock is known.
  void AddMissionCount(int addCount);
  bool isAnimation = false;  // that still waits to be shown
  int countGap = 0;          // how much it was

  // A new day begins with nothing, once a server has told which it is.
  static void ResetCollectEvent();
  // The day's reward is taken now. False if it was before.
  static bool SaveRewardDate(const std::string& day);
  static void CheckBadge();

 private:
  void BeginLevel();

  int collected_ = 0;
  int weekday_ = 0;  // when the level began
};
