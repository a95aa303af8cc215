#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "foundation/Host.h"
#include "foundation/Singleton.h"

// What a server says of the time: milliseconds since 1970, and the shift that it orders for trying things out.
struct TimeReply {
  std::optional<std::int64_t> now, diff;
};
BOOST_DESCRIBE_STRUCT(TimeReply, (), (now, diff))

enum class ServerTimeState : int { Invalid, Valid, Receiving, Updating };

// The game's clock for all that must not follow the device's: lives, timers, days, events. It asks a server when the
// network is there, and each time it comes back, and counts on by itself in between; the device's date moves nothing.
// Until the first answer it goes by the device's date at the start, and says that it is not valid.
class ServerTime : public Singleton<ServerTime> {
 public:
  using LivesLong = void;
  ServerTime();

  // What ends for everybody asks this, and never the device's clock: UTC, and in the device's zone.
  static engine::Date Now() { return Instance().GetServerTime(); }
  static engine::Date LocalNow() { return Now().ToLocal(); }

  // UTC. A shift that the server orders for trying things out counts for cheaters only.
  engine::Date GetServerTime(bool withoutJump = false) const;
  // Whether it comes from a server.
  bool IsValidServerTime() const;
  // By how much the device's date was behind; nothing as long as no server has told the time in this run.
  std::optional<engine::TimeSpan> DeviceLag() const { return deviceLag_; }
  ServerTimeState State() const { return state_; }
  // Raised with each step of a fetch, whether the state changes or not.
  Event<ServerTimeState> onServerTimeStateChangedHandler;

  // Whether this player may cheat, as the profile says.
  bool IsCheater = false;
  double JumpSec() const { return jump_; }

  // Whom to ask. A time server answers with fourteen digits, the others with a TimeReply.
  void SwitchToZandor();
  void SwitchToCustomAPI(std::string url);
  // The functions' server, in the name of a database.
  void SwitchToFirebaseAPI(const std::string& databaseUrl, const std::optional<std::string>& testDBName = {});
  // The network's own time service.
  void SwitchToGoogle();

 private:
  struct Fetched {
    std::optional<engine::Date> time;
    double jump = 0;
  };
  using TimeGetter = std::function<Task<Fetched>()>;
  static Task<Fetched> GetDigits(std::string url);
  static Task<Fetched> GetJson(std::string url);
  static Task<Fetched> GetNetworkTime(std::string host);

  void Switch(TimeGetter getter, const std::string& urlToCheck);
  void NetworkStateChanged(bool isReachable);
  Task<> RunGetServerTime(int retryCount);
  void SetState(ServerTimeState state);

  engine::Date serverDate_;
  double fetchedAt_ = 0;  // real seconds since the start
  std::optional<engine::TimeSpan> deviceLag_;
  double jump_ = 0;
  ServerTimeState state_ = ServerTimeState::Invalid;
  TimeGetter getter_;
  engine::CancelSource request_;
  int checker_ = 0;
};
