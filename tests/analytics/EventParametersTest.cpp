/*
 * Checks how event parameters get their names, merge, and come back from JSON, and how the
 * utilities shorten texts and extend addresses. Nothing is sent: a sender that does nothing is
 * enough to build parameters for.
 */
#include "analytics/EventParameters.h"

#include <gtest/gtest.h>

#include "analytics/AnalyticsSender.h"
#include "analytics/AnalyticsUtils.h"

using analytics::AnalyticsUtils;
using engine::TextPairs;

namespace {

struct Sender : analytics::IAnalyticsSender {
  ANALYTICS_TYPE AnalyticsType() const override { return ANALYTICS_TYPE::ALL; }
  void SendLog(const std::string&, EventParameters, ANALYTICS_TYPE) override {}
};

struct Purchase {
  std::string id;
  int count = 1;
};
// Makes the members known by name, which is how DeserializeFromDict can fill them from a
// dictionary.
BOOST_DESCRIBE_STRUCT(Purchase, (), (id, count))

TEST(EventParameters, NameTheirValuesForEachSender) {
  // Values without a name become v1, v2 and so on as texts, while a named 1.5 stays a number.
  EventParameters parameters = EventParameters::CreateFromValues(5, "x");
  parameters.Add("mode", 1.5);
  EXPECT_EQ(parameters.Build(Sender()).ToJson(), R"({"mode":1.5,"v1":"5","v2":"x"})");
  EXPECT_EQ(parameters.ToJson(), R"({"mode":1.5})") << "the caller's own stay as they are";
  // Now "v2" is both a given name and the name due to the second value, and building throws rather
  // than lose one.
  parameters.Add("v2", "taken");
  EXPECT_ANY_THROW(parameters.Build(Sender()));
}

TEST(EventParameters, KeepWhatIsThere) {
  EventParameters parameters{{"a", 1}, {"b", "x"}};
  // The first value of a name wins, here 1 and "x"; only "c" is new and gets in.
  parameters.Add("a", 2).AddUserProperties({{"b", "y"}, {"c", "z"}});
  EXPECT_EQ(parameters.ToStringDictionary(), (TextPairs{{"a", "1"}, {"b", "x"}, {"c", "z"}}));
  EXPECT_EQ(parameters.GetString("nothing"), "");
}

TEST(EventParameters, ReadJson) {
  // "dict" supplies the named values and "array" the unnamed ones, whose numbers turn into texts.
  const auto record = EventParameters::FromJson(R"({"dict":{"k":"v"},"array":[1,2]})");
  EXPECT_EQ(record->ToJson(), R"({"k":"v"})");
  EXPECT_EQ(record->data.array, (std::vector<std::string>{"1", "2"}));
  EXPECT_EQ(EventParameters::FromJson(R"({"id":"seven","count":3})")->DeserializeFromDict<Purchase>()->count, 3);
  EXPECT_FALSE(EventParameters::FromJson(R"({"count":"many"})")->DeserializeFromDict<Purchase>());
  for (const char* bad : {"", "no JSON", "[1]", R"({"dict":)"}) EXPECT_FALSE(EventParameters::FromJson(bad)) << bad;
}

TEST(AnalyticsUtils, ShortenTexts) {
  EXPECT_EQ(AnalyticsUtils::TruncateText("abcde", 5, "___"), "abcde");
  // The ending counts towards the limit: 5 less 3 leaves two letters of the text.
  EXPECT_EQ(AnalyticsUtils::TruncateText("abcdef", 5, "___"), "ab___");
}

TEST(AnalyticsUtils, JoinAddressesAndPairs) {
  // A pair replaces an old one of the same name. A name without a value, or one given twice, is
  // dropped, and what follows # stays at the end.
  const struct {
    const char *address, *joined;
  } cases[]{
      {"https://log.example", "https://log.example?b=3&c=4"},
      {"https://log.example/?a=1&b=2", "https://log.example/?a=1&b=3&c=4"},
      {"https://log.example/?a&b=2", "https://log.example/?b=3&c=4"},
      {"https://log.example/?a=1&a=2#end", "https://log.example/?b=3&c=4#end"},
  };
  for (const auto& [address, joined] : cases)
    EXPECT_EQ(AnalyticsUtils::AddDict2Uri(address, {{"b", "3"}, {"c", "4"}}), joined);
  EXPECT_EQ(AnalyticsUtils::AddEventQueries2Uri("https://log.example/?a=1", "play", {"5"}),
            "https://log.example/?a=1&e=play&v1=5");
}

}  // namespace
