/*
 * Builds the stage text for events from a level name kept in the preferences and a session kept
 * only in the World, so after a restart the name remains without its session.
 */
#include "gamelog/MercanStage.h"

#include "engine/data/Preferences.h"
#include "foundation/Host.h"

namespace CommonLog {

static constexpr const char* stageKey = "MERCAN_STAGE_NAME_KEY";

struct Attempt {
  std::string session;
};
std::string& MercanStage::Session() { return World::Current().Own<Attempt>().session; }

std::string MercanStage::StageName() {
  const std::string stage = engine::Preferences::GetText(stageKey);
  // Stage "12" with session "a" gives "12&a".
  return Session().empty() ? stage : stage + "&" + Session();
}

void MercanStage::SetStageName(const std::string& stageName) { engine::Preferences::SetText(stageKey, stageName); }

}  // namespace CommonLog
