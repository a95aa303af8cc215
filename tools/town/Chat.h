#pragma once

#include <string>

#include "team/ChatMessages.h"
#include "tools/town/Service.h"

namespace town {

// Writes a line down, and tells it to all who listen. Its id and its date are given here.
void Say(Visit& visit, ChatLogData line);
// The same for what the system says of somebody: ChatCodes.
void SayOf(Visit& visit, const std::string& team, const std::string& person, const std::string& subType,
           const std::string& words);
// Takes back what somebody has said in this way.
void DeleteLinesOf(Visit& visit, const std::string& team, const std::string& person, const std::string& type);

// Tells something to one person, wherever he listens.
void TellPerson(Visit& visit, const std::string& person, const std::string& event, engine::Json record);

// Whoever gives a life for somebody's last request: once, and never more than five for one. Whether it was given.
bool Help(Visit& visit, const std::string& team, const std::string& asking, const std::string& helper);

// Somebody in this town's games is there to hear it.
bool IsListening(Visit& visit, const std::string& team);

}  // namespace town
