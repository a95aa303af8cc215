/*
 * Fills one chat line from a message and sends off what the player answers to it. KindOf names the
 * template, and the template's own parts then decide the course: with a bubble the line is sized
 * by its words, without one it keeps its height. SetData keeps the message in line_, from which
 * the help buttons and the clicks work later.
 */
#include "team/screens/TeamChatLine.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/draw/Text.h"
#include "outgame/RewardAnimationV2.h"
#include "team/Messages.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/OthersWords.h"

static constexpr int longestLine = 100;  // older games let people write more than 90
static constexpr Vec2 leastBubble{150, 90};
static constexpr float widestWords = 430;

static const User& Me() { return TeamDBController::Instance().MyData(); }

std::string TeamChatLine::KindOf(const ChatMessage& line) {
  switch (line.Type) {
    // Only plain talk is split by sender; a request looks the same for everybody, and its buttons
    // are sorted out in ShowHelps.
    case ChatType::Normal: return line.SenderId == Me().UId ? "ChatMine" : "ChatOther";
    case ChatType::HeartRequest: return "ChatHeartRequest";
    case ChatType::JoinRequest: return "ChatJoinRequest";
    default: return "ChatSystem";
  }
}

// Older ones by their days. Where this device is late, the newest seem to come from tomorrow.
static std::string TimeText(engine::Date utc) {
  const engine::Date sent = utc.ToLocal(), now = ServerTime::Now().ToLocal();
  // Counts midnights, not spans of 24 hours: sent at 23:50 and read at 00:10 is already "1d ago".
  const int days = (now.Midnight() - sent.Midnight()).Days();
  return days <= 0 ? sent.Text("HH:mm") : fmt::format("{}d ago", days);
}

// ---- what is seen ----

Vec2 TeamChatLine::BubbleSize(const std::string& words) {
  // Measuring writes the words into msg, so HeightOf changes what this object shows until the next
  // SetData.
  msg->shrinks = false;  // the bubble grows
  msg->SetText(OthersWords(words, longestLine));
  const Vec2 size = msg->PreferredSize(widestWords) + margin;
  return {std::max(size.x, leastBubble.x), std::max(size.y, leastBubble.y)};
}

float TeamChatLine::HeightOf(const ChatMessage& line) {
  return bubble ? BubbleSize(line.Message).y : Object().GetRect().Size().y;
}

void TeamChatLine::SetData(const ChatMessage& line) {
  line_ = line;
  if (bubble)
    bubble->GetRect().SetSize(BubbleSize(line.Message));
  else if (msg)  // what the team did: with its time, as the two must share one line
    msg->SetText(OthersWords(line.Message, longestLine) + "   " + TimeText(line.SendTime));
  if (userName) userName->SetText(OthersWords(line.Sender, playerNameLimit));
  if (sendTime) sendTime->SetText(TimeText(line.SendTime));
  if (line.Type == ChatType::HeartRequest) ShowHelps();
}

void TeamChatLine::Grow() {
  const Ref<SceneObject> grown = bubble ? bubble : Ref<SceneObject>(&Object());
  // A growth still running would go on setting the scale, so it is finished before the new one
  // starts.
  World::Current().tweens.Complete(grown);
  grown->SetScale(0.4f);
  ScaleTo(grown, 1, 0.25f).Eased(Ease::OutBack);
}

void TeamChatLine::ShowHelps() {
  const std::size_t given = line_.HeartSenderIdList.size();
  // The first hearts light up, one for each sender: with 2 senders those at 0 and 1.
  for (std::size_t i = 0; i < hearts.size(); ++i) hearts[i]->SetActive(i < given);
  helpCount->SetText(fmt::format("{}/{}", given, hearts.size()));
  const bool isMine = line_.SenderId == Me().UId;
  const bool hasHelped = std::ranges::count(line_.HeartSenderIdList, Me().UId) > 0;
  sendBtn->SetActive(!isMine && !hasHelped);
  sendBtnDisabled->SetActive(!isMine && hasHelped);
}

// ---- what is asked ----

// The button is gone at once, and comes back if the life did not arrive.
Routine TeamChatLine::OnClickSendHeart() {
  sendBtn->SetActive(false);
  sendBtnDisabled->SetActive(true);
  // The next free heart: with 2 given it is index 2, still hidden, so the flight aims at its
  // parent. A full row keeps to the last one.
  const std::size_t given = std::min(line_.HeartSenderIdList.size(), hearts.size() - 1);
  RewardAnimationV2::FlyHeart(sendBtn->WorldPosition(), hearts[given]->Parent()).Forget();
  if (!co_await TeamActs::Help(line_)) ShowHelps();
}

void TeamChatLine::OnClickDisableSendHeart() { MessageSystem::Instance()->ShowMessage(Messages::already_helped, 2.5f); }

void TeamChatLine::OnClickAccept() { TeamActs::Accept(line_).Forget(); }
void TeamChatLine::OnClickDecline() { TeamActs::Decline(line_).Forget(); }
