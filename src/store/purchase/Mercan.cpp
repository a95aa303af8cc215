/*
 * Runs real-money buying from opening the store to the books. Start waits for a network, opens the
 * store with the catalogue's items, takes over its prices and, on Google, restores what is owned.
 * A purchase passes the bans, then the checks of Buy, then the store; what comes back goes through
 * Take to Deliver, and only a fresh delivery reaches Count. Purchases nobody waits for enter
 * through TakeLate, the callback handed over when the store is opened, and share that path. The
 * store's phase, the purchase under way, the pending ids and the events live in one State.
 */
#include "store/purchase/Mercan.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "account/VantorHelper.h"
#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/MoneyEvents.h"
#include "consent/Controllers.h"
#include "engine/data/Codecs.h"
#include "engine/data/EnumName.h"
#include "engine/data/Text.h"
#include "engine/net/Http.h"
#include "engine/services/Services.h"
#include "foundation/Assertion.h"
#include "foundation/Flag.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "session/AdBreak.h"
#include "store/purchase/Delivery.h"
#include "store/purchase/PurchaseRecord.h"
#include "store/purchase/PurchaserRecord.h"
#include "wallet/AmazonStoreSupport.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

using engine::NameOf;
using engine::StoreProduct;
using engine::StorePurchase;
using engine::StoreResult;

namespace {

struct State {
  enum { Closed, Opening, Open } store = Closed;
  bool isPurchasing = false;
  std::set<std::string> pending;  // ids in the catalogue
  Event<> finishInitialize;
  Event<const ShopItem&, Reason> purchaseFailed;
  Event<const ShopItem&, const Goods&> lateDelivery;
};
State& Current() { return World::Current().Own<State>(); }

engine::StoreService& Store() { return *engine::Services::Current().store; }
MercanScriptable& Catalogue() { return MercanScriptable::Instance(); }

Reason ReasonOf(const std::string& name) {
  // enum_from_string leaves its target alone when no name matches, so a reason the game does not
  // list stays Unknown, and ReasonFor then logs the store's message instead.
  Reason reason = Reason::Unknown;
  boost::describe::enum_from_string(name.c_str(), reason);
  return reason;
}

const char* WordFor(bool ok) { return ok ? "success" : "fail"; }
bool HasNetwork() { return engine::CurrentReachability() != engine::Reachability::None; }

// Gives the store's own entry, with price and currency, or null when the store does not list the
// item.
const StoreProduct* Sold(const std::string& shopItemId) {
  const auto& products = Store().Products();
  const auto product = std::ranges::find(products, shopItemId, &StoreProduct::id);
  return product == products.end() ? nullptr : &*product;
}

}  // namespace

bool Mercan::IsInitialized() { return Current().store == State::Open; }
bool Mercan::IsPurchasing() { return Current().isPurchasing; }
bool Mercan::IsPending(const std::string& shopItemId) { return Current().pending.contains(shopItemId); }
Event<>& Mercan::OnFinishInitialize() { return Current().finishInitialize; }
Event<const ShopItem&, Reason>& Mercan::OnPurchaseFailed() { return Current().purchaseFailed; }
Event<const ShopItem&, const Goods&>& Mercan::OnLateDelivery() { return Current().lateDelivery; }

// ---- what is told of a purchase, once nothing can undo it ----

static std::string ReasonFor(const PurchaseOutput& output) {
  // Only an Unknown reason is replaced by the store's message, cut to 64 UTF-16 units; a known one
  // keeps its name even if a message came along.
  const bool isExplained = output.reason == Reason::Unknown && !output.detailReason.empty();
  return isExplained ? engine::CutUtf16(output.detailReason, 0, 64) : NameOf(output.reason);
}

static void LogEnd(const std::string& productId, const PurchaseOutput& output, const std::string& reason, float seconds,
                   const std::string& price) {
  AnalyticsHelper::LogEvent("purchase", WordFor(output.ok), productId, reason, seconds, output.transactionId,
                            Profile::LastStageName(), price);
}

