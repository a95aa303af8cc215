#pragma once

#include <functional>
#include <memory>
#include <string>

namespace town {

// A mail as it came, with the account that handed it in.
struct Letter {
  std::string account, password;
  std::string text;

  std::string Subject() const;
  int FileCount() const;
};

// Takes mails on a free port of this machine, from a thread of its own. Before the line is enciphered it takes nothing.
class PostOffice {
 public:
  // Whether the account's password is right, and what becomes of a mail.
  PostOffice(std::function<bool(const std::string& account, const std::string& password)> knows,
             std::function<void(const Letter&)> take);
  ~PostOffice();
  int Port() const;
  // By which "mail.localhost" proves its name: made for this one office.
  const std::string& Certificate() const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace town
