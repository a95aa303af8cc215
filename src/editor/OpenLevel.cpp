/*
 * Holds one level beside the text of its file, and writes what differs to a draft. Edits go
 * through Stroke, which tries them on a copy, and EndStroke, which lets Keep write or drop the
 * draft. Opening a level ends in Show, which first settles the last edit and then reads the new
 * level before it replaces the old one. OpenLast has to come first: it takes the folder's lock,
 * and folder_ is empty until a level has been shown.
 */
#include "editor/OpenLevel.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "editor/Brush.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "puzzle/level/LevelText.h"
#include "puzzle/level/LevelWords.h"

using Data::LevelGameData;
using engine::Preferences;

namespace {

constexpr const char *setKey = "MobileInspector.Postfix", *levelKey = "EditLevel";  // the latter as people count

// With both texts a later start can tell where the draft belongs: a file equal to `level` means
// that it was saved already, and one equal to `file` is the level from which it was begun.
struct Draft {
  std::string file;  // as it was when the draft was begun
  std::string level;
  BOOST_DESCRIBE_CLASS(Draft, (), (file, level), (), ())
};

std::optional<Draft> ReadDraft(const LevelFolder& folder, int stage) {
  const auto text = folder.Draft(stage);
  if (!text) return {};
  try {
    auto draft = engine::FromJsonText<Draft>(*text);
    if (folder.Has(stage) && folder.Read(stage) == draft.level) {  // saved, and killed before the draft was gone
      folder.DropDraft(stage);
      return {};
    }
    // The results are dropped: parsing both texts here lets a damaged one throw into the handler
    // below, which sets the draft aside, and not later in the middle of Show.
    ReadLevelText(draft.file), ReadLevelText(draft.level);
    return draft;
  } catch (const std::exception& error) {
    engine::Log::Error(fmt::format("Level {}: its draft cannot be read. It stays as {}.damaged.draft: {}", stage + 1,
                                   stage, error.what()));
    folder.SetDraftAside(stage);
    return {};
  }
}

// Others may have inserted levels before theirs, or taken some out: drafts follow. Each moves once its place is free.
void MoveDraftsAlong(const LevelFolder& folder) {
  std::map<int, int> moves;
  for (const int stage : folder.LevelsWithDraft()) try {
      const auto draft = engine::FromJsonText<Draft>(folder.Draft(stage).value());
      const std::string file = folder.Has(stage) ? folder.Read(stage) : "";
      // The draft is at its place if the file there is the one it was begun from, or already holds
      // its edits. Otherwise it follows its old file text, and stays where that is found nowhere.
      if (file == draft.file || file == draft.level) continue;
      if (const auto place = folder.Find(draft.file)) moves[stage] = *place;
    } catch (const std::exception&) {  // it is set aside once its level is opened
    }
  // Passes go on until one moves nothing. With moves 3 to 4 and 4 to 5, the first pass can only
  // move 4, and the second then moves 3. Drafts that wait for each other stay.
  while (std::erase_if(moves, [&folder](const auto& move) { return folder.MoveDraft(move.first, move.second); }) > 0) {
  }
}

// It only says which levels are the league's, so a damaged file keeps nobody from drawing.
int PathEndOf(const LevelFolder& folder) try { return folder.PathEnd(); } catch (const std::exception& error) {
  engine::Log::Error(error.what());
  return 0;
}

}  // namespace

OpenLevel& OpenLevel::Current() { return World::Current().Own<OpenLevel>(); }

// ---- edits ----

void OpenLevel::Change(const Edit& edit) {
  Stroke(edit);
  EndStroke();
}

void OpenLevel::Stroke(const Edit& edit) {
  LevelGameData next = level_;
  edit(next);
  // Counted before the comparison, so that goals which follow the board are part of the same edit.
  // An edit without effect returns below and tells nobody.
  CountGoalsForAll(next);
  if (next == level_) return;
  Take(std::move(next));
  // isChanged_ is only assumed here; Keep compares the texts once the stroke ends.
  isStroke_ = isChanged_ = true;
  changed();
}

void OpenLevel::EndStroke() {
  if (!std::exchange(isStroke_, false)) return;
  const std::string before = trouble_;
  Keep();
  // Stroke has already told of the edit. It is told again only if the level turned out equal to
  // its file, or if the trouble is another one.
  if (!isChanged_ || trouble_ != before) changed();
}

