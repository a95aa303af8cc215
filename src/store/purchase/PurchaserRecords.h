#pragma once

#include <boost/describe.hpp>
#include <map>
#include <string>
#include <vector>

#include "account/AccountRecords.h"

// What the game and the server say to each other of purchases, as JSON.

struct PurchaserData {
  std::string userId, repoId;  // the account, and the game
  int purchaseCount = 0;
  float purchaseSum = 0;
  std::string lastPurchaseItem;
};
BOOST_DESCRIBE_STRUCT(PurchaserData, (), (userId, repoId, purchaseCount, purchaseSum, lastPurchaseItem))

struct PurchaserQuestion {
  std::string repoId = {}, socialId = {};
};
BOOST_DESCRIBE_STRUCT(PurchaserQuestion, (), (repoId, socialId))

// About all games.
struct PurchaserTotalsQuestion {
  std::string socialId;
};
BOOST_DESCRIBE_STRUCT(PurchaserTotalsQuestion, (), (socialId))

struct PurchaserReport {
  std::string repoId, purchaseItem, purchaseSum;  // the price of this one
};
BOOST_DESCRIBE_STRUCT(PurchaserReport, (), (repoId, purchaseItem, purchaseSum))

struct PurchaserList : TSBSResponse {
  std::vector<PurchaserData> user;
};
BOOST_DESCRIBE_STRUCT(PurchaserList, (TSBSResponse), (user))

struct PurchaserTotals : TSBSResponse {
  std::map<std::string, float> response;
};
BOOST_DESCRIBE_STRUCT(PurchaserTotals, (TSBSResponse), (response))
