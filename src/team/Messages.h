#pragma once

#include <string>

// What the team's screens say in toasts, beside the game's own Message.
namespace Messages {

constexpr const char* network_is_unstable = "Network is unstable.\nPlease try after a while.";
constexpr const char* already_helped = "You already helped this clan member.";
constexpr const char* chat_message_too_long = "The maximum number of characters is 90!";

// Why nothing of teams or tables is seen while their server is out of service, and until when.
std::string GetMaintenanceMessage();

}  // namespace Messages
