/*
 * Carries out what the designer asks for with whole levels: opening, saving, arranging, checking
 * and trying them. Most acts ask first if something could be lost, then run a change of OpenLevel
 * inside Do, which turns an exception into an alert and a false result. Acts that change the level
 * files go on to MakeFiles, so that the game's own files follow. A trial takes its level through
 * Root::Data() and returns to the edit scene through ComeBack.
 */
#include "editor/LevelActs.h"

#include <fmt/format.h>

#include <algorithm>

#include "config/Translated.h"
#include "editor/EditLevelConditions.h"
#include "editor/OpenLevel.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "play/PlayScene.h"
#include "player/Root.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/LevelWords.h"
#include "puzzle/views/BlockScore.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"

namespace {

constexpr const char *editScene = "IngameV2_Edit", *playScene = "IngameV2";

// Turns an alert with a callback into something to wait for: the callback gives the signal, and
// the coroutine goes on with that answer. The alert is taken by value, so its texts live in the
// coroutine while they are translated in place.
Task<bool> Answered(engine::Alert alert) {
  for (std::string* words : {&alert.title, &alert.message, &alert.yes, &alert.no}) *words = Translated(*words);
  const Signal<bool> answer;
  engine::Alerts::Current().Show(std::move(alert), [answer](bool yes) { answer.Give(yes); });
  co_await Unhurried(answer.Given());
  co_return answer.Value();
}
Task<bool> Tell(std::string title, std::string message) {
  return Answered({.title = std::move(title), .message = std::move(message), .yes = "Close"});
}
Task<bool> Agrees(std::string title, std::string question, std::string yes = "Go On", std::string no = "Not Now") {
  return Answered(
      {.title = std::move(title), .message = std::move(question), .yes = std::move(yes), .no = std::move(no)});
}

constexpr const char* notSaved = "This was not saved properly.\n";

// Tells what went wrong, if anything did. `lead` are the words before that.
Task<bool> WentWell(std::string problem, std::string lead) {
  if (problem.empty()) co_return true;
  co_await Tell("Notice", lead + problem);
  co_return false;
}

// Not a coroutine itself: the act has run by the time Do returns, and only the telling is left to
// the task. Acts may therefore capture locals of the caller by reference.
Task<bool> Do(std::function<void()> act, std::string lead = notSaved) {
  std::string problem;
  try {
    act();
  } catch (const std::exception& error) {
    problem = error.what();
  }
  return WentWell(std::move(problem), std::move(lead));
}

// Makes what the game loads of these data sets, beside the designer's work: a disk may take a second for 300 levels.
Task<bool> MakeFiles(std::vector<std::string> dataSets) {
  // A handler cannot contain co_await, so the problem is only noted there and told after the try
  // block.
  std::string problem;
  try {
    // The folder and the names are captured by value, so the work beside holds nothing that
    // belongs to the caller.
    co_await Beside([assets = engine::Resources::Folder(), dataSets = std::move(dataSets)] {
      for (const std::string& set : dataSets) MakeGameFiles(assets, set);
    });
  } catch (const std::exception& error) {
    problem = error.what();
  }
  co_return co_await WentWell(std::move(problem), "The levels are saved, but the game does not play them yet.\n");
}
Task<bool> MakeFiles() { return MakeFiles({OpenLevel::Current().DataSet()}); }

// When the act fails, && keeps the files from being made of a half-done change. True means that
// both went well.
Task<bool> DoAndMakeFiles(std::function<void()> act) { co_return co_await Do(std::move(act)) && co_await MakeFiles(); }

std::string TextOf(const std::vector<LevelFault>& faults) {
  std::string text;
  for (const LevelFault& fault : faults) text += (text.empty() ? "" : "\n") + fault.text;
  return text;
}

// What a trial says of the level.
std::string ResultOf(const PuzzleCtrl& played) {
  // One move reads "Won in 1 move", two read "Won in 2 moves". A lost trial lists only the goals
  // that are not met, each on its own line.
  if (played.Goals().AreMet())
    return fmt::format("Won in {} move{}\nScore {}", played.totalTouchCount, played.totalTouchCount == 1 ? "" : "s",
                       engine::NumberText(std::int64_t{played.Score().score}, "#,##0"));
  std::string left;
  for (const Goal& goal : played.Goals().list)
    if (!goal.IsMet()) left += fmt::format("\n{} of {} left", goal.left, WordOf(goal.info));
  return "Lost" + left;
}

// At its end a trial stands for a moment, to be looked at. Taps that come too late would otherwise paint the level.
Task<bool> ComeBack(bool isOver) {
  // The result is read before the wait. Afterwards the reference is tested again, because the
  // played scene may be gone by then, and changing scenes would pull the designer out of wherever
  // he went. A trial that was broken off returns at once, without a message.
  const Ref<PuzzleCtrl> played = World::Current().FindFirst<PuzzleCtrl>();
  if (isOver) {
    MessageSystem::Instance()->ShowMessage(ResultOf(*played), 2.5f);
    co_await Seconds(1.5f);
    if (!played) co_return false;  // left meanwhile
  }
  SceneUIManager::Instance()->ChangeScene(editScene);
  co_return true;
}

// Where the open level stands now, whatever others have done to the files.
int PlaceNow() {
  // Follow has to come first, or Stage would still give the place from before others moved the
  // files. Callers use this inside the act, after any question, since the place may change while
  // an alert waits.
  OpenLevel::Current().Follow();
  return OpenLevel::Current().Stage();
}

}  // namespace

