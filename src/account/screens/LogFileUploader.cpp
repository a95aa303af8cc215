/*
 * Keeps a limited window in which the program's log is captured, written to files on request and
 * sent to a gateway. A timer says whether the window is open, a stored count how many presses it
 * has had, and a wallet item whether one may open. Refresh moves between these states, while
 * UploadLogFile writes the captured lines, sends waiting files and closes the window at the limit.
 */
#include "account/screens/LogFileUploader.h"

#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "foundation/PlayerPrefs.h"
#include "net/ConfigManager.h"
#include "net/LogCapture.h"
#include "net/LogFolder.h"
#include "net/LogSender.h"
#include "net/ServiceAddress.h"
#include "time/LocalTimers.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

static constexpr const char *window = "LogUploader", *game = "lumiburstquest";
static constexpr int mostUploads = 11;
static const utility::IntPlayerPrefs sendCount("LogFileSendCountKey");

static LogCapture& Capture() { return World::Current().Own<LogCapture>(); }

static std::string Address() {
  const bool isProduction = ConfigManager::TargetEnvironment() == platform::Environment::Production;
  return isProduction ? ServiceAddress("LogGatewayUrl", "/log/lumiburstquest/v1/files/upload")
                      : ServiceAddress("LogGatewayTestUrl", "/log/lumiburstquest/test/files/upload");
}

static void End() {
  Capture().Stop();
  Utility::TimerManager::RemoveTimer(window);
  sendCount.Set(0);
  if (Wallet::GetItemCount(Item::LogUpload) > 0) Wallet::Use(Item::LogUpload, 1, "LogFileUploader");
}

// At most three files go per call; others wait for a later one. A file that fails stays on the
// disk and does not hold up those after it. With no files the answer is true.
static Task<bool> SendWaiting() {
  constexpr std::size_t mostFiles = 3;
  std::vector<std::string> files = LogFolder::Waiting();
  files.resize(std::min(files.size(), mostFiles));
  bool haveArrived = true;
  for (const std::string& file : files) {
    if (!engine::Files::Exists(file)) continue;  // sent by another press meanwhile
    const bool hasArrived = co_await SendLogFile(Address(), file);
    if (hasArrived) engine::Files::Delete(file);
    haveArrived &= hasArrived;
  }
  co_return haveArrived;
}

// The seven days may be over while the game is played.
static Task<> EndInTime() {
  while (Capture().IsCapturing() && LogFileUploader::IsRunning()) co_await Unhurried(Seconds(60));
  // Also reached after UploadLogFile has ended the window: the loop sees it at its next look.
  LogFileUploader::Refresh();
}

static void BeginCapture() {
  if (Capture().IsCapturing()) return;
  Capture().Start();
  EndInTime().Forget();
}

void LogFileUploader::Start() {
  if (IsRunning()) BeginCapture();
}

void LogFileUploader::Refresh() {
  const auto timer = Utility::TimerManager::GetTimer(window);
  // The old window ends before a new one is considered. End uses up one item, so with two in the
  // wallet the second opens a window at once, of 7 * 24 * 60 = 10080 minutes.
  if (timer && timer->IsDone()) End();
  if (!IsRunning() && Wallet::GetItemCount(Item::LogUpload) > 0)
    Utility::TimerManager::AddTimeToTimer(window, 7 * 24 * 60, false);
  if (IsRunning()) return BeginCapture();
  SendWaiting().Forget();
}

bool LogFileUploader::IsRunning() {
  const auto timer = Utility::TimerManager::GetTimer(window);
  return timer && !timer->IsDone();
}

// A press that finds nothing new does not count. A full disk takes nothing: then the lines wait here for the next
// press, and this one does not count either.
static bool WriteCaptured() {
  std::vector<std::string> lines = Capture().Take();
  if (lines.empty()) return true;
  try {
    LogFolder::Write(game, VantorHelper::UserId().value_or(""), lines);
  } catch (const std::exception&) {
    Capture().GiveBack(std::move(lines));
    LogCaught(std::source_location::current());
    return false;
  }
  sendCount.Set(sendCount.Get() + 1);
  return true;
}

Task<bool> LogFileUploader::UploadLogFile() {
  if (!IsRunning()) co_return false;
  const bool isWritten = WriteCaptured();
  // SendWaiting stands first so that older files are sent even when this press could not write its
  // own.
  const bool haveArrived = co_await SendWaiting() && isWritten;
  if (sendCount.Get() >= mostUploads) End();
  co_return haveArrived;
}
