/*
 * Keeps a line to a server open from within the frame. `Link::Listen` looks up the host, makes a
 * `Session`, steps it and, once it has ended or gone silent, drops it and sets the time for the
 * next try. A session runs its coroutines on an io_context that turns in `Step` alone, so they
 * share the queues and flags without locks. It begins with requests, and goes over to a WebSocket
 * after a probe was answered and the last request has returned. `Say` fills `outgoing_` for
 * `PostAll` or `WriteAll`; arrivals gather in `heard_` for `Listen`.
 */
#include "engine/net/Link.h"

#include <fmt/format.h>

#include <array>
#include <boost/asio/any_completion_handler.hpp>
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/net/LookUp.h"

namespace engine {

namespace asio = boost::asio;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

// The connections of a line, plain or enciphered. They are one type, for what is built on it costs the compiler half a
// minute each time.
class Wire {
 public:
  using executor_type = tcp::socket::executor_type;
  using Done = asio::any_completion_handler<void(error_code, std::size_t)>;

  explicit Wire(asio::io_context& context) : socket_(context) {}

  awaitable<void> Connect(std::vector<tcp::endpoint> places, std::string hostToProve) {
    co_await asio::async_connect(socket_, places, use_awaitable);
    socket_.set_option(tcp::no_delay(true));
    if (hostToProve.empty()) co_return;
    cipher_.emplace(socket_, Trust());
    // The name goes out with the handshake, so that a server with several hosts can pick the right
    // certificate; it has to be set before that begins.
    SSL_set_tlsext_host_name(cipher_->native_handle(), hostToProve.c_str());
    cipher_->set_verify_callback(asio::ssl::host_name_verification(hostToProve));
    co_await cipher_->async_handshake(asio::ssl::stream_base::client, use_awaitable);
  }

  void Close() {
    error_code ignored;
    socket_.close(ignored);
  }

  executor_type get_executor() { return socket_.get_executor(); }
  template <class Buffers, class Token>
  auto async_read_some(const Buffers& buffers, Token&& token) {
    return asio::async_initiate<Token, void(error_code, std::size_t)>(
        [this](auto done, const auto& some) { Read(some, std::move(done)); }, token,
        SomeOf<asio::mutable_buffer>(buffers));
  }
  template <class Buffers, class Token>
  auto async_write_some(const Buffers& buffers, Token&& token) {
    return asio::async_initiate<Token, void(error_code, std::size_t)>(
        [this](auto done, const auto& some) { Write(some, std::move(done)); }, token,
        SomeOf<asio::const_buffer>(buffers));
  }

 private:
  static asio::ssl::context& Trust() {
    static asio::ssl::context context = [] {
      asio::ssl::context trust(asio::ssl::context::tls_client);
      trust.set_default_verify_paths();
      trust.set_verify_mode(asio::ssl::verify_peer);
      return trust;
    }();
    return context;
  }
  // The first few of any list, which is as much as one packet takes.
  template <class Buffer>
  using Some = std::array<Buffer, 8>;
  // Empty buffers are passed over, so they take none of the eight places: sizes 0, 5, 0, 7 give 5,
  // 7 and six empty ones. A ninth is left out, which is allowed since these calls may move less
  // than asked and the caller comes again with the rest.
  template <class Buffer, class Buffers>
  static Some<Buffer> SomeOf(const Buffers& buffers) {
    Some<Buffer> some;
    auto next = some.begin();
    for (auto one = asio::buffer_sequence_begin(buffers); one != asio::buffer_sequence_end(buffers); ++one)
      if (next != some.end() && Buffer(*one).size() > 0) *next++ = *one;
    return some;
  }
  void Read(const Some<asio::mutable_buffer>& buffer, Done done) {
    cipher_ ? cipher_->async_read_some(buffer, std::move(done)) : socket_.async_read_some(buffer, std::move(done));
  }
  void Write(const Some<asio::const_buffer>& buffer, Done done) {
    cipher_ ? cipher_->async_write_some(buffer, std::move(done)) : socket_.async_write_some(buffer, std::move(done));
  }

