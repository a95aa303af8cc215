/*
 * Plays a shop against one JSON file, the book, which is read afresh for each change and written
 * back whole. An entry goes from Pending to Paid to Confirmed; what stands there as Paid when the
 * store starts is delivered to the game again. Start has to come first: it fills the products
 * among which Buy searches and keeps the callback that Deliver uses. Buy leads through a card to
 * Sell, which answers its own caller, while purchases that nobody waits for go out through
 * Deliver.
 */
#include "engine/services/StoreStandIn.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/device/Cards.h"
#include "engine/device/Device.h"

namespace engine {

using Entries = std::vector<StoreStandIn::Entry>;

// ---- the book ----

static constexpr const char* bookFile = "test-store.json";

// No file means an empty book. One that cannot be parsed is moved aside under a unique name, so
// that the next Write does not overwrite it.
Entries StoreStandIn::Book() {
  const std::optional<std::string> text = Files::Read(bookFile);
  if (!text) return {};
  try {
    return FromJsonText<Entries>(*text);
  } catch (const std::exception& error) {
    const std::string aside = std::string(bookFile) + ".damaged-" + NewGuid();
    Log::Error(fmt::format("the test store cannot read its book, which is now {}: {}", aside, error.what()));
    Files::Move(bookFile, aside);
    return {};
  }
}

// Replaces the whole file, so callers pass all the entries they read, not just the changed one.
static void Write(const Entries& book) { Files::Write(bookFile, ToJsonText(book)); }

// Gives the entry as it is then.
static std::optional<StoreStandIn::Entry> Move(const std::string& transactionId, StoreStandIn::State state) {
  Entries book = StoreStandIn::Book();
  const auto entry = std::ranges::find(book, transactionId, &StoreStandIn::Entry::transactionId);
  // An unknown transaction gives nothing and leaves the file untouched.
  if (entry == book.end()) return {};
  entry->state = state;
  Write(book);
  return *entry;
}

// ---- what things cost ----

namespace {
struct Currency {
  std::string_view code, sign, countries;

