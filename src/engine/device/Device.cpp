/*
 * Gathers facts about a Linux machine from the environment, sysconf and /proc, and passes links,
 * clipboard and vibration on to functions that the host sets. Memory size, time zone and locale
 * are read once, in the constructor; the id is read or made when first asked for, and the memory
 * in use is measured at each call. OpenLink accepts just what IsOpenable accepts, and turns the
 * address of an asset page into a file path before it hands it on.
 */
#include "engine/device/Device.h"

#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <clocale>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>

#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/data/KeptFile.h"
#include "engine/data/Resources.h"

namespace engine {

static constexpr int megabyte = 1024 * 1024;
static constexpr const char* idFile = "device-id";
static constexpr std::size_t sizeOfGuid = 36;

Device& Device::Current() { return World::Current().Own<Device>(); }

static std::int64_t PageBytes(std::int64_t pages) { return pages * sysconf(_SC_PAGESIZE); }

// "nb_NO.UTF-8" names a language and a country; "C" names neither.
static void ReadLocale(DeviceFacts& facts) {
  // The order is that of POSIX: LC_ALL overrides LC_MESSAGES, which overrides LANG. If none names
  // a language, the facts keep their defaults.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* set = std::getenv(name);
    const std::string locale = set ? set : "";
    if (locale.size() < 2 || !std::islower(locale[0]) || !std::islower(locale[1])) continue;
    facts.language = locale.substr(0, 2);
    if (locale.size() >= 5 && locale[2] == '_') facts.country = locale.substr(3, 2);
    return;
  }
}

static std::string ZoneName() {
  // POSIX lets a colon stand in front: ":Europe/Oslo" becomes "Europe/Oslo".
  if (const char* set = std::getenv("TZ"); set && *set) return *set == ':' ? set + 1 : set;
  std::error_code none;
  // The link leads to a path such as "/usr/share/zoneinfo/Europe/Oslo", and what follows the
  // folder is the zone. Where it is no link, the target is empty and the zone is UTC.
  const std::string target = std::filesystem::read_symlink("/etc/localtime", none).string();
  const auto folder = target.find("zoneinfo/");
  return folder == std::string::npos ? "UTC" : target.substr(folder + 9);
}

Device::Device() {
  // Divided before it is narrowed: 16 GB are 17179869184 bytes, too many for an int, but 16384
  // megabytes.
  facts.memoryMegabytes = static_cast<int>(PageBytes(sysconf(_SC_PHYS_PAGES)) / megabyte);
  facts.zone = ZoneName();
  ReadLocale(facts);
}

const std::string& Device::Id() {
  // An id that was set in the facts beforehand is used as it is, and no file is touched.
  if (facts.deviceId.empty()) {
    const KeptFile file(idFile, sizeOfGuid);
    std::optional<std::string> id = file.Read();
    if (!id) {
      id = NewGuid();
      file.Write(*id);  // or it would be another at the next start
    }
    facts.deviceId = *id;
  }
  return facts.deviceId;
}

// What only caches files makes room for a program that needs it.
static std::int64_t AvailableBytes() {
  std::ifstream facts("/proc/meminfo");
  std::int64_t kilobytes = 0;
  // Each turn reads a name and its number, then drops the unit with the rest of the line. The loop
  // stops on the wanted name with its number still held.
  for (std::string name, unit; facts >> name >> kilobytes && name != "MemAvailable:";) std::getline(facts, unit);
  return kilobytes * 1024;
}

MemoryUse Device::Memory() const {
  long pages = 0, resident = 0;
  // The kernel counts in pages here; the first number is the whole address space, the second what
  // lies in memory.
  std::ifstream("/proc/self/statm") >> pages >> resident;
  return {PageBytes(sysconf(_SC_PHYS_PAGES)), AvailableBytes(), PageBytes(resident)};
}

// The file of a page among the assets, and of nothing else, wherever the address tries to lead.
static std::optional<std::filesystem::path> OwnPage(std::string_view address) {
  constexpr std::string_view scheme = "asset://";
  if (!address.starts_with(scheme) || !address.ends_with(".html")) return std::nullopt;
  std::error_code none;
  const auto assets = std::filesystem::canonical(Resources::Folder(), none);
  const auto page = std::filesystem::canonical(assets / address.substr(scheme.size()), none);
  // Inside means that the page's path begins with all parts of the folder's. Comparing whole parts
  // keeps a neighbour such as "assets2" from passing for "assets".
  const bool isInside = std::ranges::mismatch(assets, page).in1 == assets.end();
  return isInside && std::filesystem::is_regular_file(page, none) ? std::optional(page) : std::nullopt;
}

// Another program of the same maker: "meadow-deeplink://".
static bool IsRelative(const std::string& address) {
  const std::size_t scheme = address.find("-deeplink://");
  // Only small letters and digits may stand before the mark, so a web address that merely contains
  // it does not count.
  return scheme != address.npos && scheme > 0 &&
         std::all_of(address.begin(), address.begin() + static_cast<std::ptrdiff_t>(scheme),
                     [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); });
}

bool Device::IsOpenable(const std::string& address) {
  if (IsRelative(address)) return true;
  // A scheme with nothing behind it is refused.
  for (const std::string_view scheme : {"https://", "http://", "mailto:", "market://"})
    if (address.starts_with(scheme) && address.size() > scheme.size()) return true;
  return OwnPage(address).has_value();
}

bool Device::OpenLink(const std::string& address) {
  if (!IsOpenable(address) || !openLink) return false;
  const auto page = OwnPage(address);
  return openLink(page ? page->string() : address);
}

void Device::SetClipboard(const std::string& text) {
  // Kept even when the system takes the text too, because Clipboard() falls back on it without a
  // reader.
  clipboard_ = text;
  if (writeClipboard) writeClipboard(text);
}

void Device::Vibrate(int milliseconds) {
  if (vibrate) vibrate(milliseconds);
}

}  // namespace engine