  tcp::socket socket_;
  // Refers to `socket_`, so it is declared after it and destroyed before it, and a wire must stay
  // where it is once connected.
  std::optional<asio::ssl::stream<tcp::socket&>> cipher_;
};

// Whoever says good-bye is simply left.
template <class Done>
void async_teardown(boost::beast::role_type, Wire& wire, Done&& done) {
  // Beast finds this by the type of its argument, so it must stay in the namespace of `Wire`. The
  // handler is posted, as it must not run within the call that starts it.
  asio::post(wire.get_executor(), boost::beast::bind_front_handler(std::forward<Done>(done), error_code()));
}

void beast_close_socket(Wire& wire) { wire.Close(); }

using Socket = websocket::stream<Wire, false>;

// What the server says first.
struct Greeting {
  std::string sid;
  std::vector<std::string> upgrades;
  // Milliseconds: the two together, 25000 + 20000, allow 45 seconds of silence.
  int pingInterval = 25000, pingTimeout = 20000;
};
BOOST_DESCRIBE_STRUCT(Greeting, (), (sid, upgrades, pingInterval, pingTimeout))

// One piece of traffic. The first letter of a text says what it is: 0 a greeting, 1 good-bye, 2 a ping and 3 its
// answer, 4 something said, 5 and 6 the change to a WebSocket.
struct Packet {
  std::string content;
  bool isBytes = false;
};
constexpr char packetEnd = '\x1e';

}  // namespace

// One connection, until it breaks. Nothing of it moves outside `Step`, and what waits ends with it.
class Link::Session {
 public:
  Session(const Address& address, std::vector<tcp::endpoint> places) : address_(address), places_(std::move(places)) {}

  void Step(std::chrono::milliseconds wait) {
    // `isInvited_` with `isProbing_` means that the server has already let go of the waiting
    // request, so no new one is begun until the probe is decided. A poll that throws leaves
    // `isPolling_` set, so none starts again in a session that is over.
    if (!isPolling_ && !isProbed_ && !(isInvited_ && isProbing_)) isPolling_ = true, Run(Poll());
    // The change waits for the last poll and post, or packets on the socket could overtake those
    // still on their way in requests.
    if (isProbed_ && !isPolling_ && !isSending_ && !isUpgraded_) isUpgraded_ = true, Run(ListenToSocket());
    // Both flags are false while requests carry the traffic and both true once the socket does.
    // Between the two, probed but not yet listening, packets stay in the queue, so none can get
    // ahead of the change.
    if (isOpen_ && !isSending_ && !outgoing_.empty() && isProbed_ == isListening_)
      isSending_ = true, Run(isListening_ ? WriteAll() : PostAll());
    // A context that has run out of work counts as stopped and would do nothing more without this.
    context_.restart();
    if (wait.count() > 0) context_.run_one_for(wait);
    context_.poll();
  }

  void Say(Packet packet) { outgoing_.push_back(std::move(packet)); }

  bool IsOpen() const { return isOpen_; }
  // Why it is over; empty before that.
  const std::string& End() const { return end_; }
  // The server is heard at least this often, in seconds.
  double LongestSilence() const { return (greeting_.pingInterval + greeting_.pingTimeout) / 1000.0; }
  // How often it was.
  int HeardCount() const { return heardCount_; }
  std::vector<Heard> TakeHeard() { return std::exchange(heard_, {}); }

 private:
  void Run(awaitable<void> work) {
    // Only the first failure is kept. Nothing is torn down here, within the session's own context;
    // `Link::Listen` reads `End` after the step and drops the session then.
    asio::co_spawn(context_, std::move(work), [this](const std::exception_ptr& failure) {
      if (!failure || !end_.empty()) return;
      try {
        std::rethrow_exception(failure);
      } catch (const boost::system::system_error& error) {
        end_ = error.code().message();
      } catch (const std::exception& error) {
        end_ = error.what();
      }
    });
  }

  // ---- requests ----

  awaitable<std::shared_ptr<Wire>> Connect() {
    auto wire = std::make_shared<Wire>(context_);
    co_await wire->Connect(places_, address_.scheme == "https" ? address_.host : "");
    co_return wire;
  }
  std::string Host() const { return fmt::format("{}:{}", address_.host, address_.port); }
  std::string Target(const char* transport) const {
    return fmt::format("{}?EIO=4&transport={}{}{}", address_.path, transport,
                       greeting_.sid.empty() ? "" : "&sid=", UrlEscape(greeting_.sid));
  }

  awaitable<http::response<http::string_body>> Ask(std::shared_ptr<Wire> wire, http::verb method,
                                                   std::string body = {}) {
    http::request<http::string_body> request(method, Target("polling"), 11, std::move(body));
    request.set(http::field::host, Host());
    if (method == http::verb::post) request.set(http::field::content_type, "text/plain;charset=UTF-8");
    request.prepare_payload();
    co_await http::async_write(*wire, request, use_awaitable);
    boost::beast::flat_buffer buffer;
    http::response_parser<http::string_body> answer;
    answer.body_limit(Http::largestReply);
    co_await http::async_read(*wire, buffer, answer, use_awaitable);
    if (answer.get().result() != http::status::ok)
      throw std::runtime_error(fmt::format("the answer was {}", answer.get().result_int()));
    ++heardCount_;
    co_return answer.release();
  }