// Whoever undoes an edit by hand has the level again as its file says it.
void OpenLevel::Keep() try {
  const std::string text = WriteLevelText(level_, file_, goalsForAll_);
  isChanged_ = text != file_;
  if (isChanged_)
    folder_->KeepDraft(stage_, engine::ToJsonText(Draft{file_, text}));
  else
    folder_->DropDraft(stage_);
  trouble_.clear();
} catch (const std::exception& error) {
  // Kept and not thrown, so that drawing goes on; Settle tries again before another level is
  // opened.
  trouble_ = error.what();
}

void OpenLevel::Take(LevelGameData level) {
  faults_ = JudgeLevel(level);
  level_ = std::move(level);
}

void OpenLevel::CountGoalsForAll(LevelGameData& next) {
  for (MissionInfo& goal : next.missionInfo) {
    const auto isOfKind = [&goal](const MissionInfo& other) { return IsSameGoal(other, goal); };
    const auto forAll = std::ranges::find_if(goalsForAll_, isOfKind);
    if (forAll == goalsForAll_.end()) continue;
    const int onBoard = CountOnBoard(goal, next);
    const auto before = std::ranges::find_if(level_.missionInfo, isOfKind);
    // A goal counts as typed if it is new or its number differs from the one before the edit. Say
    // board and goal are at 12: a block more makes the goal 13, while typing 10 leaves 10 and ends
    // the following. Typing the board's own number keeps it following.
    const bool isTyped = before == level_.missionInfo.end() || before->missionCount != goal.missionCount;
    if (isTyped && goal.missionCount != onBoard)
      goalsForAll_.erase(forAll);
    else
      goal.missionCount = onBoard;
  }
}

void OpenLevel::ProposeGoals() {
  const std::vector<MissionInfo> goals = ::ProposeGoals(level_);
  // Set before the Stroke below, because CountGoalsForAll reads this list there. Only goals whose
  // number is exactly what the board holds will follow it.
  goalsForAll_ = goals;
  std::erase_if(goalsForAll_, [this](const MissionInfo& goal) {
    return IsEndless(goal) || goal.missionCount != CountOnBoard(goal, level_);
  });
  Stroke([&goals](LevelGameData& level) { level.missionInfo = goals; });
  isStroke_ = false;
  Keep();  // also when only the word for their number is another one
  changed();
}

void OpenLevel::Grow(Direction edge) {
  Change([&](LevelGameData& level) { edges_.Grow(level, edge); });
}
void OpenLevel::Cut(Direction edge) {
  Change([&](LevelGameData& level) { edges_.Cut(level, edge); });
}

// ---- files ----

// Nobody leaves a level whose last edit could not be kept.
void OpenLevel::Settle() {
  // Nothing is pending if no stroke is unfinished and the last edit was written. Otherwise Keep
  // gets another try, and its failure stops the caller before anything is replaced.
  if (!isStroke_ && trouble_.empty()) return;
  isStroke_ = false;
  Keep();
  if (!trouble_.empty()) throw std::runtime_error(trouble_);
}

void OpenLevel::Show(const std::string& set, const LevelFolder& folder, int stage) {
  Settle();
  MoveDraftsAlong(folder);
  const int count = folder.Count(), pathEnd = PathEndOf(folder);
  if (stage < 0 || stage >= count) throw std::out_of_range(fmt::format("there is no level {}", stage + 1));
  const auto draft = ReadDraft(folder, stage);
  // With a draft this is the text from which it was begun, not what the folder holds now;
  // HasOtherFile finds foreign changes by that difference.
  std::string file = draft ? draft->file : folder.Read(stage);
  LevelGameData level = draft ? ReadLevelText(draft->level) : folder.ReadLevel(stage);
  std::vector<MissionInfo> goalsForAll = GoalsForAll(draft ? draft->level : file);
  FillEmptyBoard(level);

  // The level has been read by now, so one that cannot be read throws while the members still
  // describe the level before it.
  folder_ = folder;
  set_ = set;
  stage_ = stage, count_ = count, pathEnd_ = pathEnd;
  file_ = std::move(file);
  goalsForAll_ = std::move(goalsForAll);
  edges_ = {};
  isChanged_ = draft.has_value();
  othersChanged_ = folder.LevelsWithDraft();
  // Drafts at places behind the last level belong to none and are not counted.
  std::erase_if(othersChanged_, [=](int other) { return other == stage || other >= count; });
  Take(std::move(level));
  Preferences::SetText(setKey, set_);
  Preferences::SetText(levelKey, std::to_string(stage_ + 1));
  changed();
}

