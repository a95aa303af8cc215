#pragma once

#include <string>
#include <vector>

#include "engine/core/Coroutine.h"

namespace engine {

struct Mail {
  std::string from, to;  // "level.designer@example.org"
  std::string subject, text;
  struct File {
    std::string name, content;
  };
  std::vector<File> files;
};

// Where mails are handed in. Port 465 is enciphered from the first byte, any other one from the greeting on.
struct MailServer {
  std::string host;
  int port = 587;
  std::string account, password;
};

struct MailOutcome {
  bool isSent = false;
  std::string error;  // why it is not
};

// Nothing but the greeting goes to a server before it has proved its name and the line is enciphered. One that falls
// silent for half a minute is given up.
Task<MailOutcome> SendMail(MailServer server, Mail mail);

}  // namespace engine
