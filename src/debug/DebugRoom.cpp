/*
 * Registers the panel's classes by name, then starts its parts in a fixed order. RegisterDebug has
 * to run first, because StartDebug already makes a template that needs them.
 */
#include "debug/DebugRoom.h"

#include "debug/BackKeyTaker.h"
#include "debug/CheatManager.h"
#include "debug/CheatView.h"
#include "debug/GestureDetector.h"
#include "debug/HotKeyView.h"
#include "debug/ScreenCheats.h"
#include "debug/ScreenTools.h"
#include "debug/ServiceUnavailableCheatView.h"
#include "debug/StageClearCheat.h"
#include "debug/TweakboardElements.h"
#include "debug/TweakboardObject.h"
#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "ui/widgets/Slider.h"

using engine::Register;

void RegisterDebug() {
  Register<BackKeyTaker>("BackKeyTaker");
  Register<CheatView>("CheatView");
  Register<GestureDetector>("GestureDetector");
  Register<HotKeyView>("HotKeyView");
  Register<LobbyTools>("LobbyTools");
  Register<ServiceUnavailableCheatView>("ServiceUnavailableCheatView");
  Register<SettingTools>("SettingTools");
  Register<TweakboardButton>("TweakboardButton");
  Register<TweakboardInputField>("TweakboardInputField");
  Register<TweakboardObject>("TweakboardObject");
  Register<TweakboardSliderField>("TweakboardSliderField");
  Register<TweakboardToggle>("TweakboardToggle");
}

void StartDebug() {
  // The tables are read when a screen is added, so they must be there before screens are followed.
  // A table offered later would miss those already added.
  OfferStageClearCheats();
  OfferScreenCheats();
  CheatManager::Instance().FollowScreens();
  // Comes after FollowScreens: with listeners called in the order of adding, a popup's cheats are
  // listed before its tools are chosen.
  PutToolsOnScreens();
  TweakboardManager::Instance().AddTweakboardView({"503 Maintenance", "ServiceUnavailableCheatView", "Director"});
  TweakboardManager::Instance().AddTweakboardView({"Cheat", "CheatView"});
  TweakboardManager::Instance().Start();
  HotKeyView::Initialize();
}
