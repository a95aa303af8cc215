/*
 * Describes the program to the engine: its names, its version, its first scene and the hooks that
 * prepare the ground for that scene. Game() runs no hook itself; it hands over the list, in which
 * each hook carries the StartMoment it belongs to. Most of the work is therefore in the order of
 * that list, since later hooks build on what earlier ones have set up.
 */
#include "startup/Game.h"

#include "account/VantorHelper.h"
#include "account/screens/AccountDeletionHelper.h"
#include "account/screens/LogFileUploader.h"
#include "ads/AdManager.h"
#include "ads/NetworkPrivacy.h"
#include "analytics/ActionEventManager.h"
#include "analytics/StartAnalytics.h"
#include "analytics/SwiftrecLight.h"
#include "config/LocalizationHelper.h"
#include "consent/StartConsent.h"
#include "engine/app/PaperCard.h"
#include "engine/device/LifeCycle.h"
#include "gamelog/LogItemState.h"
#include "net/Crypto.h"
#include "platform/FirebaseInitializer.h"
#include "platform/GroundFloor.h"
#include "platform/Module.h"
#include "platform/PlatformContext.h"
#include "platform/PublisherTransfer.h"
#include "session/DelayedQuitHelper.h"
#include "startup/AfterLogin.h"
#include "startup/Classes.h"
#include "startup/CloudCopyStart.h"
#include "startup/MendStoredData.h"
#include "store/purchase/StoreStart.h"
#include "wallet/Items.h"

using engine::StartMoment;

void DressCards() {
  // Assigns the whole look at once, so a field that is not named here gets its default and not
  // what it had before.
  engine::PaperCard::CurrentLook() = {.paper = Color::Hex(0xFFF7E4),
                                      .accent = Color::Hex(0x63BF42),
                                      .quiet = Color::Hex(0xF3E2C2),
                                      .close = Color::Hex(0xF0525F),
                                      .rim = Color::Hex(0xF0BC74),
                                      .side = Color::Hex(0xA86230),
                                      .isThick = true};
}

// Only subscribes; DelayedQuitHelper gets its turn when the engine raises the quitting event.
static void ShutDownWhenQuitting() {
  engine::LifeCycle::Current().quitting.Add([] { DelayedQuitHelper::QuitApplication(); });
}

static std::vector<engine::StartHook> Hooks() {
  // MendStoredData stands among the Subsystems hooks so that damaged preferences are mended before
  // the login and the cloud copy read them. StartCloudCopy comes ahead of WatchLogin and
  // VantorHelper::Init, because its converters and its conflict resolver must be in place before
  // the account logs in. Lambdas wrap the calls that need an argument, as a hook is called without
  // any.
  return {{StartMoment::Subsystems, SwiftrecLight::Start},
          {StartMoment::Subsystems, VantorHelper::CheckAccountDeletion},
          {StartMoment::Subsystems, GroundFloor::StartLogs},
          {StartMoment::Subsystems, LogFileUploader::Start},
          {StartMoment::Subsystems, MendStoredData},
          {StartMoment::Code, RegisterClasses},
          {StartMoment::BeforeScene, GroundFloor::StartServices},
          {StartMoment::BeforeScene, Crypto::CheckKey},
          {StartMoment::BeforeScene, NetworkPrivacy::Start},
          {StartMoment::BeforeScene, StartConsent},
          {StartMoment::BeforeScene, DressCards},
          {StartMoment::BeforeScene, ShutDownWhenQuitting},
          {StartMoment::BeforeScene, PublisherTransfer::Init},
          {StartMoment::BeforeScene, FirebaseInitializer::Init},
          {StartMoment::BeforeScene, StartAnalytics},
          {StartMoment::BeforeScene, [] { ActionEventManager::SetCoinInventoryId(Item::Coins); }},
          {StartMoment::BeforeScene, LogItemState::Start},
          {StartMoment::BeforeScene, FillTestStore},
          {StartMoment::BeforeScene, [] { Module::AddModuleContext(std::make_unique<PlatformContext>()); }},
          {StartMoment::BeforeScene, [] { Module::AddModuleContext(std::make_unique<AdManager>()); }},
          {StartMoment::BeforeScene, [] { LocalizationHelper::Initialize(); }},
          {StartMoment::BeforeScene, SessionExpiredHelper::Watch},
          {StartMoment::BeforeScene, StartCloudCopy},
          {StartMoment::BeforeScene, WatchLogin},
          {StartMoment::BeforeScene, VantorHelper::Init}};
}

engine::Program Game() {
  // The version fields come from the build, while the scene is given by name. The hooks are put
  // together anew for each call, so a caller can change its own list without touching another's.
  return {.name = "Garden",
          .id = "garden",
          .company = "Example Studio",
          .version = BUNDLE_VERSION,
          .versionCode = VERSION_CODE,
          .firstScene = "Start",
          .hooks = Hooks()};
}
