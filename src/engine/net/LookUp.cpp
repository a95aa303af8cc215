/*
 * Turns a host name into socket addresses on a thread of its own, since `getaddrinfo` blocks, and
 * hands them over in a future. Names of this machine skip the thread and get a future that is
 * already filled.
 */
#include "engine/net/LookUp.h"

#include <netdb.h>
#include <sys/socket.h>

#include <cstring>
#include <thread>

namespace engine {

using Addresses = std::vector<sockaddr_storage>;

static Addresses Ask(const std::string& host, int family) {
  addrinfo wanted{}, *found = nullptr;
  wanted.ai_family = family;
  wanted.ai_socktype = SOCK_STREAM;  // or each address comes once for each kind
  if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
  Addresses addresses;
  for (const addrinfo* one = found; one; one = one->ai_next)
    std::memcpy(&addresses.emplace_back(), one->ai_addr, one->ai_addrlen);
  freeaddrinfo(found);
  return addresses;
}

static Addresses ThisMachine() {
  Addresses addresses(1);
  auto& address = reinterpret_cast<sockaddr_in&>(addresses[0]);
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return addresses;
}

std::future<Addresses> LookUp(std::string host, int family) {
  if (host == "localhost" || host.ends_with(".localhost")) {
    std::promise<Addresses> known;
    known.set_value(ThisMachine());
    return known.get_future();
  }
  // The thread holds nothing but its question.
  std::packaged_task<Addresses()> task([host = std::move(host), family] { return Ask(host, family); });
  std::future<Addresses> addresses = task.get_future();
  // Detached, and with a future from a task rather than from `std::async`, whose destructor would
  // wait for the thread: a caller can drop the future at any time.
  std::thread(std::move(task)).detach();
  return addresses;
}

}  // namespace engine
