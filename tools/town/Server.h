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

// What stands behind the "?" of an address, or in a form.
Fields ReadQuery(std::string_view text);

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

// A connection that stays, as a WebSocket. The server takes what `goes` and adds to what `came`, in order; either side
// may end it. Only its thread touches it, which is also the one that asks services for their answers and gives them
// their beat.
struct Line {
  struct Message {
    std::string content;
    bool isBinary = false;
  };
  std::vector<Message> came, goes;
  bool isOpen = true;
};

struct Reply {
  int status = 200;
  std::string body = {};
  Fields headers = {};
  enum class Way { Whole, CutInHalf, Never } way = Way::Whole;
  // It is held back until then, by the server's clock.
  std::optional<engine::Date> due = {};
  // It is held back until this gives true, too. For an answer that waits for news, which it then writes.
  std::function<bool(Reply&)> isReady = {};
  // Its connection breaks when it is so old, whatever is on its way.
  std::optional<engine::TimeSpan> cut = {};
  // In place of an answer: this becomes of the connection.
  std::shared_ptr<Line> line = {};
};

// Answers HTTP on a free port of this machine, from a thread of its own, one request after the other.
class Server {
 public:
  // The beat comes a thousand times a second.
  Server(std::function<engine::Date()> now, std::function<Reply(const Request&)> answer, std::function<void()> beat);
  ~Server();
  int Port() const;
  // Waits until it has answered all that had come.
  void Settle();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace town
