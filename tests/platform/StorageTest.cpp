/*
 * Writes dates, flags and records through the preference helpers, reads them back, and looks at
 * the raw stored text in between. Then it spoils that text to see which reads give the caller's
 * fallback and which give a default value. The JSON helpers are checked apart from the
 * preferences.
 */
#include <gmock/gmock.h>

#include "platform/JsonExtensions.h"
#include "platform/PlayerPrefsSerializer.h"
#include "platform/PlayerPrefsUtil.h"

namespace {

using engine::Date;
using engine::Preferences;

// One visit by default, so a default Login differs from one filled with zeros.
struct Login {
  std::string name;
  int visits = 1;
  friend bool operator==(const Login&, const Login&) = default;
};
BOOST_DESCRIBE_STRUCT(Login, (), (name, visits))

struct StorageTest : testing::Test {
  StorageTest() { Preferences::Open(); }
  ~StorageTest() override { Preferences::Open(); }
};

TEST_F(StorageTest, KeepsDatesFlagsAndRecords) {
  const Date date(2024, 3, 5, 14, 7, 9), other(2020, 1, 1);
  PlayerPrefsUtil::SetDateTime("date", date);
  EXPECT_EQ(Preferences::GetText("date"), "2024-03-05 14:07:09");
  EXPECT_EQ(PlayerPrefsUtil::GetDateTime("date"), date);
  EXPECT_EQ(PlayerPrefsUtil::GetDateTime("none"), Date());
  EXPECT_EQ(PlayerPrefsUtil::GetDateTime("none", other), other);
  // Text in another format is treated like a missing key: the fallback comes back.
  Preferences::SetText("date", "2024/03/05");
  EXPECT_EQ(PlayerPrefsUtil::GetDateTime("date", other), other);

  PlayerPrefsUtil::SetBool("flag", true);
  EXPECT_EQ(Preferences::GetInt("flag"), 1);
  // Not just 1 reads as true.
  Preferences::SetInt("flag", -1);
  EXPECT_TRUE(PlayerPrefsUtil::GetBool("flag"));
  EXPECT_TRUE(PlayerPrefsUtil::GetBool("none", true));

  const Login login{"Iris", 3};
  PlayerPrefsUtil::SetObject("login", login);
  EXPECT_EQ(Preferences::GetText("login"), R"({"name":"Iris","visits":3})");
  EXPECT_EQ(PlayerPrefsUtil::GetObject<Login>("login"), login);
  EXPECT_EQ(PlayerPrefsUtil::GetObject<Login>("none", login), login);
  Preferences::SetText("login", "{torn");
  // A missing record gives the fallback, but a torn one gives a default Login even though a
  // fallback was passed.
  EXPECT_EQ(PlayerPrefsUtil::GetObject<Login>("login", login), Login());

  PlayerPrefsSerializer::Save("packed", login);
  EXPECT_EQ(PlayerPrefsSerializer::Load<Login>("packed"), login);
  EXPECT_EQ(PlayerPrefsSerializer::Decode<Login>("?"), Login());
}

TEST(JsonExtensions, ReadWholeListsOrNothing) {
  EXPECT_EQ(JsonExtensions::arrayListFromJson(" [1, \"a\"] ")->at(0).AsInteger(), 1);
  for (const char* none : {"", "{}", "[1"}) EXPECT_EQ(JsonExtensions::arrayListFromJson(none), std::nullopt) << none;
  EXPECT_EQ(JsonExtensions::listFromJson<int>("[1, 2]"), (std::vector{1, 2}));
  // One element of the wrong type rejects the list; the 1 before it is not handed out.
  EXPECT_EQ(JsonExtensions::listFromJson<int>("[1, []]"), std::nullopt);
  // Keys keep the order of the vector, b before a, and the quote is escaped.
  EXPECT_EQ(JsonExtensions::toJson(std::vector<std::pair<std::string, std::string>>{{"b", "1"}, {"a", "\""}}),
            R"({"b":"1","a":"\""})");
}

}  // namespace