// ---- files ----

Task<bool> LevelActs::Open(int stage) {
  // Nothing is being saved here, so the lead is empty and the problem stands alone in the alert.
  return Do([stage] { OpenLevel::Current().Open(stage); }, "");
}

Task<bool> LevelActs::OpenNext(int way) {
  return Do([way] { OpenLevel::Current().OpenNext(way); }, "");
}

Task<bool> LevelActs::Reopen() {
  OpenLevel& level = OpenLevel::Current();
  // An unchanged level is read again without a question, as there is nothing to lose.
  if (level.IsChanged() && !co_await Agrees(fmt::format("Level {}", level.Stage() + 1),
                                            "Take back all changes since the last save?", "Take Back", "Keep Them"))
    co_return false;
  co_return co_await Do([&level] { level.Reopen(); }, "");
}

Task<bool> LevelActs::OpenDataSet(std::string name) {
  // No name, or the name of the set that is open already, does nothing and tells nothing.
  if (name.empty() || name == OpenLevel::Current().DataSet()) co_return false;
  const auto sets = LevelFolder::DataSets(engine::Resources::Folder());
  if (std::ranges::find(sets, name) == sets.end() &&
      !co_await Agrees(name, "There is no data set of that name. Begin one?", "Begin It"))
    co_return false;
  co_return co_await Do([&name] { OpenLevel::Current().OpenDataSet(name); }, "");
}

// None of the levels has an author, so one question in a run is enough.
static Task<bool> KnowsAuthor() {
  struct Run {
    bool isAsked = false;
  };
  bool& isAsked = World::Current().Own<Run>().isAsked;
  if (isAsked || !OpenLevel::Current().Level().author.empty()) co_return true;
  // Only a yes is remembered. After a no the save is given up, and the next one asks again.
  isAsked = co_await Agrees("No Author", "This level names no author. Save it all the same?");
  co_return isAsked;
}

// Saving goes from what can stop it to what cannot: faults, the missing author, a file changed by
// somebody else, then the save itself. Each step that is refused or fails ends in false with the
// level unsaved.
Task<bool> LevelActs::Save() {
  OpenLevel& level = OpenLevel::Current();
  std::vector<LevelFault> faults = level.Faults();
  // Unfinished parts do not stop a save, so work can be put away half done; the other faults do.
  std::erase_if(faults, [](const LevelFault& fault) { return fault.isUnfinished; });
  if (!faults.empty()) {
    co_await Tell("Not Saved", "Something is wrong with the level:\n" + TextOf(faults));
    co_return false;
  }
  if (!co_await KnowsAuthor() || !co_await Do([&level] { level.Follow(); })) co_return false;
  if (level.HasOtherFile()) {
    // The designer has changed nothing, so the other's file is simply taken over and there is
    // nothing to write.
    if (!level.IsChanged()) co_return co_await Do([&level] { level.Reopen(); });
    if (!co_await Agrees(fmt::format("Level {}", level.Stage() + 1),
                         fmt::format("Somebody else has changed its file since you began. Save yours? The other stays "
                                     "beside it:\n{}.other",
                                     level.Stage()),
                         "Save Mine"))
      co_return false;
  }
  if (!co_await Do([&level] { level.Save(); })) co_return false;
  // The result is dropped on purpose of the return value: the level is saved even if the game's
  // files could not be made, and MakeFiles has told that itself.
  co_await MakeFiles();
  co_return true;
}

