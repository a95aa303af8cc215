/*
 * Keeps the levels of one data set as files named by their place, from 0 without a gap, and makes
 * the game's files from them. A new order is carried out like a journal: Plan writes new files
 * beside the old ones and then the plan itself, and GoOn moves files by that plan and can take up
 * the work where it was broken off. Alone takes the folder's lock and first ends such unfinished
 * work, so whatever changes or reads the whole folder at length, like Arrange, Split and
 * MakeGameFiles, begins with it and holds the lock until it is done.
 */
#include "puzzle/level/LevelFolder.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/FolderLock.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "puzzle/level/DataBuilder.h"
#include "puzzle/level/EditedText.h"
#include "puzzle/level/LevelIndex.h"

using engine::Files;
using engine::FolderLock;
using engine::Json;

namespace {

constexpr const char* master = "MASTER";
constexpr const char* endings[] = {"json", "draft", "other"};

// What says something of levels by their place.
constexpr const char* notes[] = {"moves.json", "path.json"};

// The first marks what Plan has made and nobody reads yet, the second what has left its place and
// has no new one yet.
constexpr const char *made = ".new", *taken = ".moving";

// What is left to do. It lies in the folder from before the first file moves until after the last: as "order" until
// every file has left its place, and then as "order.moving".
struct Order {
  // For each new place the level that comes there, by its old place; below 0 stands for a new
  // level. With two levels, {1, -1, 0} puts level 1 first, a new one behind it and level 0 last. A
  // level that is not named is deleted.
  std::vector<int> order;
  int count = 0;  // of levels before
  BOOST_DESCRIBE_CLASS(Order, (), (order, count), (), ())
};

// Names the file, too, when something is wrong with it.
template <class Act>
auto Reading(const std::string& path, Act act) try {
  return act();
} catch (const std::exception& error) {
  // Wrapped calls put their names in front of each other, so a message can read level, then path,
  // then cause.
  throw std::runtime_error(fmt::format("{}: {}", path, error.what()));
}

// People count levels from 1, their files from 0.
template <class Act>
auto OfLevel(int stage, Act act) {
  return Reading(fmt::format("Level {}", stage + 1), act);
}

std::string ReadWhole(const std::string& path) {
  const auto text = Files::Read(path);
  if (!text) throw std::runtime_error("cannot read " + path);
  return *text;
}

// A missing file is no error: after a break GoOn goes through the same moves again, and those
// already made no longer find their source.
bool MoveIfThere(const std::string& from, const std::string& to) {
  if (!Files::Exists(from)) return false;
  Files::Move(from, to);
  return true;
}

std::string PathIn(const std::string& folder, int stage, const char* ending = "json") {
  return fmt::format("{}/{}.{}", folder, stage, ending);
}

// From where to where, in this order: every file leaves its place before the first one takes another.
std::vector<std::pair<std::string, std::string>> MovesOf(const Order& plan, const std::string& folder, bool haveLeft) {
  std::vector<std::pair<std::string, std::string>> moves;
  // Once all have left, this part must not run again: files that already stand in their new places
  // would be taken away a second time.
  if (!haveLeft) {
    const auto leave = [&moves](const std::string& path) { moves.emplace_back(path, path + taken); };
    for (int level = 0; level < plan.count; ++level)
      for (const char* ending : endings) leave(PathIn(folder, level, ending));
    for (const char* note : notes) leave(folder + "/" + note);
    // Must be the last to leave, because its new name is the sign that all others have left.
    leave(folder + "/order");
  }
  for (int place = 0; place < static_cast<int>(plan.order.size()); ++place) {
    const int level = plan.order[static_cast<std::size_t>(place)];
    // For {1, 0} the files 0.json and 1.json have become 0.json.moving and 1.json.moving; now
    // 1.json.moving becomes 0.json and 0.json.moving becomes 1.json. Without the step between, the
    // first move would meet a file that is still needed.
    if (level < 0) moves.emplace_back(PathIn(folder, place) + made, PathIn(folder, place));
    for (const char* ending : endings)
      if (level >= 0) moves.emplace_back(PathIn(folder, level, ending) + taken, PathIn(folder, place, ending));
  }
  for (const std::string note : notes) moves.emplace_back(folder + "/" + note + made, folder + "/" + note);
  return moves;
}

// Moves that somebody gave a level in place of its own. Comments before them stay.
std::string MovesAfter(const std::string& text, const std::vector<int>& order) {
  // The members are named by the levels' places: what stood under "4" stands under "2" when level
  // 4 moves to place 2. Levels that are taken out lose theirs. If nothing changes, the text comes
  // back letter for letter.
  const Json before = Json::Parse(text);
  Json::Members after;
  for (std::size_t place = 0; place < order.size(); ++place)
    if (const Json* moves = before.Find(std::to_string(order[place]))) after.push_back({std::to_string(place), *moves});
  return before == Json(after) ? text : text.substr(0, text.find('{')) + InWords(after) + "\n";
}

// The path keeps its levels, and takes those that are inserted into it.
std::string PathAfter(const std::string& text, const std::vector<int>& order, int count) {
  const int end = static_cast<int>(Json::Parse(text).At("end").AsInteger());
  const auto isNew = [](int level) { return level < 0; };
  // The path is the first "end" levels. New ones among as many places of the new order make it
  // longer, and old ones from it that are missing make it shorter: with end 5, the order {0, 1,
  // -1, 2, 3, 4} gives 6.
  int after = end + static_cast<int>(std::count_if(
                        order.begin(), order.begin() + std::min(end, static_cast<int>(order.size())), isNew));
  for (int level = 0; level < std::min(end, count); ++level)
    if (std::ranges::find(order, level) == order.end()) --after;
  EditedText path(text);
  if (after != end) path.Set("end", std::to_string(after));
  return path.Whole();
}

}  // namespace

