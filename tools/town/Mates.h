#pragma once

#include <string>

#include "team/ChatMessages.h"
#include "tools/town/Service.h"

// What the townspeople do by themselves, so that no player sits alone on the bench: they greet, answer now and then,
// ask for lives and give them, want to join a player's team, and decide on who wants to join theirs. They sleep unless
// the chat was told otherwise: `--tell chat.mates=awake`, as ./run does, or a number: then somebody says a line in each
// player's team every so many seconds.
namespace town {

void LetMatesHear(Visit& visit, const ChatLogData& line);
// A player is there.
void LetMatesMeet(Visit& visit, const std::string& team);
// Somebody wants to join a closed team.
void AnswerRequest(Visit& visit, const std::string& team, const std::string& person);
// A player's own team is closed.
void WantToJoin(Visit& visit, const std::string& team);
// Fills a history.
void Talk(Visit& visit, const std::string& team, int lines);

// Does what is due.
void RunPlans(Visit& visit);

}  // namespace town
