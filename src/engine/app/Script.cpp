/*
 * Turns command line arguments into a Script with its acts in order of time, or throws. Read looks
 * arguments up in two tables: a flag sets a bool, an option hands the next argument, split at its
 * last @, to a small function that writes into the script and tells whether the value fits.
 * Gestures and keys are broken down there into single acts such as Press, Move and Release. Some
 * functions store a value before they know that it fits; Read then throws, and the half-filled
 * script goes no further.
 */
#include "engine/app/Script.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <sstream>
#include <stdexcept>

namespace engine {

// A tap lasts 4 frames, about 0.067 s.
static constexpr double dragSeconds = 0.25, tapSeconds = 4.0 / Script::frameRate;
// ReadNetwork casts the position in this list to Reachability, so its order has to be that of the
// enumeration.
static constexpr std::array<std::string_view, 3> networkKinds = {"none", "mobile", "local"};
static constexpr std::array<std::string_view, 3> adKinds = {"none", "broken", "banner"};
static constexpr std::array<std::string_view, 5> storeKinds = {"declined", "later", "crash", "none", "owned"};

std::string_view Script::Help() {
  return R"(  --size WIDTHxHEIGHT      of the window, in pixels
  --at DATE                starts on that day: 2026-08-15T12:20
  --network KIND           none, mobile or local, whatever the machine has; none@10-40: from the 10th second to the 40th
  --ads KIND               none: no advertisement is found; broken: they fail when shown; banner: at the bottom, too
  --store KIND             declined: the bank refuses; later: paid 20 s later, or at the next start; crash: the program
                           dies right after the payment; none: there is no store; owned, with --phone: an old customer
  --sign-in silent         the outside accounts never answer
  --phone                  the desktop passes for a phone: notices, achievements, help and store show on cards, and what
                           is planned is printed at the end; come back to the game, and an advertisement may show; a sheet
                           stands in for the keyboard
  --push DATA@SECONDS      with --phone: a message arrives, such as "title=Hello&desc=New%20levels&item=lumicoin&amount=20"
  --settings FOLDER        its files stand in for assets of the same name, but not for templates
  NAME://ADDRESS           a link that starts the game: garden-deeplink://level?UserLv=2048
  --profile KEY=TEXT       what the player's profile holds: TOS_Agreed=yes plays without the questions of the first start
  --frames N               plays N frames of 1/60 s and ends; without a display unless SDL_VIDEODRIVER names one
With --frames, any number of:
  --tap X,Y@SECONDS        X and Y count from the upper left corner
  --drag X,Y,X,Y@SECONDS   from the first place to the second, in a quarter of a second
  --right X,Y@SECONDS      the mouse's right button
  --wheel X,Y,STEPS@SECONDS  turned there; towards the player with fewer than 0 steps
  --key KEY@SECONDS        one key, or several: LeftControl+A
  --back SECONDS           the back key
  --type TEXT@SECONDS      into the field that is in use
                           @1.5-3 holds a key or button from then to then
  --picture FILE[@SECONDS] writes a PNG, of the last frame if no time is given
  --figures                prints at the end what it took: time to the first frame, frames, memory
)";
}

std::optional<Reachability> Script::NetworkAt(double seconds) const {
  // Outages go before the general network, and where two overlap the one given first wins. The
  // start belongs to an outage, the end does not: none@10-40 holds at 10 and no longer at 40.
  for (const Outage& outage : outages)
    if (seconds >= outage.from && seconds < outage.to) return outage.network;
  return network;
}

// Reads numbers by a pattern that has to fit the whole text.
template <class... Numbers>
static bool Fits(const std::string& text, const char* pattern, Numbers&... numbers) {
  // `%n` stores how many characters were read and does not count in the result of sscanf. It is
  // reached only if everything before it fitted; otherwise `end` stays 0. "540,1692@3" gives 3
  // numbers and 10 characters, its whole length, while "3x" read as one number ends at 1 of 2 and
  // is refused. The types have to suit the pattern: int for %d, float for %f, double for %lf.
  int end = 0;
  const int read = std::sscanf(text.c_str(), (std::string(pattern) + "%n").c_str(), &numbers..., &end);
  return read == static_cast<int>(sizeof...(numbers)) && end == static_cast<int>(text.size());
}

static void AddDrag(std::vector<Script::Act>& acts, Vec2 from, Vec2 to, double time) {
  // The press is followed by 15 moves, one every 1/60 s, the last of which reaches `to` after 0.25
  // s. The release comes at 16/60 s, one frame after that move.
  acts.push_back({Script::Act::Press, time, from});
  const int steps = static_cast<int>(dragSeconds * Script::frameRate);
  for (int i = 1; i <= steps; ++i)
    acts.push_back({Script::Act::Move, time + static_cast<double>(i) / Script::frameRate,
                    from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps))});
  acts.push_back({Script::Act::Release, time + dragSeconds + 1.0 / Script::frameRate, to});
}