// The lock is let go at once; what matters here is that an order begun earlier is carried out
// before anybody reads the folder.
LevelFolder::LevelFolder(std::string folder) : folder_(std::move(folder)) { Alone(); }

LevelFolder LevelFolder::Of(const std::string& assets, const std::string& dataSet) {
  const std::string levels = assets + "/levels";
  return LevelFolder(dataSet == master ? levels : levels + "/" + Files::PathPart(dataSet));
}

std::vector<std::string> LevelFolder::DataSets(const std::string& assets) {
  std::vector<std::string> names{master};
  for (const Files::Entry& entry : Files::List(assets + "/levels"))
    if (entry.isFolder) names.push_back(entry.name);
  return names;
}

std::string LevelFolder::PathOf(int stage, const char* ending) const { return PathIn(folder_, stage, ending); }

// Counting ends at the first gap: with 0.json, 1.json and 3.json there are 2 levels.
int LevelFolder::Count() const {
  int count = 0;
  while (Has(count)) ++count;
  return count;
}
bool LevelFolder::Has(int stage) const { return Files::Exists(PathOf(stage)); }

std::string LevelFolder::Read(int stage) const {
  return OfLevel(stage, [&] { return ReadWhole(PathOf(stage)); });
}
Data::LevelGameData LevelFolder::ReadLevel(int stage) const {
  const std::string text = Read(stage);
  return OfLevel(stage, [&] { return Reading(PathOf(stage), [&] { return ReadLevelText(text); }); });
}
// The text must be the same to the letter. If several levels have it, none is returned, as the
// place would be in doubt.
std::optional<int> LevelFolder::Find(const std::string& text) const {
  std::vector<int> places = OrderNow();
  std::erase_if(places, [&](int place) { return Read(place) != text; });
  return places.size() == 1 ? std::optional(places.front()) : std::nullopt;
}
void LevelFolder::Write(int stage, const std::string& text) const {
  OfLevel(stage, [&] { Files::Write(PathOf(stage), text); });
}

std::optional<std::string> LevelFolder::Draft(int stage) const { return Files::Read(PathOf(stage, "draft")); }
std::vector<int> LevelFolder::LevelsWithDraft() const {
  std::vector<int> levels;
  for (const Files::Entry& entry : Files::List(folder_))
    if (entry.name.ends_with(".draft"))
      if (const auto stage = engine::ParseInt(entry.name.substr(0, entry.name.rfind('.')))) levels.push_back(*stage);
  std::ranges::sort(levels);
  return levels;
}
void LevelFolder::KeepDraft(int stage, const std::string& text) const { Files::Write(PathOf(stage, "draft"), text); }
void LevelFolder::DropDraft(int stage) const { Files::Delete(PathOf(stage, "draft")); }
// A draft that already stands at the target is never overwritten; false then, and also when there
// is nothing to move.
bool LevelFolder::MoveDraft(int from, int to) const {
  return !Files::Exists(PathOf(to, "draft")) && MoveIfThere(PathOf(from, "draft"), PathOf(to, "draft"));
}
void LevelFolder::SetDraftAside(int stage) const {
  // Only the latest damaged draft of a place is kept.
  Files::Delete(PathOf(stage, "damaged.draft"));
  Files::Move(PathOf(stage, "draft"), PathOf(stage, "damaged.draft"));
}

