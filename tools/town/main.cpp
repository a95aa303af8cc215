// Starts the game beside a town that answers it, and ends with it: ./run --town

#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>

#include "engine/data/Files.h"
#include "engine/data/ScratchFolder.h"
#include "engine/data/Text.h"
#include "tools/town/Guest.h"
#include "tools/town/Town.h"

namespace fs = std::filesystem;

static constexpr std::string_view help =
    R"(  --won N                  a guest who has won N levels, in a folder and a town that go away with him
  --device NAME            a player who stays, in one town with all who do; --won counts at his first start
  --at DATE                on that day, for game and town; without --device a guest, too
  --clock SECONDS          the town's clock alone is ahead by so much, or behind
  --trouble SERVICE=KIND   503, 503:SECONDS, silence, half, late:SECONDS, cut:SECONDS, refusal:RESULT; SERVICE may be
                           all, or name one kind of request: gifts/ReceiveMultipleItems
  --tell SERVICE.NAME=TEXT what a service goes by, see below
  --event claim            the last days of the event shop and the treasure hunt; chest and battle of teams are over
  --grade VIPS             the kind of buyer that the player is for the studio
To see nothing but what the town is asked, events among it: ./run --town | grep ^town
Another XDG_DATA_HOME is another town.
What --tell can set, with examples; a name in capitals stands for any:
)";

// The words come from the fixed list of services, so no town has to be running.
static void PrintHelp() { fmt::print("{}{}All else is for the game:\n", help, town::Town::Words()); }

struct Options {
  std::vector<std::string> game;
  std::optional<int> won;
  std::string device;
  std::optional<engine::Date> at;
  int clock = 0;
  std::vector<std::pair<std::string, town::Trouble>> troubles;
  std::vector<std::pair<std::string, std::string>> told;

  // Asks whether the options were given, not what they hold: "--won 0" makes a guest too. With a
  // device, nobody is a guest.
  bool IsGuest() const { return device.empty() && (won || at); }
};

// What stands before the first `sign`, and what after it.
static std::pair<std::string, std::string> Split(const std::string& text, char sign) {
  // Only the first sign divides, so the text after it may hold more of them: "a.b=c=d" gives "a.b"
  // and "c=d".
  const auto place = text.find(sign);
  if (place == text.npos) throw std::invalid_argument(fmt::format("'{}' lacks its '{}'", text, sign));
  return {text.substr(0, place), text.substr(place + 1)};
}

template <class T>
static T Needed(std::optional<T> value, const std::string& option) {
  if (!value) throw std::invalid_argument("that is no value for " + option);
  return *value;
}

static Options Read(const std::vector<std::string>& arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string& option = arguments[i];
    // An option at the very end gets an empty value, which Split and the parsers of numbers and
    // dates are left to turn down.
    const std::string value = i + 1 < arguments.size() ? arguments[i + 1] : "";
    // No else follows, so --help runs on to the last branch below and reaches the game as well.
    if (option == "--help") {
      PrintHelp();
      std::fflush(stdout);  // before the game speaks
    }
    if (option == "--won") {
      options.won = Needed(engine::ParseInt(value), option);
    } else if (option == "--device") {
      options.device = engine::Files::PathPart(value);
    } else if (option == "--at") {
      options.at = Needed(engine::Date::ParseAny(value), option);
      // Also handed on, so that game and town agree on the day.
      options.game.insert(options.game.end(), {option, value});
    } else if (option == "--clock") {
      options.clock = Needed(engine::ParseInt(value), option);
    } else if (option == "--trouble") {
      const auto [service, kind] = Split(value, '=');
      options.troubles.emplace_back(service, kind);
    } else if (option == "--tell") {
      options.told.push_back(Split(value, '='));
    } else if (option == "--event") {
      for (const char* service : {"shop", "hunt", "league", "teamevents"})
        options.told.emplace_back(service + std::string(".event"), value);
    } else if (option == "--grade") {
      options.told.emplace_back("functions.grade", value);
    } else {
      options.game.push_back(option);
      // Skips the step over a value: what follows an unknown option is looked at by itself next,
      // and goes to the game too unless it is an option of the town.
      continue;
    }
    ++i;
  }
  return options;
}

// Where the game keeps its files.
static std::string DataFolder() {
  // Reads the environment afresh at each call, so after Settle changes XDG_DATA_HOME the same call
  // gives another player's folder. An empty variable counts as unset.
  const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
  const fs::path folder = (data && *data ? fs::path(data) : fs::path(home ? home : ".") / ".local/share") / "garden";
  fs::create_directories(folder);
  return folder;
}

