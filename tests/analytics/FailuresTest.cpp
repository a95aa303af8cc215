/*
 * Logs through TSNLogger with a cloud whose failure reports throw, and checks what the cloud was
 * asked to do. The fixture puts that cloud in place before Firebase and Crashlytics start, then
 * forgets the calls of the start, so each test sees only its own.
 */
#include <gmock/gmock.h>

#include "analytics/CrashlyticsInitializer.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Platform.h"

using engine::Preferences;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A crash reporter that fails at each report.
struct FailingCloud : engine::CloudStandIn {
  // Notes the call before throwing, so a test can see the attempt.
  void ReportFailure(const std::string& text) override {
    CloudStandIn::ReportFailure(text);
    throw std::runtime_error("the crash reporter is broken");
  }
};

struct FailuresTest : testing::Test {
  FailuresTest() {
    Preferences::Open();
    TSNLogger::Initialize([] { return false; });
    engine::Services::Reset();
    auto made = std::make_unique<FailingCloud>();
    // The services own the object after the move, so the plain pointer has to be taken first.
    cloud = made.get();
    cloud->isAvailable = true;
    engine::Services::Current().cloud = std::move(made);
    FirebaseInitializer::Init();
    CrashlyticsInitializer::InitCrashlytics();
    Platform::InitBAAS()();
    for (int frame = 0; frame < 10; ++frame) world.Step(0.1);
    cloud->calls.clear();
  }

  World world;
  FailingCloud* cloud;
};

TEST_F(FailuresTest, ReachTheStudioEvenThroughABrokenReporter) {
  engine::Device::Current().facts.country = "US";
  TSNLogger::Log("nothing happened");
  TSNLogger::LogWarning("it was slow");
  TSNLogger::LogError("it broke");
  // A plain log leaves no trace, a warning one line, an error a line and then a failure. The
  // exception from that last call must not get out of LogError.
  EXPECT_THAT(cloud->calls, ElementsAre(HasSubstr("it was slow"), AllOf(HasSubstr("line"), HasSubstr("it broke")),
                                        AllOf(HasSubstr("failure"), HasSubstr("it broke"))));
}

TEST_F(FailuresTest, StayWithPlayersWhoHaveNotAgreed) {
  // Set after the start, and still it counts: consent is asked for at each report.
  engine::Device::Current().facts.country = "DE";
  TSNLogger::LogError("it broke");
  EXPECT_THAT(cloud->calls, IsEmpty());
}

}  // namespace