// Nobody is asked before, so whoever has slipped hears of it, and of the way back.
static Task<bool> Insert(std::function<int()> place) {
  // The place is worked out inside the act, so a failure in finding it is told like one in
  // inserting.
  return DoAndMakeFiles([place] {
    OpenLevel& level = OpenLevel::Current();
    level.Insert(place());
    // With 10 levels and the new one at stage 3, 10 - 3 - 1 = 6 have moved on. At the end of the
    // row this is 0 and the sentence is left out.
    const int moved = level.Count() - level.Stage() - 1;
    const std::string others = moved > 0 ? fmt::format(" {} behind it have moved on.", moved) : "";
    MessageSystem::Instance()->ShowMessage(
        fmt::format("Level {} is new.{}\nDeleteLevel takes it back.", level.Stage() + 1, others), 4);
  });
}

Task<bool> LevelActs::New() {
  // Stages count from zero, so the count is the place just behind the last level.
  return Insert([] { return OpenLevel::Current().Folder().Count(); });
}
Task<bool> LevelActs::Add() { return Insert(PlaceNow); }

Task<bool> LevelActs::Delete() {
  if (!co_await Agrees("Delete Level", "Nothing brings it back. Delete it?")) co_return false;
  co_return co_await DoAndMakeFiles([] {
    const int stage = PlaceNow();
    std::vector<int> order = OpenLevel::Current().Folder().OrderNow();
    std::erase(order, stage);
    // The list is never handed on empty, and the place to open stays at 0 rather than -1.
    if (order.empty()) order.push_back(-1);
    // Whatever follows takes the freed place. When the last of five goes, stage 4 becomes min(4,
    // 3) = 3.
    OpenLevel::Current().Arrange(order, std::min(stage, static_cast<int>(order.size()) - 1));
  });
}

Task<bool> LevelActs::ChangeWith(int other) {
  const int stage = OpenLevel::Current().Stage();
  if (stage == other) {
    co_await Tell("Change Levels", "A level cannot change places with itself.");
    co_return false;
  }
  if (!co_await Agrees("Change Levels", "Shall the two levels change places?")) co_return false;
  co_return co_await DoAndMakeFiles([other] {
    engine::Log::Information("OnChangeLevel");
    const int stage = PlaceNow();
    std::vector<int> order = OpenLevel::Current().Folder().OrderNow();
    // Places 1 and 3 turn the order 0 1 2 3 into 0 3 2 1. A number outside the list, a negative
    // one too, makes at() throw before anything is arranged, and Do tells it.
    std::swap(order.at(static_cast<std::size_t>(stage)), order.at(static_cast<std::size_t>(other)));
    OpenLevel::Current().Arrange(order, stage);
  });
}

Task<bool> LevelActs::Split() {
  if (!co_await Agrees("Split", "The levels of the bulk file replace those here, with all that is not saved. Go on?"))
    co_return false;
  co_return co_await DoAndMakeFiles([] {
    OpenLevel& level = OpenLevel::Current();
    engine::Log::Information(fmt::format("{}_______________##", level.Folder().Split()));
    // Opened again after the split, so that the table shows what the files hold now.
    level.Open(level.Stage());
  });
}

// Makes the game's files of the open data set alone, and speaks up only when that fails; Make does
// it for all sets and confirms it.
Task<bool> LevelActs::Merge() { return MakeFiles(); }

