/*
 * Keeps a clock made of the last server answer and the real seconds that have passed since. Switch
 * installs a getter and a network checker, whose reports start RunGetServerTime or make the time
 * invalid. A fetch awaits the getter, takes its answer over or tries again, and moves the state,
 * which tells the listeners and decides whether the time counts as valid. The getters differ in
 * protocol but share one rule: an empty time means failure.
 */
#include "time/ServerTime.h"

#include <fmt/format.h>

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Packets.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "net/JsonValidator.h"
#include "net/NetworkChecker.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"

using engine::Date;
using engine::TimeSpan;

static constexpr float fetchTimeout = 5;
static constexpr int mostRetries = 3;
static constexpr NetworkChecker::Rhythm checkRhythm{.maxTryCount = 5, .tryInterval = 1, .reachableInterval = 300};

ServerTime::ServerTime() : serverDate_(Date::UtcNow()), fetchedAt_(World::Current().clock.Real()) { SwitchToZandor(); }

Date ServerTime::GetServerTime(bool withoutJump) const {
  const double jump = IsCheater && IsValidServerTime() && !withoutJump ? jump_ : 0;
  // An answer of 12:00:00 fetched at second 100 gives 12:01:00 at second 160; with a jump of 3600
  // that counts, 13:01:00.
  return serverDate_.AddSeconds(World::Current().clock.Real() - fetchedAt_ + jump);
}

bool ServerTime::IsValidServerTime() const {
  // Updating counts as valid, because the former answer still carries the clock while a newer one
  // is fetched.
  return state_ == ServerTimeState::Valid || state_ == ServerTimeState::Updating;
}

void ServerTime::SetState(ServerTimeState state) {
  // Stored before the call, so a listener that asks for the state sees the new one.
  state_ = state;
  onServerTimeStateChangedHandler(state);
}

// ---- fetching ----

void ServerTime::NetworkStateChanged(bool isReachable) {
  if (isReachable)
    RunGetServerTime(0).Forget();
  else
    SetState(ServerTimeState::Invalid);
}

// The newest request is the one that counts.
Task<> ServerTime::RunGetServerTime(int retryCount) {
  // Cancelling makes an older fetch leave at its token check, even if its answer comes later. The
  // fresh source is needed because this fetch must begin with a token that has not fired.
  request_.Cancel();
  request_ = {};
  const CancelToken token = request_.Token();
  SetState(IsValidServerTime() ? ServerTimeState::Updating : ServerTimeState::Receiving);
  const Fetched fetched = co_await getter_();
  if (token.IsFired()) co_return;
  if (fetched.time) {
    TSNLogger::Log(fmt::format("Server time {} (retries: {})", fetched.time->Text(), retryCount));
    // This has to come before serverDate_ changes, as it compares the answer with the clock as it
    // ran until now, without the jump. The first answer gives the whole lag, say 10 minutes; a
    // later one that is 2 seconds ahead adds only those, for 10 minutes and 2 seconds.
    deviceLag_ = deviceLag_.value_or(TimeSpan()) + (*fetched.time - GetServerTime(true));
    serverDate_ = *fetched.time;
    fetchedAt_ = World::Current().clock.Real();
    jump_ = fetched.jump;
    SetState(ServerTimeState::Valid);
    co_return;
  }
  TSNLogger::Log(fmt::format("No server time (retries: {})", retryCount));
  // Counting starts at 0, so a fetch asks at most four times before the time becomes invalid.
  if (retryCount == mostRetries) co_return SetState(ServerTimeState::Invalid);
  co_await Seconds(1, token);
  RunGetServerTime(retryCount + 1).Forget();
}

// ---- whom to ask ----

void ServerTime::Switch(TimeGetter getter, const std::string& urlToCheck) {
  // The old checker and the open request go before the getter is replaced, so an answer from the
  // former source is not taken over.
  NetworkChecker::RemoveChecker(checker_);
  request_.Cancel();
  getter_ = std::move(getter);
  const auto changed = [this](bool isReachable) { NetworkStateChanged(isReachable); };
  checker_ = urlToCheck.empty() ? NetworkChecker::AddCheckerWithEngineDefault(checkRhythm, changed)
                                : NetworkChecker::AddCheckerWithHttpHead(urlToCheck, checkRhythm, changed);
}

