#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "foundation/TSNBehaviour.h"
#include "team/TeamRecords.h"

class CountdownText;
struct SaidLine;
class TableView;
class TeamChatLine;
namespace engine {
class Image;
class Text;
class TextInput;
}  // namespace engine

// The team on its bench: who it is, what is said there, and the way to ask for lives.
class TeamUIAfterJoinNew : public TSNBehaviour {
 public:
  void Enabled() override;
  void Disabled() override;
  void UpdateTick() override;

  void OnClickMyTeam();
  void OnClickSearchTeam();

  Routine OnClickRequestHeart();
  void OnClickDisabledRequestHeart();
  // The countdown has come to its end.
  void UpdateRequestHeartBtns();

  // Return, or the button beside the field.
  void OnChatFinished();
  void OnChatFull(const std::string& letters);

 private:
  struct Line {
    ChatMessage message;
    std::uint64_t key = 0;  // of its row in the list
  };

  void CreateImpl() override;
  void CheckTeamFirstJoinReward();
  void UpdateTeamInfoUI(const User& me, const Team& team);
  void ChatUpdate(const std::vector<ChatMessage>& chats);
  std::vector<Line> Shown(const std::vector<ChatMessage>& chats) const;
  Vec2 SizeOf(const Line& line);
  bool MayTalk();
  void TakeBackWords();
  Routine CoReachTalk();

  std::string teamId_;
  std::vector<Line> lines_;
  std::map<std::uint64_t, float> heights_;
  bool isExplaining_ = false;                 // why the player may not talk
  std::shared_ptr<const SaidLine> returned_;  // nobody has heard it: it stands in the field again
  Routine reaching_;

  bool coLeadersAccept = false;  // they, too, are shown who wants to join
  Ref<SceneObject> teamHead;
  Ref<engine::Image> teamBadge;
  Ref<engine::Text> teamName, memberCount;
  Ref<TableView> tableView;
  Ref<SceneObject> spinner, unreachable;    // in place of a talk that nobody knows yet
  std::vector<Ref<TeamChatLine>> patterns;  // by the names of their kinds
  Ref<engine::TextInput> chatInputField;
  Ref<SceneObject> requestHeartBtn, disabledRequestHeartBtn, askLivesTimerArea;
  Ref<CountdownText> disabledTimer;
  BOOST_DESCRIBE_CLASS(TeamUIAfterJoinNew, (),
                       (OnClickMyTeam, OnClickSearchTeam, OnClickRequestHeart, OnClickDisabledRequestHeart,
                        UpdateRequestHeartBtns, OnChatFinished, OnChatFull),
                       (),
                       (coLeadersAccept, teamHead, teamBadge, teamName, memberCount, tableView, spinner, unreachable,
                        patterns, chatInputField, requestHeartBtn, disabledRequestHeartBtn, askLivesTimerArea,
                        disabledTimer))
};