// Global because a signal handler can capture nothing and has to find the process here.
static pid_t game = 0;

// Gives the game's exit code. Whoever ends the town ends the game.
static int Play(std::vector<std::string> command) {
  // These pointers lead into the strings of `command`, which must stay unchanged until the spawn;
  // the null pointer marks the end of the list.
  std::vector<char*> arguments;
  for (std::string& argument : command) arguments.push_back(argument.data());
  arguments.push_back(nullptr);
  // posix_spawn returns its error instead of setting errno, and takes the program as a path,
  // without searching PATH.
  if (const int error = posix_spawn(&game, arguments[0], nullptr, nullptr, arguments.data(), environ))
    throw std::system_error(error, std::generic_category(), command[0]);
  // Set only after the spawn: with `game` still 0, kill would signal the whole process group. The
  // town itself lives on and waits for the game to end.
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int sent) { kill(game, sent); });
  // A signal may break off the wait, which then begins again.
  int state = 0;
  while (waitpid(game, &state, 0) < 0 && errno == EINTR) continue;
  // As shells do it: a game ended by SIGTERM, 15, gives 143.
  return WIFEXITED(state) ? WEXITSTATUS(state) : 128 + WTERMSIG(state);
}

// Leads the game to the files of whoever plays, and gives the town's file. It lies among those of the first player, who
// goes without a name; the others have folders beside it.
static std::string Settle(const Options& options, const std::string& scratch) {
  // Taken before the environment changes, so that all devices share the first player's town. A
  // guest's is taken again afterwards and lies in the scratch folder.
  std::string town = DataFolder() + "/town.db";
  if (!options.device.empty()) setenv("XDG_DATA_HOME", (DataFolder() + "/devices/" + options.device).c_str(), true);
  if (options.IsGuest()) {
    setenv("XDG_DATA_HOME", scratch.c_str(), true);
    town = DataFolder() + "/town.db";
  }
  // By now this is the folder of whoever plays. Existing preferences are left alone, and a guest
  // with only --at starts with 0 levels won.
  const bool isNew = !fs::exists(DataFolder() + "/preferences.db");
  if (isNew && (options.won || options.IsGuest())) town::MakeGuest(DataFolder(), options.won.value_or(0));
  return town;
}

static int Run(const std::string& program, const Options& options) {
  // Declared before the town so that it goes after it: a guest's database lies in this folder.
  const engine::ScratchFolder folder;
  town::Town town(Settle(options, folder.Path()));
  town.print = [](const std::string& line) {
    fmt::print("town: {}\n", line);
    std::fflush(stdout);
  };
  if (options.at) town.SetTime(options.at->ToUtc());
  // Added to the day just set: --at a noon with --clock -60 starts the town at 11:59, while the
  // game is given noon.
  town.SetTime(town.Now().AddSeconds(options.clock));
  // Comes before the player's own words, so that --tell chat.mates=TEXT replaces it.
  town.Tell("chat", "mates", "awake");
  // Applied in the order given, as "all" wipes out the troubles before it.
  for (const auto& [service, trouble] : options.troubles) town.MakeTrouble(service, trouble);
  for (const auto& [name, text] : options.told) {
    const auto [service, key] = Split(name, '.');
    town.Tell(service, key, text);
  }
  const std::string settings = folder.Path() + "/settings";
  town.WriteSettings(settings);
  // OpenSSL looks here for the certificates it accepts. The game inherits the variable, so it must
  // be set before Play.
  setenv("SSL_CERT_FILE", (settings + "/mail.pem").c_str(), true);
  // The town can be reached without any network.
  std::vector<std::string> command = {program, "--settings", settings, "--network", "local"};
  command.insert(command.end(), options.game.begin(), options.game.end());
  // Returns only when the game has ended, which keeps the town and its folder alive until then.
  return Play(std::move(command));
}

int main(int argumentCount, char** arguments) {
  if (argumentCount < 2) {
    fmt::print("town GAME [OPTION...]\n");
    PrintHelp();
    return 1;
  }
  try {
    // The options are read before Run begins, so a wrong one ends here with its message and exit
    // code 1 before any town or game is started.
    return Run(arguments[1], Read({arguments + 2, arguments + argumentCount}));
  } catch (const std::exception& error) {
    fmt::print(stderr, "town: {}\n", error.what());
    return 1;
  }
}
