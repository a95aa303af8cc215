#pragma once

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "engine/data/EnumName.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "team/TeamDBController.h"
#include "tests/town/TownGame.h"
#include "utilities/Collections.h"

inline constexpr const char* townsTeam = "team01";  // open, with free places

// A player who has come far enough for teams.
class TeamGame : public TownGame {
 public:
  using TownGame::Finish, TownGame::Run, TownGame::noon, TownGame::town, TownGame::world;
  // Whoever has a folder plays on with what it holds.
  explicit TeamGame(const std::string& database = ":memory:", std::string folder = {}) : TownGame(database) {
    engine::Files::SetFolder(folder.empty() ? settings.Path() : folder);
    engine::Preferences::Open(folder.empty() ? "" : folder + "/preferences.db");
    engine::Preferences::SetText("TSNCorlet_UserName_Key", "Ann");
  }
  void Start() {
    VantorHelper::Init();
    team.Initialize(std::make_unique<Corlet>());
  }
  // Until account, team and talk are there.
  void Begin() {
    Start();
    WaitFor([&] { return team.IsSocketConnected() && team.IsTeamDBValid(); });
    EXPECT_TRUE(Finish(team.UpdateMyInfoAsync()));
  }
  // As a game has them: traffic takes its real time.
  void RunInFrames(double seconds) {
    for (double time = 0; time < seconds; time += 1 / 60.0) town.Step(1 / 60.0), world.Step(1 / 60.0);
  }
  // Other games take their real time, on a busy machine much of it, and get the processor meanwhile.
  void WaitFor(const std::function<bool()>& condition) {
    using Clock = std::chrono::steady_clock;
    for (const auto end = Clock::now() + std::chrono::minutes(5); !condition() && Clock::now() < end; Step())
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(condition());
  }
  std::vector<std::string> Talk() const {
    std::vector<std::string> talk;
    for (const ChatMessage& line : team.Chats()) talk.push_back(line.Sender + ": " + line.Message);
    return talk;
  }

  TeamDBController& team = TeamDBController::Instance();
};

// Another player, who does everything by hand.
class Friend {
 public:
  Friend(TeamGame& game, std::string name) : game_(game), name_(std::move(name)) {
    const CreateIdResponse account = game.Finish(vantor::Backend::CreateId()).record;
    asker_ = {account.userId, account.accessToken};
    talk_.SpeakFor(account.userId);
    World::Current().arrives.Add([this] { talk_.Listen(); });
    game.WaitFor([this] { return talk_.Connected(); });
  }

  const std::string& Id() const { return asker_.userId; }
  // The reason against it, or nothing.
  template <class Question, class Answer>
  std::string Ask(const TeamRequests::Row<Question, Answer>& row, const Question& question) {
    return game_.Finish(TeamRequests::server.Ask<Answer>(row.path, question, asker_)).reason;
  }
  std::string Join(const std::string& team) {
    const std::string reason = Ask(TeamRequests::createMember, {.teamId = team, .name = name_, .score1 = 99});
    Say("enterTeamChat", TeamChatRequestData{team, Id(), name_});
    Say("chat", ChatRequestData{team, "s", "join", Id(), name_, name_ + " joined the team!"});
    return reason;
  }
  template <class Record>
  void Say(const char* event, const Record& record) {
    EXPECT_TRUE(game_.Finish(talk_.Say(event, record)));
  }
  void Talk(const std::string& team, const std::string& words) {
    Say("chat", ChatRequestData{team, "n", "", Id(), name_, words});
  }

  std::vector<std::string> heard;  // events with their records

 private:
  TeamGame& game_;
  std::string name_;
  vantor::Asker asker_;
  TSNChatServerConnector talk_{
      [this](const std::string& event, const engine::Json& record) { heard.push_back(event + " " + record.Text()); }};
};

// ---- several games in one town, each a process of its own ----

class Games {
 public:
  using Play = std::function<std::string(TeamGame& game)>;

  // Plays them at once. Gives what each has to tell.
  std::vector<std::string> Together(const std::vector<Play>& games) {
    std::vector<pid_t> players;
    for (const Play& play : games) {
      const std::string own = folder_ / std::to_string(players.size());
      std::fflush(nullptr);  // or both write what waits
      const pid_t player = fork();
      if (player == 0) {
        std::filesystem::create_directories(own);
        setenv("TMPDIR", own.c_str(), true);  // nobody clears up behind a process that ends like this one
        struct Game : TeamGame {
          using TeamGame::TeamGame;
          void TestBody() override {}
        } game(folder_ / "town.db", own);
        try {
          std::ofstream(own + "/told") << play(game);
        } catch (const std::exception& error) {  // or it would go on with the next tests, beside its parent
          ADD_FAILURE() << error.what();
        }
        std::fflush(nullptr);
        std::_Exit(testing::Test::HasFailure());
      }
      players.push_back(player);
    }
    std::vector<std::string> told;
    for (std::size_t i = 0; i < players.size(); ++i) {
      int state = 0;
      waitpid(players[i], &state, 0);
      EXPECT_EQ(state, 0);
      told.push_back(engine::Files::Read(folder_ / std::to_string(i) + "/told").value_or("nothing"));
    }
    return told;
  }
  std::string Alone(const Play& play) { return Together({play})[0]; }

  // What one game wants the others to know.
  void Say(const std::string& word) const { std::ofstream(folder_ / word) << word; }
  void WaitFor(const std::string& word, TeamGame& game) const {
    game.WaitFor([&] { return std::filesystem::exists(folder_ / word); });
  }

 private:
  TemporaryFolder folder_;
};
