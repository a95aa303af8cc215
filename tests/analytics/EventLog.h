/*
 * Registers a sender with the analytics helper for as long as the log lives and keeps each event
 * it is handed as a line of text. Log and sender share the list, so neither depends on the other's
 * lifetime.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "analytics/AnalyticsHelper.h"
#include "engine/core/World.h"

// Hears what is sent to some of the services, one line an event: "name {"v1":"5"}".
class EventLog {
 public:
  explicit EventLog(ANALYTICS_TYPE type = ANALYTICS_TYPE::FLETCHEL) : type_(type) {
    AnalyticsHelper::AddSender(std::make_unique<Sender>(type, lines_));
  }
  ~EventLog() {
    // Goes by type, not by object, and is skipped when the world has already gone.
    if (engine::World::Exists()) AnalyticsHelper::RemoveSender(type_);
  }
  // Since the last question.
  std::vector<std::string> Take() { return std::exchange(*lines_, {}); }

 private:
  using Lines = std::shared_ptr<std::vector<std::string>>;
  struct Sender : analytics::IAnalyticsSender {
    Sender(ANALYTICS_TYPE type, Lines lines) : type(type), lines(std::move(lines)) {}
    ANALYTICS_TYPE AnalyticsType() const override { return type; }
    void SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) override {
      lines->push_back(eventName + " " + parameters.ToJson());
    }
    ANALYTICS_TYPE type;
    Lines lines;
  };

  ANALYTICS_TYPE type_;
  Lines lines_ = std::make_shared<std::vector<std::string>>();
};
