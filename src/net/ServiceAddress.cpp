/*
 * Builds a service's address from its configured root and a path.
 */
#include "net/ServiceAddress.h"

#include "config/Configuration.h"

// One slash goes from each side: "r/" and "/p" give "r/p". An empty path returns the root
// unchanged.
std::string JoinAddress(std::string_view root, std::string_view path) {
  if (root.empty() || path.empty()) return std::string(root);
  if (root.ends_with('/')) root.remove_suffix(1);
  if (path.starts_with('/')) path.remove_prefix(1);
  return std::string(root) + "/" + std::string(path);
}

std::string ServiceAddress(const std::string& setting, std::string_view path) {
  return JoinAddress(Configuration::Get<std::string>(setting, {}), path);
}
