/*
 * Splits the address that started the program into a host and query pairs, provided that it begins
 * with this game's own scheme.
 */
#include "platform/DeepLink.h"

#include <sstream>

#include "engine/data/Codecs.h"
#include "engine/device/Device.h"
#include "platform/PlatformContext.h"

std::optional<DeepLink> DeepLink::Activating() {
  const std::string scheme = PlatformContext::AppID() + "-deeplink://";
  const std::string& address = engine::Device::Current().facts.activatingLink;
  if (!address.starts_with(scheme)) return std::nullopt;
  // Without a question mark this is the address's end: the host takes all the rest and the query
  // stays empty.
  const std::size_t question = std::min(address.find('?'), address.size());
  DeepLink link{.host = address.substr(scheme.size(), question - scheme.size()), .query = {}};
  std::istringstream pairs(address.substr(std::min(question + 1, address.size())));
  // Splits before unescaping, so an escaped & or = stays inside its value. A piece without = is
  // skipped, and a name given twice keeps the last value.
  for (std::string pair; std::getline(pairs, pair, '&');)
    if (const std::size_t equals = pair.find('='); equals != pair.npos)
      link.query[engine::UrlUnescape(pair.substr(0, equals), true)] =
          engine::UrlUnescape(pair.substr(equals + 1), true);
  return link;
}
