#include "presents/StudioGifts.h"

#include <algorithm>
#include <set>

#include "account/AccountStart.h"
#include "account/JsonService.h"
#include "platform/PlayerPrefsSerializer.h"
#include "presents/FrostelRecords.h"
#include "presents/Letters.h"
#include "presents/StudioGoods.h"
#include "wallet/Items.h"

using Items = std::vector<ItemInfo>;

static constexpr JsonService server{.section = "frostel", .yes = JsonService::Yes::AnythingButFailure};
static const Claims gifts("gifts", Where::StudioGift);

static Goods ContentsOf(const ItemInfo& item) { return StudioGoods(item.type, item.itemId, item.itemCount); }

// ---- what the server is asked ----

// What it has given before it refuses, without saying why. A note tells whether that had come in vain.
static Task<Answer> Receive(std::vector<std::string> ids) {
  const Reply<TSBSResponse> reply =
      co_await server.Ask<TSBSResponse>("/ReceiveMultipleItems", ReceiveMultipleItemsParam{std::move(ids)});
  co_return Answer{reply ? Said::Yes : reply.IsRefusal() ? Said::TakenBefore : Said::Nothing};
}

// ---- letters ----

static std::string TitleOf(const ItemInfo& item) {
  return item.inGameNotiTitle.empty() ? "Received Items" : item.inGameNotiTitle;
}

// An item without a picture needs words, also where the studio sends none.
static std::string WordsOf(const ItemInfo& item) {
  if (!item.inGameNotiMsg.empty() || item.itemId != Item::LogUpload) return item.inGameNotiMsg;
  return "Help us to help you: tap \"Send Log\" in the settings.";
}

static Letter NoticeOf(const ItemInfo& item) {
  return {.title = TitleOf(item), .words = item.inGameNotiMsg, .take = [id = item._id] { return Receive({id}); }};
}

// All of them come in one letter.
static void HandInGoods(const Items& items) {
  Letter letter;
  std::vector<Claim> claims;
  std::vector<std::string> ids;
  for (const ItemInfo& item : items) {
    const Goods goods = ContentsOf(item);
    if (goods.empty()) continue;
    if (claims.empty()) letter.title = TitleOf(item);
    if (letter.words.empty()) letter.words = WordsOf(item);
    AddGoods(letter.goods, goods);
    claims.push_back({item._id, goods});
    ids.push_back(item._id);
  }
  if (claims.empty()) return;
  letter.take = [claims, ids] { return gifts.Collect(claims, [ids] { return Receive(ids); }); };
  Letters::Instance().HandIn(std::move(letter));
}

// Those that this run of the program has not shown yet.
static Items TakeNew(Items items) {
  struct Shown {
    std::set<std::string> ids;
  };
  std::erase_if(items,
                [&](const ItemInfo& item) { return !World::Current().Own<Shown>().ids.insert(item._id).second; });
  return items;
}

Task<> StudioGifts::Load() {
  co_await AccountStart::Over();
  const Reply<LoadItemsResult> reply = co_await server.Ask<LoadItemsResult>("/LoadItems");
  if (!reply) co_return;
  const auto look = [&reply](const Claim& gift) {
    return Answer{std::ranges::count(reply->items, gift.id, &ItemInfo::_id) > 0 ? Said::Nothing : Said::TakenBefore};
  };
  for (const Claim& gift : gifts.Settle(look)) Letters::Instance().Land(gift.goods);
  Items items = TakeNew(reply->items);
  for (const ItemInfo& item : items)
    if (item.IsNotice()) Letters::Instance().HandIn(NoticeOf(item));
  std::erase_if(items, &ItemInfo::IsNotice);
  const auto presents =
      std::ranges::partition(items, [](const ItemInfo& item) { return item.itemId == Item::LogUpload; });
  HandInGoods({items.begin(), presents.begin()});  // its letter is taken by reading it
  HandInGoods({presents.begin(), items.end()});
}

void StudioGifts::LookUp() {
  if (!gifts.Standing().empty()) Load().Forget();
}

// What the player accepted with a version that noted it elsewhere.
void StudioGifts::Start() {
  constexpr const char* key = "FrostelAcceptedItems";
  std::vector<Claim> notes;
  for (const ItemInfo& item : PlayerPrefsSerializer::Load<Items>(key)) notes.push_back({item._id, ContentsOf(item)});
  gifts.TakeOver(notes);
  engine::Preferences::Delete(key);
}
