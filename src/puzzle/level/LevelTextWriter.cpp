/*
 * Writes a level back into its text by changing only what differs. WriteLevelText reads the old
 * text into a record, compares that with the new level part by part, and has helpers put the
 * changes into one shared EditedText. NameOf, KindOf and WordsOf turn the numbers of the records
 * into words, and Drawing picks the letters of the board. The old text as parsed stays at hand, so
 * that helpers can see how it said things. At the end the result is read again and has to give the
 * same level.
 */
#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <stdexcept>

#include "engine/data/Json.h"
#include "puzzle/level/BoardNames.h"
#include "puzzle/level/EditedText.h"
#include "puzzle/level/LevelText.h"
#include "puzzle/level/LevelWords.h"
#include "puzzle/level/MapStatus.h"

using engine::Json;

namespace {

// ---- words for blocks ----

template <class E>
std::string NameOf(int value) {
  std::string name;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto member) {
    if (+member.value == value) name = member.name;
  });
  if (name.empty()) throw std::runtime_error(fmt::format("there is no word for kind {}", value));
  return name;
}

std::string KindOf(const BlockInfo& block) {
  switch (BlockType(block.blockType)) {
    case BlockType::NORMAL: return NameOf<BlockColor>(block.blockColor);
    // An item without a detail would otherwise come out as NONE, the word for an empty cell.
    case BlockType::ITEM: return block.Is(BlockItem::NONE) ? "ITEM" : NameOf<BlockItem>(block.detailType);
    case BlockType::SINKER: return NameOf<BlockSinker>(block.detailType);
    case BlockType::BLOCKER: return NameOf<BlockBlocker>(block.detailType);
    default: return NameOf<BlockType>(block.blockType);
  }
}

// { "kind": "JAM", "color": "RED", "life": 1 }
Json::Members WordsOf(const BlockInfo& block) {
  Json::Members words;
  // The arguments are type, detail, life and colour. A plain block with colour 0 gets no kind, so
  // its legend entry may hold nothing but a layer.
  if (block != BlockInfo(+BlockType::NORMAL, 0, 0, 0)) words.push_back({"kind", KindOf(block)});
  if (!block.Is(BlockType::NORMAL) && block.blockColor != 0)
    words.push_back({"color", NameOf<BlockColor>(block.blockColor)});
  if (block.blockLife != 0) words.push_back({"life", block.blockLife});
  return words;
}

Json::Members WordsOf(const DrawnCell& cell) {
  Json::Members words = WordsOf(cell.block);
  if (cell.layer.layerType != 0) words.push_back({"layer", NameOf<LayerType>(cell.layer.layerType)});
  if (cell.layer.layerLife != 0) words.push_back({"layerLife", cell.layer.layerLife});
  if (cell.layer.layerType2 != 0) words.push_back({"under", NameOf<LayerType2>(cell.layer.layerType2)});
  return words;
}

// Leaves out each number that equals the one tested here: a rule with max 2, interval 3, min 0 and
// spawnCount 1 says just its kind, max and interval.
Json WordsOfRule(const SpawnInfo& rule) {
  Json::Members words = WordsOf(BlockInfo(rule.blockType, rule.detailType, rule.blockLife, rule.blockColor));
  if (rule.max != 1) words.push_back({"max", rule.max});
  if (rule.min != 0) words.push_back({"min", rule.min});
  if (rule.spawnCount != 1) words.push_back({"spawnCount", rule.spawnCount});
  if (rule.interval != 1) words.push_back({"interval", rule.interval});
  if (!rule.cols.empty()) words.push_back({"cols", engine::ToJson(rule.cols)});
  if (rule.spawnColor != 0) words.push_back({"spawnColor", NameOf<SpawnColor>(rule.spawnColor)});
  return words;
}

// A record without what is as in a fresh one.
template <class T>
Json Briefly(const T& record) {
  Json::Members members;
  const Json all = engine::ToJson(record), fresh = engine::ToJson(T());
  for (const auto& [name, value] : all.AsObject())
    if (value != fresh.At(name)) members.push_back({name, value});
  return members;
}

// ---- the parts of a level ----

// The letter of each cell, from the top row down. Each keeps its own as long as that is right.
class Drawing {
 public:
  Drawing(const Data::LevelGameData& level, const Legend& legend, std::vector<std::string> before)
      : level_(level), legend_(legend), before_(std::move(before)) {}

