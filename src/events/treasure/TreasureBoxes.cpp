/*
 * Draws what a treasure box holds, asks the server to open it and pays the goods, with a claim
 * standing for each box whose answer is still owed. Open() fills the box and passes it to Take(),
 * which lets the claims ask through AskFor(). Claims left standing are settled by PayTaken()
 * whenever the manager announces a new answer. Claims, map and analytics agree on a box through
 * its id of season and piece.
 */
#include "events/treasure/TreasureBoxes.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "foundation/PlayerPrefs.h"
#include "outgame/OutgameMain.h"
#include "player/PathProgress.h"
#include "presents/Present.h"
#include "rewards/Claims.h"
#include "rewards/RewardAnimation.h"
#include "time/ServerTime.h"
#include "ui/screens/Question.h"
#include "utilities/Chances.h"
#include "utilities/Collections.h"
#include "wallet/Items.h"

static const Claims boxes("treasureHunt", Where::FindingTreasure);
static const StringPlayerPrefs seasonStart("TreasureHunt_SeasonStartInfo");  // season|date|level

static TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }
static const TreasureHuntInfo::PieceInfo& PieceAt(int piece) {
  return Hunt().info.pieceList.at(static_cast<std::size_t>(piece));
}

// "season/4". Seasons are known by their end.
static std::string IdOf(const std::string& season, int piece) { return fmt::format("{}/{}", season, piece); }

// ---- what is in them ----

static std::string Draw(const std::vector<std::pair<int, std::string>>& candidates) {
  return utility::ProbabilityCalculator::Calculate(candidates);
}

// The weights of either draw add up to 100, and each drawn item comes three times.
static Goods Fill(int piece) {
  if (PieceAt(piece).treasureBox == TreasureBoxType::BigBox) {
    Goods goods{{Item::Coins, 175},
                {Draw({{30, Item::Hammer}, {20, Item::CarrotCar}, {20, Item::Barrel}, {30, Item::Cube}}), 3},
                {Draw({{40, Item::Rocket}, {35, Item::Bomb}, {25, Item::Windmill}}), 3}};
    AddFriendPieces(goods);
    return goods;
  }
  // A standing claim counts as a first box too. Otherwise a second box, opened while the first is
  // still unanswered, would hold the lives again.
  const bool isFirst =
      boxes.Standing().empty() && std::ranges::none_of(Hunt().info.pieceList, &TreasureHuntInfo::PieceInfo::isRewarded);
  return {{isFirst ? Item::UnlimitedLives : Item::UnlimitedBombs, 30}};
}

// ---- what is told of them ----

// Without a first look at this season's map there is nothing to count from.
static void TellTaken(const Claim& box) {
  const std::vector<std::string> start = utility::Split(seasonStart.Get(), '|');
  // The cut is at the last slash, so "a/b/4" still gives the season "a/b".
  const std::string season = box.id.substr(0, box.id.rfind('/'));
  if (start.size() < 3 || start[0] != season) return;
  const auto date = engine::Date::ParseAny(start[1]);
  const auto level = engine::ParseInt(start[2]);
  if (!date || !level) return;
  const std::string& first = box.goods.front().first;
  // The kind is read off the first goods, so Fill() has to keep the coins in front.
  const char* kind = first == Item::Coins ? "Treasure" : first == Item::UnlimitedLives ? "Bonus1" : "Bonus2";
  const auto seconds = static_cast<int>((ServerTime::Now() - *date).TotalSeconds());
  AnalyticsHelper::LogEvent("HiddenTreasure_get", season, kind, seconds, PathProgress::LastLevel() - *level);
}

void TreasureBoxes::NoteSeason() {
  const std::string& season = Hunt().info.seasonUId;
  // The bar belongs to the comparison: without it, season "1" would match a note that begins with
  // "12|", and its own start would not be written.
  if (seasonStart.Get().starts_with(season + '|')) return;
  const std::string now = ServerTime::Now().Text("MM/dd/yyyy HH:mm:ss");
  seasonStart.Set(fmt::format("{}|{}|{}", season, now, PathProgress::LastLevel()));
}