Task<bool> LevelActs::Make() {
  const bool isMade = co_await MakeFiles(LevelFolder::DataSets(engine::Resources::Folder()));
  if (isMade) co_await Answered({.title = "Notice", .message = "Done", .yes = "OK"});
  co_return isMade;
}

// ---- proposals ----

void LevelActs::SetGoals() { OpenLevel::Current().ProposeGoals(); }

// Adds up what the goals alone bring and lets ProposeStars set the stars from that. If 20 blocks
// were worth 10 each and 5 layers 50 each, the points would be 200 + 250 = 450. Layers are scored
// by their type only, other goals also by detail and colour.
void LevelActs::SetStars() {
  OpenLevel::Current().Change([](Data::LevelGameData& level) {
    int points = 0;
    for (const MissionInfo& goal : level.missionInfo) {
      const bool isLayer = goal.missionType == MissionType::LAYER;
      points += goal.missionCount * (isLayer ? BlockScore::GetLayerScore({goal.type, 0, 0})
                                             : BlockScore::GetScore({goal.type, goal.detailType, 0, goal.blockColor}));
    }
    level.starCondition = ProposeStars(level, points);
  });
}

// The leading :: is needed: inside this method the plain name would mean the method itself.
void LevelActs::AddGates() { OpenLevel::Current().Change(::AddGates); }

// ---- checks ----

Task<bool> LevelActs::Check() {
  const std::string text = TextOf(OpenLevel::Current().Faults());
  if (!text.empty()) co_await Tell("Mission Check", text);
  co_return text.empty();
}

// The numbers of those that are wrong; the log says what it is.
Task<bool> LevelActs::CheckAll() {
  const EditLevelConditions& range = EditLevelConditions::Current();
  std::string numbers, unread;
  // The designer's range counts from one, so 1 to 20 is handed on as 0 and 20.
  for (const WrongLevel& level :
       JudgeLevels(OpenLevel::Current().Folder(), range.startCheckLevel - 1, range.endCheckLevel)) {
    numbers += (numbers.empty() ? "" : ", ") + std::to_string(level.stage + 1);
    // A level that could not be read has no faults to log; its reason goes into the alert, below
    // the numbers.
    if (level.unread.empty())
      engine::Log::Information(fmt::format("Level {}: {}", level.stage + 1, TextOf(level.faults)));
    else
      unread += "\n" + level.unread;
  }
  co_await Tell("Wrong Levels", numbers.empty() ? "None" : numbers + unread);
  co_return numbers.empty();
}

// ---- a trial ----

void LevelActs::Choose() {
  // Copies the level as it is on the table, saved or not, into the place where play looks for it.
  // The assignment through the base fills only the LevelGameData part. Goals of type NONE are
  // dropped from the copy, while the open level keeps them.
  const OpenLevel& level = OpenLevel::Current();
  Data::LevelData& played = Root::Data().currentLevel;
  static_cast<Data::LevelGameData&>(played) = level.Level();
  played.stage = level.Stage();
  std::erase_if(played.missionInfo, [](const MissionInfo& goal) { return goal.missionType == MissionType::NONE; });
}

// The parameters set here say how to play, not what, so Choose has to run before the scene
// changes. The course keeps the callback that leads back to the table.
void LevelActs::Play() {
  Choose();
  IngameEnterParams params;
  params.course = Course::Trial([](bool isOver) { ComeBack(isOver).Forget(); });
  params.course.isEasy = EditLevelConditions::Current().isEasyRate;
  params.course.teaches = EditLevelConditions::Current().playTutorial;
  SceneUIManager::Instance()->ChangeScene(playScene, params);
}

// A save that was refused or failed starts no trial.
Task<bool> LevelActs::SaveAndPlay() {
  if (!co_await Save()) co_return false;
  Play();
  co_return true;
}

Task<bool> LevelActs::OpenGame() {
  co_await Beside([] {});  // what was saved last may still be on its way
  // This function may be empty, and it may report that it started nothing; both end in the notice
  // below.
  const auto& start = engine::Device::Current().startProgram;
  if (start && start("game")) co_return true;
  co_await Tell("Notice", "The game is not built here yet: ./run builds and opens it.");
  co_return false;
}