  std::vector<std::string> Draw() {
    const auto height = static_cast<std::size_t>(level_.height), width = static_cast<std::size_t>(level_.width);
    std::vector<std::string> rows(height, std::string(width, ' '));
    std::vector<const BlockInfo*> covers(height * width);  // the 2 x 2 piece that lies there
    for (std::size_t y = 0; y < height; ++y)
      for (std::size_t x = 0; x < width; ++x) {
        // Records run column by column from the bottom up, rows of the text from the top down.
        // With height 9, index 19 is x 2 and y 1, and lands in row 7.
        const std::size_t i = x * height + y;
        const BlockInfo& block = covers[i] ? *covers[i] : level_.blockInfo.at(i);
        // The lower left cell of a piece is met first, as x and y both grow, and claims the other
        // three. Those then show its block instead of their own, but keep their own layers. The
        // bound stops a piece in the last column from writing past the end.
        if (!covers[i] && NeighborOf(block))
          for (const std::size_t other : {i + 1, i + height, i + height + 1})
            if (other < covers.size()) covers[other] = &block;
        rows[height - 1 - y][x] = LetterOf({block, level_.layerInfo.at(i)}, height - 1 - y, x);
      }
    return rows;
  }

  Legend added;

 private:
  // Tries the letter that stood at this place, then any known letter for the same cell, then a new
  // one. The old place goes first because two letters may mean the same, and the drawing should
  // keep its choice.
  char LetterOf(const DrawnCell& cell, std::size_t row, std::size_t column) {
    if (row < before_.size() && column < before_[row].size()) {
      const auto own = legend_.find(before_[row][column]);
      if (own != legend_.end() && own->second == cell) return own->first;
    }
    const auto says = [&cell](const auto& entry) { return entry.second == cell; };
    if (const auto found = std::ranges::find_if(legend_, says); found != legend_.end()) return found->first;
    const char letter = FreeLetter(cell);
    added[letter] = legend_[letter] = cell;
    return letter;
  }

  // The first of the kind's own letters, small ones before.
  char FreeLetter(const DrawnCell& cell) const {
    // For BRICK this tries b, r, i, c and k, then the common list. That list lacks B, G, O, P, R
    // and Y, which are colours on every board, and the quote and backslash, which JSON has to
    // escape.
    std::string letters = KindOf(cell.block);
    std::ranges::transform(letters, letters.begin(), [](unsigned char c) { return std::tolower(c); });
    letters += "abcdefghijklmnopqrstuvwxyz#123456789ACDEFHIJKLMNQSTUVWXZ*+-=~!$%&()<>?@[]^{|}";
    for (const char letter : letters)
      if (letter != '_' && !legend_.contains(letter)) return letter;
    throw std::runtime_error("the board has more kinds of cells than there are letters");
  }

  const Data::LevelGameData& level_;
  Legend legend_;
  std::vector<std::string> before_;
};

void WriteBoard(const Data::LevelGameData& level, const Json& before, EditedText& text) {
  std::vector<std::string> rows;
  if (const Json* board = before.Find("board")) engine::FromJson(*board, rows);
  Drawing drawing(level, ReadLegend(before.Find("legend")), std::move(rows));
  text.SetRows("board", drawing.Draw());
  for (const char* plain : {"blockInfo", "layerInfo", "width", "height"}) text.Remove(plain);
  // Finds the legend anew for each letter, because the insertion before has moved the text. Each
  // one goes to the front, so new letters end up in reverse order.
  for (const auto& [letter, cell] : drawing.added) {
    const std::string entry = fmt::format("{}: {}", Json(std::string(1, letter)).Text(), InWords(WordsOf(cell)));
    const auto legend = text.Find("legend");
    const auto entries = legend ? text.Within(*legend) : std::vector<EditedText::Piece>();
    if (entries.empty()) {
      text.Set("legend", "{\n    " + entry + "\n  }");
      continue;
    }
    // Before the first one, as that one stands: in a line of its own or not.
    const std::size_t first = entries.front().begin;
    // Copies what stands between the brace and the first entry, such as a line break and six
    // spaces, so that both entries are set alike.
    const std::size_t open = text.Whole().find('{', legend->value) + 1;
    text.Insert(first, entry + "," + text.Whole().substr(open, first - open));
  }
}

