/*
 * Holds the list of tabs apart from the panel, so that tabs can be added before the panel exists.
 * Once a profile may cheat, the panel is made and receives them all; from then on, changes go to
 * both.
 */
#include "debug/TweakboardManager.h"

#include "debug/TweakboardObject.h"
#include "engine/ui/Templates.h"
#include "foundation/TSNLogger.h"
#include "platform/Profile.h"

void TweakboardManager::Start() {
  Profile::OnCompleteSetUserLv().Add([this] {
    // The event can come again, and the second test prevents another panel.
    if (Profile::IsEnableCheat() && !object_) CreateTweakboardObject();
  });
}

void TweakboardManager::CreateTweakboardObject() {
  TSNLogger::Log("CreateTweakboardManager");
  const Ref<SceneObject> made = engine::Templates::Make("TweakboardObject");
  if (!made) return;  // the log says why
  World::Current().Keep(*made);
  object_ = made->Get<TweakboardObject>();
  for (const TweakboardView& view : views_) object_->AddTweakboardView(view);
}

void TweakboardManager::AddTweakboardView(TweakboardView view) {
  // The panel comes first, because the next line moves the view away.
  if (object_) object_->AddTweakboardView(view);
  views_.push_back(std::move(view));
}

void TweakboardManager::RemoveTweakboardView(const std::string& removeKey) {
  if (object_) object_->RemoveTweakboardView(removeKey);
  // Must leave this list too, or a panel made later would bring the tab back.
  std::erase_if(views_, [&](const TweakboardView& view) { return view.removeKey == removeKey; });
}

bool TweakboardManager::IsActive() const { return object_ && object_->IsOpen(); }

void TweakboardManager::OpenTweakboard() {
  object_ ? object_->Open() : TSNLogger::LogWarning("TweakboardObject is null");
}

void TweakboardManager::CloseTweakboard() {
  object_ ? object_->Close() : TSNLogger::LogWarning("TweakboardObject is null");
}
