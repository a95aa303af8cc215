#include "rewards/Claims.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "account/VantorHelper.h"
#include "engine/data/Codecs.h"
#include "foundation/PlayerPrefs.h"
#include "wallet/Wallet.h"

using List = std::vector<Claim>;

static constexpr const char* notesKey = "Claims";
static constexpr std::ptrdiff_t mostPaid = 50;  // that are still known

namespace {
struct State {
  std::map<std::string, std::set<std::string>> asking;  // those whose answer is on its way, by their source
  Event<> changed;
  std::function<bool()> isNewsComing = [] { return false; };
};
State& Now() { return World::Current().Own<State>(); }
}  // namespace

static bool Contains(const List& notes, const Claim& claim) {
  return std::ranges::any_of(notes, [&](const Claim& note) { return note.IsSame(claim); });
}

static bool IsOfAnother(const Claim& claim) { return !VantorHelper::IsMine(claim.account); }

// ---- the notes ----

Event<>& Claims::OnChange() { return Now().changed; }
std::function<bool()>& Claims::IsNewsComing() { return Now().isNewsComing; }

List Claims::Notes() {
  List notes = JsonPlayerPrefs<List>(notesKey).Get();
  std::erase_if(notes, IsOfAnother);
  return notes;
}

static void Keep(const List& notes) {
  JsonPlayerPrefs<List> stored(notesKey);
  const List before = stored.Get();
  List all = before;
  std::erase_if(all, std::not_fn(IsOfAnother));
  std::ptrdiff_t surplus = std::ranges::count_if(notes, &Claim::IsPaid) - mostPaid;
  for (const Claim& note : notes)
    if (!note.IsPaid() || surplus-- <= 0) all.push_back(note);
  if (all == before) return;
  stored.Set(all);
  Claims::OnChange()();
}

void Claims::Restore(List notes) {
  List known;
  for (Claim& note : notes) {
    note.account = VantorHelper::UserId().value_or("");
    if (!Contains(known, note))
      known.push_back(std::move(note));
    else
      for (const auto& [id, count] : note.goods) Wallet::Use(id, count);
  }
  Keep(known);
}

List Claims::Standing() const {
  List notes = Notes();
  std::erase_if(notes, [this](const Claim& note) { return note.source != source_ || note.IsPaid(); });
  return notes;
}

void Claims::TakeOver(const List& claims) const {
  List notes = Notes();
  for (Claim claim : claims) {
    claim.source = source_;
    if (claim.account.empty()) claim.account = VantorHelper::UserId().value_or("");
    if (!Contains(notes, claim)) notes.push_back(std::move(claim));
  }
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

// Whoever waits for the player's other devices waits in vain as long as a level or a popup keeps their news away.
Task<Answer> Claims::Collect(List claims, std::function<Task<Answer>()> ask) const {
  constexpr float patience = 5;
  if (Now().isNewsComing()) co_await UntilOrTimeout([] { return !Now().isNewsComing(); }, patience);
  for (Claim& claim : claims) claim.source = source_;
  std::set<std::string>& asking = Now().asking[source_];
  if (std::ranges::any_of(claims, [&](const Claim& claim) { return asking.contains(claim.id); })) co_return Answer{};
  const List before = Notes(), unanswered = Standing();
  engine::Preferences::Scope note;
  TakeOver(claims);
  if (!note.End()) {
    Keep(before);
    co_return Answer{};
  }
  for (const Claim& claim : claims) asking.insert(claim.id);
  const Answer answer = co_await ask();
  for (const Claim& claim : claims) asking.erase(claim.id);

  const List paid = Pay([&](const Claim& claim) {
    if (!Contains(claims, claim)) return Answer{};
    const bool isElsewhere = answer.said == Said::TakenBefore && !Contains(unanswered, claim);
    return isElsewhere ? Answer{Said::No} : answer;
  });
  Answer shown{.said = answer.said};
  for (const Claim& claim : paid) shown.goods.insert(shown.goods.end(), claim.goods.begin(), claim.goods.end());
  co_return shown;
}

List Claims::Settle(const std::function<Answer(const Claim&)>& look) const {
  return Pay([&look](const Claim& claim) {
    const Answer answer = look(claim);
    return answer.said == Said::TakenBefore && Now().isNewsComing() ? Answer{} : answer;
  });
}

List Claims::Pay(const std::function<Answer(const Claim&)>& look) const {
  List notes, paid;
  for (Claim& note : Notes()) {
    const bool stands = note.source == source_ && !note.IsPaid() && !Now().asking[source_].contains(note.id);
    const Answer answer = stands ? look(note) : Answer{};
    if (answer.said == Said::No) continue;
    if (answer.said != Said::Nothing) {
      if (!answer.goods.empty()) note.goods = answer.goods;
      note.payment = engine::NewGuid().substr(0, 8);
      paid.push_back(note);
    }
    notes.push_back(std::move(note));
  }
  Keep(notes);
  for (const Claim& claim : paid) Earn(where_, claim.goods);
  return paid;
}
