#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/Date.h"

namespace town {

using Fields = std::vector<std::pair<std::string, std::string>>;

struct Request {
  std::string host;  // without its port
  std::string method, path;
  Fields query;  // as it was meant, not as it was escaped
  Fields headers;
  std::string body;

  // An empty text for what is not there. The names of headers know no case.
  std::string Query(std::string_view name) const;
  std::string Header(std::string_view name) const;
};

struct Reply {
  int status = 200;
  std::string body = {};
  Fields headers = {};
  enum class Way { Whole, CutInHalf, Never } way = Way::Whole;
  // It is held back until then, by the server's clock.
  std::optional<engine::Date> due = {};
  // Its connection breaks when it is so old, whatever is on its way.
  std::optional<engine::TimeSpan> cut = {};
};

// Answers HTTP on a free port of this machine, from a thread of its own, one request after the other.
class Server {
 public:
  Server(std::function<engine::Date()> now, std::function<Reply(const Request&)> answer);
  ~Server();
  int Port() const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace town
