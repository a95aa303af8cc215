#include "tests/puzzle/control/PlayedLevel.h"

#include <fmt/format.h>

#include <boost/mp11.hpp>

#include "engine/data/Files.h"
#include "engine/draw/Image.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/EngineClasses.h"
#include "puzzle/control/BoardShake.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/ClearBonus.h"
#include "puzzle/control/StartBoosters.h"
#include "puzzle/control/TapRating.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "puzzle/level/LevelText.h"
#include "puzzle/views/GridBound.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "puzzle/views/Views.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

// Gives a component all the parts that a scene would give it: below each, an object for every field that names one.
template <class T>
void Furnish(T& component);

template <class T>
void Fill(Ref<T>& field, const char* name, SceneObject& parent) {
  SceneObject& object = World::Current().Make(name, &parent);
  if constexpr (std::is_same_v<T, SceneObject>) {
    field = &object;
  } else {
    T& part = object.Add<T>();
    field = &part;
    if constexpr (boost::describe::has_describe_members<T>::value) Furnish(part);
  }
}
template <class T>
void Fill(std::vector<Ref<T>>& field, const char* name, SceneObject& parent) {
  field.resize(std::is_same_v<T, PuzzleMission> ? 4 : 3);
  for (Ref<T>& item : field) Fill(item, name, parent);
}
void Fill(auto&, const char*, SceneObject&) {}

template <class T>
void Furnish(T& component) {
  using namespace boost::describe;
  boost::mp11::mp_for_each<describe_members<T, mod_any_access>>(
      [&](auto member) { Fill(component.*member.pointer, member.name, component.Object()); });
}

void PrepareOnce() {
  static const bool isReady = [] {
    static const TemporaryFolder files;  // where the wallet keeps its key
    engine::Files::SetFolder(files.Path());
    OpenDrawings();
    engine::RegisterEngineClasses();
    RegisterViews();
    return true;
  }();
  (void)isReady;
}

}  // namespace