  // The answer waits at the server until there is something to say.
  awaitable<void> Poll() {
    if (!gets_) gets_ = co_await Connect();
    const auto answer = co_await Ask(gets_, http::verb::get);
    if (!answer.keep_alive()) gets_.reset();
    // A body that is nothing but "6" carries no news, it only ends the wait. `Step` takes it as
    // the sign to hold back while a probe runs.
    isInvited_ = answer.body() == "6";
    Take(answer.body());
    if (!isOpen_) throw std::runtime_error("the server did not greet");
    isPolling_ = false;
  }

  // On a connection of its own: one that has been idle may be closed from afar, and nothing may be said twice.
  awaitable<void> PostAll() {
    std::string body;
    // The whole queue goes in one body: the text "hi" and the bytes 1 and 2 become "4hi", the
    // separator and "bAQI=". What is said meanwhile waits for the next post, since `isSending_`
    // stays set until the answer is here.
    for (const Packet& packet : std::exchange(outgoing_, {})) {
      if (!body.empty()) body += packetEnd;
      body += packet.isBytes ? "b" + Base64(packet.content) : packet.content;
    }
    co_await Ask(co_await Connect(), http::verb::post, std::move(body));
    isSending_ = false;
  }

  // ---- the WebSocket ----

  // Where there is no way through, requests go on.
  awaitable<void> Probe() {
    // A failure is held here, for in `Run` it would end a session that still works with requests.
    try {
      isProbed_ = co_await FindSocket();  // the server now ends the request that waits
    } catch (const std::exception&) {
    }
    isProbing_ = false;
  }
  awaitable<bool> FindSocket() {
    auto socket = std::make_shared<Socket>(context_);
    co_await socket->next_layer().Connect(places_, address_.scheme == "https" ? address_.host : "");
    socket->read_message_max(Http::largestReply);
    co_await socket->async_handshake(Host(), Target("websocket"), use_awaitable);
    co_await socket->async_write(asio::buffer("2probe", 6), use_awaitable);
    boost::beast::flat_buffer answer;
    co_await socket->async_read(answer, use_awaitable);
    socket_ = std::move(socket);
    co_return boost::beast::buffers_to_string(answer.data()) == "3probe";
  }

  awaitable<void> ListenToSocket() {
    const std::shared_ptr<Socket> socket = socket_;
    co_await socket->async_write(asio::buffer("5", 1), use_awaitable);
    // Only now may `WriteAll` run: the "5" has to come first on the socket, and Beast allows one
    // write at a time.
    isListening_ = true;
    while (true) {
      boost::beast::flat_buffer buffer;
      co_await socket->async_read(buffer, use_awaitable);
      ++heardCount_;
      std::string content = boost::beast::buffers_to_string(buffer.data());
      if (socket->got_binary())
        heard_.push_back({Heard::Kind::Bytes, std::move(content)});
      else
        TakePacket(content);
    }
  }

  awaitable<void> WriteAll() {
    const std::shared_ptr<Socket> socket = socket_;
    while (!outgoing_.empty()) {
      // Taken out of the queue before the write, which needs the content to stay put until it is
      // done, while an answer to a ping may enter at the front meanwhile.
      const Packet packet = std::move(outgoing_.front());
      outgoing_.pop_front();
      socket->binary(packet.isBytes);
      co_await socket->async_write(asio::buffer(packet.content), use_awaitable);
    }
    isSending_ = false;
  }

  // ---- what comes ----

  void Take(std::string_view body) {
    while (!body.empty()) {
      const std::string_view packet = body.substr(0, body.find(packetEnd));
      // With "4a", the separator and "4b", first 3 letters go and then 2: the last packet has no
      // separator behind it, hence the smaller of the two.
      body.remove_prefix(std::min(packet.size() + 1, body.size()));
      TakePacket(packet);
    }
  }
  void TakePacket(std::string_view packet) {
    // An empty packet is taken for a "6", which no branch below handles; `substr(1)` on it would
    // throw.
    const char kind = packet.empty() ? '6' : packet.front();
    const std::string_view content = packet.substr(packet.empty() ? 0 : 1);
    if (kind == '0' && !isOpen_) {
      ReadJsonText(content, greeting_);
      isOpen_ = true;
      if (std::ranges::count(greeting_.upgrades, "websocket") > 0) isProbing_ = true, Run(Probe());
      heard_.push_back({Heard::Kind::Opened});
    } else if (kind == '1') {
      throw std::runtime_error("the server hung up");
    } else if (kind == '2') {
      // In front of all that waits, so that a long queue does not hold up the sign of life.
      outgoing_.push_front({"3" + std::string(content)});
    } else if (kind == '4') {
      heard_.push_back({Heard::Kind::Text, std::string(content)});
    } else if (kind == 'b') {
      if (auto bytes = FromBase64(content)) heard_.push_back({Heard::Kind::Bytes, std::move(*bytes)});
    }
  }

