#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/controls/Input.h"
#include "engine/data/Date.h"
#include "engine/net/Http.h"

namespace engine {

// What the command line asks for: a size, and a play without a display that a test can start. Places are pixels from
// the picture's upper left corner, times are seconds of the play.
struct Script {
  struct Act {
    enum Kind { Press, Move, Release, KeyDown, KeyUp, Wheel, Type } kind;
    double time;
    Vec2 place;
    Key key = Key::None;
    Vec2 steps = {};  // of the wheel
    std::string text = {};
  };
  struct Picture {
    std::string file;
    std::optional<double> time;  // nothing: the last frame
  };

  int frames = 0;             // 0: until the player ends it
  std::string settings;       // a folder of files that stand in for assets of the same name
  std::optional<Date> start;  // what the device's clock shows then
  std::optional<Reachability> network;
  struct Outage {
    Reachability network;
    double from, to;
  };
  std::vector<Outage> outages;  // when it is another one
  std::optional<Vec2> size;
  std::string ads;    // which the test network has: none, broken, banner; or all that are asked for
  std::string store;  // how purchases end there: declined, later, crash, none, owned; or as the player wants
  bool isSignInSilent = false;
  bool isPhone = false;
  struct Push {
    std::string data;  // "title=Hello&desc=New%20levels"
    double time;
  };
  std::vector<Push> pushes;                                  // messages from the cloud service, with isPhone
  std::vector<std::pair<std::string, std::string>> profile;  // what the player's preferences hold at the start
  std::string link;                                          // an address that the system hands over to be opened
  std::vector<Act> acts;                                     // in order of time
  std::vector<Picture> pictures;
  bool wantsHelp = false;
  bool wantsFigures = false;

  static constexpr int frameRate = 60;

  // Nothing: what the machine has.
  std::optional<Reachability> NetworkAt(double seconds) const;

  // Throws std::invalid_argument with a line for the player.
  static Script Read(const std::vector<std::string>& arguments);
  static std::string_view Help();
};

}  // namespace engine
