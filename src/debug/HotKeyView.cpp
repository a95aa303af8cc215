/*
 * Matches key presses against the game's own bindings and the cheats that are current. Tick hands
 * a new press to CheckTriggers, which picks the most specific bindings and either runs them at
 * once or keeps them until a release. Continuous ones are called from Tick instead. Pending and
 * continuous entries are held weakly, so the offering object decides how long they count. The
 * sheet is built from the same bindings each time it is shown.
 */
#include "debug/HotKeyView.h"

#include <algorithm>

#include "config/Translated.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "platform/Profile.h"

using engine::Input;
using engine::Key;

namespace {

void FastenTimeScale() {
  float& scale = World::Current().clock.timeScale;
  // Goes by way of normal speed: 0.1 becomes 1, and only from 1 on does it become 10.
  // SlowDownTimeScale mirrors this.
  scale = scale < 1 ? 1 : 10;
}

void SlowDownTimeScale() {
  float& scale = World::Current().clock.timeScale;
  scale = scale > 1 ? 1 : 0.1f;
}

template <class Test>
bool AnyKey(Test test) {
  for (std::size_t key = 1; key < engine::keyCount; ++key)
    if (test(static_cast<Key>(key))) return true;
  return false;
}

// "LeftAlt + RightBracket: faster"
std::string LineOf(const CheatInfo& info) {
  std::string keys;
  for (const Key subKey : info.hotKey.subKeys) keys += NameOf(subKey) + " + ";
  return "<color=#FAD656>" + keys + NameOf(info.hotKey.key) + "</color>: " + Translated(info.buttonName) + "\n";
}

void Call(const char* how, const CheatInfo& info) try {
  TSNLogger::Log(how + info.buttonName);
  info.call();
}
FAILS_WITH()

}  // namespace

void HotKeyView::Initialize() {
  if (const Ref<SceneObject> made = engine::Templates::Make("HotKeyView")) World::Current().Keep(*made);
}

void HotKeyView::Created() {
  const auto add = [this](const char* comment, std::function<void()> call, HotKey hotKey) {
    globals_.push_back(std::make_shared<CheatInfo>(CheatInfo{comment, std::move(call), std::move(hotKey)}));
  };
  add("Show the keys", [this] { Show(); }, {Key::F1});
  add("Faster", FastenTimeScale, {Key::RightBracket, {Key::LeftAlt}});
  add("Slower", SlowDownTimeScale, {Key::LeftBracket, {Key::LeftAlt}});
}

std::vector<HotKeyView::Binding> HotKeyView::Bindings() const {
  std::vector<Binding> bindings = globals_;
  // Cheats without a key are left out here, so the matching below never has to deal with
  // Key::None.
  for (const Binding& info : CheatManager::Instance().GetCheatInfos())
    if (info->hotKey.key != Key::None) bindings.push_back(info);
  return bindings;
}

// ---- keys ----

// Nobody is called by what is typed into a field, nor for a player who may not cheat at this moment.
void HotKeyView::Tick() {
  const Input& input = Input::Current();
  if (input.IsTyping() || !Profile::IsEnableCheat()) return;
  // A new press takes the whole frame, so a continuous binding gets its first call in a later one.
  if (AnyKey([&](Key key) { return input.WentDown(key); })) return CheckTriggers();
  // With nothing pending this does no work, so it may run in every idle frame.
  if (input.WentUp(pressedTriggerKey_) || !AnyKey([&](Key key) { return input.IsHeld(key); })) return RunPending();
  const Binding held = continuous_.lock();
  if (held && held->IsCurrent() && input.IsHeld(held->hotKey.key)) Call("Continuous Invoke: ", *held);
}

void HotKeyView::CheckTriggers() {
  const Input& input = Input::Current();
  const std::vector<Binding> bindings = Bindings();
  const auto isPressed = [&](const Binding& binding) {
    return input.WentDown(binding->hotKey.key) &&
           std::ranges::all_of(binding->hotKey.subKeys, [&](Key key) { return input.IsHeld(key); });
  };
  // Alt+K also presses K, but means only itself.
  std::size_t most = 0;
  // With K and LeftAlt + K both bound, pressing K while LeftAlt is held makes this 1, and plain K
  // with its 0 sub keys drops out below.
  for (const Binding& binding : bindings)
    if (isPressed(binding)) most = std::max(most, binding->hotKey.subKeys.size());

  // Every new press starts afresh: it discards what was waiting and ends a continuous binding,
  // even if that one's key is still held.
  pending_.clear();
  pressedTriggerKey_ = Key::None;
  continuous_.reset();
  for (const Binding& binding : bindings) {
    if (!isPressed(binding) || binding->hotKey.subKeys.size() < most) continue;
    if (binding->hotKey.isContinuous) {
      continuous_ = binding;
    } else {
      pending_.push_back(binding);
      pressedTriggerKey_ = binding->hotKey.key;
    }
  }
  // A sub key that comes in the same frame may be the begin of another binding: then the key's release decides.
  const bool mayGoOn = std::ranges::any_of(bindings, [&](const Binding& binding) {
    // If F1 and LeftAlt go down together, LeftAlt + RightBracket may still follow, so F1 waits.
    // Should RightBracket come next, F1 is dropped and only "Faster" runs.
    return !input.IsHeld(binding->hotKey.key) &&
           std::ranges::any_of(binding->hotKey.subKeys, [&](Key key) { return input.WentDown(key); });
  });
  // A continuous binding from the same press also makes the others wait for the release.
  if (!mayGoOn && continuous_.expired()) RunPending();
}

void HotKeyView::RunPending() {
  pressedTriggerKey_ = Key::None;
  // The list is emptied before the first call, so nothing that a cheat sets off can run an entry
  // twice or alter the list being walked.
  for (const auto& waiting : std::exchange(pending_, {}))
    if (const Binding binding = waiting.lock(); binding && binding->IsCurrent()) Call("Invoke: ", *binding);
}

// ---- the sheet ----

void HotKeyView::Show() {
  std::string global, local;
  for (const Binding& binding : Bindings()) (binding->HasCaller() ? local : global) += LineOf(*binding);
  globalHotkeyText->hasMarkup = localHotkeyText->hasMarkup = true;
  globalHotkeyText->SetText(global);
  localHotkeyText->SetText(local);
  localHotkeyText->Object().Parent()->SetActive(!local.empty());
  // A fade begun by Hide must not go on, or its end would switch off the curtain that is being
  // shown.
  World::Current().tweens.Kill(curtain);
  curtain->SetActive(true);
  FadeTo(curtain, 1, 0.15f).Eased(Ease::Linear);
}

void HotKeyView::Hide() {
  World::Current().tweens.Kill(curtain);
  FadeTo(curtain, 0, 0.075f).Eased(Ease::Linear).OnComplete([curtain = curtain] { curtain->SetActive(false); });
}
