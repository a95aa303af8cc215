/*
 * Sends one packed log as a multipart form with two parts, the file and the account as "username".
 * The account is cut out of the file's name, so this code depends on how LogFolder builds names.
 * The file itself stays, whatever the result.
 */
#include "net/LogSender.h"

#include <fmt/format.h>

#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "foundation/TSNLogger.h"
#include "net/WebRequestHelper.h"

// "LogDumps/game_account_time.zip"
static std::string AccountIn(const std::string& path) {
  // "LogDumps/chess_ab12_time.zip" gives "ab12". This holds only while neither the folder nor the
  // game has a "_" in its name.
  const std::size_t from = path.find('_') + 1;
  return path.substr(from, path.find('_', from) - from);
}

Task<bool> SendLogFile(std::string url, std::string path) {
  const auto content = engine::Files::Read(path);
  if (!content) co_return false;
  // The boundary must not occur within the file, and a fresh GUID makes that practically certain.
  const std::string boundary = engine::NewGuid(), name = path.substr(path.rfind('/') + 1);
  std::string form = fmt::format(
      "--{0}\r\nContent-Disposition: form-data; name=\"file\"; filename=\"{1}\"\r\nContent-Type: "
      "application/zip\r\n\r\n",
      boundary, name);
  form += *content;
  form += fmt::format("\r\n--{0}\r\nContent-Disposition: form-data; name=\"username\"\r\n\r\n{1}\r\n--{0}--\r\n",
                      boundary, AccountIn(path));
  // Until the whole form is there, the server has nothing to say: a slow line takes a second for 10 KB.
  const float patience = 30 + static_cast<float>(form.size()) / 10'000;
  // A form of 1,000,000 bytes is given 30 + 100 = 130 seconds.
  const auto [error, answer] = co_await WebRequestHelper::Post(
      std::move(url), std::move(form), patience, {{"Content-Type", "multipart/form-data; boundary=" + boundary}});
  if (!error.text.empty()) TSNLogger::LogWarning("SendLogFile::" + name + ": " + error.text);
  co_return error.text.empty();
}
