/*
 * Checks two records that must outlast trouble with the network: the values of CommonDBPrefs,
 * which are uploaded to the town's server, and the mark that tells Help whether the player has
 * bought. The fixture opens the preferences in a temporary folder and lets the account start end
 * before a test begins.
 */
#include <gmock/gmock.h>

#include "account/AccountStart.h"
#include "account/Help.h"
#include "account/VantorHelper.h"
#include "cloudcopy/CommonDBPrefs.h"
#include "cloudcopy/DuplaneHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "store/purchase/PurchaserRecord.h"
#include "tests/town/TownGame.h"

namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Pair;

class RecordsTest : public TownGame {
 protected:
  RecordsTest() {
    // The folder comes first, because Open() gets no path of its own.
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    VantorHelper::Init();
    Run(1);
    AccountStart::End();
  }
};

TEST_F(RecordsTest, AValueThatCouldNotLeaveGoesWithTheNext) {
  CommonDBPrefs::Set("elsewhere", 7);
  Finish(CommonDBPrefs::Upload());

  // The save fails without a network. The download that follows knows only "elsewhere" and must
  // not wipe out the value that still waits.
  engine::SetReachability(engine::Reachability::None);
  CommonDBPrefs::Set<std::string>("first", "saved without a network");
  CommonDBPrefs::Save();
  Run(1);
  engine::SetReachability(engine::Reachability::Local);
  Finish(CommonDBPrefs::Download());
  EXPECT_EQ(CommonDBPrefs::Get<std::string>("first"), "saved without a network");
  EXPECT_EQ(CommonDBPrefs::Get("missing", 3), 3);

  CommonDBPrefs::Set("second", 0.5f);
  CommonDBPrefs::Save();
  Run(1);
  // The last request carries both values, the old one and the new. It is compared as text, so the
  // order of the three maps matters as well.
  EXPECT_THAT(town.Lines().back(), HasSubstr(R"({"intDataMap":{"elsewhere":7},"floatDataMap":{"second":0.5},)"
                                             R"("stringDataMap":{"first":"saved without a network"}})"));
}

TEST_F(RecordsTest, HelpIsToldWhoHasBought) {
  const auto told = [] { return Help::CustomMetaData(); };
  // Calls the handler of a finished sync directly, as if the cloud had answered.
  const auto sync = [this](SyncResult result) {
    DuplaneHelper::OnCompleteDataSync()(result, ResolveDataConflictResult::None);
    Run(1);
  };
  PurchaserRecord::Start();
  sync(SyncResult::NotAllowed);
  EXPECT_THAT(told(), Contains(Pair("pellow_pu", "false")));
  Finish(PurchaserRecord::Report("beginner", "1.99"));
  EXPECT_THAT(told(), Contains(Pair("pellow_pu", "true")));
  // Blanked by hand, so that "true" can only come from the sync that follows.
  Help::SetCustomMetaData("pellow_pu", "");
  sync(SyncResult::Success);  // as after a sign-in
  EXPECT_THAT(told(), Contains(Pair("pellow_pu", "true")));
}

}  // namespace