void LevelFolder::KeepOther(int stage) const { Files::Write(PathOf(stage, "other"), Read(stage)); }

int LevelFolder::PathEnd() const {
  const std::string path = folder_ + "/path.json";
  const auto text = Files::Read(path);
  return text ? Reading(path, [&] { return static_cast<int>(Json::Parse(*text).At("end").AsInteger()); }) : 0;
}

Data::ItemUnlockLevel LevelFolder::ReadUnlockLevels() const {
  const auto text = Files::Read(folder_ + "/itemUnlockLevel.json");
  return text ? engine::FromJsonText<Data::ItemUnlockLevel>(*text) : Data::ItemUnlockLevel();
}
void LevelFolder::WriteUnlockLevels(const Data::ItemUnlockLevel& levels) const {
  Files::Write(folder_ + "/itemUnlockLevel.json", engine::ToJsonText(levels) + "\n");
}

// As every level is read and converted before the first is written, a damaged one throws while the
// folder is still as it was. Levels behind the last one of the bulk file are left alone.
int LevelFolder::Split() const {
  const FolderLock alone = Alone();
  std::vector<std::string> texts;  // all are read before the first is written
  const Json bulk = Json::Parse(ReadWhole(folder_ + "/levelData.json"));
  for (const Json& level : bulk.AsList()) {
    const int stage = static_cast<int>(texts.size());
    const auto before = Files::Read(PathOf(stage));
    // The file's present text goes in as well, or an empty one where the level is new.
    texts.push_back(WriteLevelText(ReadLevelText(level.Text()), before.value_or("")));
  }
  for (int stage = 0; stage < static_cast<int>(texts.size()); ++stage) {
    Write(stage, texts[static_cast<std::size_t>(stage)]);
    DropDraft(stage);
  }
  return static_cast<int>(texts.size());
}

// ---- another order ----

FolderLock LevelFolder::Alone() const {
  // The lock comes first, since GoOn moves files. It is handed to the caller, who is alone in the
  // folder for as long as he keeps it.
  FolderLock alone(folder_);
  GoOn();
  return alone;
}

std::vector<int> LevelFolder::OrderNow() const {
  std::vector<int> order(static_cast<std::size_t>(Count()));
  std::iota(order.begin(), order.end(), 0);
  return order;
}

// Until Plan has written its plan, an error leaves the levels in their old order. After that the
// new order holds, and whoever next calls Alone completes it if GoOn is broken off.
void LevelFolder::Arrange(const std::vector<int>& order, const std::string& newLevel) {
  const FolderLock alone = Alone();
  Plan(order, newLevel);
  GoOn();
}

void LevelFolder::Plan(const std::vector<int>& order, const std::string& newLevel) const {
  // Count must be taken before anything moves, as it tells GoOn later which old places to clear.
  const Order plan{.order = order, .count = Count()};
  for (const int level : order)
    if (level >= plan.count || (level >= 0 && std::ranges::count(order, level) > 1))
      throw std::invalid_argument(fmt::format("level {} cannot stand there", level + 1));

  // What is left of levels that others took out would be in the way.
  for (int place = plan.count; place < static_cast<int>(order.size()); ++place) {
    // With 10 levels before and 12 after, these are the places 10 and 11. Drafts are renamed
    // rather than deleted.
    if (Draft(place)) SetDraftAside(place);
    Files::Delete(PathOf(place, "other"));
  }

  std::vector<std::string> written;
  const auto make = [&written](const std::string& path, const std::string& text) {
    // Noted before it is written, so that a file that fails halfway is deleted as well.
    written.push_back(path + made);
    Files::Write(written.back(), text);
  };
  try {
    for (std::size_t place = 0; place < order.size(); ++place)
      if (order[place] < 0) make(PathOf(static_cast<int>(place)), newLevel);
    // Also when nothing in them changes: moved files keep their dates, and the build sees by these that it has to make
    // the game's files again, should nobody here live to do it.
    for (const std::string name : notes) {
      const std::string path = folder_ + "/" + name;
      const auto text = Files::Read(path);
      if (!text) continue;
      make(path, Reading(path, [&] {
             return name == notes[0] ? MovesAfter(*text, order) : PathAfter(*text, order, plan.count);
           }));
    }
    // Comes last because it makes the plan binding: GoOn does nothing without this file, and with
    // it all new files must be complete.
    Files::Write(folder_ + "/order", engine::ToJsonText(plan));
  } catch (...) {
    // Also reached when the plan itself cannot be written; the new files would then belong to no
    // plan.
    for (const std::string& path : written) Files::Delete(path);
    throw;
  }
}

