/*
 * Follows one offer from Begin to End and sends a single event about it. Copies share the record
 * through the pointer, so a Try or SetResult on one copy shows in the others.
 */
#include "gamelog/Offer.h"

#include "gamelog/LogHelper.h"

void Offer::Begin(Source::ChanceZone zone, Source::ChanceType type, std::string location, int retryCount) {
  // A fresh record replaces this copy's pointer, so older copies keep the offer they had.
  record_ = std::make_shared<Record>(
      Record{.zone = zone, .type = type, .location = std::move(location), .retryCount = retryCount});
  LogHelper::StartChanceTimer();
}

void Offer::Try(Source::ChanceStatus status, std::string location) const {
  if (!record_) return;
  record_->status = status;
  record_->location = std::move(location);
}

void Offer::SetResult(Source::ChanceResult result) const {
  if (record_) record_->result = result;
}

void Offer::End() {
  // Emptying the pointer first makes a second End on this copy do nothing.
  const std::shared_ptr<const Record> ended = std::exchange(record_, nullptr);
  if (!ended) return;
  LogHelper::CustomChanceInfoLog(ended->status, ended->type, ended->zone, ended->location, LogHelper::GetChanceTime(),
                                 ended->result, LogHelper::GetActionTime(), ended->retryCount);
}

LogHelperDataSource::ChanceType Offer::TypeOf(const std::string& referrer) {
  return referrer == "Popup" ? Source::ChanceType::Event_Exposure : Source::ChanceType::Icon_Touch;
}
