#include "rewards/Claims.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "account/VantorHelper.h"
#include "foundation/PlayerPrefs.h"

using Notes = std::vector<Claim>;

static std::string KeyOf(const std::string& source) { return "Claims." + source; }

// Those whose answer is on its way, by their source.
static std::set<std::string>& Asking(const std::string& source) {
  struct AskedFor {
    std::map<std::string, std::set<std::string>> ids;
  };
  return World::Current().Own<AskedFor>().ids[source];
}

static bool Contains(const Notes& notes, const std::string& id) {
  return std::ranges::find(notes, id, &Claim::id) != notes.end();
}

static std::string Account() { return VantorHelper::UserId().value_or(""); }

// Those from before the first login belong to whoever comes.
static bool IsOfAnother(const Claim& claim) { return !claim.account.empty() && claim.account != Account(); }

Notes Claims::Standing() const {
  Notes notes = JsonPlayerPrefs<Notes>(KeyOf(source_)).Get();
  std::erase_if(notes, IsOfAnother);
  return notes;
}

// Notes come and go, but never change.
void Claims::Write(const Notes& notes) const {
  if (notes.size() == Standing().size()) return;
  JsonPlayerPrefs<Notes> stored(KeyOf(source_));
  Notes all = stored.Get();
  std::erase_if(all, std::not_fn(IsOfAnother));
  all.insert(all.end(), notes.begin(), notes.end());
  if (all.empty())
    engine::Preferences::Delete(KeyOf(source_));
  else
    stored.Set(all);
}

bool Claims::IsPaymentKept() {
  engine::Preferences::Scope payments;
  return payments.End();
}

const char* Claims::WhyNothingCame() {
  return IsPaymentKept() ? "Please check your\ninternet connection." : "Your device has no room\nto save it.";
}

void Claims::TakeOver(const Notes& claims) const {
  Notes notes = Standing();
  for (const Claim& claim : claims)
    if (!Contains(notes, claim.id)) notes.push_back({claim.id, claim.goods, Account()});
  Write(notes);
}

Task<Answer> Claims::Collect(Notes claims, std::function<Task<Answer>()> ask) const {
  const auto isAsking = [this](const Claim& claim) { return Asking(source_).contains(claim.id); };
  if (std::ranges::any_of(claims, isAsking)) co_return Answer{};
  const Notes unanswered = Standing();
  engine::Preferences::Scope note;
  TakeOver(claims);
  if (!note.End()) {
    Write(unanswered);
    co_return Answer{};
  }
  for (const Claim& claim : claims) Asking(source_).insert(claim.id);
  const Answer answer = co_await ask();
  for (const Claim& claim : claims) Asking(source_).erase(claim.id);

  const Notes paid = Settle([&](const Claim& claim) {
    if (!Contains(claims, claim.id)) return Answer{};
    const bool isElsewhere = answer.said == Said::TakenBefore && !Contains(unanswered, claim.id);
    return isElsewhere ? Answer{Said::No} : answer;
  });
  Answer shown{.said = answer.said};
  for (const Claim& claim : paid) shown.goods.insert(shown.goods.end(), claim.goods.begin(), claim.goods.end());
  co_return shown;
}

Notes Claims::Settle(const std::function<Answer(const Claim&)>& look) const {
  Notes paid, standing;
  for (Claim& claim : Standing()) {
    const Answer answer = Asking(source_).contains(claim.id) ? Answer{} : look(claim);
    if (answer.said == Said::Nothing) {
      standing.push_back(std::move(claim));
    } else if (answer.said != Said::No) {
      if (!answer.goods.empty()) claim.goods = answer.goods;
      paid.push_back(std::move(claim));
    }
  }
  Write(standing);
  for (const Claim& claim : paid) Earn(where_, claim.goods);
  return paid;
}
