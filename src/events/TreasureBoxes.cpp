/*
 * Draws the goods of a box once, keeps them as a note in the player prefs and pays them when the
 * hunt's data shows the piece as rewarded. Open writes the note and only then sends the request; a
 * change of the hunt's data runs PayTaken, which pays the notes that are due. The two meet only in
 * the stored notes and in opening_, so Open learns the outcome from whether its note is gone.
 */
#include "events/TreasureBoxes.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "events/service/TreasureHuntManager.h"
#include "foundation/PlayerPrefs.h"
#include "net/ServerTime.h"
#include "outgame/OutgameMain.h"
#include "puzzle/level/Root.h"
#include "rewards/Present.h"
#include "rewards/RewardAnimation.h"
#include "ui/screens/Question.h"
#include "utilities/Chances.h"
#include "utilities/Collections.h"

namespace {

struct BoxNote {
  std::string season;
  int piece = -1;
  std::string kind;  // for the event log
  Goods goods;
};
BOOST_DESCRIBE_STRUCT(BoxNote, (), (season, piece, kind, goods))
using BoxNotes = std::vector<BoxNote>;

JsonPlayerPrefs<BoxNotes> Notes() { return JsonPlayerPrefs<BoxNotes>("TreasureHunt_Boxes"); }
const StringPlayerPrefs seasonStart("TreasureHunt_SeasonStartInfo");  // season|date|level

TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }

// ---- what is in them ----

std::string Draw(const std::vector<std::pair<int, std::string>>& candidates) {
  return utility::ProbabilityCalculator::Calculate(candidates);
}

BoxNote Fill(int piece, bool isFirst) {
  const auto& pieces = Hunt().info.pieceList;
  BoxNote note{.season = Hunt().info.seasonUId, .piece = piece};
  // at() throws on a piece outside the list; a negative one becomes a huge index and throws too.
  if (pieces.at(static_cast<std::size_t>(piece)).treasureBox == TreasureBoxType::BigBox) {
    note.kind = "Treasure";
    note.goods = {{"lumicoin", 175},
                  {Draw({{30, "item_drill"}, {20, "item_row"}, {20, "item_col"}, {30, "item_shuffle"}}), 3},
                  {Draw({{40, "booster_colrow"}, {35, "booster_bomb"}, {25, "booster_pop"}}), 3}};
    AddFriendPieces(note.goods);
  } else if (isFirst && std::ranges::none_of(pieces, &TreasureHuntInfo::PieceInfo::isRewarded)) {
    // Needs both an empty list of notes and a map without a rewarded piece, so a box that is noted
    // but still unanswered already turns the next ordinary one into a Bonus2.
    note.kind = "Bonus1";
    note.goods = {{"infinity_heart", 30}};
  } else {
    note.kind = "Bonus2";
    note.goods = {{"infinity_booster_bomb", 30}};
  }
  return note;
}

// ---- what is told of them ----

// Without a first look at this season's map there is nothing to count from.
void TellTaken(const BoxNote& note) {
  const std::vector<std::string> start = utility::Split(seasonStart.Get(), '|');
  if (start.size() < 3 || start[0] != note.season) return;
  const auto date = engine::Date::ParseAny(start[1]);
  const auto level = engine::ParseInt(start[2]);
  if (!date || !level) return;
  const auto seconds = static_cast<int>((ServerTime::Instance().GetServerTime() - *date).TotalSeconds());
  // The level goes out as a difference: with 120 noted at the start and 134 now, 14 is logged.
  AnalyticsHelper::LogEvent("HiddenTreasure_get", note.season, note.kind, seconds, Root::Data().LastLevel() - *level);
}

// ---- paying ----

// The server has taken it from the map, or has forgotten that map: then nobody can ask for it any more.
bool IsTaken(const BoxNote& note) {
  const TreasureHuntInfo& info = Hunt().info;
  const auto place = static_cast<std::size_t>(note.piece);
  // While the hunt has no season id, a note from a season counts as not taken and is kept.
  if (note.season != info.seasonUId) return !info.seasonUId.empty();
  return place < info.pieceList.size() && info.pieceList[place].isRewarded;
}

// Drops the note and tells from the erased count whether it was still there, so a second call for
// the same box finds nothing due.
Goods PayNoted(const BoxNote& note) {
  const auto drop = [&note] {
    BoxNotes notes = Notes().Get();
    const auto isThis = [&note](const BoxNote& other) {
      return other.season == note.season && other.piece == note.piece;
    };
    const bool isDue = std::erase_if(notes, isThis) > 0;
    Notes().Set(notes);
    return isDue;
  };
  return Pay({drop, [&note] { return note.goods; }, Where::FindingTreasure});
}

}  // namespace

void TreasureBoxes::Start() {
  Hunt().OnTreasureInfoChanged.Add([](const TreasureHuntInfo&) { Instance().PayTaken(); });
}

void TreasureBoxes::NoteSeason() {
  const std::string& season = Hunt().info.seasonUId;
  // With the bar included, a stored season s10 does not pass for s1.
  if (seasonStart.Get().starts_with(season + '|')) return;
  const std::string now = ServerTime::Instance().GetServerTime().Text("MM/dd/yyyy HH:mm:ss");
  seasonStart.Set(fmt::format("{}|{}|{}", season, now, Root::Data().LastLevel()));
}

void TreasureBoxes::PayTaken() {
  for (const BoxNote& note : Notes().Get()) {
    if (!IsTaken(note)) continue;
    const Goods goods = PayNoted(note);
    TellTaken(note);
    // The box being opened is left out, as Open returns its goods to the caller. Once Open has
    // stopped waiting, opening_ is -1 and late goods are shown here.
    if (note.piece != opening_ && OutgameMain::Current())
      Ask(RewardAnimationQuestion{.rewards = FlyingHome(goods)}, Turn::Queued);
  }
}

Task<Goods> TreasureBoxes::Open(int piece) {
  BoxNotes notes = Notes().Get();
  auto noted = std::ranges::find(notes, piece, &BoxNote::piece);
  if (noted == notes.end()) noted = notes.insert(notes.end(), Fill(piece, notes.empty()));
  // Copied now, because notes is assigned anew below and noted would then dangle.
  const Goods goods = noted->goods;
  engine::Preferences::Scope note;
  Notes().Set(notes);
  // A box taken without a stored note could not be paid, so the request is not sent when End
  // reports false.
  if (!note.End()) co_return Goods{};

  // An answer that comes later still pays.
  constexpr float patience = 5;
  // Set before the request, since its answer can run PayTaken during the wait.
  opening_ = piece;
  const Task<bool> request = Hunt().RequestGetTreasureBoxReward(piece);
  co_await UntilOrTimeout([&request] { return request.IsDone(); }, patience);
  opening_ = -1;
  notes = Notes().Get();
  const bool isShut = std::ranges::find(notes, piece, &BoxNote::piece) != notes.end();
  co_return isShut ? Goods{} : goods;
}
