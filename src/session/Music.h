#pragma once

#include <map>
#include <string>

#include "foundation/Singleton.h"

// The present screen's music, and whether the player wants music and sounds at all.
class Music : public Singleton<Music> {
 public:
  // This piece from now on. One that plays already goes on, the one before fades away.
  static void Play(const std::string& piece);
  // Silence until the next piece, or until the same one goes on.
  static void Stop();
  static void Resume();

  // What the player has chosen, when the program starts.
  static void ApplyOptions();
  // The player switches it on or off, for good. They say which it is now.
  static bool SwitchMusic();
  static bool SwitchSounds();

 private:
  void Sound(bool useFade);

  std::string piece_, playing_;
  std::map<std::string, int> channels_;  // each piece keeps its own, so that one can fade into the next
};
