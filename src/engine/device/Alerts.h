#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// A question of the system's own kind, above everything that the game draws.
struct Alert {
  std::string title, message;
  std::string yes = "OK";
  std::string no;  // an empty text: one button only
  // Words of the message that open an address.
  struct Link {
    std::string words, address;
  };
  std::vector<Link> links;
};

// One alert shows at a time and the others wait their turn. Each is answered once, in a later frame, at any time scale
// and before any scene exists.
class Alerts {
 public:
  static Alerts& Current();
  Alerts();

  void Show(Alert alert, std::function<void(bool yes)> onAnswer = nullptr);

  // The one that shows, or nothing.
  const Alert* Showing() const { return waiting_.empty() ? nullptr : &waiting_.front().alert; }
  // Counts them from 1 on: another number, another alert. 0 when none shows.
  int Number() const { return waiting_.empty() ? 0 : answered_ + 1; }
  // The player's choice.
  void Answer(bool yes);

  // Answers for the player: what a test scripts, or what nobody can see. Nothing leaves the alert standing.
  std::function<std::optional<bool>(const Alert&)> answerer;

 private:
  struct Request {
    Alert alert;
    std::function<void(bool)> onAnswer;
    int askedAt;  // in this frame
  };
  void BeginFrame();

  std::deque<Request> waiting_;
  std::optional<bool> answer_;
  int answered_ = 0;
};

}  // namespace engine
