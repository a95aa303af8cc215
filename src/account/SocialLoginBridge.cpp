/*
 * Turns the callback of an outside sign-in service into a coroutine, and keeps the id it yields
 * enciphered in the preferences. That stored id is the only record here of who is signed in: Login
 * writes it, UniqueId reads it and Reset deletes it. So the service is asked again only after a
 * Reset or Logout.
 */
#include "account/SocialLoginBridge.h"

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "engine/device/LifeCycle.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"

using engine::Preferences;

namespace vantor {

void SocialLoginBridge::AddAll() {
  const engine::Services& services = engine::Services::Current();
  const auto add = [](TYPE type, const char* key, const std::unique_ptr<engine::SocialSignIn>& service) {
    // The constructor is private, so std::make_unique could not call it.
    if (service) VantorHelper::AddLoginBridge(std::unique_ptr<LoginBridge>(new SocialLoginBridge(type, key, *service)));
  };
  add(TYPE::FACEBOOK, "FB_LB_INFO", services.facebook);
  add(TYPE::GOOGLE, "GO_LB_INFO", services.google);
}

std::string SocialLoginBridge::UniqueId() const {
  // A text that cannot be deciphered counts as nobody signed in.
  return engine::Secrets::Decipher(Preferences::GetText(key_)).value_or("");
}

Task<bool> SocialLoginBridge::Login() {
  if (!UniqueId().empty()) co_return true;
  struct Attempt {
    bool isAnswered = false;
    std::string id;
  };
  // Shared with the callback, which may still come when the wait is over and this coroutine has
  // ended.
  const auto attempt = std::make_shared<Attempt>();
  service_->SignIn(
      [attempt](const std::optional<engine::SocialUser>& user) { *attempt = {true, user ? user->id : ""}; });
  // The service's own screen stands in front of the game, whose time rests meanwhile.
  co_await NextFrame();
  co_await Until([] { return !engine::LifeCycle::Current().IsPaused(); });
  co_await UntilOrTimeout([attempt] { return attempt->isAnswered; }, 3);
  TSNLogger::Log(attempt->isAnswered ? "SocialLoginBridge :: answered" : "SocialLoginBridge :: no answer");
  // No answer, no user and a user without an id all end here, with nothing stored.
  if (attempt->id.empty()) co_return false;
  Preferences::SetText(key_, engine::Secrets::Encipher(attempt->id));
  co_return true;
}

void SocialLoginBridge::Logout() {
  Reset();
  service_->SignOut();
}
void SocialLoginBridge::Reset() { Preferences::Delete(key_); }

}  // namespace vantor
