#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

using TextPairs = std::vector<std::pair<std::string, std::string>>;

struct PushMessage {
  std::string title, body;
  TextPairs data;
};

// Analytics, crash reports and push messages of one provider.
class CloudService {
 public:
  virtual ~CloudService() = default;
  virtual void Start(std::function<void(bool isAvailable)> onAnswer) = 0;

  virtual void SetCollectionEnabled(bool enabled) = 0;
  virtual void SetConsent(const TextPairs& consent) = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
  virtual void LogEvent(const std::string& name, const TextPairs& values) = 0;
  virtual void AskInstanceId(std::function<void(const std::string&)> onAnswer) = 0;

  // Lines and keys travel with the next crash report; a report of its own does not end the program.
  virtual void LogForCrash(const std::string& line) = 0;
  virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
  virtual void ReportFailure(const std::string& text) = 0;

  virtual void AskPushToken(std::function<void(const std::string&)> onAnswer) = 0;  // empty: there is none
  Event<const std::string&> tokenReceived;
  Event<const PushMessage&> messageReceived;
};

}  // namespace engine
