/*
 * Tests how C++ types become JSON text and come back. Members are found through Boost.Describe, so
 * just those named in a BOOST_DESCRIBE line take part. FromJsonText makes a new object and
 * ReadJsonText changes an existing one. Broken syntax and values that do not fit their member
 * throw different errors, and skipBad passes over the latter.
 */
#include "engine/data/Json.h"

#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <memory>
#include <set>

namespace {

using engine::FromJsonText;
using engine::Json;
using engine::JsonMappingError;
using engine::JsonSyntaxError;
using engine::ReadJsonText;
using engine::ToJsonText;

struct Sample {
  float f = 1;
  std::optional<std::string> t;
  int hidden = 7;  // not described: stays out of the text
  std::map<std::string, int, std::greater<>> m;
};
BOOST_DESCRIBE_STRUCT(Sample, (), (f, t, m))

enum class Fruit : int { Pear = 3, Plum = 8 };
BOOST_DESCRIBE_ENUM(Fruit, Pear, Plum)

struct Base {
  bool on = true;
};
BOOST_DESCRIBE_STRUCT(Base, (), (on))
struct Wide : Base {
  std::int64_t large = 0;
  std::uint8_t small = 5;
  Fruit fruit = Fruit::Pear;
  std::vector<Sample> list;
  std::shared_ptr<Base> pointer;
  std::set<std::string> names;
  std::vector<std::pair<std::string, int>> ranks;
  Json free;
};
BOOST_DESCRIBE_STRUCT(Wide, (Base), (large, small, fruit, list, pointer, names, ranks, free))

TEST(Json, WritesInOrderAndReadsWhatIsThere) {
  // The map sorts its keys downwards, so z comes before a in the text. The float is written as
  // 0.1, not as 0.10000000149, which is its value as a double.
  Sample sample{.f = 0.1f, .t = {}, .m = {{"a", 2}, {"z", 1}}};
  EXPECT_EQ(ToJsonText(sample), R"({"f":0.1,"t":null,"m":{"z":1,"a":2}})");
  EXPECT_EQ(ToJsonText(sample, {.indented = true, .leaveOutEmpty = true}),
            "{\n  \"f\": 0.1,\n  \"m\": {\n    \"z\": 1,\n    \"a\": 2\n  }\n}");

  sample.f = 1;
  // F finds f despite its case, and the text "2" becomes a number. The map is not mentioned, so it
  // keeps its two entries.
  ReadJsonText(R"({"F":"2"})", sample);
  EXPECT_EQ(sample.f, 2);
  EXPECT_EQ(sample.m.size(), 2u);
}

TEST(Json, ReadsBackWhatItWrote) {
  // The large number is -(2^53 + 1), which a double cannot hold, so it must not pass through one.
  // In ranks and free the keys keep the order of the text, z before a and b before a.
  const std::string text =
      R"({"on":false,"large":-9007199254740993,"small":255,"fruit":8,"list":[{"f":2.0,"t":"x\"\n€","m":{}}],)"
      R"("pointer":{"on":true},"names":["a","b"],"ranks":{"z":1,"a":2},"free":{"b":[1,2.5,null,true],"a":"€"}})";
  EXPECT_EQ(ToJsonText(FromJsonText<Wide>(text)), text);
}

TEST(Json, ConvertsWhereTheMeaningIsClear) {
  // A 1 becomes true, 2.5 loses its fraction, Plum is found by name and written as 8, null empties
  // a list, and an unknown member is passed over.
  const auto wide = FromJsonText<Wide>(R"({"ON":1,"large":"12","small":2.5,"fruit":"Plum","names":null,"unknown":[]})");
  EXPECT_EQ(ToJsonText(wide), R"({"on":true,"large":12,"small":2,"fruit":8,"list":[],"pointer":null,"names":[],)"
                              R"("ranks":{},"free":null})");
  EXPECT_EQ(FromJsonText<std::string>("12"), "12");
  EXPECT_EQ(ToJsonText("a\xFF"), "\"a\uFFFD\"");
}

// Gives the message of the expected kind of error, or "none". An error of another kind is not
// caught here and fails the test.
template <class Error>
std::string ErrorOf(const std::string& text) {
  try {
    FromJsonText<Wide>(text);
  } catch (const Error& error) {
    return error.what();
  }
  return "none";
}

struct Look {
  engine::Color leaf, mist;
  engine::Vec2 place;
};
BOOST_DESCRIBE_STRUCT(Look, (), (leaf, mist, place))

TEST(Json, KnowsColoursAndPlaces) {
  // A colour without alpha comes back without it, and one with alpha 80 keeps it.
  const std::string text = R"({"leaf":"#5DBB3F","mist":"#FFFFFF80","place":[1.0,-2.5]})";
  EXPECT_EQ(ToJsonText(FromJsonText<Look>(text)), text);
  for (const char* wrong : {R"({"leaf":"green"})", R"({"leaf":"#12345G"})", R"({"place":[1]})"})
    EXPECT_THROW(FromJsonText<Look>(wrong), JsonMappingError) << wrong;
}

TEST(Json, TellsWhereATextIsWrong) {
  EXPECT_THAT(ErrorOf<JsonSyntaxError>("{\n  \"on\": true,\n  \"large\" 1\n}"), testing::StartsWith("line 3: "));
  // Depth has a limit, so that endless brackets end in an error and not in an exhausted stack.
  EXPECT_THAT(ErrorOf<JsonSyntaxError>(std::string(100'000, '[')), testing::HasSubstr("nested too deeply"));
  EXPECT_EQ(ErrorOf<JsonMappingError>("[]"), "line 1: an object was expected, not a list");
  // Remarks are allowed. The path counts elements from 0, so the second one is list[1].
  EXPECT_EQ(ErrorOf<JsonMappingError>("{ // a remark\n \"list\": [{},\n {\"f\": \"x\"}\n]}"),
            "line 3: list[1].f: a number was expected, not \"x\"");
  EXPECT_EQ(ErrorOf<JsonMappingError>(R"({"small":256})"), "line 1: small: 256 is out of range");
}

TEST(Json, SkipsBadMembersOnRequest) {
  // Of the two elements in list one remains: the object, without its bad f, while 5 is no object
  // at all. Reading goes on after a bad member, so large still arrives.
  const auto wide = FromJsonText<Wide>(R"({"small":"x","names":7,"list":[{"f":[]},5],"large":3})", {.skipBad = true});
  EXPECT_EQ(wide.small, 5);
  EXPECT_EQ(wide.list.size(), 1u);
  EXPECT_EQ(wide.large, 3);
}

}  // namespace