void ServerTime::SwitchToZandor() {
  const std::string url = ServiceAddress("TimeServiceUrl", "api/time.php");
  Switch([url] { return GetDigits(url); }, url);
}

void ServerTime::SwitchToCustomAPI(std::string url) {
  Switch([url = std::move(url)] { return GetJson(url); }, {});
}

void ServerTime::SwitchToFirebaseAPI(const std::string& databaseUrl, const std::optional<std::string>& testDBName) {
  Debugger::Assert(!databaseUrl.empty(), "ServerTime:: use firebaseAPI must need database url!!");
  const std::string& id = engine::Device::Current().facts.programId;
  // Takes what follows the last dot: "com.example.game" gives "game". Without a dot, rfind's npos
  // plus 1 wraps to 0 and the whole id is used.
  std::string query = "getTime?dbUrl=" + databaseUrl + "&bundleId=" + id.substr(id.rfind('.') + 1);
  if (testDBName) query += "&dbName=" + engine::UrlEscape(*testDBName);
  SwitchToCustomAPI(ServiceAddress("FunctionGatewayUrl", query));
}

void ServerTime::SwitchToGoogle() {
  Switch([host = ServiceAddress("NetworkTimeHost")] { return GetNetworkTime(host); }, {});
}

Task<ServerTime::Fetched> ServerTime::GetDigits(std::string url) {
  const auto answer = co_await WebRequestHelper::Get(std::move(url), fetchTimeout);
  if (answer.error.isNetworkError) co_return Fetched{};
  co_return Fetched{Date::Parse(answer.data, "yyyyMMddHHmmss")};
}

Task<ServerTime::Fetched> ServerTime::GetJson(std::string url) {
  const auto answer = co_await WebRequestHelper::Get(std::move(url), fetchTimeout);
  if (answer.error.isNetworkError || !JsonValidator::Validate(answer.data)) co_return Fetched{};
  const auto reply = engine::FromJsonText<TimeReply>(answer.data);
  // The shift comes in milliseconds and is kept in seconds: 90000 becomes 90, and a missing one 0.
  Fetched fetched{.jump = static_cast<double>(reply.diff.value_or(0)) / 1000};
  // A reply without "now" leaves the time empty, so it is retried like a network error.
  if (reply.now) fetched.time = Date::FromUnixMilliseconds(*reply.now);
  co_return fetched;
}

// One question in the network time protocol: seconds since 1900 stand in the reply's bytes 40 to 43, their fraction
// behind them.
Task<ServerTime::Fetched> ServerTime::GetNetworkTime(std::string host) {
  constexpr std::size_t packetSize = 48, timePlace = 40;
  constexpr char clientOfVersion3 = 0x1B;
  std::string question(packetSize, '\0');
  question[0] = clientOfVersion3;
  const std::string reply = co_await engine::AskByPacket(std::move(host), 123, question, 0.5f);
  if (reply.size() < packetSize) co_return Fetched{};
  std::uint64_t time = 0;
  // The bytes come with the highest first, so after eight steps the seconds fill the upper 32 bits
  // and the fraction the lower ones.
  for (std::size_t i = 0; i < 8; ++i) time = time << 8 | static_cast<unsigned char>(reply[timePlace + i]);
  if (time == 0) co_return Fetched{};
  // The fraction counts in 2^32nds of a second: 0x80000000 times 1000, shifted by 32, is 500
  // milliseconds. Multiplying first keeps the digits, and the product fits easily into 64 bits.
  const std::uint64_t seconds = time >> 32, milliseconds = (time & 0xFFFFFFFF) * 1000 >> 32;
  co_return Fetched{Date(1900, 1, 1) + TimeSpan::OfMilliseconds(static_cast<double>(seconds * 1000 + milliseconds))};
}
