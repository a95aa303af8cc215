#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// What a service of this machine puts in front of the game: an advertisement, the sheet of a store.
struct Card {
  std::string headline;
  std::vector<std::string> lines;
  std::vector<std::string> buttons;  // the first is the one that is meant
  double seconds = 0;                // a countdown that the player sees
};

struct CardEnd {
  static constexpr int cross = -1;
  int button = cross;   // its place in the list; the cross and the back key are none of them
  bool wasOver = true;  // the countdown had ended
};

// One card shows at a time and the others wait their turn. While it does, the game has lost the focus and is paused;
// its time and its sound stand. Whoever showed the card hears of its end when the game is back.
class Cards {
 public:
  static Cards& Current();
  Cards();

  // `onUp` is called at once, when all else waits for the game.
  void Show(Card card, std::function<void(CardEnd)> onEnd, std::function<void()> onUp = {});

  // The one that shows, or nothing.
  const Card* Showing() const { return isUp_ ? &waiting_.front().card : nullptr; }
  // Only time in which the player sees the card counts.
  double SecondsLeft() const;
  // The player's choice.
  void Close(int button = CardEnd::cross) { choice_ = button; }

  // A band at the bottom of the screen, while the game goes on.
  std::optional<Card> strip;
  // One at the upper edge, for some seconds.
  std::string notice;

  // Chooses for the player: what a test scripts, or what nobody can see. Nothing leaves the card standing. At first it
  // waits for nothing, and takes the first button.
  std::function<std::optional<CardEnd>(const Card&)> chooser;

 private:
  struct Request {
    Card card;
    std::function<void(CardEnd)> onEnd;
    std::function<void()> onUp;
  };
  void BeginFrame();
  std::optional<CardEnd> End() const;

  std::deque<Request> waiting_;
  bool isUp_ = false;
  double seen_ = 0, lastFrame_ = 0;
  std::optional<int> choice_;
};

}  // namespace engine
