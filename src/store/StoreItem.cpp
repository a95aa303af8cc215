/*
 * Fills the store's rows from a product id. The base class sets the coins and the price and keeps
 * the id for the buy button; the bundle and coin rows call it first and then add their own
 * pictures. Bundles take their look from a table by id, while coin packs choose a picture by
 * amount. Rows are reused, so each SetData must set or hide whatever an earlier product may have
 * left behind.
 */
#include "store/StoreItem.h"

#include <algorithm>
#include <array>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "store/StoreRewardIcon.h"
#include "store/StoreShelf.h"
#include "store/purchase/UserGradeInfo.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

static const ShopItem& ProductOf(const std::string& id) { return MercanScriptable::Instance().ShopItemOf(id); }

static int CoinsIn(const std::string& shopItemId) {
  // The free coins are answered here, before the catalogue is asked for a product of that id.
  return shopItemId == StoreShelf::freeCoins ? StoreShelf::coinsOfVideo
                                             : CountIn(ProductOf(shopItemId).rewards, Item::Coins);
}

void StoreItem::SetData(const std::string& shopItemId) {
  shopItemId_ = shopItemId;
  coin->SetText(CountText(CoinsIn(shopItemId)));
  cost->SetText(shopItemId == StoreShelf::freeCoins ? "Get Free" : ProductOf(shopItemId).GetPriceString());
}

// ---- bundles ----

namespace {

// Frame, picture's place, contents, remark, shine.
using Theme = std::array<const char*, 5>;
constexpr Theme blue{"bg_bundleItem_blueOut", "bg_bundleItem_blueIn", "bg_bundleInfo_blueLarge",
                     "bg_bundleInfo_blueSmall", "fx_back_blue"};
constexpr Theme green{"bg_bundleItem_greenOut", "bg_bundleItem_greenIn", "bg_bundleInfo_greenLarge",
                      "bg_bundleInfo_greenSmall", "fx_back_green"};
constexpr Theme yellowGreen{"bg_bundleItem_greenOut_02", "bg_bundleItem_greenIn_02", "bg_bundleInfo_greenLarge",
                            "bg_bundleInfo_greenSmall", "fx_back_green"};
constexpr Theme purple{"bg_bundleItem_purpleOut", "bg_bundleItem_purpleIn", "bg_bundleInfo_purpleLarge",
                       "bg_bundleInfo_purpleSmall", ""};

struct Badge {
  const char *sprite = "", *words = "";
};
constexpr Badge x4{"badge_x4", "x4"}, x3{"badge_x3", "x3"}, bestValue{"badge_bestValue", "Best\nvalue"},
    popular{"badge_popular", "Popular"}, onlyForYou{"badge_onlyForYou", "Only\nfor you"};

// `theme` is a reference, so a Look must point to one of the constants above, which live as long
// as the program.
struct Look {
  const char* id;
  const Theme& theme;
  const char* picture;
  Badge badge;
  const char* badgeFor;  // the grades that see it: VVIPS, VIPS, ROOKIES, NEWBIES, all others
};
// A new bundle needs an entry here, or StoreItem_Big::SetData throws for it. The signs stand in
// the order of the grades: "++--+" shows the badge to grades 0 and 1 and to those from 4 on, but
// not to 2 and 3. "master" shows none to anybody, so its badge may stay empty.
constexpr std::array looks{
    Look{"beginner", blue, "img_beginnerBundle_shop", x4, "+++++"},
    Look{"niceweekend", yellowGreen, "img_weekendBundle_shop", x3, "+++++"},
    Look{"newweekend", green, "img_weekendBundle_shop", x3, "-++++"},
    Look{"newchampion", purple, "img_championBundle_shop", bestValue, "+++++"},
    Look{"expert", purple, "img_expertBundle_shop", popular, "++--+"},
    Look{"advanced", purple, "img_advancedBundle_shop", popular, "--++-"},
    Look{"proficient", purple, "img_proficientBundle_shop", onlyForYou, "+----"},
    Look{"lumi", purple, "img_lumiBundle_shop", onlyForYou, "-+++-"},
    Look{"master", purple, "img_masterBundle_shop", {}, "-----"},
};

bool ShowsBadge(const Look& look) {
  const auto grade = static_cast<std::size_t>(UserGradeInfo::GetUserGrade());
  // Grades above 3 share the fifth sign: grade 6 reads place 4. Each `badgeFor` therefore needs
  // five characters.
  return look.badgeFor[std::min(grade, std::size_t{4})] == '+';
}

}  // namespace

void StoreItem_Big::SetData(const std::string& shopItemId) {
  StoreItem::SetData(shopItemId);
  const auto look = std::ranges::find(looks, shopItemId, &Look::id);
  if (look == looks.end()) throw std::invalid_argument("nobody has drawn the bundle '" + shopItemId + "'");
  for (std::size_t i = 0; i < backgrounds.size(); ++i) {
    // `at` throws if the row has more backgrounds than a theme has pictures. An empty name hides
    // its image, as the shine of the purple theme.
    const char* sprite = look->theme.at(i);
    backgrounds[i]->Object().SetActive(*sprite != '\0');
    if (*sprite != '\0') backgrounds[i]->SetSprite(sprite);
  }
  goodsImg->SetSprite(look->picture);
  const bool showsBadge = ShowsBadge(*look);
  saleBadge->Object().SetActive(showsBadge);
  if (showsBadge) {
    saleBadge->SetSprite(look->badge.sprite);
    badgeText->SetText(look->badge.words);
  }
  const ShopItem& product = ProductOf(shopItemId);
  title->SetText(product.name);
  // Both "niceweekend" and "newweekend" end this way, so a weekend bundle with another ending
  // would show no time.
  const bool isOnce = shopItemId == "beginner", isForWeekend = shopItemId.ends_with("weekend");
  remark->SetActive(isOnce || isForWeekend);
  lastChance->SetActive(isOnce);
  weekendTime->SetActive(isForWeekend);
  lightDust->SetActive(shopItemId == "niceweekend");
  StoreRewardIcon::ShowRow(rewards, product.rewards);
}

// ---- coins ----

// From three coins to a wheelbarrow.
static const char* PictureOf(int coins) {
  static constexpr std::array<std::pair<int, const char*>, 5> packs{
      {{100, "img_coin0"}, {650, "img_coin350"}, {1200, "img_coin400"}, {2400, "img_coin700"}, {5000, "img_coin1400"}}};
  // The first bound that is not below the amount wins, so the packs must stay in rising order: 650
  // coins give "img_coin350", 651 give "img_coin400", and anything above 5000 gets the last
  // picture.
  const auto pack = std::ranges::find_if(packs, [coins](const auto& one) { return coins <= one.first; });
  return pack == packs.end() ? "img_coin5000" : pack->second;
}

void StoreItem_Small::SetData(const std::string& shopItemId) {
  StoreItem::SetData(shopItemId);
  picture->SetSprite(PictureOf(CoinsIn(shopItemId)));
  const bool isFree = shopItemId == StoreShelf::freeCoins;
  background->SetSprite(isFree ? "bg_pkgCoin_Free" : "bg_pkgCoin");
  adsIcon->SetActive(isFree);
  const Vec2 size = Object().GetRect().Size();
  // The shape is read from the row's present size, so the size must be set before SetData, as
  // StoreList::GetRow does. A row of 300 by 100 is "wide", one of 200 by 100 still "narrow".
  Get<engine::Animator>()->Play(size.x > 2 * size.y ? "wide" : "narrow");
}
