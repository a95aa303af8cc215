/*
 * Reads command line options into a script of timed input, pictures and settings. Acts given in
 * any order are sorted by time, and one option can become several acts, such as a press and a
 * release. Wrong options end in std::invalid_argument.
 */
#include "engine/app/Script.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace engine;

namespace {

TEST(ScriptTest, ReadsAPlay) {
  const Script script = Script::Read({"--frames", "300", "--size", "1080x1920", "--tap", "540,960@2", "--drag",
                                      "0,0,100,200@1", "--picture", "end.png", "--picture", "a@b.png@1.5"});
  EXPECT_EQ(script.frames, 300);
  EXPECT_EQ(script.size, (Vec2{1080, 1920}));
  EXPECT_EQ(script.acts.front().kind, Script::Act::Press);
  // The tap at 2 was given before the drag at 1 but comes last, so its release at 540,960 closes
  // the list.
  EXPECT_EQ(script.acts.back().kind, Script::Act::Release);
  EXPECT_EQ(script.acts.back().place, (Vec2{540, 960}));
  EXPECT_FALSE(script.pictures[0].time);
  EXPECT_EQ(script.pictures[1].file, "a@b.png");
  EXPECT_EQ(script.pictures[1].time, 1.5);
  EXPECT_EQ(Script::Read({"--at", "2026-08-15T12:20"}).start, Date(2026, 8, 15, 12, 20));
  const Script trip = Script::Read({"--network", "mobile", "--network", "none@10-40"});
  EXPECT_EQ(trip.NetworkAt(9), Reachability::Mobile);
  // The span includes its start and excludes its end: none from 10 on, mobile again at 40.
  EXPECT_EQ(trip.NetworkAt(10), Reachability::None);
  EXPECT_EQ(trip.NetworkAt(40), Reachability::Mobile);
  EXPECT_EQ(Script::Read({"--profile", "TOS_Agreed=yes"}).profile.at(0),
            (std::pair<std::string, std::string>("TOS_Agreed", "yes")));
  EXPECT_EQ(Script::Read({"--ads", "broken", "--phone"}).ads, "broken");
  EXPECT_TRUE(Script::Read({"--ads", "broken", "--phone"}).isPhone);
  EXPECT_EQ(Script::Read({"garden://gift/1"}).link, "garden://gift/1");
}

TEST(ScriptTest, PlaysKeysAndTheMouse) {
  const Script script = Script::Read({"--frames", "300", "--key", "RightShift+Left@1.5-3", "--right", "5,6@2",
                                      "--wheel", "7,8,-2@4", "--type", "a@b@5"});
  std::string acts;
  for (const Script::Act& act : script.acts)
    acts += std::to_string(act.kind) + " " + NameOf(act.key) + " " + act.text + "; ";
  // Sorted by time: both keys go down at 1.5, the right button is used at 2, the keys are released
  // at 3, the wheel turns at 4 and the text comes at 5. An act of kind 1 precedes the button and
  // the wheel.
  EXPECT_EQ(acts,
            "3 RightShift ; 3 Left ; 1 None ; 3 MouseRight ; 4 MouseRight ; 4 RightShift ; 4 Left ; 1 None ; "
            "5 None ; 6 None a@b; ");
  EXPECT_EQ(script.acts[5].time, 3);
  EXPECT_EQ(script.acts[8].steps, (Vec2{0, -2}));
}

TEST(ScriptTest, SaysWhatIsWrong) {
  using Options = std::vector<std::string>;
  // Among these are a size without its second number, input without a time or without --frames, a
  // key span that ends before it starts, and an option whose value is missing.
  for (const Options& options :
       {Options{"--size", "10"}, Options{"--frames", "0"}, Options{"--frames"},
        Options{"--frames", "9", "--tap", "1,2"}, Options{"--tap", "1,2@3"}, Options{"-x", "1"},
        Options{"--at", "noon"}, Options{"--network", "slow"}, Options{"--network", "none@10"}, Options{"--ads", "all"},
        Options{"--settings", "nowhere"}, Options{"--profile", "yes"}, Options{"--frames", "9", "--key", "Shft+A@1"},
        Options{"--frames", "9", "--key", "A@3-1"}, Options{"--frames", "9", "--right", "1@1"}})
    EXPECT_THROW(Script::Read(options), std::invalid_argument) << options[0];
}

}  // namespace
