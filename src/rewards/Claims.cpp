/*
 * Notes each present before asking a server for it, and pays from the note once the answer is
 * known. `Collect` asks and `Settle` applies states that a server tells; both end in `Pay`, which
 * rewrites the notes and hands out the goods. The shared `State` marks what is being asked for, so
 * that the two never pay the same note. The stored list holds notes of several accounts, and each
 * method works on those of the present one.
 */
#include "rewards/Claims.h"

#include <algorithm>
#include <functional>
#include <iterator>

#include "account/VantorHelper.h"
#include "engine/data/Codecs.h"
#include "foundation/PlayerPrefs.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using List = std::vector<Claim>;

static constexpr const char* notesKey = "Claims";
static constexpr std::ptrdiff_t mostPaid = 50;  // that are still known

namespace {
struct State {
  List asking;  // those whose answer is on its way
  List first;   // of these, what nobody had asked for before: if it was taken, then by another device that was answered
  Event<> changed;
  std::function<bool()> isNewsComing = [] { return false; }, isNewsHeldBack = [] { return false; };
};
State& Now() { return World::Current().Own<State>(); }
}  // namespace

// Compares id, source and account but neither goods nor payment, so a paid note still matches the
// same claim unpaid.
static bool Contains(const List& notes, const Claim& claim) {
  return std::ranges::any_of(notes, [&](const Claim& note) { return note.IsSame(claim); });
}
static void Remove(List& notes, const List& claims) {
  std::erase_if(notes, [&](const Claim& note) { return Contains(claims, note); });
}

static bool IsOfAnother(const Claim& claim) { return !VantorHelper::IsMine(claim.account); }

// ---- the notes ----

Event<>& Claims::OnChange() { return Now().changed; }
std::function<bool()>& Claims::IsNewsComing() { return Now().isNewsComing; }
std::function<bool()>& Claims::IsNewsHeldBack() { return Now().isNewsHeldBack; }

static void Sign(List& claims) {
  for (Claim& claim : claims)
    if (claim.account.empty()) claim.account = VantorHelper::UserId().value_or("");
}

// The present player's.
static List Mine() {
  List notes = JsonPlayerPrefs<List>(notesKey).Get();
  std::erase_if(notes, IsOfAnother);
  Sign(notes);
  return notes;
}

// Replaces all notes of the present player and leaves those of other accounts, so callers must
// pass the full list: whatever is left out is forgotten.
static void Keep(const List& notes) {
  JsonPlayerPrefs<List> stored(notesKey);
  const List before = stored.Get();
  List all = before;
  std::erase_if(all, std::not_fn(IsOfAnother));
  // With 53 paid notes the surplus is 3, and the first three paid ones in the list are dropped.
  // Unpaid notes do not count and are never dropped.
  std::ptrdiff_t surplus = std::ranges::count_if(notes, &Claim::IsPaid) - mostPaid;
  for (const Claim& note : notes)
    if (!note.IsPaid() || surplus-- <= 0) all.push_back(note);
  if (all == before) return;
  stored.Set(all);
  Claims::OnChange()();
}

// Claims being asked for the first time are left out, as they have not yet been asked for in vain.
List Claims::Notes() {
  List notes = Mine();
  Remove(notes, Now().first);
  return notes;
}

void Claims::Restore(List notes) {
  std::erase_if(notes, IsOfAnother);  // a game may go over to another account
  Sign(notes);
  // What another device has noted is no longer new here, so a "taken before" can now mean a lost
  // answer and be paid.
  Remove(Now().first, notes);
  // `Notes` leaves these out, so the incoming list may lack them; without this start, `Keep` would
  // delete the notes of requests still running.
  List known = Now().first;
  std::erase_if(known, IsOfAnother);
  for (Claim& note : notes) {
    if (!Contains(known, note)) {
      known.push_back(std::move(note));
      continue;
    }
    // The first copy stays as the note and each further one is taken back: 700 coins noted twice
    // cost 700 coins.
    for (const auto& [id, count] : note.goods)
      if (id != Item::Lives) Wallet::Use(id, count, "paid_twice");  // lives of two devices were never added up
  }
  Keep(known);
}

List Claims::Standing() const {
  List notes = Mine();
  std::erase_if(notes, [this](const Claim& note) { return note.source != source_ || note.IsPaid(); });
  return notes;
}

