#pragma once

#include "outgame/MenuQuestions.h"
#include "ranking/MarvaneRecords.h"
#include "ranking/RankedRow.h"
#include "ui/screens/Question.h"

class Bubble;
class LeaderboardTab;
class RankedList;
namespace engine {
class Image;
class Text;
}  // namespace engine

// Where the player stands among friends, in the country and in the world, and the team among teams. The lists are there
// at once, as they were last known; what is asked for then takes their place when it comes. Nothing waits for it.
class LeaderboardPopup : public Screen<LeaderboardQuestion> {
 public:
  enum Tab { Friends, Country, World, Teams };
  void OnClickTab(int tab);

 private:
  // What is known of one list, and how far behind its places are no longer told.
  struct View {
    const RankedPlayers* players = nullptr;
    const RankedTeams* teams = nullptr;
    bool isAsking = false, hasFailed = false;

    bool IsKnown() const { return players || teams; }
    int Count() const { return static_cast<int>(players ? players->size() : teams ? teams->size() : 0); }
  };

  void CreateImpl() override;
  void OnOpen(const LeaderboardQuestion& question) override;
  // Logs in if that failed before, then asks for all that is due.
  Routine CoAsk();
  // The network comes back, or a server does.
  Routine CoWatchConnection();

  View ViewOf(int tab) const;
  std::optional<int> PlaceIn(int tab) const;
  std::optional<RankedEntry> EntryAt(int tab, int index) const;

  void OnAnswer(int tab);
  void ShowPlaceOnTab(int tab, bool isNews);
  void ShowList(bool isAnew);
  void ShowState();
  void ShowLumi(const char* sprite, const std::string& sentence);

  int tab_ = Country;
  bool isLoggingIn_ = false;

  std::vector<Ref<LeaderboardTab>> tabs;
  Ref<RankedList> people, teams;
  Ref<Bubble> bubble;
  Ref<SceneObject> spinner, lumi, notice;
  Ref<engine::Image> lumiPicture, noticePicture;
  Ref<engine::Text> lumiWords, noticeWords;
  BOOST_DESCRIBE_CLASS(LeaderboardPopup, (UIBase), (OnClickTab), (),
                       (tabs, people, teams, bubble, spinner, lumi, lumiPicture, lumiWords, notice, noticePicture,
                        noticeWords))
};
