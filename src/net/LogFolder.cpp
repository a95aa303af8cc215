/*
 * Stores each captured log as a gzip file of its own and lists the files for sending. Write adds
 * one, asks Waiting for the sorted list and deletes what lies beyond the limit.
 */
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
  std::vector<Files::Entry> entries = Files::List(folder);
  std::erase_if(entries, [](const Files::Entry& entry) { return !entry.name.ends_with(".zip"); });
  // The time of change decides, not the name: with an hour of twelve, one in the afternoon would
  // sort before eleven in the morning.
  std::ranges::stable_sort(entries, std::greater(), &Files::Entry::changed);
  std::vector<std::string> files;
  for (const Files::Entry& entry : entries) files.push_back(fmt::format("{}/{}", folder, entry.name));
  return files;
}

// The server knows these names so: with an hour of twelve, and ".zip" for what is gzip. Where one is taken, the file
// gets that of the next second.
static std::string FreePath(const std::string& game, const std::string& account) {
  std::string owner = account;
  // The letter is taken as unsigned char because isalnum is undefined for negative values.
  // "ab_12-x" becomes "ab12-x".
  std::erase_if(owner, [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; });
  for (engine::Date date = engine::Date::Now();; date = date.AddSeconds(1)) {
    std::string path = fmt::format("{}/{}_{}_{}.zip", folder, game, owner, date.Text("yyyyMMddhhmmsszz"));
    if (!Files::Exists(path)) return path;
  }
}

void LogFolder::Write(const std::string& game, const std::string& account, const std::vector<std::string>& lines) {
  Files::Write(FreePath(game, account), Compressor::CompressFromString(fmt::format("{}", fmt::join(lines, "\n"))),
               engine::FileReaders::Owner);
  const std::vector<std::string> files = Waiting();
  // The list is newest first, so index 30 is the thirty-first file. The file just written is
  // counted too.
  for (std::size_t i = most; i < files.size(); ++i) Files::Delete(files[i]);
}

void LogFolder::Clear() { Files::Delete(folder); }
