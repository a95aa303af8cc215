/*
 * Runs the account code against the town's servers: the first account, links with outside ones,
 * deletion, and servers in trouble. The tests go through VantorHelper where the game's own session
 * matters, and through Backend where two accounts or a bare token are needed. The fixture sets the
 * folder for files before it opens the preferences.
 */
#include <gmock/gmock.h>

#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "net/WebRequestHelper.h"
#include "tests/town/TownGame.h"

using testing::ElementsAre;
using vantor::Backend;
using vantor::ErrorCode;

namespace {

class AccountInTownTest : public TownGame {
 protected:
  AccountInTownTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
  }
};

TEST_F(AccountInTownTest, WhoeverWaitsForTheAccountTriesAgainOnceTheServerIsBack) {
  town.MakeTrouble("accounts", town::Trouble("503:20"));
  VantorHelper::Init();
  EXPECT_FALSE(Finish(VantorHelper::WaitReady()));
  EXPECT_TRUE(VantorHelper::IsDisconnectedByServiceUnavailable());
  town.MakeTrouble("accounts", town::Trouble());
  // The trouble is over, yet this wait still fails. It does not ask the server again by itself:
  // the lines below show a single HEAD with 503 for both waits, and the next one succeeds once
  // time has passed.
  EXPECT_FALSE(Finish(VantorHelper::WaitReady()));
  Run(25);
  EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
  EXPECT_THAT(town.Lines(), ElementsAre("accounts HEAD / 503", "accounts HEAD / 200",
                                        "accounts POST /auth/CreateId 200 " + *VantorHelper::UserId()));
}

TEST_F(AccountInTownTest, LinksAccountsWithOutsideOnes) {
  const CreateIdResponse first = Finish(Backend::CreateId()).record, second = Finish(Backend::CreateId()).record;
  // `more` goes in before the closing brace, so it has to begin with a comma.
  const auto tulip = [&](const std::string& path, const std::string& more = "") {
    const std::string body = R"({"socialType":"GOOGLE","socialId":"tulip")" + more + "}";
    return Finish(WebRequestHelper::Post(town.Root("social") + path, body, 5,
                                         {{"Authorization", "Bearer " + first.accessToken}}))
        .data;
  };
  EXPECT_EQ(tulip("/GetSocialId"),
            R"({"result":"not found","reason":"it is linked with no account","userId":"","password":""})");
  EXPECT_EQ(tulip("/LinkSocialId", R"(,"previousId":"")"), R"({"result":"success","reason":""})");

  const auto found = Finish(Backend::GetSocialId(second.accessToken, {"GOOGLE", "tulip"}));
  EXPECT_EQ(found.record.userId, first.userId);
  EXPECT_EQ(found.record.password, first.password);
  // Tulip belongs to the first account by now, so an empty previousId no longer fits. Naming the
  // first account moves the link to the second, which may then undo it.
  EXPECT_EQ(Finish(Backend::LinkSocialId({.accessToken = second.accessToken}, {"GOOGLE", "tulip", ""})).error,
            ErrorCode::ServerError);
  EXPECT_TRUE(Finish(Backend::LinkSocialId({.accessToken = second.accessToken}, {"GOOGLE", "tulip", first.userId})));
  EXPECT_TRUE(Finish(Backend::UnlinkSocialId(second.accessToken, {"GOOGLE", "tulip"})));
  EXPECT_EQ(Finish(Backend::GetSocialId(second.accessToken, {"GOOGLE", "tulip"})).record.result, "not found");
}

TEST_F(AccountInTownTest, ADeletedAccountIsGoneAlsoWhenTheAnswerWasLost) {
  EXPECT_EQ(Finish(VantorHelper::DeleteUser()).reason, "Not Logined");
  VantorHelper::Init();
  EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
  town.MakeTrouble("accounts/DeleteId", town::Trouble("refusal"));
  EXPECT_FALSE(Finish(VantorHelper::DeleteUser()).isOk);
  // The refusal left the account in place, so it can be deleted now. The answer breaks off, but
  // the deletion still counts as done.
  town.MakeTrouble("accounts/DeleteId", town::Trouble("half"));
  EXPECT_TRUE(Finish(VantorHelper::DeleteUser()).isOk);
}

TEST_F(AccountInTownTest, DeletesAccountsOfThoseWhoMay) {
  const CreateIdResponse account = Finish(Backend::CreateId()).record;
  // An empty token is turned down as bad input, an unknown one by the server.
  EXPECT_EQ(Finish(Backend::DeleteId("")).error, ErrorCode::InvalidInput);
  EXPECT_EQ(Finish(Backend::DeleteId("stolen")).error, ErrorCode::ServerError);
  EXPECT_TRUE(Finish(Backend::DeleteId(account.accessToken)));
  EXPECT_EQ(Finish(Backend::Login({account.userId, account.password})).record.result, "deleted");
}

}  // namespace
