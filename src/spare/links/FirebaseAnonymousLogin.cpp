/*
 * Waits for the Firebase check to finish, then signs in as a guest and awaits the callback's
 * answer; a player already signed in gives true at once.
 */
#include "spare/links/FirebaseAnonymousLogin.h"

#include "engine/services/Services.h"
#include "platform/FirebaseInitializer.h"

Task<bool> FirebaseAnonymousLogin() {
  co_await Until(FirebaseInitializer::FinishedCheckFirebase);
  if (!FirebaseInitializer::CheckAndFixedFirebase()) co_return false;
  engine::CloudService& cloud = *engine::Services::Current().cloud;
  if (cloud.IsSignedIn()) co_return true;
  const Signal<bool> answer;
  cloud.SignInAsGuest([answer](bool isSignedIn) { answer.Give(isSignedIn); });
  co_await answer.Given();
  co_return answer.Value();
}
