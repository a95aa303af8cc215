#include "net/LogFolder.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cctype>

#include "engine/data/Date.h"
#include "engine/data/Files.h"
#include "net/Compressor.h"

using engine::Files;

static constexpr const char* folder = "LogDumps";
static constexpr std::size_t most = 30;

std::vector<std::string> LogFolder::Waiting() {
  std::vector<std::string> files;
  for (const Files::Entry& entry : Files::List(folder))
    if (entry.name.ends_with(".zip")) files.push_back(fmt::format("{}/{}", folder, entry.name));
  std::ranges::sort(files, std::greater());
  return files;
}

// The server knows these names so: with an hour of twelve, and ".zip" for what is gzip.
void LogFolder::Write(const std::string& game, const std::string& account, const std::vector<std::string>& lines) {
  std::string owner = account;
  std::erase_if(owner, [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; });
  const std::string time = engine::Date::Now().Text("yyyyMMddhhmmsszz");
  Files::Write(fmt::format("{}/{}_{}_{}.zip", folder, game, owner, time),
               Compressor::CompressFromString(fmt::format("{}", fmt::join(lines, "\n"))), engine::FileReaders::Owner);
  const std::vector<std::string> files = Waiting();
  for (std::size_t i = most; i < files.size(); ++i) Files::Delete(files[i]);
}

void LogFolder::Clear() { Files::Delete(folder); }
