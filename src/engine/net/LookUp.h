#pragma once

#include <netinet/in.h>

#include <future>
#include <string>
#include <vector>

namespace engine {

// The addresses behind a name, best first; none for a name that nobody knows. They are looked up beside the main
// thread, and the looking up may outlast the wait for it. Names under "localhost" are this machine and take no time.
std::future<std::vector<sockaddr_storage>> LookUp(std::string host, int family = AF_UNSPEC);

}  // namespace engine
