#pragma once

#include <memory>
#include <string>

#include "gamelog/LogHelperDataSource.h"
#include "ui/screens/Question.h"

// Something that a screen offers, for money or for a video. Those who count offers hear once how it ended. Copies are
// the same offer: what the player began may end after the screen has closed and opened anew.
class Offer {
  using Source = LogHelperDataSource;

 public:
  // The player sees it. `retryCount` belongs to those that come again in one attempt at a level.
  void Begin(Source::ChanceZone zone, Source::ChanceType type, std::string location = {}, int retryCount = 0);
  // He takes it up, and this comes of it.
  void Try(Source::ChanceStatus status, std::string location) const;
  void SetResult(Source::ChanceResult result) const;
  // He leaves. Without an offer nobody hears anything.
  void End();

  // How the player came to it.
  static Source::ChanceType TypeOf(const std::string& referrer);

 private:
  struct Record {
    Source::ChanceZone zone{};
    Source::ChanceType type{};
    Source::ChanceStatus status = Source::ChanceStatus::Chance;
    Source::ChanceResult result = Source::ChanceResult::None;
    std::string location;
    int retryCount = 0;
  };
  std::shared_ptr<Record> record_;
};

// A screen that offers something. What ends after it has closed is no answer any more.
template <class Question>
class OfferScreen : public Screen<Question> {
 public:
  void OnPreExit() override {
    this->StopRoutines();
    offer_.End();
  }

 protected:
  Offer offer_;
};