// Returns true when it stops after so many moves with the plan still in the folder, and false when
// there is nothing left to do. Files that are not there do not count as moves.
bool LevelFolder::GoOn(int files) const {
  const std::string begun = folder_ + "/order", halfDone = begun + taken;
  const bool haveLeft = Files::Exists(halfDone);
  const std::string& path = haveLeft ? halfDone : begun;
  const auto text = Files::Read(path);
  if (!text) return false;
  // Read in full before the first move, since the plan's own file is among those that move.
  const Order plan = Reading(path, [&text] { return engine::FromJsonText<Order>(*text); });
  for (const auto& [from, to] : MovesOf(plan, folder_, haveLeft))
    if (MoveIfThere(from, to) && --files == 0) return true;

  // After the moves, whatever still has this ending belongs to a level without a new place or is
  // the old text of a note.
  for (int level = 0; level < plan.count; ++level)  // those that are deleted
    for (const char* ending : endings) Files::Delete(PathOf(level, ending) + taken);
  for (const std::string note : notes) Files::Delete(folder_ + "/" + note + taken);
  // Deleted last: if the clearing is broken off, the next call finds the plan and clears the rest.
  Files::Delete(halfDone);
  return false;
}

// ---- all levels ----

std::vector<WrongLevel> JudgeLevels(const LevelFolder& folder, int first, int end) {
  // A level that cannot be read is listed with its error and does not keep the others from being
  // judged. The end is not included, and the range is cut to what exists: from -3 to 100 with 40
  // levels means 0 to 39.
  std::vector<WrongLevel> wrong;
  const int last = std::min(end, folder.Count());
  for (int stage = std::max(first, 0); stage < last; ++stage) try {
      if (auto faults = JudgeLevel(folder.ReadLevel(stage)); !faults.empty())
        wrong.push_back({.stage = stage, .faults = std::move(faults)});
    } catch (const std::exception& error) {
      wrong.push_back({.stage = stage, .unread = error.what()});
    }
  return wrong;
}

void MakeGameFiles(const std::string& assets, const std::string& dataSet) {
  const LevelFolder folder = LevelFolder::Of(assets, dataSet);
  const FolderLock alone = folder.Alone();
  const int count = folder.Count();
  const auto boardOf = [&folder](int stage) { return PathIn(folder.Path(), stage, "bin.bytes"); };
  Data::LevelIndex index;
  index.itemUnlockLevel = folder.ReadUnlockLevels();
  for (int stage = 0; stage < count; ++stage) {
    Data::LevelGameData level = folder.ReadLevel(stage);
    // Place and key follow from the file's name, whatever the file says, so moved levels need no
    // change inside. Level 7 gets "levelData.7".
    level.stage = stage;
    level.key = fmt::format("levelData.{}", stage);
    if (dataSet == master) {
      const std::string bytes = DataBuilder::Serialize(level);
      // Equal bytes are not written again, so the file of an unchanged board keeps its date.
      if (Files::Read(boardOf(stage)) != bytes) Files::Write(boardOf(stage), bytes);
    }

    Data::LevelEntry& entry = index.levelData.emplace_back();
    entry.stage = stage;
    entry.missionInfo = level.missionInfo;
    entry.isHardLevel = level.isHardLevel;
    entry.author = level.author;
  }
  index.pathEnd = folder.PathEnd();
  // Needs the complete list of entries, so it stands behind the loop and before the index is
  // written.
  index.SetKeys();
  Files::Write(fmt::format("{}/Data.Root.{}.bin.bytes", assets, dataSet), DataBuilder::Serialize(index));
  // Boards of levels that no longer exist follow directly behind the last one; the loop ends at
  // the first number without a file.
  for (int gone = count; Files::Exists(boardOf(gone)); ++gone) Files::Delete(boardOf(gone));
}
