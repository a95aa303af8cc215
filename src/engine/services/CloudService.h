#pragma once

#include <functional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

using TextPairs = std::vector<std::pair<std::string, std::string>>;

// An event tells texts and numbers.
using EventValue = std::variant<std::string, double>;
using EventValues = std::vector<std::pair<std::string, EventValue>>;

// How asking for the values that are set from afar ended.
enum class FetchEnd {
  Fresh,   // they count from now on
  Failed,  // the service could not be asked, or not so soon again
  Busy     // it is being asked already
};

struct PushMessage {
  std::string title, body;
  TextPairs data;
};

// Analytics, values set from afar, crash reports and push messages of one provider.
class CloudService {
 public:
  virtual ~CloudService() = default;
  virtual void Start(std::function<void(bool isAvailable)> onAnswer) = 0;

  virtual void SetCollectionEnabled(bool enabled) = 0;
  virtual void SetConsent(const TextPairs& consent) = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
  virtual void LogEvent(const std::string& name, const EventValues& values) = 0;
  virtual void AskInstanceId(std::function<void(const std::string&)> onAnswer) = 0;

  virtual void FetchValues(std::function<void(FetchEnd)> onEnd) = 0;
  virtual std::string Value(const std::string& key) const = 0;  // empty until it is set

  // Lines and keys travel with the next crash report; a report of its own does not end the program.
  virtual void LogForCrash(const std::string& line) = 0;
  virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
  virtual void ReportFailure(const std::string& text) = 0;

  // The service knows who plays on this device. A guest needs no account for it.
  virtual bool IsSignedIn() const = 0;
  virtual void SignInAsGuest(std::function<void(bool isSignedIn)> onAnswer) = 0;

  virtual void AskPushToken(std::function<void(const std::string&)> onAnswer) = 0;  // empty: there is none
  Event<const std::string&> tokenReceived;
  Event<const PushMessage&> messageReceived;
};

}  // namespace engine
