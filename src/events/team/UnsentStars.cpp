/*
 * Keeps won stars as notes in the preferences until the server has confirmed them. Tell first
 * settles what an unanswered request left open, then marks the player's notes with the server's
 * count, sends their sum and drops the marked ones. Notes of other accounts stay in the list
 * throughout.
 */
#include "events/team/UnsentStars.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/VantorHelper.h"
#include "events/team/TeamEventMessages.h"
#include "foundation/Flag.h"
#include "foundation/PlayerPrefs.h"
#include "time/ServerTime.h"

using engine::Preferences;

static std::string Me() { return VantorHelper::UserId().value_or(""); }

bool UnsentStars::Note::IsMine() const { return VantorHelper::IsMine(account); }

// Older versions noted only how many there are.
UnsentStars::Notes UnsentStars::Read() const {
  // A plain number becomes a single note, dated anew at each reading until a Write puts notes in
  // its place.
  if (const int all = Preferences::GetInt(key_); all > 0) return {{.wonAt = ServerTime::Now(), .stars = all}};
  return JsonPlayerPrefs<Notes>(key_).Get();
}

void UnsentStars::Write(const Notes& notes) const {
  notes.empty() ? Preferences::Delete(key_) : JsonPlayerPrefs<Notes>(key_).Set(notes);
}

int UnsentStars::Count() const {
  int stars = 0;
  for (const Note& note : Read()) stars += note.IsMine() ? note.stars : 0;
  return stars;
}

void UnsentStars::Add(int stars) const {
  Notes notes = Read();
  notes.push_back({.account = Me(), .wonAt = ServerTime::Now(), .stars = stars});
  Write(notes);
}

void UnsentStars::Drop(const std::function<bool(const Note&)>& isOver) const {
  Notes notes = Read();
  if (std::erase_if(notes, [&](const Note& note) { return note.IsMine() && isOver(note); }) > 0) Write(notes);
}
void UnsentStars::DropOlder(engine::Date start) const {
  Drop([start](const Note& note) { return note.wonAt < start; });
}
void UnsentStars::DropAll() const {
  Drop([](const Note&) { return true; });
}

// ---- telling ----

bool UnsentStars::IsInDoubt() const {
  // While Tell runs, marked notes are merely waiting for their answer.
  return !isTelling_ && std::ranges::any_of(Read(), [](const Note& note) { return note.IsMine() && note.IsTold(); });
}

void UnsentStars::Mark(int known) const {
  Notes notes = Read();
  for (Note& note : notes)
    if (note.IsMine()) note.known = known;
  Write(notes);
}

void UnsentStars::Settle(int known) const {
  int before = 0, told = 0;
  // Mark gives all of the player's notes the same count, so any told note yields the right
  // `before`.
  for (const Note& note : Read())
    if (note.IsMine() && note.IsTold()) before = note.known, told += note.stars;
  if (told == 0) return;
  // If 5 stars were told when the server had 20, a count of 25 shows that they arrived and they
  // are dropped. At 20 they stay and go out again.
  if (known >= before + told) Drop(&Note::IsTold);
  Mark(Note::untold);
}

Task<bool> UnsentStars::Tell(JsonService server, std::string eventId, std::string teamId, int known) {
  if (isTelling_) co_return false;  // whoever does takes the new ones along
  const Flag telling(isTelling_);
  const std::string place = fmt::format("{}|{}|{}", Me(), eventId, teamId);
  if (heard_.place == place) known = std::max(known, heard_.stars);
  Settle(known);
  // Stars added during a request are unmarked, so the drop spares them and the next round sends
  // them.
  for (int all = Count(); all > 0; all = Count()) {
    Mark(known);
    const UpdatePointRequest question{eventId, teamId, all};
    // Without an answer the marks stay, for the next Tell to settle.
    if (!co_await server.Ask<TSBSResponse>(TeamEventServer::updatePoint, question)) co_return false;
    Drop(&Note::IsTold);
    known += all;
    heard_ = {place, known};
  }
  co_return true;
}
