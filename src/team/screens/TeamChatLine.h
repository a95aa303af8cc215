#pragma once

#include <string>
#include <vector>

#include "foundation/Host.h"
#include "team/TeamRecords.h"

namespace engine {
class Text;
}

// A line of the team's talk: what somebody says, what has happened, or who asks for something. Each kind has a template
// of its own, which leaves out what it does not show.
class TeamChatLine : public Component {
 public:
  // The template for a line.
  static std::string KindOf(const ChatMessage& line);

  void SetData(const ChatMessage& line);
  // How high a line of this kind is. Costs as much as laying out its words.
  float HeightOf(const ChatMessage& line);

  // Out of its corner, as somebody says it.
  void Grow();

  Routine OnClickSendHeart();
  void OnClickDisableSendHeart();
  void OnClickAccept();
  void OnClickDecline();

 private:
  Vec2 BubbleSize(const std::string& words);
  void ShowHelps();

  ChatMessage line_;

  Ref<SceneObject> bubble;  // grows with its words
  Vec2 margin;              // that it leaves round them, both sides together
  Ref<engine::Text> userName, msg, sendTime, helpCount;
  std::vector<Ref<SceneObject>> hearts;  // those that are given
  Ref<SceneObject> sendBtn, sendBtnDisabled;
  BOOST_DESCRIBE_CLASS(TeamChatLine, (), (OnClickSendHeart, OnClickDisableSendHeart, OnClickAccept, OnClickDecline), (),
                       (bubble, margin, userName, msg, sendTime, helpCount, hearts, sendBtn, sendBtnDisabled))
};
