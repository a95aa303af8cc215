#pragma once

#include <string>
#include <vector>

#include "team/ChatMessages.h"
#include "team/TeamRecords.h"

// Lines as the server writes them, and as the game knows them.

std::string CodeOf(ChatType type);
std::string CodeOf(ChatSubType subType);

ChatMessage ToMessage(const ChatLogData& line);
// The talk of one team. Of lines with the same id the last counts, in the place of the first.
std::vector<ChatMessage> ToHistory(const std::vector<ChatLogData>& lines, const std::string& teamId);