  // Declared first and so destroyed last, as the sockets below belong to it. Coroutines that still
  // wait are destroyed with it. The 1 tells it that a single thread runs it.
  asio::io_context context_{1};
  const Address address_;
  const std::vector<tcp::endpoint> places_;
  Greeting greeting_;
  std::shared_ptr<Wire> gets_;
  std::shared_ptr<Socket> socket_;
  std::deque<Packet> outgoing_;
  std::vector<Heard> heard_;
  int heardCount_ = 0;
  std::string end_;
  bool isOpen_ = false, isPolling_ = false, isSending_ = false;
  // The way to a WebSocket: it is being tried; the server waits for the change; it answers; requests have come to their
  // end; it is all there is.
  bool isProbing_ = false, isInvited_ = false, isProbed_ = false, isUpgraded_ = false, isListening_ = false;
};

// ---- the line ----

Link::Link(const std::string& address, float patience)
    : address_(ReadAddress(address)), patience_(patience), random_(std::random_device()()) {}
Link::~Link() = default;

bool Link::IsOpen() const { return session_ && session_->IsOpen(); }

void Link::Say(std::string text) {
  if (IsOpen()) session_->Say({"4" + std::move(text)});
}
void Link::SayBytes(std::string bytes) {
  if (IsOpen()) session_->Say({std::move(bytes), true});
}

// A stepped frame takes no time, traffic does. A line is always waited for, so it gets little.
static std::chrono::milliseconds FrameWait(int stepped = 2) {
  return std::chrono::milliseconds(World::Current().clock.IsLive() ? 0 : stepped);
}

void Link::Begin(double now) {
  if (!lookUp_.valid()) lookUp_ = LookUp(address_->host), begun_ = now;
  if (lookUp_.wait_for(FrameWait(1000)) != std::future_status::ready) return;
  std::vector<tcp::endpoint> places;
  // `get` leaves the future invalid, so the next attempt looks up anew. Without any address the
  // session fails to connect and `Lose` sets the next try.
  for (const sockaddr_storage& address : lookUp_.get()) {
    tcp::endpoint& place = places.emplace_back();
    const bool isLong = address.ss_family == AF_INET6;
    place.resize(isLong ? sizeof(sockaddr_in6) : sizeof(sockaddr_in));
    std::memcpy(place.data(), &address, place.size());
    place.port(static_cast<std::uint16_t>(address_->port));
  }
  lastHeard_ = now;
  session_ = std::make_unique<Session>(*address_, std::move(places));
}

void Link::Lose(double now, const std::string& why, std::vector<Heard>& heard) {
  if (IsOpen()) {
    Log::Information("the line is lost: " + why);
    heard.push_back({Heard::Kind::Lost});
    failures_ = 0;
  }
  // `why` may refer to the session's own text, so it must not be used after this.
  session_.reset();
  lookUp_ = {};
  // The base goes 1, 2, 4, then 5 seconds, as 8 is cut to 5; the random factor makes it 0.5 to 1.5
  // seconds at first and 2.5 to 7.5 in the end, so that many clients do not return at the same
  // moment.
  next_ = now + std::min(1 << std::min(failures_++, 3), 5) * random_.Range(0.5f, 1.5f);
}

std::vector<Link::Heard> Link::Listen() {
  std::vector<Heard> heard;
  if (!address_) return heard;
  const double now = World::Current().clock.Real();
  const Reachability reachability = CurrentReachability();
  const bool hasSlept = IsOpen() && now - lastStep_ > session_->LongestSilence();
  lastStep_ = now;
  // Nobody tells a connection that its network is gone.
  if (reachability != reachability_ || hasSlept) {
    if (session_) Lose(now, "the network has changed", heard);
    reachability_ = reachability;
    // Takes back the delay that `Lose` has just set, so a new attempt can begin in this same call.
    next_ = now;
  }
  if (!session_) {
    if (reachability != Reachability::None && now >= next_) Begin(now);
    if (!session_) return heard;
  }
  const int heardBefore = session_->HeardCount();
  session_->Step(FrameWait());
  if (session_->HeardCount() != heardBefore) lastHeard_ = now;
  // Taken before the end is looked at, so what came ahead of a break is still given, and `Lost`
  // comes behind it.
  for (Heard& one : session_->TakeHeard()) heard.push_back(std::move(one));
  if (!session_->End().empty())
    Lose(now, session_->End(), heard);
  else if (session_->IsOpen() ? now - lastHeard_ > session_->LongestSilence() : now - begun_ > patience_)
    Lose(now, "the server is silent", heard);
  return heard;
}

}  // namespace engine
