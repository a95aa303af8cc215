#pragma once

#include "events/LiveEvent.h"

// The chest that stars fill, among the events.
class StarChest : public LiveEvent {
 public:
  StarChest();
  static void RegisterClasses();

  Task<> Open(From from) override;

  bool HasRow() const override { return true; }
  Row GetRow() const override;
  Sign GetSign() const override;
  // With other stars than the wallet's, for as long as some still fly.
  static Sign SignWith(int stars);
  const char* SignTemplate() const override { return "StarChestBanner"; }

  std::optional<std::string> Guide() const override;
};
