#include "analytics/ActionEventManager.h"

namespace analytics {

static std::vector<int> Each(int first, int last, int step = 1) {
  std::vector<int> thresholds;
  for (int threshold = first; threshold <= last; threshold += step) thresholds.push_back(threshold);
  return thresholds;
}

std::vector<ActionEventRule> ActionEventCatalogue() {
  using enum ActionEventType;
  return {
      // What the first day says of the value of the first thirty.
      {.key = "AEO_LEVEL_CV30", .watches = "AEO_LEVEL", .type = INST},
      {.key = "AEO_CONT_CV30", .watches = "AEO_CONT", .type = INST},
      {.key = "AEO_GETC_CV30", .watches = "AEO_GETC", .type = INST},
      {.key = "AEO_INADS_CV30", .watches = "AEO_INADS", .type = INST},
      {.key = "AEO_PTIME_CV30", .watches = "AEO_PTIME", .type = INST},
      {.key = "AEO_PURCHASE_CV30", .watches = "AEO_PURCHASE", .type = INST},
      {.key = "AEO_SESS_CV30", .watches = "AEO_SESS", .type = INST},
      {.key = "AEO_USEC_CV30", .watches = "AEO_USEC", .type = INST},
      {.key = "AEO_RVADS_CV30", .watches = "AEO_RVADS", .type = INST},

      // The play time of the first day, more slowly the longer it is.
      {.key = "AEO_SKAN", .thresholds = Each(1, 63), .type = INST, .tellsChange = false},
      // Levels cleared.
      {.key = "AEO_LEVEL", .thresholds = {1,   5,   10,  20,  23,  30,  40,  50,  60,  70,  75,  80,   90,  100,
                                          150, 158, 200, 247, 300, 400, 500, 600, 700, 800, 900, 1000, 1500}},
      {.key = "AEO_500_COINS_PURCHASE"},
      // Continues bought with coins.
      {.key = "AEO_CONT", .thresholds = Each(1, 10)},
      // Coins gained, in cents.
      {.key = "AEO_GETC", .thresholds = {500}},
      {.key = "AEO_INADS", .thresholds = Each(1, 10)},
      {.key = "AEO_NEW_HARD_LEVEL_BUNDLE_PURCHASE"},
      // Minutes of play, in steps of ten.
      {.key = "AEO_PTIME", .thresholds = Each(10, 100, 10)},
      {.key = "AEO_PREMIUMPASS_PURCHASE"},
      // Money paid, in cents.
      {.key = "AEO_PURCHASE", .thresholds = {99}},
      // The most sessions of one day.
      {.key = "AEO_SESS", .thresholds = Each(1, 10)},
      {.key = "AEO_STARTER_BUNDLE_PURCHASE"},
      // Coins spent, in cents.
      {.key = "AEO_USEC", .thresholds = {250}},
      {.key = "AEO_USE_ITEM", .thresholds = {5, 10, 15}},
      {.key = "AEO_RVADS", .thresholds = Each(1, 10)},
  };
}

}  // namespace analytics