// Writes letters if each way has one, otherwise the numbers of the record, and takes out the form
// that is not used. A plain or empty flow is not written at all.
void WriteFlow(const Data::LevelGameData& level, EditedText& text) {
  const auto height = static_cast<std::size_t>(level.height);
  std::vector<std::string> rows(height);
  bool hasLetters = true;
  for (std::size_t i = 0; i < level.directionInfo.size(); ++i) {
    const auto way =
        std::ranges::find_if(waysByLetter, [&](const auto& entry) { return entry.second == level.directionInfo[i]; });
    hasLetters &= way != waysByLetter.end();
    // Columns come in order, so appending is enough: with height 2, index 3 becomes the second
    // letter of the top row.
    if (hasLetters) rows[height - 1 - i % height] += way->first;
  }
  text.Remove(hasLetters ? "directionInfo" : "flow");
  if (level.directionInfo.empty() || level.directionInfo == PlainFlow(level.width, level.height))
    text.Remove("flow");
  else if (hasLetters)
    text.SetRows("flow", rows);
  else
    text.Set("directionInfo", InWords(engine::ToJson(level.directionInfo)));
}

// Nothing for a goal that is more than its word says.
std::string WholeWordOf(const MissionInfo& goal) {
  // Reads the word back and compares, so a goal that would lose anything but its count gives an
  // empty string.
  const std::string word = WordOf(goal);
  auto named = GoalNamed(word);
  if (!named) return {};
  named->missionCount = goal.missionCount;
  return *named == goal ? word : "";
}

// The goals behind the last one that has no word, or shares its word, have their names.
void WriteGoals(const Data::LevelGameData& level, const Data::LevelGameData& old, const Json& before,
                const std::vector<MissionInfo>& forAll, EditedText& text) {
  const auto& goals = level.missionInfo;
  // Walks back from the end to find where the named goals begin. RED, BRICK, RED gives 1: the
  // first RED would repeat a key of the object, so it goes to missionInfo. One split keeps the
  // order of the goals, since missionInfo comes before them.
  std::size_t named = goals.size();
  std::set<std::string> words;
  while (named > 0 && !WholeWordOf(goals[named - 1]).empty() && words.insert(WholeWordOf(goals[named - 1])).second)
    --named;

  std::vector<std::string> plain;
  for (std::size_t i = 0; i < named; ++i) plain.push_back(InWords(Briefly(goals[i])));
  const Json* plainBefore = before.Find("missionInfo");
  const bool isSamePlain =
      plainBefore && plainBefore->AsList().size() == named &&
      std::equal(goals.begin(), goals.begin() + static_cast<std::ptrdiff_t>(named), old.missionInfo.begin());
  if (plain.empty())
    text.Remove("missionInfo");
  else if (!isSamePlain)
    text.Set("missionInfo", fmt::format("[{}]", fmt::join(plain, ", ")));

  const Json* all = before.Find("goals");
  Json::Members members;
  for (std::size_t i = named; i < goals.size(); ++i) {
    const std::string word = WholeWordOf(goals[i]);
    const Json* said = all && all->IsObject() ? all->Find(word) : nullptr;
    // An "all" stays if the goal is unchanged, even when the board is not: with 12 bricks asked
    // for and 10 now drawn, it will read as 10. If the goal has a new number, that must match the
    // board for the word to stay. A goal in forAll gets the word under the same condition.
    const bool saidAll = said && said->IsText(), isAll = goals[i].missionCount == CountOnBoard(goals[i], level);
    const bool isSame = std::ranges::find(old.missionInfo, goals[i]) != old.missionInfo.end();
    const bool isWished = std::ranges::any_of(forAll, [&](const auto& goal) { return IsSameGoal(goal, goals[i]); });
    const bool follows = (saidAll && (isSame || isAll)) || (isWished && isAll);
    members.push_back({word, follows ? Json("all") : Json(goals[i].missionCount)});
  }
  if (!all || *all != Json(members)) text.Set("goals", InWords(members));
}