void Claims::TakeOver(List claims) const {
  for (Claim& claim : claims) claim.source = source_;
  Sign(claims);
  List notes = Mine();
  // The check reads `notes` while it grows, so a claim given twice is added once.
  std::ranges::copy_if(claims, std::back_inserter(notes), [&](const Claim& claim) { return !Contains(notes, claim); });
  Keep(notes);
}

bool Claims::IsPaymentKept() {
  engine::Preferences::Scope payments;
  return payments.End();
}

const char* Claims::WhyNothingCame() {
  return IsPaymentKept() ? "Please check your\ninternet connection." : "Your device has no room\nto save it.";
}

// ---- asking and paying ----

// First comes what the player's other devices tell, unless his own popup holds that back.
Task<Answer> Claims::Collect(List claims, std::function<Task<Answer>()> ask) const {
  constexpr float patience = 3;
  for (Claim& claim : claims) claim.source = source_;
  Sign(claims);
  State& now = Now();
  const auto isWorthWaiting = [&now] { return now.isNewsComing() && !now.isNewsHeldBack(); };
  if (isWorthWaiting()) co_await UntilOrTimeout(std::not_fn(isWorthWaiting), patience);
  // One such claim stops the whole request, because a single answer speaks for all of them.
  const auto cannotAsk = [&now](const Claim& claim) { return IsOfAnother(claim) || Contains(now.asking, claim); };
  if (std::ranges::any_of(claims, cannotAsk)) co_return Answer{};
  // Serves twice: to undo the notes if they cannot be saved, and to tell which claims are new.
  const List before = Mine();
  engine::Preferences::Scope note;
  TakeOver(claims);
  if (!note.End()) {
    Keep(before);
    co_return Answer{};
  }
  // From here on `Pay` passes over these claims, so a state arriving during the wait cannot pay
  // them too.
  now.asking.insert(now.asking.end(), claims.begin(), claims.end());
  std::ranges::copy_if(claims, std::back_inserter(now.first),
                       [&before](const Claim& claim) { return !Contains(before, claim); });
  Answer answer = co_await ask();
  if (std::ranges::any_of(claims, IsOfAnother)) answer = {};  // who plays now has not asked, and goes on as he was
  // Must come before `Pay`, which would otherwise skip the very claims that were answered.
  Remove(now.asking, claims);

  // For a claim that was new, "taken before" becomes a no: the note goes and nothing is paid. If
  // it was noted earlier with 700 coins, the same answer pays them.
  const List paid = Pay([&](const Claim& claim) {
    if (!Contains(claims, claim)) return Answer{};
    const bool isElsewhere = answer.said == Said::TakenBefore && Contains(now.first, claim);
    return isElsewhere ? Answer{Said::No} : answer;
  });
  // Only now, since the function given to `Pay` still reads this list.
  Remove(now.first, claims);
  now.changed();  // what was asked for in vain is a note for all
  Answer shown{.said = answer.said};
  for (const Claim& claim : paid) shown.goods.insert(shown.goods.end(), claim.goods.begin(), claim.goods.end());
  co_return shown;
}

// While notes of another device may be coming, "taken before" is put off, because they could show
// that the present was paid there.
List Claims::Settle(const std::function<Answer(const Claim&)>& look) const {
  return Pay([&look](const Claim& claim) {
    const Answer answer = look(claim);
    return answer.said == Said::TakenBefore && Now().isNewsComing() ? Answer{} : answer;
  });
}

// A no drops the note, silence keeps it as it is, and the other two answers mark it paid. Notes
// that are paid, from another source or being asked for pass through unchanged, for `Keep` needs
// them all.
List Claims::Pay(const std::function<Answer(const Claim&)>& look) const {
  List notes, paid;
  for (Claim& note : Mine()) {
    const bool stands = note.source == source_ && !note.IsPaid() && !Contains(Now().asking, note);
    const Answer answer = stands ? look(note) : Answer{};
    if (answer.said == Said::No) continue;
    if (answer.said != Said::Nothing) {
      // An answer without goods leaves those first noted.
      if (!answer.goods.empty()) note.goods = answer.goods;
      note.payment = engine::NewGuid().substr(0, 8);
      paid.push_back(note);
    }
    notes.push_back(std::move(note));
  }
  // The notes are marked paid before the goods are given: `Keep` calls the listeners, and one that
  // settles again finds nothing left to pay.
  Keep(notes);
  for (const Claim& claim : paid) Earn(where_, claim.goods);
  return paid;
}
