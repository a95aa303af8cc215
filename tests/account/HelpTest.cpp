/*
 * Checks where a player who asks for help is led: to a mail with the player's id in its subject,
 * or to the help desk when the services have one. Links are caught in `opened` instead of leaving
 * the program.
 */
#include "account/Help.h"

#include <gmock/gmock.h>

#include "config/Configuration.h"
#include "engine/device/Device.h"
#include "engine/services/PhoneStandIns.h"
#include "engine/services/Services.h"
#include "foundation/Host.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

TEST(HelpTest, OpensTheDeskOrAMailThatNamesThePlayer) {
  World world;
  std::string opened;
  engine::Device::Current().openLink = [&](const std::string& address) { return opened = address, true; };
  Configuration::Set("SupportAddress", std::string("help@example.org"));
  Help::ShowHelp();
  EXPECT_THAT(opened, StartsWith("mailto:help@example.org?subject="));
  EXPECT_THAT(opened, HasSubstr("none&body=From%20my%20Desktop%0D%0A"));

  Help::SetCustomMetaData("vantor_fail_user_id", "u1234");
  Help::ShowHelp();
  EXPECT_THAT(opened, HasSubstr("u1234&body="));

  opened.clear();
  engine::Services::Current().help = std::make_unique<engine::PhoneHelpDesk>();
  Help::ShowHelp();
  EXPECT_THAT(opened, IsEmpty());
  // Services and device outlive the test, and the lambda holds a reference to the local `opened`.
  engine::Services::Reset();
  engine::Device::Current().openLink = {};
}

}  // namespace