// Compares by position: if three different entries A, B, C become B, C, both count as new, because
// each stands where another was.
template <class T, class Words>
void WriteList(const char* name, const std::vector<T>& now, const std::vector<T>& old, Words words, EditedText& text) {
  if (now == old) return;
  std::vector<std::string> values;
  std::vector<bool> isNew;
  for (std::size_t i = 0; i < now.size(); ++i) {
    values.push_back(InWords(words(now[i])));
    isNew.push_back(i >= old.size() || !(now[i] == old[i]));
  }
  text.SetList(name, values, isNew);
}

// Members that the general loop in WriteLevelText must skip. key and stage are not written at all;
// the others have code that puts them into words or a drawing.
bool HasOwnWords(std::string_view member) {
  static const std::set<std::string_view> members{"key",       "stage",     "width",         "height",
                                                  "blockInfo", "layerInfo", "directionInfo", "missionInfo",
                                                  "spawnInfo", "tutorial",  "mapMove"};
  return members.contains(member);
}

}  // namespace

std::string WordOf(const MissionInfo& goal) {
  if (goal.missionType == MissionType::LAYER) return NameOf<LayerType>(goal.type);
  return KindOf({goal.type, goal.detailType, 0, goal.blockColor});
}

// WriteLevelText starts from this when there is no text before, so its members and layout carry
// over to new levels. ReadLevelText must be able to read it.
std::string NewLevelText() {
  return R"({
  "touchLimit": 100,
  "goals": {},
  "rate": [10, 10, 0, 10, 10, 0],
  "easyRate": [10, 10, 0, 10, 10, 0],
  "dynamicRate": 9,
  "starCondition": [0, 0, 0],
  "board": [
    "         ",
    "         ",
    "         ",
    "         ",
    "         ",
    "         ",
    "         ",
    "         ",
    "         "
  ]
}
)";
}

std::string WriteLevelText(const Data::LevelGameData& level, std::string before,
                           const std::vector<MissionInfo>& forAll) {
  if (before.empty()) before = NewLevelText();
  const Json json = Json::Parse(before);
  const Data::LevelGameData old = ReadLevelText(before);
  EditedText text(before);

  // A member added to the record is written here by itself, unless it needs its own words and is
  // listed in HasOwnWords.
  const Json members = engine::ToJson(level), oldMembers = engine::ToJson(old);
  for (const auto& [name, value] : members.AsObject())
    if (!HasOwnWords(name) && value != oldMembers.At(name)) text.Set(name, InWords(value));
  if (level.mapMove != old.mapMove) {
    text.Remove("mapMove");
    text.Set("scroll", Json(NameOf<MapMove>(level.mapMove)).Text());
  }
  // A wish in forAll can turn a number into "all" though no goal has changed.
  if (level.missionInfo != old.missionInfo || !forAll.empty()) WriteGoals(level, old, json, forAll, text);
  WriteList("tutorial", level.tutorial, old.tutorial, Briefly<Data::TutorialModel>, text);
  if (level.spawnInfo != old.spawnInfo) {
    // Rules that stood under spawnInfo have no entries in spawns to keep, so they are compared
    // with an empty list and all count as new.
    const bool isPlain = json.Find("spawnInfo");
    text.Remove("spawnInfo");
    WriteList("spawns", level.spawnInfo, isPlain ? std::vector<SpawnInfo>() : old.spawnInfo, WordsOfRule, text);
  }
  const bool isResized = level.width != old.width || level.height != old.height;
  if (isResized || level.blockInfo != old.blockInfo || level.layerInfo != old.layerInfo) WriteBoard(level, json, text);
  if (isResized || level.directionInfo != old.directionInfo) WriteFlow(level, text);

  // Whoever saves must be able to open it again. Goals that follow the board do so now.
  Data::LevelGameData expected = level, read = ReadLevelText(text.Whole());
  // Nothing above writes these two, so they must not count as a difference.
  expected.key = read.key, expected.stage = read.stage;
  // WriteFlow leaves out a plain flow, so what the text gives in its place is accepted.
  if (expected.directionInfo == PlainFlow(level.width, level.height)) expected.directionInfo = read.directionInfo;
  if (expected.missionInfo.size() == read.missionInfo.size())
    for (std::size_t i = 0; i < read.missionInfo.size(); ++i)
      expected.missionInfo[i].missionCount = read.missionInfo[i].missionCount;
  if (expected != read) throw std::runtime_error("the level has something that its text cannot say");
  return text.Whole();
}
