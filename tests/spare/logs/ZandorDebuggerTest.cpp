/*
 * Checks which calls write to the engine's log and which offer their text to listeners: of the
 * four, one does neither, one only writes, one does both and one only offers.
 */
#include "spare/logs/ZandorDebugger.h"

#include <gmock/gmock.h>

#include "engine/core/Log.h"

using testing::ElementsAre;
using testing::StartsWith;

TEST(ZandorDebuggerTest, OffersOnlyWhatIsAskedFor) {
  std::vector<std::string> written, offered;
  const int log = engine::Log::AddListener([&](const engine::Log::Line& line) { written.emplace_back(line.text); });
  const int offer = Debugger::OnSendAllowedLog.Add([&](LogLevel, const std::string& text) { offered.push_back(text); });
  Debugger::Initialize([] { return false; });

  Zandor::Debugger::Info("never written");
  Zandor::Debugger::Warning("a");
  Zandor::Debugger::LogWarning("b");
  Zandor::Debugger::Critical({"c", "d"});
  EXPECT_THAT(written, ElementsAre("M|0|a", "M|0|b"));
  EXPECT_THAT(offered, ElementsAre("b", StartsWith("c, d\n")));

  // Both listeners refer to locals of this test, so they must be gone before it returns.
  Debugger::Initialize({});
  Debugger::OnSendAllowedLog.Remove(offer);
  engine::Log::RemoveListener(log);
}
