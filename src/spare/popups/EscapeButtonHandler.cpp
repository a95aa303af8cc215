/*
 * Keeps a stack of listeners, bottom first, and gives a released back key to the last one. Tick
 * reads the stack and the locks; the other methods change the stack and log what it looks like
 * afterwards. Listeners are held as Refs that can turn null, so names and calls go through a
 * check.
 */
#include "spare/popups/EscapeButtonHandler.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "engine/controls/Input.h"
#include "foundation/Debugger.h"
#include "foundation/Guard.h"
#include "foundation/ScreenLock.h"
#include "foundation/TSNLogger.h"

namespace utility {

void EscapeButtonHandler::Tick() {
  if (!engine::Input::Current().WentUp(engine::Key::Back) || listeners_.empty()) return;
  if (ScreenMultiLock::IsLock() || ScreenLock::IsLock() || lockCount_ > 0) return;
  // Held in a copy of its own, because OnEscape may take the listener off the stack. A destroyed
  // one stays on top and keeps the key from those below.
  if (const Ref<IEscapeListener> top = listeners_.back())
    top->OnEscape();
  else
    Debugger::Assert(false, "EscapeListener가 null입니다. 파괴된 것 같으니 체크해주세요.");
}

void EscapeButtonHandler::PushListener(Ref<IEscapeListener> handler) {
  listeners_.push_back(handler);
  Note("Push:", handler);
}

void EscapeButtonHandler::PopListener() {
  if (listeners_.empty()) return;
  const Ref<IEscapeListener> top = listeners_.back();
  listeners_.pop_back();
  // Logged after the removal, so the list in the log shows what remains.
  Note("Pop :", top);
}

void EscapeButtonHandler::Insert(int i, Ref<IEscapeListener> handler) {
  // Counted from the bottom: 0 goes below the others, and Count() does the same as a push.
  if (i < 0 || i > Count())
    return Debugger::Assert(false, fmt::format("i 값이 바르지 않습니다. i:{}, listener count: {}", i, Count()));
  listeners_.insert(listeners_.begin() + i, handler);
  Note(fmt::format("Insert {} :", i), handler);
}

void EscapeButtonHandler::Remove(int index) try {
  if (index >= Count()) return;
  // A negative index becomes a huge one here, so at() throws before erase is reached.
  const Ref<IEscapeListener> removed = listeners_.at(static_cast<std::size_t>(index));
  listeners_.erase(listeners_.begin() + index);
  Note(fmt::format("Remove {} :", index), removed);
}
FAILS_WITH()

void EscapeButtonHandler::Remove(Ref<IEscapeListener> handler) {
  // Finds the lowest place first; a listener that was pushed twice keeps its upper one.
  const auto place = std::ranges::find(listeners_, handler);
  if (place != listeners_.end()) Remove(static_cast<int>(place - listeners_.begin()));
}

void EscapeButtonHandler::ClearListeners() {
  // The lock count stays as it is, so locks held now still need their Unlock.
  listeners_.clear();
  if (EnableLog) TSNLogger::Log("EscapeButtonHandler >> Clear");
}

std::vector<std::string> EscapeButtonHandler::GetListenerNames() const {
  std::vector<std::string> names;
  for (const Ref<IEscapeListener>& listener : listeners_) names.push_back(GetName(listener));
  return names;
}

std::string EscapeButtonHandler::GetName(Ref<IEscapeListener> listener) {
  return listener ? listener->EscapeListenerName() : "null";
}

void EscapeButtonHandler::Note(const std::string& what, Ref<IEscapeListener> listener) const {
  // Returns before the names are gathered, which would call into every listener.
  if (!EnableLog) return;
  TSNLogger::Log(fmt::format("EscapeButtonHandler >> {} {}, Current: ({})", what, GetName(listener),
                             fmt::join(GetListenerNames(), ", ")));
}

}  // namespace utility
