#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "engine/services/StandIns.h"

namespace engine {

// What a phone's services would do, for a desktop that passes for one: on cards, or in books of their own.

// Notices, and whether the player wants any. Both stand in a book, a file of its own, so that they outlive the game as
// they do on a phone.
class PhoneReminders : public Reminders {
 public:
  // Shows what has rung since the game was here last.
  void TellWhatHasRung();
  // One line each.
  void PrintPlanned() const;

  bool Register(const Reminder& reminder) override;
  bool Cancel(int id) override;
  Permission Allowed() const override;
  void Ask(std::function<void(bool isAllowed)> onAnswer) override;
  void OpenSettings() override;
};

// It can be reached, collects nothing, and prints each report of a failure.
class PhoneCloud : public CloudStandIn {
 public:
  PhoneCloud() {
    isAvailable = true;
    pushToken = "a-desktop-that-passes-for-a-phone";
  }

 private:
  void Note(std::string, const TextPairs&) override {}
  void ReportFailure(const std::string& text) override { std::printf("report: %s\n", text.c_str()); }
};

// Greets the player, and tells of each achievement as it comes.
class PhoneGames : public GameStandIn {
 public:
  void SignIn(std::function<void(bool)> onAnswer) override;
  void ReportProgress(const std::string& achievement, double percent, std::function<void(bool)> onAnswer) override;
  void Record(const std::vector<GameEvent>&) override {}
};

class PhoneHelpDesk : public HelpDesk {
 public:
  void Install(const std::string&, const std::string&) override {}
  void ShowQuestions(const TextPairs& aboutPlayer) override;
  void ShowConversation(const TextPairs& aboutPlayer) override { ShowQuestions(aboutPlayer); }
  void SetPushToken(const std::string&) override {}
  void HandlePush(const TextPairs&) override {}
};

}  // namespace engine
