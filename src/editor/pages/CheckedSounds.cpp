/*
 * Converts between the stored form, an index for each alias, and the page's form, a check at each
 * sound. Of sets the checks from the indices, and After reads an edited page back against the list
 * as it was before.
 */
#include "editor/pages/CheckedSounds.h"

#include <algorithm>

CheckedSounds CheckedSounds::Of(const std::vector<SerializedSoundInfo>& aliases) {
  CheckedSounds checked;
  for (const SerializedSoundInfo& info : aliases) {
    Alias& alias = checked.soundPairList.emplace_back(Alias{info.alias, {}});
    for (const SoundAdjustment& sound : info.adjustmentList)
      alias.adjustmentList.push_back({sound, static_cast<int>(alias.adjustmentList.size()) == info.selected});
  }
  return checked;
}

std::vector<SerializedSoundInfo> CheckedSounds::After(const std::vector<SerializedSoundInfo>& before) const {
  std::vector<SerializedSoundInfo> aliases;
  for (const Alias& alias : soundPairList) {
    // Aliases are matched by position, not by name; one beyond the old list starts at 0.
    const int old = aliases.size() < before.size() ? before[aliases.size()].selected : 0;
    SerializedSoundInfo& info = aliases.emplace_back(SerializedSoundInfo{.alias = alias.alias, .selected = old});
    for (const Sound& sound : alias.adjustmentList) {
      const int index = static_cast<int>(info.adjustmentList.size());
      // Only a check away from the old index counts: with 0 playing and 0 and 2 checked, 2 wins.
      // Among several new ones the last wins.
      if (sound.check && index != old) info.selected = index;
      info.adjustmentList.push_back(sound);
    }
    // Index 2 with two sounds left becomes 1; an empty list gives 0.
    info.selected = std::clamp(info.selected, 0, std::max(static_cast<int>(info.adjustmentList.size()) - 1, 0));
  }
  return aliases;
}
