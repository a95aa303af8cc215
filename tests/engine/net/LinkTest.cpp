/*
 * Holds a Link against servers played by hand: a Peer reads and writes the raw bytes of one
 * connection, and Vouched speaks TLS with a certificate it makes itself. Play runs the server's
 * part in a thread of its own, while the test's thread steps the world and fetches what the link
 * has heard, so the hearing callbacks may touch the world without a lock. A server's part is a
 * strict script: it blocks until the expected request arrives, and a connection that ends too
 * early becomes a failure of the test.
 */
#include "engine/net/Link.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/sha.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <thread>

#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/engine/net/Listener.h"

using namespace engine;
using Kind = Link::Heard::Kind;

namespace {

// A connection that the test answers by hand, byte for byte.
class Peer {
 public:
  explicit Peer(int file) : file_(file) {}
  // The moved-from peer keeps -1, so its destructor does not close the connection a second time.
  Peer(Peer&& other) noexcept : file_(std::exchange(other.file_, -1)), rest_(std::move(other.rest_)) {}
  ~Peer() {
    if (file_ >= 0) close(file_);
  }

  int File() const { return file_; }
  // Up to these bytes, which it takes along.
  std::string ReadTo(std::string_view end) {
    while (rest_.find(end) == rest_.npos) Receive();
    // What came after the end stays in rest_ for the next read, as one recv may bring parts of
    // several messages.
    return Take(rest_.find(end) + end.size());
  }
  std::string Read(std::size_t size) {
    while (rest_.size() < size) Receive();
    return Take(size);
  }
  void Write(const std::string& bytes) { send(file_, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

  // The first line of a request, with its body.
  std::string Asked() {
    const std::string head = ReadTo("\r\n\r\n"), length = "Content-Length: ";
    const auto place = head.find(length);
    // A head without a length has no body. stoul stops at the line's end, so "Content-Length: 2"
    // with the body "40" turns a POST into "POST /path 40".
    const std::string body = place == head.npos ? "" : " " + Read(std::stoul(head.substr(place + length.size())));
    return head.substr(0, head.find(" HTTP")) + body;
  }
  void Answer(const std::string& body) {
    Write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
  }

  // What browsers and servers agree upon, and then frames: short ones here.
  void ShakeHands() {
    const std::string name = "Sec-WebSocket-Key: ", head = ReadTo("\r\n\r\n");
    const std::string key = head.substr(head.find(name) + name.size(), 24);
    Write("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
          Accepted(key) + "\r\n\r\n");
  }
  // A client's frame has two bytes of head, four of mask and then the content, whose length stands
  // in the low seven bits of the second byte. From 126 on those bits announce a longer length
  // field, so contents here stay below that.
  std::string Frame() {
    const std::string head = Read(2), mask = Read(4);
    std::string content = Read(static_cast<std::size_t>(head[1] & 127));
    for (std::size_t i = 0; i < content.size(); ++i) content[i] ^= mask[i % 4];
    return (head[0] & 15) == 2 ? "bytes:" + content : content;
  }
  // The high bit marks a whole message in one frame, and a server sends without a mask. The length
  // has one byte here, so at most 125 bytes fit.
  void WriteFrame(const std::string& content, bool isBytes = false) {
    Write({static_cast<char>(isBytes ? 0x82 : 0x81), static_cast<char>(content.size())});
    Write(content);
  }

 private:
  // The WebSocket standard wants the SHA-1 of the key and this fixed text, in Base64; with another
  // answer the client refuses the change.
  static std::string Accepted(const std::string& key) {
    const std::string text = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    std::string hash(SHA_DIGEST_LENGTH, '\0');
    SHA1(reinterpret_cast<const unsigned char*>(text.data()), text.size(), reinterpret_cast<unsigned char*>(&hash[0]));
    return Base64(hash);
  }
  void Receive() {
    char buffer[4096];
    const ssize_t size = recv(file_, buffer, sizeof buffer, 0);
    // Zero means that the other side has closed, less than zero an error. Throwing ends the loops
    // in ReadTo and Read, and Play reports it.
    if (size <= 0) throw std::runtime_error("the line has gone");
    rest_.append(buffer, static_cast<std::size_t>(size));
  }
  std::string Take(std::size_t size) {
    std::string taken = rest_.substr(0, size);
    rest_.erase(0, size);
    return taken;
  }

  int file_;
  std::string rest_;
};

class LinkTest : public testing::Test {
 protected:
  LinkTest() {
    SetReachability(Reachability::Local);
    url_ = "http://chat.localhost:" + std::to_string(listener_.port) + "/socket/";
  }
  ~LinkTest() override { SetReachability({}); }

  Peer Accept() { return Peer(listener_.Accept()); }

  // Plays both sides until the server's has come to its end.
  void Play(Link& link, std::function<void()> server, std::function<void(const Link::Heard&)> hear) {
    std::atomic<bool> isOver = false;
    std::thread thread([&] {
      // An exception that left the thread would end the program, so it becomes a failure here and
      // isOver is still set.
      try {
        server();
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
      }
      isOver = true;
    });
    while (!isOver) {
      world.Step(frame);
      for (const Link::Heard& heard : link.Listen()) hear(heard);
    }
    thread.join();
  }

  World world;
  double frame = 0.01;  // in seconds
  std::string url_;

 private:
  Listener listener_;
};

// Whatever is said comes back, in order, before and after the change to a WebSocket.
TEST_F(LinkTest, SpeaksByRequestsAndThenByWebSocket) {
  Link link(url_, 3);
  const std::string event = R"(51-["upload",{"_placeholder":true,"num":0}])", bytes = {0, 1, '\xff'};
  const auto echo = [&](const Link::Heard& heard) {
    // The link puts a 4 before a text, so this hello reaches the server as "40".
    if (heard.kind == Kind::Opened) link.Say("0");
    if (heard.kind == Kind::Text && heard.content.starts_with("51")) link.Say(heard.content);
    if (heard.kind == Kind::Bytes) link.SayBytes(heard.content);
  };
  const std::string sid = "&sid=S%201";
  const auto serve = [&] {
    Peer gets = Accept();
    EXPECT_EQ(gets.Asked(), "GET /socket/?EIO=4&transport=polling");
    gets.Answer(R"(0{"sid":"S 1","upgrades":["websocket"],"pingTimeout":20000,"pingInterval":25000})");
    EXPECT_EQ(gets.Asked(), "GET /socket/?EIO=4&transport=polling" + sid);
    // Whether the hello or the probe comes first is chance.
    std::optional<Peer> socket;
    for (int i = 0; i < 2; ++i) {
      Peer next = Accept();
      // Reading one letter past "transport=" tells websocket from polling. For the latter Asked
      // then returns the rest, from "olling" on, which is why its end is compared and not the
      // whole.
      next.ReadTo("transport=");
      if (next.Read(1) == "w") {
        socket.emplace(std::move(next));
      } else {
        EXPECT_THAT(next.Asked(), testing::EndsWith(sid + " 40"));
        next.Answer("OK");
      }
    }
    // One answer carries two packets, split by \x1e: a text after 4 and bytes in Base64 after b.
    // The bytes 0, 1, 255 become "AAH/".
    gets.Answer("4" + event + "\x1e" + "b" + Base64(bytes));
    EXPECT_EQ(gets.Asked(), "GET /socket/?EIO=4&transport=polling" + sid);
    Peer post = Accept();
    EXPECT_EQ(post.Asked(), "POST /socket/?EIO=4&transport=polling" + sid + " 4" + event + "\x1e" + "bAAH/");
    post.Answer("OK");

    // The handshake waits until here, so the exchange above has to go by requests.
    socket->ShakeHands();
    EXPECT_EQ(socket->Frame(), "2probe");
    socket->WriteFrame("3probe");
    // The pending GET is let go with a 6 before the link says 5 and changes over for good.
    gets.Answer("6");
    EXPECT_EQ(socket->Frame(), "5");
    socket->WriteFrame("2");
    EXPECT_EQ(socket->Frame(), "3");
    socket->WriteFrame("4" + event);
    socket->WriteFrame(bytes, true);
    EXPECT_EQ(socket->Frame(), "4" + event);
    EXPECT_EQ(socket->Frame(), "bytes:" + bytes);
  };
  Play(link, serve, echo);
}

// Broken off by the server, then silent for longer than it promised, then without a word in another network.
TEST_F(LinkTest, ComesBackByItself) {
  Link link(url_, 3);
  std::vector<std::pair<Kind, double>> heard;
  std::vector<Peer> peers;  // open until the end: a last answer may still be on its way
  const auto serve = [&] {
    for (int i = 0; i < 4; ++i) {
      Peer peer = Accept();
      peer.Asked();
      peer.Answer(R"(0{"sid":"S","pingInterval":2000,"pingTimeout":1000})");
      // The first peer is not kept: it closes at the end of this round, and that is the break. The
      // second stays open and silent, until 2000 + 1000 ms have passed.
      if (i > 0) peers.push_back(std::move(peer));
    }
  };
  Play(link, serve, [&](const Link::Heard& one) {
    heard.emplace_back(one.kind, world.clock.Real());
    // Openings and losses take turns, so the fifth entry is the third opening, and the change of
    // network follows it.
    if (heard.size() == 5) SetReachability(Reachability::Mobile);
    if (heard.size() == 6) frame = 0.00001;  // a busy machine may take its time, but nobody waits for a second to pass
  });
  std::vector<double> spans;
  for (std::size_t i = 1; i < heard.size(); ++i) {
    EXPECT_EQ(heard[i].first, i % 2 ? Kind::Lost : Kind::Opened);
    spans.push_back(heard[i].second - heard[i - 1].second);
  }
  // Play may end before or after the fourth opening is heard, so a sixth span is cut off.
  spans.resize(5);
  using testing::AllOf, testing::Ge, testing::Le, testing::Lt;
  const auto aSecond = AllOf(Ge(0.5), Lt(2.5));
  EXPECT_THAT(spans, testing::ElementsAre(Lt(2.5), aSecond, AllOf(Ge(3), Lt(3.5)), aSecond, Lt(0.1)));
  EXPECT_LT(world.clock.Real() - heard[5].second, 0.5) << "in another network it begins at once";
}

// Nothing of it is kept, and the next line comes.
TEST_F(LinkTest, AnEndlessTextEndsTheConnectionOnly) {
  Link link(url_, 3);
  const std::string greeting = R"(0{"sid":"S","pingInterval":20000,"pingTimeout":1000})";
  std::string heard;
  const auto serve = [&] {
    Peer first = Accept();
    first.Asked();
    first.Answer(greeting);
    first.Asked();
    // 100 million bytes are promised and 1001 sent. The first peer stays open to the end, so it is
    // the link that has to give up.
    first.Write("HTTP/1.1 200 OK\r\nContent-Length: 100000000\r\n\r\n4" + std::string(1000, 'a'));
    Peer second = Accept();
    second.Asked();
    second.Answer(greeting + "\x1e" + "4hello");
    second.Asked();
  };
  Play(link, serve, [&](const Link::Heard& one) { heard += one.content; });
  EXPECT_EQ(heard, "hello");
}

// A server that proves to be chat.localhost, with a certificate of its own making.
class Vouched {
 public:
  explicit Vouched(const std::string& file) {
    std::signal(SIGPIPE, SIG_IGN);  // whoever does not believe it hangs up while it speaks
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* paper = X509_new();
    X509_set_version(paper, 2);
    X509_gmtime_adj(X509_getm_notBefore(paper), -60);
    X509_gmtime_adj(X509_getm_notAfter(paper), 3600);
    X509_set_pubkey(paper, key);
    X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:chat.localhost");
    X509_add_ext(paper, name, -1);
    // Signed last, since the signature covers what was set above; its own key makes it its own
    // root.
    X509_sign(paper, key, EVP_sha256());
    SSL_CTX_use_certificate(context_.get(), paper);
    SSL_CTX_use_PrivateKey(context_.get(), key);
    FILE* out = fopen(file.c_str(), "w");
    PEM_write_X509(out, paper);
    fclose(out);
    X509_EXTENSION_free(name);
    X509_free(paper);
    EVP_PKEY_free(key);
  }
  // Whether the other side believed it; then it is greeted.
  bool Greet(int file) {
    const std::unique_ptr<SSL, void (*)(SSL*)> line(SSL_new(context_.get()), SSL_free);
    SSL_set_fd(line.get(), file);
    char question[4096];
    if (SSL_accept(line.get()) != 1 || SSL_read(line.get(), question, sizeof question) <= 0) return false;
    // The length 12 counts the leading 0 and the 11 characters of the JSON.
    const std::string body = R"(0{"sid":"S"})", answer = "HTTP/1.1 200 OK\r\nContent-Length: 12\r\n\r\n" + body;
    SSL_write(line.get(), answer.data(), static_cast<int>(answer.size()));
    return true;
  }

 private:
  std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> context_{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
};

TEST_F(LinkTest, SpeaksOnlyWithWhoeverProvesHisName) {
  const TemporaryFolder folder;
  // OpenSSL reads its trusted roots from the file that this variable names, so the server's own
  // certificate becomes one.
  setenv("SSL_CERT_FILE", (folder / "trusted.pem").c_str(), true);
  Vouched server(folder / "trusted.pem");
  const std::string port = url_.substr(url_.rfind(':'));
  for (const auto& [host, isBelieved] : {std::pair("chat.localhost", true), std::pair("other.localhost", false)}) {
    Link link("https://" + std::string(host) + port, 3);
    bool isOpen = false;
    Play(
        link, [&, expected = isBelieved] { EXPECT_EQ(server.Greet(Accept().File()), expected); },
        [&](const Link::Heard& heard) { isOpen |= heard.kind == Kind::Opened; });
    // Play stops as soon as the server is done, perhaps before its greeting was fetched, so the
    // rest is collected here.
    for (int frame = 0; frame < 50; ++frame)
      for (const Link::Heard& heard : link.Listen()) isOpen |= heard.kind == Kind::Opened;
    EXPECT_EQ(isOpen, isBelieved);
  }
  unsetenv("SSL_CERT_FILE");
}

}  // namespace
