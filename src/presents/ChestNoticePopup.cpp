/*
 * Fills the notice for one closed chest, switching between the star and the episode layout by its
 * type.
 */
#include "presents/ChestNoticePopup.h"

#include <fmt/format.h>

#include "engine/draw/Text.h"
#include "player/PlannerBuild.h"

void ChestNoticePopup::OnOpen(const ChestNoticeQuestion& question) {
  const bool isEpisode = question.type == ChestType::PACKCLEAR;
  starRewardArea->SetActive(!isEpisode);
  packageRewardArea->SetActive(isEpisode);
  popupTitle->SetText(isEpisode ? "Episode Reward" : "Star Reward");
  // The index counts from 0, so 0 asks for level 20 and 2 for level 60.
  episodeChestContentText->SetText(
      fmt::format("Clear Level {} to open!", (question.index + 1) * PlannerBuild::levelsPerEpisode));
}
