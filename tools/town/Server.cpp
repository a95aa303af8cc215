/*
 * Serves HTTP and WebSockets on the loopback address from one thread that runs one io_context.
 * Listen starts a Serve coroutine for each connection, which reads a request, asks the `answer`
 * callback, holds the reply back as long as it demands and writes it. A reply with a line passes
 * the connection on to Hear and Speak instead. The coroutines take turns on that thread and so
 * share connections and lines without locks, but a callback that blocks stops them all.
 */
#include "tools/town/Server.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/use_future.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <sstream>
#include <thread>

#include "engine/data/Codecs.h"

namespace town {

namespace asio = boost::asio;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

// The first match wins where a name occurs twice. A name that is missing and one with an empty
// value look the same to the caller.
std::string Find(const Fields& fields, std::string_view name, bool (*isSame)(std::string_view, std::string_view)) {
  for (const auto& [known, value] : fields)
    if (isSame(known, name)) return value;
  return {};
}

Request Read(const http::request<http::string_body>& message) {
  Request request;
  request.method = std::string(message.method_string());
  const std::string_view target = message.target();
  // The path is cut off before it is unescaped, so an escaped question mark stays part of it.
  request.path = engine::UrlUnescape(target.substr(0, target.find('?')));
  if (const auto query = target.find('?'); query != target.npos) request.query = ReadQuery(target.substr(query + 1));
  for (const auto& header : message) request.headers.emplace_back(header.name_string(), header.value());
  request.host = request.Header("Host");
  // "shop.localhost:8080" is cut at 14 letters. Without a colon, find gives npos, and the minimum
  // leaves the text as it is.
  request.host.resize(std::min(request.host.find(':'), request.host.size()));
  request.body = message.body();
  return request;
}

http::response<http::string_body> Write(const Reply& reply, bool isHead) {
  http::response<http::string_body> message;
  message.result(static_cast<unsigned>(reply.status));
  // A later header replaces an earlier one of the same name.
  for (const auto& [name, value] : reply.headers) message.set(name, value);
  message.body() = reply.body;
  // This derives Content-Length from the body, so it must come before the body is cleared: HEAD
  // for a body of 5 bytes announces 5 and sends none.
  message.prepare_payload();
  if (isHead) message.body().clear();
  return message;
}

}  // namespace

Fields ReadQuery(std::string_view text) {
  Fields query;
  while (!text.empty()) {
    const std::string_view field = text.substr(0, text.find('&'));
    // The extra 1 skips the "&". The last field has none, so the minimum keeps the step within the
    // text: for "a=1&b" it removes 4 letters, then 1.
    text.remove_prefix(std::min(field.size() + 1, text.size()));
    // Only the first "=" divides: "a=1=2" gives "a" and "1=2", while a lone "b" gives "b" with an
    // empty value.
    const std::size_t end = std::min(field.find('='), field.size());
    query.emplace_back(engine::UrlUnescape(field.substr(0, end)),
                       engine::UrlUnescape(field.substr(std::min(end + 1, field.size())), true));
  }
  return query;
}

std::string Request::Query(std::string_view name) const {
  return Find(query, name, [](std::string_view a, std::string_view b) { return a == b; });
}
std::string Request::Header(std::string_view name) const {
  return Find(headers, name, [](std::string_view a, std::string_view b) { return boost::beast::iequals(a, b); });
}

// How often it looks at its clock, which a test may move as it likes.
static constexpr std::chrono::milliseconds glance{1};

struct Server::State {
  struct Connection {
    tcp::socket socket;
    engine::Date begun;
    // Empty until a reply asks for a cut. Cut reads it unchecked, so it must be set before that
    // coroutine starts.
    std::optional<engine::TimeSpan> cut = {};
  };

  // The acceptor below is built on the context, so the context must be declared first.
  asio::io_context context{1};
  // Port 0 lets the system choose a free one, which Port() reads back.
  tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
  std::function<engine::Date()> now;
  std::function<Reply(const Request&)> answer;
  std::function<void()> beat;
  std::thread thread;

  // This waits by real time, not by `now`, so a clock that stands still or jumps is still looked
  // at again. Meanwhile the other coroutines run.
  asio::awaitable<void> Glance() {
    asio::steady_timer timer(context, glance);
    co_await timer.async_wait(use_awaitable);
  }

  asio::awaitable<void> Beat() {
    // The beat must not throw: that would end this loop for good, and `detached` drops the
    // exception.
    for (;; co_await Glance()) beat();
  }

  asio::awaitable<void> Listen() {
    while (true) {
      const auto connection = std::make_shared<Connection>(co_await acceptor.async_accept(use_awaitable), now());
      asio::co_spawn(context, Serve(connection), asio::detached);
    }
  }

