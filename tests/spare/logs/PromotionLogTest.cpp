/*
 * Sends lines of several levels to callbacks swapped for lambdas, then compares what those
 * gathered with what reached standard error.
 */
#include "spare/logs/PromotionLog.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"

TEST(PromotionLogTest, WhoeverListensHearsEachLineOnce) {
  engine::World world;
  std::string heard;
  const auto hear = [&](const char* kind) { return [&heard, kind](const std::string& line) { heard += kind + line; }; };
  PromotionLog::LogVerboseAction = hear("note ");
  PromotionLog::LogErrorAction = hear(" error ");
  testing::internal::CaptureStderr();
  PromotionLog::Verbose("loads");
  PromotionLog::Warning("is slow");
  PromotionLog::Error("is gone");
  PromotionLog::Assert(true, "nothing is wrong");
  EXPECT_EQ(heard, "note loads error is gone");
  // An error goes to standard error under the same mark as a warning, even though a callback has
  // heard it.
  EXPECT_THAT(testing::internal::GetCapturedStderr(),
              testing::AllOf(testing::HasSubstr("[WARNING]_is slow"), testing::HasSubstr("[WARNING]_is gone"),
                             testing::Not(testing::HasSubstr("nothing is wrong"))));
  PromotionLog::LogWarningAction = [](const std::string&) { throw std::runtime_error("deaf"); };
  EXPECT_NO_THROW(PromotionLog::Warning("is slow"));
  // The callbacks are static and two of them refer to the local heard, so they must be emptied
  // before it dies.
  PromotionLog::LogWarningAction = PromotionLog::LogVerboseAction = PromotionLog::LogErrorAction = {};
}
