#include "engine/app/Script.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <sstream>
#include <stdexcept>

namespace engine {

static constexpr double dragSeconds = 0.25, tapSeconds = 4.0 / Script::frameRate;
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
  for (const Outage& outage : outages)
    if (seconds >= outage.from && seconds < outage.to) return outage.network;
  return network;
}

// Reads numbers by a pattern that has to fit the whole text.
template <class... Numbers>
static bool Fits(const std::string& text, const char* pattern, Numbers&... numbers) {
  int end = 0;
  const int read = std::sscanf(text.c_str(), (std::string(pattern) + "%n").c_str(), &numbers..., &end);
  return read == static_cast<int>(sizeof...(numbers)) && end == static_cast<int>(text.size());
}

static void AddDrag(std::vector<Script::Act>& acts, Vec2 from, Vec2 to, double time) {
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
  if (Fits(text, "%lf", span.from)) return Span{span.from, span.from + tapSeconds};
  return Fits(text, "%lf-%lf", span.from, span.to) && span.to > span.from ? std::optional(span) : std::nullopt;
}

// Several, joined by "+", go down from left to right and up the other way.
static bool AddKeys(std::vector<Script::Act>& acts, const std::string& names, std::optional<Span> span) {
  if (!span) return false;
  std::istringstream list(names);
  for (std::string name; std::getline(list, name, '+');) {
    const Key key = KeyNamed(name);
    if (key == Key::None) return false;
    acts.push_back({.kind = Script::Act::KeyDown, .time = span->from, .key = key});
    acts.push_back({.kind = Script::Act::KeyUp, .time = span->to, .key = key});
  }
  return true;
}

static Script::Picture ReadPicture(const std::string& text) {
  const auto at = text.rfind('@');
  double time = 0;
  if (at == std::string::npos || !Fits(text.substr(at + 1), "%lf", time)) return {text, {}};
  return {text.substr(0, at), time};
}

Script Script::Read(const std::vector<std::string>& arguments) {
  static const std::map<std::string, bool Script::*> flags{
      {"--help", &Script::wantsHelp}, {"--figures", &Script::wantsFigures}, {"--phone", &Script::isPhone}};
  Script script;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& option = arguments[i];
    if (const auto flag = flags.find(option); flag != flags.end()) {
      script.*flag->second = true;
      continue;
    }
    if (option.find("://") != std::string::npos) {
      script.link = option;
      continue;
    }
    if (i + 1 == arguments.size())
      throw std::invalid_argument("'" + option + "' is no option, or its value is missing");
    const std::string& value = arguments[++i];
    const std::size_t at = std::min(value.rfind('@'), value.size());
    const std::string what = value.substr(0, at), when = value.substr(std::min(at + 1, value.size()));
    Vec2 from, to;
    double time = 0;
    bool fits = true;
    if (option == "--frames") {
      fits = Fits(value, "%d", script.frames) && script.frames > 0;
    } else if (option == "--size") {
      fits = Fits(value, "%fx%f", from.x, from.y) && from.x >= 1 && from.y >= 1;
      script.size = from;
    } else if (option == "--at") {
      script.start = Date::ParseAny(value);
      fits = script.start.has_value();
    } else if (option == "--network") {
      const auto kind = std::ranges::find(networkKinds, what);
      const auto network = static_cast<Reachability>(kind - networkKinds.begin());
      double end = 0;
      fits = kind != networkKinds.end() && (when.empty() || Fits(when, "%lf-%lf", time, end));
      if (when.empty())
        script.network = network;
      else
        script.outages.push_back({network, time, end});
    } else if (option == "--ads") {
      fits = std::ranges::find(adKinds, value) != adKinds.end();
      script.ads = value;
    } else if (option == "--store") {
      fits = std::ranges::find(storeKinds, value) != storeKinds.end();
      script.store = value;
    } else if (option == "--sign-in") {
      fits = script.isSignInSilent = value == "silent";
    } else if (option == "--push") {
      fits = Fits(when, "%lf", time);
      script.pushes.push_back({what, time});
    } else if (option == "--settings") {
      fits = std::filesystem::is_directory(value);
      script.settings = value;
    } else if (option == "--profile") {
      const std::size_t equals = value.find('=');
      fits = equals != value.npos && equals > 0;
      if (fits) script.profile.emplace_back(value.substr(0, equals), value.substr(equals + 1));
    } else if (option == "--tap") {
      fits = Fits(value, "%f,%f@%lf", from.x, from.y, time);
      script.acts.push_back({Act::Press, time, from});
      script.acts.push_back({Act::Release, time + tapSeconds, from});
    } else if (option == "--drag") {
      fits = Fits(value, "%f,%f,%f,%f@%lf", from.x, from.y, to.x, to.y, time);
      AddDrag(script.acts, from, to, time);
    } else if (option == "--right") {
      fits = Fits(what, "%f,%f", from.x, from.y);
      const std::optional<Span> span = ReadSpan(when);
      if (span) script.acts.push_back({Act::Move, span->from, from});
      fits = fits && AddKeys(script.acts, "MouseRight", span);
    } else if (option == "--wheel") {
      fits = Fits(value, "%f,%f,%f@%lf", from.x, from.y, to.y, time);
      script.acts.push_back({Act::Move, time, from});
      script.acts.push_back({.kind = Act::Wheel, .time = time, .steps = to});
    } else if (option == "--key") {
      fits = AddKeys(script.acts, what, ReadSpan(when));
    } else if (option == "--back") {
      fits = AddKeys(script.acts, "Back", ReadSpan(value));
    } else if (option == "--type") {
      fits = Fits(when, "%lf", time);
      script.acts.push_back({.kind = Act::Type, .time = time, .text = what});
    } else if (option == "--picture") {
      script.pictures.push_back(ReadPicture(value));
    } else {
      throw std::invalid_argument("there is no option '" + option + "'");
    }
    if (!fits) throw std::invalid_argument("'" + value + "' is no value for " + option);
  }
  if (script.frames == 0 && (script.wantsFigures || !script.acts.empty() || !script.pictures.empty()))
    throw std::invalid_argument("a script needs --frames");
  std::ranges::stable_sort(script.acts, {}, &Act::time);
  return script;
}

}  // namespace engine