// The first that can be read, from that one on.
void OpenLevel::ShowFrom(const std::string& set, const LevelFolder& folder, int stage) {
  // Settled before the loop, whose handler would take an edit that cannot be kept for a level that
  // cannot be read.
  Settle();
  const int count = folder.Count();
  // Goes round at the end and leaves the last try outside the loop, so that its error reaches the
  // caller. With 3 levels and stage 2 it tries 2, then 0, and then 1 unguarded.
  for (int tried = 1; tried < count; ++tried, stage = (stage + 1) % count) try {
      return Show(set, folder, stage);
    } catch (const std::exception& error) {
      engine::Log::Error(error.what());
    }
  Show(set, folder, stage);
}

void OpenLevel::Open(int stage) { Show(set_, *folder_, stage); }

void OpenLevel::OpenNext(int way) {
  Settle();
  // Does not go round. If no level that way can be read, the open one stays and nothing is thrown.
  for (int stage = stage_ + way; stage >= 0 && stage < count_; stage += way) try {
      return Open(stage);
    } catch (const std::exception& error) {
      engine::Log::Error(error.what());
    }
}

void OpenLevel::OpenDataSet(const std::string& name) {
  const LevelFolder folder = LevelFolder::Of(engine::Resources::Folder(), name);
  if (folder.Count() == 0) folder.Write(0, NewLevelText());
  // The same place is kept where the other set has it: from stage 40, a set of 10 levels opens at
  // 9.
  ShowFrom(name, folder, std::min(stage_, folder.Count() - 1));
}

int OpenLevel::OpenLast() {
  table_ = engine::FolderLock::Try(engine::Resources::Folder());
  if (!table_) throw std::runtime_error("Another level editor has the levels open. Go on there, or close it first.");
  const auto sets = LevelFolder::DataSets(engine::Resources::Folder());
  const std::string last = Preferences::GetText(setKey);
  // stage_ is set before any level is open because OpenDataSet starts from it. A stored "7" gives
  // 6; a missing or unreadable number gives 0.
  const int wanted = stage_ = std::max(engine::ParseInt(Preferences::GetText(levelKey)).value_or(1) - 1, 0);
  OpenDataSet(std::ranges::find(sets, last) == sets.end() ? sets.front() : last);
  return wanted;
}

void OpenLevel::Follow() {
  if (folder_->Has(stage_) && folder_->Read(stage_) == file_) return;
  // Show moves the draft along too. If the text is found nowhere, the level stays where it is.
  if (const auto place = folder_->Find(file_)) Show(set_, *folder_, *place);
}

void OpenLevel::Reopen() {
  folder_->ReadLevel(stage_);  // or the draft stays
  // The pending edit is given up first; otherwise Settle, on the way through Open, would write the
  // draft anew.
  isStroke_ = false;
  trouble_.clear();
  folder_->DropDraft(stage_);
  Open(stage_);
}

bool OpenLevel::HasOtherFile() const { return folder_->Has(stage_) && folder_->Read(stage_) != file_; }

void OpenLevel::Save() {
  LevelGameData level = level_;
  std::erase_if(level.missionInfo, [](const MissionInfo& goal) { return goal.missionType == MissionType::NONE; });
  std::string text = WriteLevelText(level, file_, goalsForAll_);
  // Must come before the Write, which replaces the other's text.
  if (HasOtherFile()) folder_->KeepOther(stage_);
  folder_->Write(stage_, text);
  file_ = std::move(text);
  isStroke_ = isChanged_ = false;
  trouble_.clear();
  Take(std::move(level));
  // Dropped only after the file is written: if the program ends in between, ReadDraft finds both
  // texts equal and drops the draft then.
  folder_->DropDraft(stage_);
  changed();
}

void OpenLevel::Insert(int stage) {
  Settle();
  LevelGameData fresh = ReadLevelText(NewLevelText());
  fresh.width = level_.width, fresh.height = level_.height;
  fresh.dynamicRate = level_.dynamicRate, fresh.hueristicType = level_.hueristicType;
  fresh.layerInfo.assign(level_.layerInfo.size(), {+LayerType::EMPTY, 0, 0});
  fresh.blockInfo.assign(level_.blockInfo.size(), {});

  std::vector<int> order = folder_->OrderNow();
  stage = std::min(stage, static_cast<int>(order.size()));
  // -1 marks the place of the new level, whose text Arrange gets beside the order: 0, 1, 2 with
  // stage 1 becomes 0, -1, 1, 2.
  order.insert(order.begin() + stage, -1);
  folder_->Arrange(order, WriteLevelText(fresh));
  ShowFrom(set_, *folder_, stage);
}

void OpenLevel::Arrange(const std::vector<int>& order, int stage) {
  Settle();
  folder_->Arrange(order);
  ShowFrom(set_, *folder_, stage);
}
