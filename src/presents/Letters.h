#pragma once

#include <functional>
#include <string>
#include <vector>

#include "foundation/Singleton.h"
#include "rewards/Claims.h"

// Something that the studio sends to a player: words, goods, or both.
struct Letter {
  // In the order in which they are opened, after all that hold nothing but words.
  enum class From : int { GiftServer, MessageCenter, Push };

  From from{};
  std::string title, words;
  Goods goods = {};
  // Pays the goods. Of words alone: they were read.
  std::function<Task<Answer>()> take;
};

// The studio's letters wait here for a quiet moment: the lobby opens them as it greets the player. Each is shown once
// in a run of the program; its sender keeps it until it was taken.
class Letters : public Singleton<Letters> {
 public:
  using LivesLong = void;

  // With another account its own letters come, at the next start.
  static void Start();

  void HandIn(Letter letter) { waiting_.push_back(std::move(letter)); }
  // Goods that were paid after their letter had closed. They fly at the next visit.
  void Land(const Goods& goods) { AddGoods(landed_, goods); }

  bool HasPending() const { return !waiting_.empty() || !landed_.empty(); }
  // There must be one.
  Letter TakeNext();
  Task<> ShowAll();

 private:
  Task<> Show(Letter letter);

  std::vector<Letter> waiting_;
  Goods landed_;
};
