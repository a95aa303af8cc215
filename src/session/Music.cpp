/*
 * Turns the wanted piece and the player's options into calls of ZDSoundHelper. Play, Resume and
 * the switch for music end in Sound, which compares what should play with playing_ and acts only
 * on a difference.
 */
#include "session/Music.h"

#include "foundation/ZDSoundHelper.h"
#include "player/Root.h"

void Music::Sound(bool useFade) {
  const std::string wanted = Root::Data().options.record().bgm ? piece_ : "";
  if (playing_ == wanted) return;
  ZDSoundHelper::StopBGMAll(useFade);
  playing_ = wanted;
  if (wanted.empty()) return;
  // A piece heard before keeps its number; a new one gets the present size, so the third different
  // piece plays on channel 2.
  const int channel = channels_.emplace(wanted, static_cast<int>(channels_.size())).first->second;
  ZDSoundHelper::PlayBGM(wanted, channel, true, useFade);
}

void Music::Play(const std::string& piece) {
  Instance().piece_ = piece;
  Instance().Sound(true);
}

void Music::Stop() {
  ZDSoundHelper::StopBGMAll();
  // piece_ stays, so Resume finds a difference and starts it again.
  Instance().playing_.clear();
}

void Music::Resume() { Instance().Sound(true); }

void Music::ApplyOptions() {
  ZDSoundHelper::SetEnableSFX(Root::Data().options.record().sfx);
  Instance().Sound(true);
}

bool Music::SwitchMusic() {
  Data::Options& options = Root::Data().options;
  options.Change()->bgm = !options.record().bgm;
  Instance().Sound(false);
  return options.record().bgm;
}

bool Music::SwitchSounds() {
  Data::Options& options = Root::Data().options;
  options.Change()->sfx = !options.record().sfx;
  ZDSoundHelper::SetEnableSFX(options.record().sfx);
  return options.record().sfx;
}