// Call it once for each delivery, and only for one with a product: the totals are raised at every
// call.
static void Count(const Delivery& delivery, const StorePurchase& purchase) {
  const ShopItem& product = *delivery.product;
  PurchaseRecord::Send(purchase.transactionId, product.productId).Forget();
  // A present of the store's is entered in the books above, but must not make the player rich or
  // raise what he has paid.
  if (delivery.output.isPlayGrantedReward) return;
  Mercan::SetIsRich(true);
  Mercan::CountPayment(product);
  // A price that is no number skips these two reports, while CountPayment above still counts the
  // purchase, with an amount of 0.
  if (const auto price = engine::ParseNumber(product.price)) {
    ActionEventManager::AddPrice("AEO_PURCHASE", static_cast<float>(*price));
    PurchaserRecord::Report(product.id, product.price).Forget();
  }
  if (const StoreProduct* sold = Sold(product.id))
    AnalyticsHelper::SendPurchaseEventRequest(analytics::PurchaseEventSchema{
        {.definition = {product.id},
         .metadata = {.isoCurrencyCode = sold->currency, .localizedPrice = engine::NumberText(sold->price)},
         .transactionID = delivery.output.transactionId}});
}

// The set follows what the store said last: an unpaid purchase enters it, the paid one takes it
// out again. Being told twice changes nothing.
static Delivery Take(const StorePurchase& purchase) {
  if (purchase.isPaid)
    Current().pending.erase(purchase.productId);
  else
    Current().pending.insert(purchase.productId);
  return Deliver(purchase);
}

// What nobody waits for: an earlier run left it open, it was paid at last, or the player owns it for good.
static void TakeLate(const StorePurchase& purchase) {
  const Delivery delivery = Take(purchase);
  // No product means that nothing was granted now: neither the totals nor the player should hear
  // of it again.
  if (!delivery.product) return;
  Count(delivery, purchase);
  const std::string reason = delivery.output.isPlayGrantedReward ? "PlayGrantedReward" : ReasonFor(delivery.output);
  LogEnd(delivery.product->id, delivery.output, reason, -1, delivery.product->price);
  Mercan::OnLateDelivery()(*delivery.product, delivery.output.goods);
}

// ---- the start ----

Task<> Mercan::Start() {
  co_await NextFrame();
  while (!HasNetwork()) co_await Unhurried(Seconds(1));
  const InitializationOutput opened = co_await Initialize();
  // A store that failed to start is Closed, so a later Initialize may try again; Start itself does
  // not.
  if (!opened.ok) co_return;
  UpdateServerPrices();
  if (ApplicationUtil::IsRuntimeGoogleStore()) co_await Restore();
}

static Reason WhyNotOpen() {
  // The network is asked first, so an open store without one answers NetworkNotReachable rather
  // than AlreadyInitialized.
  if (!HasNetwork()) return Reason::NetworkNotReachable;
  if (Current().store == State::Open) return Reason::AlreadyInitialized;
  return Current().store == State::Opening ? Reason::AlreadyOnProcess : Reason::None;
}

static Task<InitializationOutput> Open() {
  if (const Reason reason = WhyNotOpen(); reason != Reason::None) co_return InitializationOutput{.reason = reason};
  // Set before the store is called, so a second Open during the wait is turned away with
  // AlreadyOnProcess.
  Current().store = State::Opening;
  std::vector<StoreProduct> products;
  for (const ShopItem& item : Catalogue().shopItems)
    products.push_back({.id = item.id, .storeId = item.productId, .type = item.productType});
  const Signal<StoreResult> started;
  Store().Start(std::move(products), TakeLate, [started](const StoreResult& result) {
    // The state changes before the signal is given: whoever resumes finds IsInitialized already
    // right.
    Current().store = result.ok ? State::Open : State::Closed;
    if (result.ok) AnalyticsHelper::LogEvent("IAPHelper_Initialized", "success");
    started.Give(result);
  });
  co_await started.Given();
  const StoreResult& result = started.Value();
  co_return InitializationOutput{result.ok, result.ok ? Reason::None : ReasonOf(result.reason), result.message};
}

