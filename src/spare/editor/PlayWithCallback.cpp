/*
 * Chooses the level only after a successful save; done hears either result.
 */
#include "spare/editor/PlayWithCallback.h"

#include "editor/LevelActs.h"

Task<> PlayWithCallback(std::function<void(bool)> done) {
  const bool isSaved = co_await LevelActs::Save();
  if (isSaved) LevelActs::Choose();
  if (done) done(isSaved);
}
