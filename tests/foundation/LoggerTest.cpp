/*
 * Checks what each logging call writes to the local log and what it offers for sending, and how
 * guarded functions turn exceptions into log lines and a fallback value. The fixture listens at
 * both ends and gathers first lines in written and offered. The loggers are shared by the whole
 * process, so what a test registers or changes has to be undone.
 */
#include <gtest/gtest.h>

#include <thread>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "foundation/Assertion.h"
#include "foundation/Debugger.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

namespace {

using Lines = std::vector<std::string>;

// The local log and what leaves the device, as far as the first line break.
class LoggerTest : public testing::Test {
 protected:
  LoggerTest() {
    const auto offer = [this](LogLevel level, const std::string& text) {
      offered.push_back(std::string(logging::NameOf(level)) + " " + FirstLine(text));
    };
    written_ = engine::Log::AddListener(
        [this](const engine::Log::Line& line) { written.push_back(FirstLine(std::string(line.text))); });
    game_ = TSNLogger::OnSendAllowedLog.Add(offer);
    error_ =
        TSNLogger::OnSendAllowedLogWithException.Add([this](LogLevel, const std::string&, const std::exception& error) {
          offered.push_back(std::string("exception ") + error.what());
        });
    modules_ = Debugger::OnSendAllowedLog.Add(offer);
    // The loggers ask through this function, so a test can change blocked at any time without
    // initializing them again.
    TSNLogger::Initialize([this] { return blocked; });
    Debugger::Initialize([this] { return blocked; });
  }
  ~LoggerTest() override {
    // The listeners and both consent functions capture this fixture. If they stayed registered,
    // the next log line would reach a destroyed object.
    engine::Log::RemoveListener(written_);
    TSNLogger::OnSendAllowedLog.Remove(game_);
    TSNLogger::OnSendAllowedLogWithException.Remove(error_);
    Debugger::OnSendAllowedLog.Remove(modules_);
    TSNLogger::Initialize({});
    Debugger::Initialize({});
  }
  static std::string FirstLine(const std::string& text) { return text.substr(0, text.find('\n')); }

  bool blocked = false;
  Lines written, offered;

 private:
  int written_, game_, error_, modules_;
};

TEST_F(LoggerTest, EachLineGoesWhereItBelongs) {
  TSNLogger::Log("a");
  TSNLogger::LogWarning("b");
  TSNLogger::LogError("c");
  TSNLogger::Critical(std::runtime_error("d"), {"e", "f"});
  Debugger::Assert(true, "unsaid");
  Debugger::Assert(false, "i j");
  Assertion::Check(true, "unsaid");
  Assertion::Check(false, "k");
  // Six lines here but five below: a plain Log stays on the device. Critical writes its tags "e,
  // f" locally and offers the exception "d" instead. Spaces in a message become underscores, and
  // checks that hold leave no trace.
  EXPECT_EQ(written, (Lines{"M|0|a", "M|0|[WARNING]_b", "M|0|[ERROR]_c", "M|0|[CRITICAL]_e, f", "M|0|[WARNING]_i_j",
                            "M|0|[ERROR]_k"}));
  EXPECT_EQ(offered, (Lines{"Warning M|0|[WARNING]_b", "Error M|0|[ERROR]_c", "exception d", "Assert [WARNING]_i_j",
                            "Error M|0|[ERROR]_k"}));
}

TEST_F(LoggerTest, TheLevelSilencesOnlyTheLocalLogAndConsentOnlyTheOffer) {
  TSNLogger::SetCurrentLogLevel(LogLevel::Silent);
  TSNLogger::LogWarning("a");
  EXPECT_TRUE(written.empty());
  EXPECT_EQ(offered, (Lines{"Warning M|0|[WARNING]_a"}));
  // Besides preparing the next step this restores the level, which the fixture's destructor does
  // not do.
  TSNLogger::SetCurrentLogLevel(LogLevel::Log);
  blocked = true;
  TSNLogger::LogWarning("b");
  EXPECT_EQ(written, (Lines{"M|0|[WARNING]_b"}));
  EXPECT_EQ(offered.size(), 1u);
}

TEST_F(LoggerTest, AFailingReporterIsNotReportedToItself) {
  int heard = 0;
  const int number = TSNLogger::OnSendAllowedLog.Add([&](LogLevel, const std::string&) {
    ++heard;
    // Logs from within the sending of a log line. Were this warning offered again, the listener
    // would call itself without end; instead it is only written, and heard stays at 1.
    TSNLogger::LogWarning("cannot send");
    throw std::runtime_error("offline");
  });
  TSNLogger::LogWarning("a");
  TSNLogger::OnSendAllowedLog.Remove(number);
  EXPECT_EQ(heard, 1);
  // The warning "a", the listener's own warning, and one line more after its exception.
  EXPECT_EQ(written.size(), 3u);
  EXPECT_EQ(offered.size(), 1u);
}

TEST_F(LoggerTest, WorkersHaveATagOfTheirOwn) {
  // Joined at once, so the worker's line is complete before it is read here. Its tag starts with T
  // where the main thread's lines start with M.
  std::thread([] { TSNLogger::Log("a"); }).join();
  ASSERT_EQ(written.size(), 1u);
  EXPECT_EQ(written[0][0], 'T');
}

}  // namespace

// ---- the guard: one failing operation in each kind of namespace ----

namespace {
// The try block is the whole function body, and FAILS_WITH adds the handler that returns the given
// value. Reading through a reference to a destroyed object throws, so the caller gets Fail.
int ReadTheDead(engine::Ref<engine::SceneObject> object) try { return static_cast<int>(object->name.size()); }
FAILS_WITH(Fail)
}  // namespace

namespace platform {
static bool Ask() try { throw std::runtime_error("no answer"); }
FAILS_WITH(false)
}  // namespace platform

TEST_F(LoggerTest, AGuardedOperationLogsOnceAndItsCallerGoesOn) {
  engine::World world;
  engine::Ref<engine::SceneObject> block = &world.Make("block");
  world.DestroyNow(*block);
  world.Step(0.1);
  const int before = engine::CaughtCount();
  EXPECT_EQ(ReadTheDead(block), Fail);
  EXPECT_EQ(engine::CaughtCount(), before + 1);
  EXPECT_FALSE(platform::Ask());
  ASSERT_EQ(offered.size(), 2u);
  // The dead reference is offered as a warning that names the function, while the runtime_error of
  // Ask is offered as an exception.
  EXPECT_NE(offered[0].find("[WARNING]_"), std::string::npos);
  EXPECT_NE(offered[0].find("ReadTheDead"), std::string::npos);
  EXPECT_EQ(offered[1], "exception no answer");
}