Task<InitializationOutput> Mercan::Initialize() {
  const InitializationOutput output = co_await Open();
  AnalyticsHelper::LogEvent("Mercan_PrepareStore", WordFor(output.ok), NameOf(output.reason), output.detailReason);
  // Raised for every outcome, also when Open turned the call away because another is still
  // running, so listeners should ask IsInitialized.
  OnFinishInitialize()();
  co_return output;
}

// ---- buying ----

static std::optional<PurchaseOutput> WhyForbidden(const std::string& productId) {
  if (AgeSignals::Controllers::IsRestricted(AgeSignals::Restrictions::Purchases)) {
    AnalyticsHelper::LogEvent("purchase", "AgeRestricted", productId);
    AnalyticsHelper::LogEvent("AgeSignals", "OnSupervised", "AgeRestricted", productId);
    return PurchaseOutput{.reason = Reason::AgeRestricted};
  }
  const auto& bans = VantorHelper::BanInfos();
  const auto ban = std::ranges::find(bans, vantor::RestrictionType::Iapblock, &BanRestriction::reason);
  if (ban == bans.end()) return std::nullopt;
  return PurchaseOutput{.reason = Reason::IAPBanUser, .detailReason = ban->GetExpiredAtLocalString()};
}

// The order matters: product is tested for null before its id is read, and the store must be open
// before Sold is asked. An item that the store lists but this version cannot grant is refused
// here, before money is taken.
static Reason WhyNotSold(const ShopItem* product) {
  if (!HasNetwork()) return Reason::NetworkNotReachable;
  if (!Mercan::IsInitialized()) return Reason::Uninitialized;
  if (Mercan::IsPurchasing()) return Reason::AlreadyOnProcess;
  if (!product) return Reason::InvalidProductId;
  return Sold(product->id) && CanBeGranted(*product) ? Reason::None : Reason::NullProduct;
}

// The delivery is over before anybody waits for a frame.
static Task<PurchaseOutput> Buy(const ShopItem* product) {
  if (const Reason reason = WhyNotSold(product); reason != Reason::None) co_return PurchaseOutput{.reason = reason};
  // No wait lies between the check of IsPurchasing and this line, so a second call cannot slip in.
  // The object lives to the end of the coroutine, through the early return below as well.
  const Flag purchasing(Current().isPurchasing);
  const bool isForm =
      ApplicationUtil::IsRuntimeAmazonStore() && product->productType == engine::ProductType::Subscription;
  // An Amazon subscription is bought as a child item. Only this coroutine's pointer changes:
  // Purchase goes on logging and reporting a failure under the item that was asked for.
  if (isForm) product = AmazonStoreSupport::GetChildShopItem(product->productId);
  if (!product) co_return PurchaseOutput{.reason = Reason::InvalidProductId};
  Platform::SetRecoverPoint("mercan");
  AdBreak::Begin(50);
  const Signal<PurchaseOutput> ended;
  Store().Buy(product->id, [ended](const StoreResult& result, const StorePurchase& purchase) {
    if (!result.ok) return ended.Give({.reason = ReasonOf(result.reason), .detailReason = result.message});
    // Delivered and counted inside the store's callback, before the signal wakes the buyer. A
    // delivery without a product still ends the wait with its output, but counts nothing.
    const Delivery delivery = Take(purchase);
    if (delivery.product) Count(delivery, purchase);
    ended.Give(delivery.output);
  });
  co_await ended.Given();
  co_return ended.Value();
}

Task<PurchaseOutput> Mercan::Purchase(std::string productId) {
  // A forbidden purchase leaves without the try and end entries and without OnPurchaseFailed; the
  // caller learns of it from the output.
  if (const auto forbidden = WhyForbidden(productId)) co_return *forbidden;
  const ShopItem* product = Catalogue().GetShopItemByProductID(productId);
  const std::string price = product ? product->price : "";
  AnalyticsHelper::LogEvent("purchase", "try", productId, Profile::LastStageName(), price);
  const double begun = World::Current().clock.Real();
  const PurchaseOutput output = co_await Buy(product);
  LogEnd(productId, output, ReasonFor(output), static_cast<float>(World::Current().clock.Real() - begun), price);
  // A product that the catalogue does not know is logged as failed, with an empty price, but
  // raises no event, as there is no item to hand over.
  if (!output.ok && product) OnPurchaseFailed()(*product, output.reason);
  co_return output;
}