// ---- paying ----

static void Fly(const Goods& goods) {
  if (!goods.empty() && OutgameMain::Current())
    Ask(RewardAnimationQuestion{.rewards = FlyingHome(goods)}, Turn::Queued);
}

// Once the server has forgotten a map, nobody can ask for its boxes any more.
static Answer LookAt(const Claim& box) {
  const TreasureHuntInfo& info = Hunt().info;
  // The season is unknown before the first answer and after a change of account. The empty answer
  // keeps such a claim from falling through to the last line, where it would count as taken.
  if (info.seasonUId.empty()) return {};
  for (int piece = 0; piece < static_cast<int>(info.pieceList.size()); ++piece)
    if (box.id == IdOf(info.seasonUId, piece)) return {PieceAt(piece).isRewarded ? Said::TakenBefore : Said::Nothing};
  return {Said::TakenBefore};
}

static void PayTaken(const TreasureHuntInfo&) {
  for (const Claim& box : boxes.Settle(LookAt)) {
    TellTaken(box);
    Fly(box.goods);
  }
}

// The map tells whether the box was opened before: then an earlier answer may have been lost. If another device comes
// between, the server refuses with an answer that brings no map, and the box is as shut as it was.
static Task<Answer> AskFor(int piece) {
  if (!co_await Hunt().RequestGetTreasureHuntState()) co_return Answer{};
  // The piece is looked up anew after each wait, since an answer with a map rebuilds the list and
  // a kept reference would dangle.
  if (PieceAt(piece).isRewarded) co_return Answer{Said::TakenBefore};
  if (!co_await Hunt().RequestGetTreasureBoxReward(piece)) co_return Answer{};
  co_return Answer{PieceAt(piece).isRewarded ? Said::Yes : Said::No};
}

// The claim comes by value because this task may outlive the call of Open() that started it. Empty
// goods mean that nothing was paid, and then nothing is told.
static Task<Goods> Take(Claim box, int piece) {
  box.goods = (co_await boxes.Collect({box}, [piece] { return AskFor(piece); })).goods;
  if (!box.goods.empty()) TellTaken(box);
  co_return box.goods;
}

static Task<> FlyOnceTaken(Task<Goods> taking) { Fly(co_await taking); }

bool TreasureBoxes::OweGoods() { return !boxes.Standing().empty(); }

// The caller gets the goods if they come within the patience, and shows them itself. After that it
// gets nothing, while the taking goes on alone and lets the goods fly when they arrive. So goods
// are shown by one side or the other, not by both.
Task<Goods> TreasureBoxes::Open(int piece) {
  constexpr float patience = 5;
  Task<Goods> taking = Take({IdOf(Hunt().info.seasonUId, piece), Fill(piece)}, piece);
  co_await UntilOrTimeout([&taking] { return taking.IsDone(); }, patience);
  if (taking.IsDone()) co_return co_await taking;
  FlyOnceTaken(std::move(taking)).Forget();
  co_return Goods();
}

// ---- the start ----

// Earlier versions had notes of their own.
namespace {
struct BoxNote {
  std::string season;
  int piece = -1;
  Goods goods;
};
BOOST_DESCRIBE_STRUCT(BoxNote, (), (season, piece, goods))
}  // namespace

static void TakeOverNotes() {
  constexpr const char* key = "TreasureHunt_Boxes";
  std::vector<Claim> notes;
  for (const BoxNote& note : JsonPlayerPrefs<std::vector<BoxNote>>(key).Get())
    notes.push_back({IdOf(note.season, note.piece), note.goods});
  boxes.TakeOver(notes);
  // The old key goes last: deleted before the claims have the notes, it would lose the boxes if
  // the game stopped in between.
  engine::Preferences::Delete(key);
}

// Old notes are taken over before the listener is added, so that the first answer can settle them
// as well.
void TreasureBoxes::Start() {
  TakeOverNotes();
  Hunt().OnTreasureInfoChanged.Add(PayTaken);
}
