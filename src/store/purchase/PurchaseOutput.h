#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"
#include "wallet/Goods.h"

// Why a purchase did not go through. The names of the store's own reasons are its own; the numbers are sent.
enum class Reason : int {
  None = 0,
  Mock = 1,
  AgeRestricted = 2,
  NetworkNotReachable = 3,
  AlreadyOnProcess = 4,
  InvalidProductId = 5,
  InvalidId = 6,
  NullProduct = 7,
  FailRestoreTransactions = 8,
  Unknown = 9,
  Uninitialized = 10,
  AlreadyInitialized = 11,
  PurchasingUnavailable = 12,
  NoProductsAvailable = 13,
  AppNotKnown = 14,
  ExistingPurchasePending = 16,
  ProductUnavailable = 17,
  SignatureInvalid = 18,
  UserCancelled = 19,
  PaymentDeclined = 20,
  DuplicateTransaction = 21,
  UnsupportedStoreType = 22,
  IAPBanUser = 23
};
BOOST_DESCRIBE_ENUM(Reason, None, Mock, AgeRestricted, NetworkNotReachable, AlreadyOnProcess, InvalidProductId,
                    InvalidId, NullProduct, FailRestoreTransactions, Unknown, Uninitialized, AlreadyInitialized,
                    PurchasingUnavailable, NoProductsAvailable, AppNotKnown, ExistingPurchasePending,
                    ProductUnavailable, SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction,
                    UnsupportedStoreType, IAPBanUser)

// How a purchase ended.
struct PurchaseOutput {
  bool ok = false;
  Reason reason = Reason::None;
  std::string transactionId;
  std::string detailReason;
  bool isPlayGrantedReward = false;  // a present of the store's: it gives its goods, but nobody has paid
  Goods goods;                       // what the player has got

  static PurchaseOutput Failure() { return {.reason = Reason::Unknown}; }
};

// How the store started, and how it brought back what the player owns for good.
struct InitializationOutput {
  bool ok = false;
  Reason reason = Reason::None;
  std::string detailReason;
};
struct RestoreOutput {
  bool ok = false;
  Reason reason = Reason::Unknown;
};
