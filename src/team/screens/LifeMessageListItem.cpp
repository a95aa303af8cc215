/*
 * Fills a mailbox row from a letter, whose message holds either the sender's name or that of a
 * chest.
 */
#include "team/screens/LifeMessageListItem.h"

#include "engine/draw/Text.h"
#include "player/PlayerRecords.h"
#include "rewards/EarnAndSpend.h"
#include "ui/widgets/OthersWords.h"

void LifeMessageListItem::SetData(const Data::PostSystem& letter) {
  // A letter without an id leaves an empty one.
  letterId_ = letter.uId.value_or("");
  const std::string from = letter.message.value_or("");
  const bool isFromChest = from == Where::StarChest.name || from == Where::EpisodeChest.name;
  message->SetText(OthersWords(from, playerNameLimit));
  description->SetText(isFromChest ? "Free life!" : "Sent you a life!");
}