static Task<RestoreOutput> BringBack() {
  if (!HasNetwork()) co_return RestoreOutput{.reason = Reason::NetworkNotReachable};
  if (!Mercan::IsInitialized()) co_return RestoreOutput{.reason = Reason::Uninitialized};
  if (ApplicationUtil::IsAmazonStore() || ApplicationUtil::HasNotStore())
    co_return RestoreOutput{.reason = Reason::UnsupportedStoreType};
  const Signal<bool> ended;
  // The answer only says whether restoring went well. What is owned arrives apart from it, through
  // TakeLate.
  Store().Restore([ended](const StoreResult& result) { ended.Give(result.ok); });
  co_await ended.Given();
  co_return RestoreOutput{ended.Value(), ended.Value() ? Reason::None : Reason::FailRestoreTransactions};
}

Task<RestoreOutput> Mercan::Restore() {
  const RestoreOutput output = co_await BringBack();
  AnalyticsHelper::LogEvent("Mercan_Restore", WordFor(output.ok), NameOf(output.reason));
  co_return output;
}

// ---- what is sold ----

// Players know their own sign; a rare one gives way to the currency's name.
static bool IsSignKnown(const std::string& currency) {
  static constexpr std::string_view known[]{"USD", "CAD", "AUD", "JPY", "EUR", "GBP", "KRW", "RUB",
                                            "BRL", "MXN", "CNY", "TWD", "HKD", "INR", "EGP", "TRY"};
  return std::ranges::find(known, currency) != std::end(known);
}

void Mercan::UpdateServerPrices() try {
  for (const StoreProduct& sold : Store().Products()) {
    const ShopItem* item = Catalogue().GetShopItemByID(sold.id);
    const bool isWhole = sold.price == std::floor(sold.price), usesSign = IsSignKnown(sold.currency);
    // A currency with a known sign keeps the store's own text. Otherwise 5 in CHF becomes "CHF 5"
    // and 4.5 becomes "CHF 4.50".
    item->SetServerPrice(usesSign ? sold.priceText
                                  : sold.currency + " " + engine::NumberText(sold.price, isWhole ? "0" : "0.00"));
    if (ApplicationUtil::IsRuntimeAmazonStore() && item->productType == engine::ProductType::Subscription)
      AmazonStoreSupport::UpdateServerPrice(*item, usesSign);
  }
}
FAILS_WITH()

void Mercan::DisableCashPurchase() {
  for (ShopItem& item : Catalogue().shopItems)
    if (item.IsCashPrice()) item.enabled = false;
}

void Mercan::DisableShopItemByPriceID(const std::string& productId) {
  ShopItem* item = Catalogue().GetShopItemByProductID(productId);
  Assertion::Check(item, "Nothing is sold as " + productId);
  if (item) item->enabled = false;
}

void Mercan::Refund(const std::string& productId) {
  const ShopItem* item = Catalogue().GetShopItemByProductID(productId);
  Assertion::Check(item, "Nothing was sold as " + productId);
  if (item) Wallet::Refund(*item);
}

void Mercan::OpenStore(const std::string& program) {
  Platform::SetRecoverPoint("mercan");
  NativeInterface::OpenStore(program.empty() ? NativeInterface::GetBundleIdentifier() : program);
}

void Mercan::SearchStore(const std::string& words) {
  Assertion::Check(!words.empty(), "The store was searched for nothing");
  if (words.empty()) return;
  Platform::SetRecoverPoint("mercan");
  // Escaped, so that an ampersand in the words stays part of the search instead of starting a new
  // parameter.
  NativeInterface::OpenURL("market://search?c=apps&q=" + engine::UrlEscape(words));
}
