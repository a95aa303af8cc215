/*
 * Sends one datagram to a host and waits, frame by frame, for the first one that comes back.
 * Exchange does the work for both public calls: it looks the name up, opens a Socket, sends, and
 * polls until an answer or the end of the timeout. A name without an address, a failed send and
 * silence end alike in an empty text, which Ping turns into -1.
 */
#include "engine/net/Packets.h"

#include <netinet/in.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <chrono>

#include "engine/core/World.h"
#include "engine/net/LookUp.h"

namespace engine {

namespace {

class Socket {
 public:
  Socket(int protocol, sockaddr_in to) : file_(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, protocol)) {
    // Connecting a datagram socket sends nothing; it fixes the peer, so send needs no address and
    // packets from other addresses are not delivered.
    isOpen_ = file_ >= 0 && connect(file_, reinterpret_cast<const sockaddr*>(&to), sizeof to) == 0;
  }
  ~Socket() {
    if (file_ >= 0) close(file_);
  }
  Socket(const Socket&) = delete;

  bool Send(const std::string& packet) {
    return isOpen_ && send(file_, packet.data(), packet.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(packet.size());
  }
  // Empty as long as nothing has come.
  std::string Receive(int waitMilliseconds) {
    pollfd file{file_, POLLIN, 0};
    if (poll(&file, 1, waitMilliseconds) <= 0) return {};
    std::array<char, 1500> packet;
    const ssize_t size = recv(file_, packet.data(), packet.size(), 0);
    // recv gives -1 on an error; raised to 0 it yields an empty text, which the caller takes for
    // nothing yet.
    return {packet.data(), static_cast<std::size_t>(std::max<ssize_t>(size, 0))};
  }

 private:
  int file_;
  bool isOpen_;
};

// A stepped frame takes no time, traffic does.
int FrameWait() { return World::Current().clock.IsLive() ? 0 : 20; }

Task<std::string> Exchange(int protocol, std::string host, int port, std::string question, float timeout) {
  const Clock& clock = World::Current().clock;
  // One deadline covers both the look-up and the wait for the answer.
  const double end = clock.Real() + timeout;
  std::future<std::vector<sockaddr_storage>> lookUp = LookUp(std::move(host), AF_INET);
  while (lookUp.wait_for(std::chrono::milliseconds(FrameWait())) != std::future_status::ready) {
    if (clock.Real() > end) co_return "";
    co_await NextFrame();
  }
  std::vector<sockaddr_storage> addresses = lookUp.get();
  if (addresses.empty()) co_return "";
  auto& address = reinterpret_cast<sockaddr_in&>(addresses[0]);
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  Socket socket(protocol, address);
  if (!socket.Send(question)) co_return "";
  std::string answer;
  while (answer.empty() && clock.Real() <= end) {
    co_await NextFrame();
    answer = socket.Receive(FrameWait());
  }
  co_return answer;
}

}  // namespace

Task<int> Ping(std::string host, float timeout) {
  // The system fills in the number and the check sum.
  std::string echo(sizeof(icmphdr), '\0');
  echo[0] = ICMP_ECHO;
  const double begun = World::Current().clock.Real();
  const std::string answer = co_await Exchange(IPPROTO_ICMP, std::move(host), 0, echo, timeout);
  if (answer.empty()) co_return -1;
  // Seconds become whole milliseconds, cut off: 0.0427 gives 42. The look-up of the name is
  // counted in, as begun is taken before Exchange.
  co_return static_cast<int>((World::Current().clock.Real() - begun) * 1000);
}

Task<std::string> AskByPacket(std::string host, int port, std::string question, float timeout) {
  return Exchange(0, std::move(host), port, std::move(question), timeout);
}

}  // namespace engine
