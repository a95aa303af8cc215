/*
 * Checks that listeners hear what is logged on other threads too while logging is on, and that
 * neither a listener that throws nor one that logs disturbs the rest.
 */
#include "engine/core/Log.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <thread>

namespace {

using engine::Log;
using engine::LogKind;

TEST(Log, TellsItsListeners) {
  std::vector<std::string> heard;
  const int first = Log::AddListener([](const Log::Line&) { throw std::runtime_error("deaf"); });
  const int second = Log::AddListener([&](const Log::Line& line) {
    heard.emplace_back(line.text);
    EXPECT_EQ(line.stackTrace.empty(), line.kind == LogKind::Information);
    // Logged from within a listener, this must not come back as a third text in heard.
    Log::Warning("an echo");
  });
  Log::Information("one");
  std::thread([] { Log::Error("two"); }).join();
  Log::SetEnabled(false);
  Log::Error("nobody hears this");
  Log::SetEnabled(true);
  Log::RemoveListener(first);
  Log::RemoveListener(second);
  Log::Warning("nor this");
  EXPECT_THAT(heard, testing::ElementsAre("one", "two"));
}

}  // namespace
