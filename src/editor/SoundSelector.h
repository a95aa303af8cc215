#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/SettingsAsset.h"

enum class AdjType : int { ZD_SOUND, RUNTIME };
BOOST_DESCRIBE_ENUM(AdjType, ZD_SOUND, RUNTIME)

// A sound that is being considered: one of the game's, or a file in the folder "Sound" among the editor's own files.
struct SoundAdjustment {
  AdjType adjType = AdjType::ZD_SOUND;
  std::string zdSoundName;
  std::string runtimeSoundNameWithExtension;
  // Of a file.
  float delay = 0;  // seconds
  float speed = 1;
};
BOOST_DESCRIBE_STRUCT(SoundAdjustment, (), (adjType, zdSoundName, runtimeSoundNameWithExtension, delay, speed))

struct SerializedSoundInfo {
  std::string alias;
  int selected = 0;  // which of them plays
  std::vector<SoundAdjustment> adjustmentList;
};
BOOST_DESCRIBE_STRUCT(SerializedSoundInfo, (), (alias, selected, adjustmentList))

// Names for which designers try one sound after the other, before it joins the game.
struct SoundSelector : BidirectionalScriptableBase<SoundSelector> {
  static constexpr std::string_view assetPath = "Serialization/SoundSelector";

  std::vector<SerializedSoundInfo> soundPairList;

  // As an effect, or as music. A file plays once either way.
  static void Play(std::string_view alias);
  static void PlayBGM(std::string_view alias);

  BOOST_DESCRIBE_CLASS(SoundSelector, (), (soundPairList), (), ())
};
