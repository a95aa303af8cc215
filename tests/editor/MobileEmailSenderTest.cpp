/*
 * Sends the levels of a data set from a temporary folder to a simulated mail server and compares
 * what the designer is told with the lines the server wrote down. Send presses the button, then
 * steps the game until an alert brings the result, so the tests can treat the mail as one call.
 * The process environment and the opened resources are shared state, which the fixture sets up for
 * each test.
 */
#include "editor/MobileEmailSender.h"

#include <gmock/gmock.h>

#include "editor/OpenLevel.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/device/Alerts.h"
#include "tests/town/TownGame.h"
#include "tools/town/PostOffice.h"

namespace {

class MobileEmailSenderTest : public TownGame {
 protected:
  MobileEmailSenderTest() {
    for (const char* file : {"0.json", "1.json", "1.draft", "itemUnlockLevel.json"})
      engine::Files::Write(assets / "levels/SPRING/" + file, std::string("content of ") + file);
    engine::Resources::Open(assets.Path(), settings.Path());
    // The simulated server's certificate is vouched for by this file alone. The variable belongs
    // to the process, so the destructor takes it away again for the tests that follow.
    setenv("SSL_CERT_FILE", (settings / "mail.pem").c_str(), true);
  }
  ~MobileEmailSenderTest() override { unsetenv("SSL_CERT_FILE"); }

  // Presses the button and gives what the designer is told in the end.
  std::string Send(const std::string& dataSet) {
    std::string told;
    engine::Alerts::Current().answerer = [&](const engine::Alert& alert) {
      told += (told.empty() ? "" : " / ") + alert.message;
      // An alert without a "no" text is a plain notice and is accepted; a question is answered
      // with no.
      return alert.no.empty();
    };
    MobileEmailSender::OnClickSendEmail(dataSet);
    // Stops at the first message, or after 300 steps with an empty string.
    for (int i = 0; i < 300 && told.empty(); ++i) Step();
    return told;
  }

  const TemporaryFolder assets;
};

TEST_F(MobileEmailSenderTest, LevelsArriveAndDraftsStay) {
  EXPECT_EQ(Send("SPRING"), "Email sent successfully");
  // Four files were written, but 1.draft stays behind, which leaves three.
  EXPECT_THAT(town.Lines(),
              testing::ElementsAre("mail from designer@mail.localhost: [모바일에디터..](SPRING) with 3 files"));
  EXPECT_EQ(Send("WINTER"), "Directory is empty");
  EXPECT_THAT(Send(""), testing::HasSubstr("no name"));
  EXPECT_THAT(Send("MASTER"), testing::HasSubstr("MASTER")) << "a question, here answered with no";
  OpenLevel::Current().Stroke([](Data::LevelGameData& level) { level.touchLimit = 9; });
  EXPECT_THAT(Send("SPRING"), testing::HasSubstr("not saved"));
  EXPECT_EQ(town.Lines().size(), 1U);
}

TEST_F(MobileEmailSenderTest, AFailureIsTold) {
  town.MakeTrouble("mail", town::Trouble("refusal"));
  EXPECT_THAT(Send("SPRING"), testing::StartsWith("Error:"));
  town.MakeTrouble("mail", town::Trouble());
  setenv("SSL_CERT_FILE", "/etc/ssl/certs/ca-certificates.crt", true);
  EXPECT_THAT(Send("SPRING"), testing::StartsWith("Error:")) << "nobody vouches for that server";
  EXPECT_THAT(town.Lines(), testing::ElementsAre("mail from designer@mail.localhost refused"));
  // The port is a text instead of a number; the message may not repeat what the settings file
  // holds.
  engine::Files::Write(settings / "mail.json", R"({ "smtpPortNumber": "secret" })");
  engine::Resources::Open(assets.Path(), settings.Path());
  EXPECT_THAT(Send("SPRING"),
              testing::AllOf(testing::StartsWith("Canceled:"), testing::Not(testing::HasSubstr("secret"))));
  engine::Files::Delete(settings / "mail.json");
  engine::Resources::Open(assets.Path(), settings.Path());
  EXPECT_THAT(Send("SPRING"), testing::AllOf(testing::StartsWith("Canceled:"), testing::HasSubstr("mail.json")));
}

}  // namespace