PlayedLevel::PlayedLevel() {
  PrepareOnce();
  world.clock.SetUtc(engine::DateTicks{638'000'000'000'000'000});
  PuzzleCtrl& made = world.Make("Puzzle").Add<PuzzleCtrl>();
  ctrl = &made;
  Furnish(made);

  PuzzleCtrlEventHandler& events = PuzzleCtrlEventHandler::Current();
  const auto note = [this](const std::string& event, auto value) { heard.push_back(event + std::to_string(value)); };
  events.onPuzzlePrevClear.Add(ctrl, std::function([this](const ScoreInfo&) { heard.push_back("won"); }));
  events.onPuzzleClear.Add(ctrl, std::function([this](const ScoreInfo& info, int) {
                             score = info;
                             heard.push_back("clear");
                           }));
  events.onPuzzleFail.Add(ctrl, std::function([note](GameOver reason) { note("fail ", static_cast<int>(reason)); }));
  events.onRemainCount.Add(ctrl, std::function([note](int count, bool) { note("moves ", count); }));
  events.onUseItem.Add(ctrl, std::function([note](UseItem item, bool) { note("item ", static_cast<int>(item)); }));
  events.onPlaceBooster.Add(ctrl, std::function([note](std::size_t slot) { note("placed ", slot); }));
  events.onTouchCount.Add(ctrl, std::function([note](int count) { note("spent ", count); }));
  events.onCrashBlocker.Add(ctrl, std::function([note](BlockBlocker kind) { note("hit ", static_cast<int>(kind)); }));
  events.onPlayWinningStreak.Add(ctrl, std::function([this](const std::string& grade) { heard.push_back(grade); }));
}

PlayedLevel::~PlayedLevel() = default;

int PlayedLevel::Count(const std::string& event) const { return static_cast<int>(std::ranges::count(heard, event)); }

void PlayedLevel::Begin(const std::string& text, const BoosterSlots& boosters, bool freeBooster, int streak) {
  const auto orElse = [&text](const char* member, const char* value) {
    return text.find(member) == std::string::npos ? fmt::format("{}: {}, ", member, value) : "";
  };
  Begin(ReadLevelText("{" + orElse("\"goals\"", "{ \"ORANGE\": 99 }") + orElse("\"touchLimit\"", "9") +
                      orElse("\"rate\"", "[1, 1, 1, 1, 1, 0]") + orElse("\"easyRate\"", "[1, 1, 1, 0, 0, 0]") + text +
                      "}"),
        boosters, freeBooster, streak);
}

void PlayedLevel::Begin(const Data::LevelGameData& data, const BoosterSlots& boosters, bool freeBooster, int streak) {
  static_cast<Data::LevelGameData&>(level) = data;
  heard.clear();
  ctrl->LoadLevel({.level = level,
                   .isEasy = level.IsEasyAfter(0),
                   .boosters = boosters,
                   .hasFreeBooster = freeBooster,
                   .winningStreak = streak,
                   .onStanding = [this] { ctrl->SetCloseReadyRibbon(); }});
  Settle();
}

void PlayedLevel::BeginStage(int stage, const BoosterSlots& boosters, bool freeBooster, int streak) {
  Begin(Data::LevelGameDataLoader::LoadLevelGameData(stage).value(), boosters, freeBooster, streak);
}

void PlayedLevel::Play(float seconds) {
  for (const double end = world.clock.GameSeconds() + seconds - 1e-6; world.clock.GameSeconds() < end;)
    world.Step(1.0 / 60);
}

bool PlayedLevel::Settle() {
  world.Step(1.0 / 60);
  for (int i = 0; i < 60 * 60; ++i) {
    if (IsOver() || (!ctrl->IsTouchBlocker() && ctrl->IsStable())) return true;
    world.Step(1.0 / 60);
  }
  return false;
}

std::vector<Point> PlayedLevel::GoodTaps() const {
  const std::vector<int> rates = ctrl->GetRecommendRates({});
  const int firstX = std::max(ctrl->grid->currentPositionX - 4, 0),
            firstY = std::max(ctrl->grid->currentPositionY - 5, 0);
  std::vector<std::pair<int, Point>> rated;
  for (int i = 0; i < static_cast<int>(rates.size()); ++i) {
    const Point cell{firstX + i % 9, firstY + i / 9};
    const int rate = rates[static_cast<std::size_t>(i)];
    if (rate > 0 && ctrl->IsValidMLPoint(cell)) rated.emplace_back(rate, cell);
  }
  std::ranges::stable_sort(rated, std::greater(), &std::pair<int, Point>::first);
  std::vector<Point> taps;
  for (const auto& [rate, cell] : rated) taps.push_back(cell);
  return taps;
}

bool PlayedLevel::TapBest() {
  const std::vector<Point> taps = GoodTaps();
  return !taps.empty() && ctrl->MLTouch(taps.front());
}

bool PlayedLevel::TapCasually(engine::Random& random) {
  const std::vector<Point> taps = GoodTaps();
  const int betterHalf = (static_cast<int>(taps.size()) + 1) / 2;
  return !taps.empty() && ctrl->MLTouch(taps[static_cast<std::size_t>(random.Range(0, betterHalf))]);
}

std::string PlayedLevel::Picture() const {
  std::string picture;
  for (int y = level.height - 1; y >= 0; --y) {
    for (int x = 0; x < level.width; ++x) {
      const Ref<BlockHandler> block = At(x, y);
      if (!block)
        picture += '_';
      else if (block->info.Is(BlockType::NORMAL))
        picture += "?BRPYGO"[block->info.blockColor];
      else if (block->info.Is(BlockType::ITEM))
        picture += "?|-*@+++++"[std::min(block->info.detailType, 9)];
      else
        picture += '#';
    }
    picture += '\n';
  }
  return picture;
}
