#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "editor/SoundSelector.h"

// The sounds of all aliases as their page shows them: of each alias, the one that plays is checked.
struct CheckedSounds {
  struct Sound : SoundAdjustment {
    bool check = false;
    BOOST_DESCRIBE_CLASS(Sound, (SoundAdjustment), (check), (), ())
  };
  struct Alias {
    std::string alias;
    std::vector<Sound> adjustmentList;
    BOOST_DESCRIBE_CLASS(Alias, (), (alias, adjustmentList), (), ())
  };
  std::vector<Alias> soundPairList;
  BOOST_DESCRIBE_CLASS(CheckedSounds, (), (soundPairList), (), ())

  static CheckedSounds Of(const std::vector<SerializedSoundInfo>& aliases);
  // A check that is new takes the place of the one before.
  std::vector<SerializedSoundInfo> After(const std::vector<SerializedSoundInfo>& before) const;
};
