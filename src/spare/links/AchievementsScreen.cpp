/*
 * Shows the achievements at once to a player who is signed in, and otherwise only after a sign-in
 * that succeeds; a refused sign-in ends without a message.
 */
#include "spare/links/AchievementsScreen.h"

#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/ApplicationUtil.h"

static void Open() {
  engine::Services::Current().games->ShowAchievements([](bool ok) {
    if (!ok) TSNLogger::LogWarning("The list of achievements has failed");
  });
}

void ShowAchievements() {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return;
  engine::GameService& games = *engine::Services::Current().games;
  if (games.IsSignedIn()) return Open();
  games.SignIn([](bool isSignedIn) {
    if (isSignedIn) Open();
  });
}