  // With a sign 4.99 becomes "$4.99"; without one the code stands in front, as in "SEK 4.99".
  std::string Text(double price) const {
    return sign.empty() ? fmt::format("{} {:.2f}", code, price) : fmt::format("{}{:.2f}", sign, price);
  }
};
}  // namespace

// A country that no row lists gets the first row, dollars. The table is static, so the reference
// stays valid.
static const Currency& CurrencyOf(const std::string& country) {
  static constexpr Currency currencies[]{{"USD", "$", "US PR EC SV PA"},
                                         {"EUR", "€", "AT BE CY DE EE ES FI FR GR HR IE IT LT LU LV MT NL PT SI SK"},
                                         {"GBP", "£", "GB"},
                                         {"JPY", "¥", "JP"},
                                         {"KRW", "₩", "KR"},
                                         {"CAD", "CA$", "CA"},
                                         {"AUD", "A$", "AU"},
                                         {"BRL", "R$", "BR"},
                                         {"MXN", "MX$", "MX"},
                                         {"CNY", "CN¥", "CN"},
                                         {"TWD", "NT$", "TW"},
                                         {"HKD", "HK$", "HK"},
                                         {"SEK", "", "SE"},
                                         {"NOK", "", "NO"},
                                         {"DKK", "", "DK"},
                                         {"CHF", "", "CH"},
                                         {"PLN", "", "PL"},
                                         {"CZK", "", "CZ"},
                                         {"HUF", "", "HU"},
                                         {"IDR", "", "ID"},
                                         {"THB", "", "TH"},
                                         {"VND", "", "VN"},
                                         {"INR", "", "IN"},
                                         {"RUB", "", "RU"},
                                         {"TRY", "", "TR"},
                                         {"ZAR", "", "ZA"}};
  const auto isSpent = [&](const Currency& currency) {
    // A single letter such as "E" would be found inside "EC", so only pairs count. The blanks keep
    // a pair from matching across two neighbours: "ES" is not in "DE SK".
    return country.size() == 2 && currency.countries.find(country) != std::string_view::npos;
  };
  const auto found = std::ranges::find_if(currencies, isSpent);
  return found == std::end(currencies) ? currencies[0] : *found;
}

// ---- the store ----

void StoreStandIn::Start(std::vector<StoreProduct> products, Delivery onDelivery,
                         std::function<void(const StoreResult&)> onStarted) {
  products_.clear();
  // A closed store has no products left, so each Buy after it ends with ProductUnavailable.
  if (manner == Manner::IsClosed)
    return World::Current().Post([onStarted] { onStarted({.reason = "PurchasingUnavailable"}); });
  const Currency& currency = CurrencyOf(Device::Current().facts.country);
  for (const StoreProduct& product : products) {
    const auto sold = std::ranges::find(known, product.storeId, &StoreProduct::storeId);
    // What the store does not know is dropped without an error; the game sees that only by its
    // absence from Products().
    if (sold == known.end()) continue;
    // The game's own id and type are kept; `known` gives only title and price.
    StoreProduct& here = products_.emplace_back(product);
    here.title = sold->title;
    // The number is not converted: 4.99 is "$4.99" in US and "€4.99" in DE.
    here.price = sold->price;
    here.currency = currency.code;
    here.priceText = currency.Text(sold->price);
  }
  onDelivery_ = std::move(onDelivery);
  World::Current().Post([this, onStarted] {
    // The game hears that the store is open before the first old purchase is delivered.
    onStarted({.ok = true});
    PayWhatIsOpen();
  });
}

void StoreStandIn::PayWhatIsOpen() {
  // An old customer gets a Confirmed entry for each lasting product the book lacks; counting by
  // store id keeps a second start from adding another. Restore tells of these, not this method.
  Entries book = Book();
  for (const StoreProduct& product : products_)
    if (isOldCustomer && product.type == ProductType::NonConsumable &&
        std::ranges::count(book, product.storeId, &Entry::storeId) == 0)
      book.push_back({NewGuid(), product.storeId, State::Confirmed});
  // Pending entries become Paid in the file before the game is told, so a crash in between loses
  // nothing.
  for (Entry& entry : book)
    if (entry.state == State::Pending) entry.state = State::Paid;
  if (!book.empty()) Write(book);
  for (const Entry& entry : book)
    if (entry.state == State::Paid) Deliver(entry);
}

StorePurchase StoreStandIn::Told(const Entry& entry) const {
  // A product that the game no longer lists is told by the store's id instead of the game's.
  const auto product = std::ranges::find(products_, entry.storeId, &StoreProduct::storeId);
  return {.productId = product == products_.end() ? entry.storeId : product->id,
          .transactionId = entry.transactionId,
          .orderId = "TEST-" + entry.transactionId,
          .isPaid = entry.state != State::Pending,
          .isConfirmed = entry.state == State::Confirmed};
}

void StoreStandIn::Deliver(const Entry& entry) const {
  // The callback and the purchase are copied into the task, because the entry often belongs to a
  // book that is gone when it runs.
  World::Current().Post([tell = onDelivery_, purchase = Told(entry)] { tell(purchase); });
}

// Both parameters are taken by value: the coroutine outlives the call, and references would dangle
// after the wait.
static Task<> After(float seconds, std::function<void()> action) {
  co_await Seconds(seconds);
  action();
}

void StoreStandIn::Buy(const std::string& id, PurchaseEnd onEnd) {
  const auto product = std::ranges::find(products_, id, &StoreProduct::id);
  if (product == products_.end())
    return World::Current().Post([onEnd] { onEnd({.reason = "ProductUnavailable"}, {}); });
  // The answer to the card works on a copy of the product, since another Start may refill
  // products_ while the card is open.
  Cards::Current().Show({.headline = "TEST STORE",
                         .lines = {"No money is taken", product->title, product->priceText},
                         .buttons = {"Buy", "Cancel"}},
                        [this, product = *product, onEnd](const CardEnd& end) {
                          // Button 0 is "Buy"; any other end of the card counts as cancelling.
                          if (end.button != 0) return onEnd({.reason = "UserCancelled"}, {});
                          if (manner == Manner::Declines) return onEnd({.reason = "PaymentDeclined"}, {});
                          Sell(product, onEnd);
                        });
}

void StoreStandIn::Sell(const StoreProduct& product, const PurchaseEnd& onEnd) {
  const Entry entry{NewGuid(), product.storeId, manner == Manner::PaysLater ? State::Pending : State::Paid};
  try {
    // The book is written before anyone is told. If that fails, the purchase did not happen and
    // the caller gets the error's text.
    Entries book = Book();
    book.push_back(entry);
    Write(book);
  } catch (const std::exception& error) {
    return onEnd({.reason = "Unknown", .message = error.what()}, {});
  }
  // The entry is already saved as Paid but never answered, so the next start has to deliver it.
  // _Exit runs no destructors, much like a real crash.
  if (manner == Manner::Crashes) std::_Exit(1);
  if (entry.state == State::Pending)
    After(20, [this, id = entry.transactionId] {
      if (const auto paid = Move(id, State::Paid)) Deliver(*paid);
    }).Forget();
  // A pending purchase is also ok here; only isPaid tells the caller to hold the goods back.
  onEnd({.ok = true}, Told(entry));
}

// The entry stays in the book, consumables too, but start no longer delivers it.
void StoreStandIn::Confirm(const std::string& transactionId) try { Move(transactionId, State::Confirmed); }
FAILS_WITH()

void StoreStandIn::Restore(std::function<void(const StoreResult&)> onRestored) {
  // Paid entries are delivered along with Confirmed ones; consumables and pending entries are
  // passed over.
  for (const Entry& entry : Book())
    for (const StoreProduct& product : products_)
      if (product.storeId == entry.storeId && product.type != ProductType::Consumable && entry.state != State::Pending)
        Deliver(entry);
  World::Current().Post([onRestored] { onRestored({.ok = true}); });
}

}  // namespace engine
