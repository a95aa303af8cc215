#pragma once

#include <any>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "tools/town/Database.h"
#include "tools/town/PostOffice.h"
#include "tools/town/Server.h"
#include "tools/town/Trouble.h"

namespace town {

struct Service;
struct Visit;

// The other end of all services that the game speaks to, on this machine. Every service has a source of its own here; a
// new one joins the list in Town.cpp. Several towns on one database are one town: what each of them is told and how it
// fails is its own, all else they share. From any thread.
class Town {
 public:
  explicit Town(const std::string& database = ":memory:");

  // "http://clock.localhost:41234"
  std::string Root(std::string_view service) const;
  // Settings that lead the game here, for its `--settings`: those among the assets with other addresses, and an account
  // for mails. Whoever sends one must trust the certificate in the file mail.pem.
  void WriteSettings(const std::string& folder) const;

  // Its clock, UTC, and the moment from which that goes on: with the machine's, or, once somebody steps it, only so.
  engine::Date Now() const;
  void SetTime(engine::Date now);
  void Step(double seconds);
  // How a service fails from now on, "all" of them, or one kind of request, named by the end of its path:
  // "gifts/ReceiveMultipleItems".
  void MakeTrouble(const std::string& place, const Trouble& trouble);
  // What a service goes by. Throws for what it does not listen to.
  void Tell(const std::string& service, const std::string& name, const std::string& value);

  // All that it can be told, one a line: "shop.bears=155    what a new customer has".
  static std::string Words();

  // What it was asked for, in order: "accounts POST /auth/Login 200 …".
  std::vector<std::string> Lines() const;
  // Hears each line as well.
  std::function<void(const std::string& line)> print;

 private:
  engine::Date Time() const;
  const Trouble& TroubleOf(const std::string& service, const std::string& path) const;
  Reply Answer(const Request& request);
  Reply Ask(const Service& service, const Request& request, std::string& note);
  void Beat();
  void Write(const std::string& line);
  Visit Enter(const Service& service, const Request& request);
  bool KnowsSender(const std::string& account, const std::string& password);
  void Take(const Letter& letter);

  const engine::Json settings_;
  mutable std::mutex mutex_;
  Database database_;
  engine::TimeSpan ahead_;             // of the machine's clock
  std::optional<engine::Date> steps_;  // in place of that clock
  std::map<std::string, Trouble> troubles_;
  std::map<std::string, std::map<std::string, std::string>> told_;
  std::map<std::string, std::any> memories_;
  std::vector<std::string> lines_;
  Server server_;
  PostOffice postOffice_;
};

}  // namespace town
