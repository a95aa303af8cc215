#pragma once

#include <functional>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "rewards/EarnAndSpend.h"

// Something that a server has for the player.
struct Claim {
  std::string id;    // by which that server's states tell what has become of it
  Goods goods = {};  // none where only its answer tells them
  // These note themselves: whose present it is, from which server, and by what name it was paid.
  std::string account = {}, source = {}, payment = {};

  bool IsPaid() const { return !payment.empty(); }
  // Servers call the presents of two players alike.
  bool IsSame(const Claim& other) const { return id == other.id && source == other.source && account == other.account; }
  friend bool operator==(const Claim&, const Claim&) = default;
};
BOOST_DESCRIBE_STRUCT(Claim, (), (id, goods, account, source, payment))

// What a server says to whoever asks for a present.
enum class Said : int {
  Nothing,  // no network, no answer in time, maintenance, an answer that cannot be read
  Yes,
  TakenBefore,
  No
};
struct Answer {
  Said said = Said::Nothing;
  Goods goods = {};  // where it names them
};

// Presents that one server pays, each exactly once, whatever becomes of its answers and whichever of the player's
// devices asks. What is asked for is noted first and paid in one save with its note, which all his devices share:
//
//   yes            paid, with the goods that the answer names
//   taken before   paid if it was noted and not paid: then an earlier answer was lost. Otherwise he has had it
//   no             the note goes
//   nothing        the note stays, with its first goods
//
//   const Claims prizes("prizes", Where::StarRush);
//   const Answer answer = co_await prizes.Collect({{"season 12", {{Item::Coins, 700}}}}, AskForPrize);
//
// A device may change to another account, to which that server says other things. Notes wait for their own to come
// back.
//
// Where a server tells states, each of them settles what still stands before anybody asks again: some refuse what they
// have given. Whoever asks for states can ask `Standing` whether it is worth it.
class Claims {
 public:
  using LivesLong = void;  // a constant of whoever asks

  // `source` names the server, for good.
  Claims(std::string source, const Occasion& where) : source_(std::move(source)), where_(where) {}

  // One request for all of them. Answers with the goods that were paid, to be shown; a task that fails says nothing.
  Task<Answer> Collect(std::vector<Claim> claims, std::function<Task<Answer>()> ask) const;
  // After each state that the server tells. Passes over what is being asked for. Gives what was paid, to be shown.
  std::vector<Claim> Settle(const std::function<Answer(const Claim&)>& look) const;

  std::vector<Claim> Standing() const;
  // Whether all lasts that was paid so far. Before that, no server may be told to forget it.
  static bool IsPaymentKept();
  // For a player who has asked in vain. What could not be noted was never asked for.
  static const char* WhyNothingCame();
  // What was asked for by an older version of the game, which noted it elsewhere.
  void TakeOver(std::vector<Claim> claims) const;

  // ---- the notes as they are on all devices of the player ----

  // What he has asked for in vain, and the last that was paid.
  static std::vector<Claim> Notes();
  // What is in them twice was paid on two devices, before one heard of the other: the second payment goes back.
  static void Restore(std::vector<Claim> notes);
  static Event<>& OnChange();
  // Set by whoever brings them: another device's may be on their way. No lost answer is settled meanwhile.
  static std::function<bool()>& IsNewsComing();
  // They are there, and wait until nothing is open any more.
  static std::function<bool()>& IsNewsHeldBack();

 private:
  std::vector<Claim> Pay(const std::function<Answer(const Claim&)>& look) const;

  std::string source_;
  Occasion where_;
};