struct Span {
  double from, to;
};

// "1.5" is as short as a tap, "1.5-3" lasts.
static std::optional<Span> ReadSpan(const std::string& text) {
  Span span{};
  // "1.5-3" leaves "-3" unread here and so falls through to the second pattern. "1.5" becomes 1.5
  // to about 1.567. A span that does not end after its start is refused.
  if (Fits(text, "%lf", span.from)) return Span{span.from, span.from + tapSeconds};
  return Fits(text, "%lf-%lf", span.from, span.to) && span.to > span.from ? std::optional(span) : std::nullopt;
}

// Several, joined by "+", go down from left to right and up the other way.
static bool AddKeys(std::vector<Script::Act>& acts, const std::string& names, std::optional<Span> span) {
  // Callers may hand on what ReadSpan gave without a look: no span means a time that did not fit.
  if (!span) return false;
  std::istringstream list(names);
  for (std::string name; std::getline(list, name, '+');) {
    const Key key = KeyNamed(name);
    if (key == Key::None) return false;
    // All keys share the same two times and so are held together: LeftControl+A@2 puts both down
    // at 2 s and lets both go at about 2.067 s.
    acts.push_back({.kind = Script::Act::KeyDown, .time = span->from, .key = key});
    acts.push_back({.kind = Script::Act::KeyUp, .time = span->to, .key = key});
  }
  return true;
}

// "540,1692@3" says what, and when.
struct Value {
  explicit Value(const std::string& text) : whole(text) {
    // The last @ counts, so the text before it may hold others. Without one, npos is cut down to
    // the text's length: `what` becomes the whole text and `when` stays empty.
    const std::size_t at = std::min(text.rfind('@'), text.size());
    what = text.substr(0, at);
    when = text.substr(std::min(at + 1, text.size()));
  }
  // Only a reference, so a Value must not outlive the argument that it was made from.
  const std::string& whole;
  std::string what, when;
};

// ---- options: each takes its value into the script, and gives false for one that does not fit ----

static bool ReadFrames(Script& script, const Value& value) {
  return Fits(value.whole, "%d", script.frames) && script.frames > 0;
}

static bool ReadSize(Script& script, const Value& value) {
  Vec2& size = script.size.emplace();
  // The lower bound keeps out zero and negative sizes too.
  return Fits(value.whole, "%fx%f", size.x, size.y) && size.x >= 1 && size.y >= 1;
}

static bool ReadStart(Script& script, const Value& value) {
  script.start = Date::ParseAny(value.whole);
  return script.start.has_value();
}

static bool ReadNetwork(Script& script, const Value& value) {
  const auto kind = std::ranges::find(networkKinds, value.what);
  if (kind == networkKinds.end()) return false;
  const auto network = static_cast<Reachability>(kind - networkKinds.begin());
  // Without a time the kind holds for the whole play, and a later one replaces it. Timed ones are
  // collected beside it as outages.
  if (value.when.empty()) {
    script.network = network;
    return true;
  }
  double from = 0, to = 0;
  const bool fits = Fits(value.when, "%lf-%lf", from, to);
  script.outages.push_back({network, from, to});
  return fits;
}

template <const auto& kinds, std::string Script::* kind>
static bool ReadKind(Script& script, const Value& value) {
  // List and member are template arguments, so one function serves both --ads and --store, and its
  // instances still go into the options table as plain function pointers.
  script.*kind = value.whole;
  return std::ranges::find(kinds, value.whole) != kinds.end();
}

// The assignment is the answer as well: any word but "silent" gives false and is refused.
static bool ReadSignIn(Script& script, const Value& value) { return script.isSignInSilent = value.whole == "silent"; }

static bool ReadPush(Script& script, const Value& value) {
  double time = 0;
  // The time is compulsory: without an @ `when` is empty, and an empty text fits no number.
  const bool fits = Fits(value.when, "%lf", time);
  script.pushes.push_back({value.what, time});
  return fits;
}

static bool ReadSettings(Script& script, const Value& value) {
  script.settings = value.whole;
  return std::filesystem::is_directory(value.whole);
}

static bool ReadProfile(Script& script, const Value& value) {
  // The first = divides: A=b=c is the key A with the text b=c. An empty key is refused, an empty
  // text is not.
  const std::size_t equals = value.whole.find('=');
  if (equals == value.whole.npos || equals == 0) return false;
  script.profile.emplace_back(value.whole.substr(0, equals), value.whole.substr(equals + 1));
  return true;
}

