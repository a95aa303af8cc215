#pragma once

#include <memory>
#include <optional>
#include <string>

#include "events/LiveEvent.h"
#include "foundation/PlayerPrefs.h"
#include "ranking/RaceService.h"
#include "ranking/TimerCache.h"

struct LevelWon;

// A season in which the player races against a few others, won level by won level, for a prize that depends on the
// place. What levels bring is kept at once and told to the server as soon as that can hear it; it counts while the
// season runs. The prize is paid before the end is confirmed, and a confirmation that failed is repeated.
class Race : public LiveEvent {
 public:
  enum class State {
    None,      // the player has nothing to do with it
    Open,      // to be joined
    Missed,    // it runs without the player
    Running,   // the player takes part
    Counting,  // it has ended, and the server counts
    Over       // the last table waits for the player, and maybe a prize
  };
  State CurrentState() const;
  // The one that concerns the player; nothing while none is known.
  const RaceSeason* CurrentSeason() const;
  // From 1 on.
  std::optional<int> Place() const;
  // What levels have brought in this season, as far as anybody knows.
  int Score() const;
  // What waits for the player at the end.
  Goods Prize() const;

  void OnVisit() override;
  // Asks the server if the last answer is half a minute old, or at once.
  void Refresh(bool atOnce = false);
  // What the server has told.
  void Take(std::vector<RaceSeason> seasons);
  // False when the server refuses; nothing when it does not answer.
  Task<std::optional<bool>> Join();
  // Ends the season for the player. Nothing while the server does not answer, else what was paid.
  Task<std::optional<Goods>> TakePrize();
  // The same where nobody waits for it: the lobby shows what was paid.
  Task<> TakeLatePrize();

  std::optional<engine::Date> End() const override;
  std::string Season() const override;

 protected:
  // `key` is that of what is kept, `source` that of the prizes.
  Race(Names names, std::unique_ptr<RaceService> service, std::string key, Claims prizes);

  // Others see the player there, so a name comes first. Whoever takes part is known by his.
  Task<bool> HasName() const;
  Task<> OpenBoard() const;

  virtual int PointsFor(const LevelWon& won) const = 0;
  // The first level that counts does it, whenever the server hears of it.
  virtual bool IsJoinedByPlaying() const { return false; }

  // The season in which the player takes part, as this device remembers it also without network.
  struct Entry {
    std::string account, season;
    int number = 0;
    engine::Date end;  // UTC
    int score = 0;
    int untold = 0;       // of it, what no report has held: it comes on top of what other devices bring
    bool isDone = false;  // the prize is paid, or there is none; the server has still to hear that the end was seen
    BOOST_DESCRIBE_CLASS(Entry, (), (account, season, number, end, score, untold, isDone), (), ())

    bool IsRunning() const;
  };
  // Nothing of another account's.
  Entry Kept() const;

 private:
  using Seasons = std::vector<RaceSeason>;

  Task<std::shared_ptr<const Seasons>> Look();
  void Hear();
  void Replace(const RaceSeason& season);
  void Keep(const RaceSeason& season, int score, bool isDone = false);
  void Keep(const Entry& entry) const;
  bool IsKept(const RaceSeason& season) const { return season.id == Kept().season; }
  const Racer* Me() const;
  int ScoreAtServer() const;
  void Count(const LevelWon& won);
  Task<> Tell();
  bool IsPrizeAskedFor() const;
  Task<> Confirm();

  const std::unique_ptr<RaceService> service_;
  const Claims prizes_;
  const std::string key_;  // of what this device remembers
  TimerCache<Seasons> seasons_;
  bool isTelling_ = false, isConfirming_ = false;
};
