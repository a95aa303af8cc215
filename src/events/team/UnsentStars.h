#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>
#include <vector>

#include "account/JsonService.h"
#include "engine/data/Date.h"
#include "foundation/Host.h"

// New stars that an event's server has not heard of yet. Each counts for the player who has won it, and in the season
// that ran then; so both are noted. They outlive the program until the server has them, and none counts twice though an
// answer was lost.
class UnsentStars {
 public:
  using LivesLong = void;
  explicit UnsentStars(std::string key) : key_(std::move(key)) {}

  // The present player's, as all below. Those of others wait until their own comes back.
  int Count() const;
  void Add(int stars) const;
  // What was won before a season began counts in no other.
  void DropOlder(engine::Date start) const;
  void DropAll() const;

  // Tells all of them, one request at a time. How many the server has of the player already, `known`, shows whether it
  // has heard the last request.
  Task<bool> Tell(JsonService server, std::string eventId, std::string teamId, int known);
  // That one had no answer: whoever tells more must first look what is known.
  bool IsInDoubt() const;

 private:
  struct Note {
    std::string account;
    engine::Date wonAt;  // UTC
    int stars = 0;
    int known = untold;  // what the server had when it was told of them
    BOOST_DESCRIBE_CLASS(Note, (), (account, wonAt, stars, known), (), ())

    static constexpr int untold = -1;
    bool IsMine() const;
    bool IsTold() const { return known != untold; }
  };
  using Notes = std::vector<Note>;
  // What the server has since it was last told. Whoever tells again may know an older table only.
  struct Heard {
    std::string place;
    int stars = 0;
  };

  Notes Read() const;
  void Write(const Notes& notes) const;
  void Drop(const std::function<bool(const Note&)>& isOver) const;
  void Mark(int known) const;
  void Settle(int known) const;

  std::string key_;  // of the preferences
  Heard heard_;
  bool isTelling_ = false;
};
