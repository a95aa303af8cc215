#pragma once

#include <functional>
#include <string>

namespace engine {

enum class ConsentStatus { Unknown, NotRequired, Required, Obtained };

// The region's question about ads. Errors are texts; an empty one means success.
class ConsentForm {
 public:
  using Answer = std::function<void(const std::string& error)>;

  virtual ~ConsentForm() = default;
  virtual void Update(bool isUnderAge, Answer onAnswer) = 0;
  virtual ConsentStatus Status() const = 0;
  virtual bool MayRequestAds() const = 0;
  virtual bool ArePrivacyOptionsRequired() const = 0;
  virtual void Load(Answer onLoaded) = 0;
  virtual void Show(Answer onClosed) = 0;
  virtual void ShowPrivacyOptions(Answer onClosed) = 0;
};

}  // namespace engine
