/*
 * Puts together the ordered list of product ids for one player and one view. The grade picks a
 * shelf, which gives the order of bundles and the short choice for the popup's beginning. Products
 * then adds the special bundles, the other bundles, the free coins and the coin packs, in that
 * order. Nothing is kept between calls, so a caller asks again after a purchase or a video.
 */
#include "store/StoreShelf.h"

#include <array>

#include "ads/RewardAd.h"
#include "engine/data/Preferences.h"
#include "store/purchase/Mercan.h"
#include "time/Weekend.h"

namespace {

using Ids = std::vector<std::string>;

const Ids coinPacks{"lumicoin100", "lumicoin650", "lumicoin1200", "lumicoin2400", "lumicoin5000", "lumicoin11000"};

struct Shelf {
  const char* weekend;  // on Saturdays and Sundays
  bool isWeekendFirst;  // before the beginner's bundle
  Ids bundles;
  // With these the popup begins: one bundle behind the beginner's or the weekend's, two where neither stands.
  const char* second;
  Ids firstTwo, firstCoins;
};

const Shelf& ShelfOf(USER_GRADE grade, bool isRich) {
  // Indexed by the number of the grade, so the order here must follow that of USER_GRADE up to
  // NEWBIES.
  static const std::array<Shelf, 4> payers{{
      {"niceweekend",
       true,
       {"newchampion", "expert", "advanced", "lumi", "master", "proficient"},
       "expert",
       {"proficient", "expert"},
       {"lumicoin650"}},
      {"newweekend",
       true,
       {"expert", "advanced", "lumi", "newchampion", "master", "proficient"},
       "expert",
       {"expert", "lumi"},
       {"lumicoin100"}},
      {"newweekend",
       false,
       {"advanced", "lumi", "expert", "proficient", "master", "newchampion"},
       "lumi",
       {"advanced", "lumi"},
       {"lumicoin100", "lumicoin650"}},
      {"newweekend",
       false,
       {"lumi", "advanced", "expert", "proficient", "master", "newchampion"},
       "lumi",
       {"lumi", "advanced"},
       {"lumicoin100"}},
  }};
  static const Shelf formerPayer{"newweekend",
                                 false,
                                 {"newchampion", "master", "proficient", "expert", "advanced", "lumi"},
                                 "expert",
                                 {"expert", "lumi"},
                                 {"lumicoin100", "lumicoin650"}};
  static const Shelf everybody{"newweekend",
                               false,
                               {"lumi", "advanced", "expert", "proficient", "master", "newchampion"},
                               "lumi",
                               {"lumi", "advanced"},
                               {"lumicoin100", "lumicoin650"}};
  if (grade <= USER_GRADE::NEWBIES) return payers.at(static_cast<std::size_t>(grade));
  return isRich ? formerPayer : everybody;
}

}  // namespace

Ids StoreShelf::Products(View view, USER_GRADE grade) {
  const Shelf& shelf = ShelfOf(grade, Mercan::IsRich());
  const bool isPayer = grade <= USER_GRADE::NEWBIES, isFirst = view == View::FirstOfPopup;
  // True means already bought, which takes the bundle off the shelf.
  const bool hasBeginner = engine::Preferences::GetText("buyBeginner") == "true";
  const bool hasFreeCoins = RewardAd::GetDailyFreeCoinCount() < RewardAd::freeCoinsADay;

  // Payers see only the first of the two at the beginning. The popup shows others the weekend's beside the beginner's.
  const bool hasWeekend = WeekendSystem::IsWeekendDay() && (isPayer || view == View::Page || !hasBeginner);
  // An empty id holds the place of a bundle that is not on sale, until the erase below.
  const std::string beginner = hasBeginner ? "" : "beginner", weekend = hasWeekend ? shelf.weekend : "";
  Ids products = shelf.isWeekendFirst ? Ids{weekend, beginner} : Ids{beginner, weekend};
  // This comes before the erase, so it drops the second place even if the first is empty. With the
  // weekend first, a weekday and the beginner's bundle unsold, {"", "beginner"} becomes {""}, then
  // nothing, and `firstTwo` steps in.
  if (isFirst && isPayer) products.pop_back();
  std::erase(products, "");

  const auto add = [&](const Ids& more) { products.insert(products.end(), more.begin(), more.end()); };
  // The short view is filled up to two bundles: {"beginner"} alone gets `second` behind it, and
  // two special ones get nothing more.
  if (!isFirst)
    add(shelf.bundles);
  else if (products.empty())
    add(shelf.firstTwo);
  else if (products.size() == 1)
    add({shelf.second});

  if (hasFreeCoins && (!isFirst || !isPayer)) add({freeCoins});
  add(isFirst ? shelf.firstCoins : coinPacks);
  // Takes the place of the free coins. Those who are not payers have two packs in `firstCoins`, so
  // either way three stand at the end and fill one row of the list.
  if (isFirst && !isPayer && !hasFreeCoins) add({"lumicoin1200"});
  return products;
}