  // Ends when the connection does, by its client or by its age.
  asio::awaitable<void> Cut(std::weak_ptr<Connection> connection) {
    // The weak pointer is locked only for the check and let go before the wait, so this loop does
    // not keep a finished connection alive.
    for (;; co_await Glance())
      if (const auto open = connection.lock(); !open || now() - open->begun >= *open->cut) {
        // Closing the socket makes pending reads and writes fail, which ends the coroutines that
        // wait for them.
        if (open) open->socket.close();
        co_return;
      }
  }

  using Talk = websocket::stream<tcp::socket&>;

  asio::awaitable<void> Hear(std::shared_ptr<Connection> connection, http::request<http::string_body> invitation,
                             std::shared_ptr<Line> line) try {
    const auto talk = std::make_shared<Talk>(connection->socket);
    // Serve has already read the invitation from the socket, so it is passed in rather than
    // awaited again.
    co_await talk->async_accept(invitation, use_awaitable);
    // Speak may write only once the handshake is done. From here on, one coroutine reads and the
    // other writes on the same stream.
    asio::co_spawn(context, Speak(connection, talk, line), asio::detached);
    while (true) {
      boost::beast::flat_buffer buffer;
      co_await talk->async_read(buffer, use_awaitable);
      line->came.push_back({boost::beast::buffers_to_string(buffer.data()), talk->got_binary()});
    }
  } catch (const boost::system::system_error&) {
    // A client's goodbye arrives here as well, as an error of the read. The flag tells Speak and
    // the service that the line is over.
    line->isOpen = false;
  }

  asio::awaitable<void> Speak(std::shared_ptr<Connection>, std::shared_ptr<Talk> talk, std::shared_ptr<Line> line) {
    // What is still in `goes` is sent even after the line was closed. Each round takes the whole
    // batch out first, because the service may add messages while a write is awaited, which would
    // upset a loop over the list itself.
    for (; line->isOpen || !line->goes.empty(); co_await Glance())
      for (const Line::Message& message : std::exchange(line->goes, {})) {
        talk->binary(message.isBinary);
        co_await talk->async_write(asio::buffer(message.content), use_awaitable);
      }
    co_await talk->async_close(websocket::close_code::normal, use_awaitable);
  }

  // One connection, until either side has enough of it. What goes wrong ends it by an exception that nobody needs.
  asio::awaitable<void> Serve(std::shared_ptr<Connection> connection) {
    tcp::socket& socket = connection->socket;
    // It outlives the loop because a read may already take in the start of the next request.
    boost::beast::flat_buffer buffer;
    while (true) {
      http::request<http::string_body> message;
      co_await http::async_read(socket, buffer, message, use_awaitable);
      // This is noted now because the message may be moved away or read into again below.
      const bool isHead = message.method() == http::verb::head;
      Reply reply = answer(Read(message));
      // Only the first cut of a connection counts, so at most one Cut watches it.
      if (reply.cut && !connection->cut) {
        connection->cut = reply.cut;
        asio::co_spawn(context, Cut(connection), asio::detached);
      }
      if (reply.line) co_return co_await Hear(connection, std::move(message), reply.line);
      while ((reply.due && now() < *reply.due) || (reply.isReady && !reply.isReady(reply))) co_await Glance();
      // The client's next word can only be that it gives up.
      if (reply.way == Reply::Way::Never) co_await http::async_read(socket, buffer, message, use_awaitable);
      // The response is built after the waiting, since isReady may still change the reply.
      const auto response = Write(reply, isHead);
      if (reply.way == Reply::Way::CutInHalf) {
        std::ostringstream text;
        text << response;
        // For a body of 5 bytes it drops 3 and sends 2. The headers stay whole and still announce
        // 5, so the client notices the break when the connection ends.
        const std::string whole = std::move(text).str(),
                          half = whole.substr(0, whole.size() - (reply.body.size() + 1) / 2);
        co_await asio::async_write(socket, asio::buffer(half), use_awaitable);
        co_return;
      }
      co_await http::async_write(socket, response, use_awaitable);
    }
  }
};

Server::Server(std::function<engine::Date()> now, std::function<Reply(const Request&)> answer,
               std::function<void()> beat)
    : state_(std::make_unique<State>()) {
  // The callbacks must be in place before the thread starts. The two coroutines are only queued
  // until run() is called.
  state_->now = std::move(now);
  state_->answer = std::move(answer);
  state_->beat = std::move(beat);
  asio::co_spawn(state_->context, state_->Listen(), asio::detached);
  asio::co_spawn(state_->context, state_->Beat(), asio::detached);
  state_->thread = std::thread([this] { state_->context.run(); });
}

Server::~Server() {
  // Listen and Beat do not end by themselves, so without this stop the join would wait for ever.
  state_->context.stop();
  state_->thread.join();
}

// What comes on a line is heard at one glance, and answered at the next.
void Server::Settle() {
  for (int glances = 0; glances < 2; ++glances)
    asio::co_spawn(state_->context, state_->Glance(), asio::use_future).get();
}

int Server::Port() const { return state_->acceptor.local_endpoint().port(); }

}  // namespace town
