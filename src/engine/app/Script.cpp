#include "engine/app/Script.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <stdexcept>

namespace engine {

static constexpr double dragSeconds = 0.25;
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
  --phone                  the desktop passes for a phone: come back to the game, and an advertisement may show
  --settings FOLDER        its files stand in for assets of the same name, but not for templates
  --profile KEY=TEXT       what the player's profile holds: TOS_Agreed=yes plays without the questions of the first start
  --frames N               plays N frames of 1/60 s and ends; without a display unless SDL_VIDEODRIVER names one
With --frames, any number of:
  --tap X,Y@SECONDS        X and Y count from the upper left corner
  --drag X,Y,X,Y@SECONDS   from the first place to the second, in a quarter of a second
  --back SECONDS           the back key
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
      const std::size_t at = std::min(value.find('@'), value.size());
      const auto kind = std::ranges::find(networkKinds, value.substr(0, at));
      const auto network = static_cast<Reachability>(kind - networkKinds.begin());
      double end = 0;
      fits = kind != networkKinds.end() && (at == value.size() || Fits(value.substr(at), "@%lf-%lf", time, end));
      if (at == value.size())
        script.network = network;
      else
        script.outages.push_back({network, time, end});
    } else if (option == "--ads") {
      fits = std::ranges::find(adKinds, value) != adKinds.end();
      script.ads = value;
    } else if (option == "--store") {
      fits = std::ranges::find(storeKinds, value) != storeKinds.end();
      script.store = value;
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
      script.acts.push_back({Act::Release, time + 4.0 / frameRate, from});
    } else if (option == "--drag") {
      fits = Fits(value, "%f,%f,%f,%f@%lf", from.x, from.y, to.x, to.y, time);
      AddDrag(script.acts, from, to, time);
    } else if (option == "--back") {
      fits = Fits(value, "%lf", time);
      script.acts.push_back({Act::Back, time, {}});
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
