#pragma once

#include <map>
#include <optional>

#include "foundation/Singleton.h"
#include "net/WebRequestError.h"

// One server for several features: each request names what it is about and carries the feature's own table. An answer
// can also tell how other things stand now, to whoever listens for them.
class ServerEntryManager : public Singleton<ServerEntryManager> {
 public:
  using LivesLong = void;
  using Bytes = std::vector<std::uint8_t>;

  struct Answer {
    WebRequestError error;
    int code = -1;  // the server's own; -1 without an answer
    std::optional<Bytes> data = {};

    static Answer Failure();
  };

  std::string url;
  std::string testDBName;  // empty for the players' own
  Event<int> onError;      // each code but 0
  Event<std::int64_t> onTimeDiff;

  // Gives the number for removal, from 1.
  int AddStateChangedListener(std::string stateKey, std::function<void(const Bytes& state)> listener);
  void RemoveStateChangedListener(int listenerId) { listeners_.erase(listenerId); }

  // `preCallback` hears the answer before the states are told.
  Task<Answer> Send(std::string api, Bytes data, std::function<void(const Answer&)> preCallback = {});

 private:
  void Tell(const std::string& key, const Bytes& state);

  std::map<int, std::pair<std::string, std::function<void(const Bytes&)>>> listeners_;
  int lastListener_ = 0;
};
