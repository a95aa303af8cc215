#pragma once

#include <string>
#include <string_view>

// Where the game's services are. A service has a root that names the scheme, "https://time.example.org", among the
// settings. Without one, as in the game that is played offline, it has no addresses at all, and a request to an empty
// address fails at once, without network.
std::string JoinAddress(std::string_view root, std::string_view path);

// The same for a service whose root stands in the settings of the modules ("TimeServiceUrl").
std::string ServiceAddress(const std::string& setting, std::string_view path = {});
