/*
 * Looks up an alias in the shared sound list and plays the adjustment selected for it. Both public
 * methods run through one helper and differ only in the function they hand it for the game's own
 * sounds. A RUNTIME adjustment goes to TemporarySoundPlayer instead, whichever method was called.
 */
#include "editor/SoundSelector.h"

#include <algorithm>

#include "editor/TemporarySoundPlayer.h"
#include "foundation/TSNLogger.h"
#include "foundation/ZDSoundHelper.h"

// Errors open the editor's log: whoever has pressed a button and hears nothing learns why.
static void PlaySelected(std::string_view alias, void (*play)(const std::string& clipName)) try {
  const auto& sounds = SoundSelector::Instance().soundPairList;
  const auto sound = std::ranges::find(sounds, alias, &SerializedSoundInfo::alias);
  if (sound == sounds.end()) return TSNLogger::LogError("alias is Not Found");
  // at() throws when the index lies outside the list, as it does for an empty one; the handler
  // below logs that.
  const SoundAdjustment& selected = sound->adjustmentList.at(static_cast<std::size_t>(sound->selected));
  if (selected.adjType == AdjType::RUNTIME)
    TemporarySoundPlayer::Instance().Play(selected);
  else
    play(selected.zdSoundName);
} catch (const std::exception& error) {
  TSNLogger::LogError(error);
}

void SoundSelector::Play(std::string_view alias) {
  PlaySelected(alias, [](const std::string& clipName) { ZDSoundHelper::Play(clipName); });
}
void SoundSelector::PlayBGM(std::string_view alias) {
  PlaySelected(alias, [](const std::string& clipName) { ZDSoundHelper::PlayBGM(clipName); });
}
