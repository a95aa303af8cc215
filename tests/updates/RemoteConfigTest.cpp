/*
 * Runs the remote config and the store update check against a server with scripted answers. Start
 * lays out the answers and Finish waits for a task, after which the tests look at values, fetch
 * state and the requests that were made. Fetched values rank above defaults, and a fetch that
 * fails brings in nothing. The update check builds on the same values, so it finds an update after
 * they are fetched and activated.
 */
#include "remote/TSNRemoteConfigHelper.h"
#include "tests/account/ScriptedServer.h"
#include "updates/StoreUpdateHelper.h"

using engine::TimeSpan;
using remoteconfig::FetchFailureReason;
using remoteconfig::LastFetchStatus;
using remoteconfig::ValueSource;

namespace {

class RemoteConfigTest : public ScriptedServer {
 protected:
  TSBSRemoteConfig& Config() { return TSBSRemoteConfig::GetInstance(); }
  // Wraps the entries in the envelope of a successful answer; several entries go in as one text,
  // parted by commas.
  static std::string Values(const std::string& data) { return Answer(R"({"result":"success","data":[)" + data + "]}"); }
};

TEST_F(RemoteConfigTest, TheServersValuesWinOverDefaults) {
  Start({Values(R"({"name":"SkipInterstitialLevel","value":"20"})")});
  // Before fetch and defaults the name has no value from either, which the source tells.
  EXPECT_EQ(Config().GetValue("SkipInterstitialLevel").Source, ValueSource::StaticValue);
  Finish(TSNRemoteConfigHelper::InitializeAsync());
  // The defaults come after the fetch and still lose: 20 stays, not 30. Of two defaults with one
  // name the first counts.
  Config().SetDefaults({{"SkipInterstitialLevel", "30"}, {"speed", "fast"}, {"speed", "slow"}});
  EXPECT_EQ(TSNRemoteConfigHelper::GetConfigValue("SkipInterstitialLevel").LongValue(), 20);
  EXPECT_EQ(Config().GetValue("speed").StringValue, "fast");
  EXPECT_EQ(Config().GetValue("speed").LongValue(), 0);
  EXPECT_THAT(log, testing::HasSubstr("Failed to parse fast as long"));
  EXPECT_THAT(server->asked.at(0), testing::AllOf(testing::HasSubstr("POST /getConfig"), testing::HasSubstr("apikey: "),
                                                  testing::HasSubstr(R"({"platform":"default"})")));

  // For half a day there is nothing to ask.
  EXPECT_FALSE(Finish(Config().FetchAndActivateAsync()));
  EXPECT_EQ(Config().Info().LastFetchStatus, LastFetchStatus::Success);
  // Whoever insists waits three seconds.
  EXPECT_FALSE(Finish(Config().FetchAsync({})));
  EXPECT_EQ(Config().Info().LastFetchFailureReason, FetchFailureReason::Throttled);
  // One request in all: the two later fetches were settled without the server.
  EXPECT_EQ(server->asked.size(), 1u);
}

TEST_F(RemoteConfigTest, AFailedFetchLeavesAllAsItWas) {
  // An error status, a list for an object, a refusal, broken JSON and a name given twice. The last
  // spoils the whole answer; not even its first value is kept.
  for (const std::string& answer : {Answer("", "500 No"), Answer("[]"), Answer(R"({"result":"failure","reason":"no"})"),
                                    Answer("{"), Values(R"({"name":"a","value":"1"},{"name":"a","value":"2"})")}) {
    Start({answer});
    EXPECT_FALSE(Finish(Config().FetchAndActivateAsync()));
    EXPECT_EQ(Config().Info().LastFetchFailureReason, FetchFailureReason::Error);
    EXPECT_TRUE(Config().AllValues().empty());
  }
}

TEST_F(RemoteConfigTest, OffersANewerVersionUnlessThePlayerPutItOff) {
  // Version 2.0.2 was put off. That silences it while it is optional, but not once it is a must.
  // Equal, older and unreadable versions are not needed, while 2.1.0 counts as newer than 2.1.
  const struct {
    const char *version, *client;
    bool isOptional, isNeeded;
  } cases[] = {{"2.0.1", "2.0.0", true, true},  {"2.0.2", "2.0.0", true, false}, {"2.0.2", "2.0.0", false, true},
               {"2.0.1", "2.0.1", true, false}, {"2.0", "2.0.1", false, false},  {"2.1.0", "2.1", false, true},
               {"new", "2.0", false, false}};
  StoreUpdateHelper::LastSkippedVersion.Set("2.0.2");
  for (const auto& [version, client, isOptional, isNeeded] : cases) {
    // The update is JSON inside a JSON string, so its quotes carry backslashes.
    const std::string update = std::string(R"({\"version\":\")") + version + R"(\",\"isOptionalUpdate\":)" +
                               (isOptional ? "true" : "false") + "}";
    Start({Values(R"({"name":"StoreUpdate","value":")" + update + R"("})")});
    EXPECT_FALSE(Finish(StoreUpdateHelper::CheckForStoreUpdateAsync(client)).update);
    Finish(Config().FetchAndActivateAsync());
    const auto answer = Finish(StoreUpdateHelper::CheckForStoreUpdateAsync(client));
    // The update is handed over even when it is not needed; isNeeded alone decides.
    ASSERT_TRUE(answer.update);
    EXPECT_EQ(answer.isNeeded, isNeeded) << version;
  }
}

TEST(StoreUpdateHelper, ReadsTextsByLanguage) {
  // Parts end at a bar and the first colon ends the language, whose case and blanks do not matter.
  // The later colon stays in the text, and a written \n becomes a line break. A part without a
  // colon or with an unknown language is dropped.
  const auto texts = StoreUpdateHelper::ParseLocalizedText(R"( english :New: levels|Korean:\n새|none|Elvish:x)");
  EXPECT_EQ(texts, (std::map<Language, std::string>{{Language::English, "New: levels"}, {Language::Korean, "\n새"}}));
  EXPECT_FALSE(StoreUpdateHelper::ParseLocalizedText(""));
}

}  // namespace
