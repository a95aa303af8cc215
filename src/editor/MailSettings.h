#pragma once

#include <boost/describe/class.hpp>
#include <string>

// Through whom levels are mailed, and to whom. They are private: the file mail.json holds them, which lies among the
// editor's own files or in the folder of `--settings`, never among the assets.
struct MailSettings {
  std::string emailAccount;  // also the sender's address
  std::string emailAppPassword;
  std::string emailReceiver;
  std::string smtpClient;  // the server's host
  int smtpPortNumber = 587;
};
BOOST_DESCRIBE_STRUCT(MailSettings, (), (emailAccount, emailAppPassword, emailReceiver, smtpClient, smtpPortNumber))