static bool ReadTap(Script& script, const Value& value) {
  Vec2 place;
  double time = 0;
  const bool fits = Fits(value.whole, "%f,%f@%lf", place.x, place.y, time);
  script.acts.push_back({Script::Act::Press, time, place});
  script.acts.push_back({Script::Act::Release, time + tapSeconds, place});
  return fits;
}

static bool ReadDrag(Script& script, const Value& value) {
  Vec2 from, to;
  double time = 0;
  const bool fits = Fits(value.whole, "%f,%f,%f,%f@%lf", from.x, from.y, to.x, to.y, time);
  AddDrag(script.acts, from, to, time);
  return fits;
}

static bool ReadRightClick(Script& script, const Value& value) {
  Vec2 place;
  const std::optional<Span> span = ReadSpan(value.when);
  if (!span || !Fits(value.what, "%f,%f", place.x, place.y)) return false;
  // The pointer goes there first, because the key acts carry no place. This act and the KeyDown
  // have the same time, and the stable sort in Read keeps them in this order.
  script.acts.push_back({Script::Act::Move, span->from, place});
  return AddKeys(script.acts, "MouseRight", span);
}

static bool ReadWheel(Script& script, const Value& value) {
  Vec2 place, steps;
  double time = 0;
  const bool fits = Fits(value.whole, "%f,%f,%f@%lf", place.x, place.y, steps.y, time);
  script.acts.push_back({Script::Act::Move, time, place});
  script.acts.push_back({.kind = Script::Act::Wheel, .time = time, .steps = steps});
  return fits;
}

static bool ReadKeys(Script& script, const Value& value) {
  return AddKeys(script.acts, value.what, ReadSpan(value.when));
}
// The value is nothing but a time, so the whole of it is read as a span; there is no @ to split
// at.
static bool ReadBack(Script& script, const Value& value) { return AddKeys(script.acts, "Back", ReadSpan(value.whole)); }

static bool ReadTyping(Script& script, const Value& value) {
  double time = 0;
  const bool fits = Fits(value.when, "%lf", time);
  script.acts.push_back({.kind = Script::Act::Type, .time = time, .text = value.what});
  return fits;
}

static bool ReadPicture(Script& script, const Value& value) {
  double time = 0;
  const bool isTimed = Fits(value.when, "%lf", time);
  script.pictures.push_back(isTimed ? Script::Picture{value.what, time} : Script::Picture{value.whole, {}});
  return true;
}

Script Script::Read(const std::vector<std::string>& arguments) {
  static const std::map<std::string_view, bool Script::*> flags{
      {"--help", &Script::wantsHelp}, {"--figures", &Script::wantsFigures}, {"--phone", &Script::isPhone}};
  static const std::map<std::string_view, bool (*)(Script&, const Value&)> options{
      {"--frames", ReadFrames},     {"--size", ReadSize},       {"--at", ReadStart},
      {"--network", ReadNetwork},   {"--sign-in", ReadSignIn},  {"--ads", ReadKind<adKinds, &Script::ads>},
      {"--settings", ReadSettings}, {"--profile", ReadProfile}, {"--store", ReadKind<storeKinds, &Script::store>},
      {"--push", ReadPush},         {"--tap", ReadTap},         {"--drag", ReadDrag},
      {"--right", ReadRightClick},  {"--wheel", ReadWheel},     {"--key", ReadKeys},
      {"--back", ReadBack},         {"--type", ReadTyping},     {"--picture", ReadPicture}};
  Script script;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    if (const auto flag = flags.find(name); flag != flags.end()) {
      script.*flag->second = true;
      continue;
    }
    // Only an argument in an option's place gets here, so a value that contains :// stays a value.
    // Of several links the last one counts.
    if (name.find("://") != std::string::npos) {
      script.link = name;
      continue;
    }
    // This comes before the lookup, so it cannot tell an unknown option from one without its
    // value, and the message names both.
    if (i + 1 == arguments.size()) throw std::invalid_argument("'" + name + "' is no option, or its value is missing");
    const auto option = options.find(name);
    if (option == options.end()) throw std::invalid_argument("there is no option '" + name + "'");
    // Moving `i` on takes the value out of the loop, so it is never read as an option, even if it
    // looks like one.
    const std::string& value = arguments[++i];
    if (!option->second(script, Value(value))) throw std::invalid_argument("'" + value + "' is no value for " + name);
  }
  // ReadFrames refuses 0, so 0 here means that --frames was not given.
  if (script.frames == 0 && (script.wantsFigures || !script.acts.empty() || !script.pictures.empty()))
    throw std::invalid_argument("a script needs --frames");
  // Acts of the same time keep the order in which they were added: a Move stays before the Wheel
  // that needs its place, and joined keys go down from left to right.
  std::ranges::stable_sort(script.acts, {}, &Act::time);
  return script;
}

}  // namespace engine
