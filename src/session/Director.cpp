#include "session/Director.h"

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/level/Root.h"

void Director::BGMSetting(bool useFade) try {
  if (!Root::Data().options.record().bgm) {
    ZDSoundHelper::StopBGMAll(useFade);
    playing.clear();
  } else if (playing != bgmName) {
    ZDSoundHelper::StopBGMAll(useFade);
    ZDSoundHelper::PlayBGM(bgmName, 0, true, useFade);
    playing = bgmName;
  }
}
FAILS_WITH()

void Director::BGMStop() try {
  ZDSoundHelper::StopBGMAll();
  playing.clear();
}
FAILS_WITH()

void Director::SFXSetting() try { ZDSoundHelper::SetEnableSFX(Root::Data().options.record().sfx); }
FAILS_WITH()

bool Director::SwitchBGM() {
  Data::Options& options = Root::Data().options;
  options.record().bgm = !options.record().bgm;
  options.SaveContext();
  BGMSetting(false);
  return options.record().bgm;
}

bool Director::SwitchSFX() {
  Data::Options& options = Root::Data().options;
  options.record().sfx = !options.record().sfx;
  options.SaveContext();
  SFXSetting();
  return options.record().sfx;
}
