/*
 * Keeps two independent screen locks, whose state belongs to the world and so starts open in a new
 * one. ScreenLock is a flag over the shared indicator; ScreenMultiLock is a count with an
 * indicator of its own, so opening one does not open the other. The forms in the header lead every
 * way of locking to Begin, and a token's end to Unlock.
 */
#include "foundation/ScreenLock.h"

#include <sstream>

#include "engine/core/Log.h"
#include "foundation/Guard.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/TSNLogger.h"

namespace utility {

namespace {

struct Locks {
  bool isLock = false;
  int lockCount = 0;
  Ref<IndicatorWithMessage> indicator;  // of the lock that counts
};

Locks& Now() { return World::Current().Own<Locks>(); }

constexpr int callersInTrace = 9, ownFrames = 2;

// Who locks, since a lock that nobody opens is hard to find.
void NoteCallers(const std::string& lock) {
  // Leaves early because the stack is worth gathering only if someone can read it.
  if (!TSNLogger::EnableLocalLog()) return;
  std::string note = "@@ " + lock + " Called! @@", line;
  std::istringstream stack(engine::StackTrace());
  // Reads at most 11 lines and leaves out the first two. Of "3# Board::Play(int)" it keeps
  // "Board::Play": the name starts at 3, and 14 - 1 - 2 gives its 11 letters. Without a bracket
  // the rest of the line is taken.
  for (int frame = 0; frame < ownFrames + callersInTrace && std::getline(stack, line); ++frame)
    if (const std::size_t name = line.find("# "); frame >= ownFrames && name != std::string::npos)
      note += "\n >> " + line.substr(name + 2, line.find('(') - name - 2);
  TSNLogger::Log(note);
}

void NoteUnlock(const std::string& lock) {
  if (TSNLogger::EnableLocalLog()) TSNLogger::Log("@@ " + lock + " Unlock @@");
}

}  // namespace

bool ScreenLock::IsLock() { return Now().isLock; }
// Changes the flag alone; the indicator stays as it is.
void ScreenLock::SetIsLock(bool isLock) { Now().isLock = isLock; }
void ScreenLock::SetText(const std::string& text) { IndicatorWithMessage::SetText(text); }

void ScreenLock::Begin(bool enableCurtain, const std::string& message, bool enableIndicator) {
  NoteCallers("ScreenLock");
  IndicatorWithMessage::Show(enableCurtain, message, enableIndicator);
  SetIsLock(true);
}

void ScreenLock::Unlock() {
  NoteUnlock("ScreenLock");
  IndicatorWithMessage::Hide();
  SetIsLock(false);
}

bool ScreenMultiLock::IsLock() { return Now().lockCount > 0; }
// Needs an indicator, so Initialize or Begin must have come first.
void ScreenMultiLock::SetText(const std::string& text) { Now().indicator->SetInternalText(text); }

void ScreenMultiLock::Initialize() try { Now().indicator = IndicatorWithMessage::Make(); }
FAILS_WITH()

void ScreenMultiLock::Begin(bool enableCurtain, const std::string& message, bool enableIndicator) try {
  NoteCallers("ScreenMultiLock");
  if (!Now().indicator) Initialize();
  // Counted before anything is shown, so that the caller's Unlock still finds its lock if showing
  // fails.
  ++Now().lockCount;
  Now().indicator->ShowInternal(enableCurtain, message, enableIndicator);
}
FAILS_WITH()

void ScreenMultiLock::Unlock() try {
  NoteUnlock("ScreenMultiLock");
  // An Unlock too many leaves the count at 0; below that, the next lock would not hold. After two
  // locks, the first Unlock goes from 2 to 1 and hides nothing, the second reaches 0 and hides the
  // indicator.
  if (Now().lockCount == 0)
    TSNLogger::Log("Cannot Unlock: check your Lock,Unlock pair");
  else if (--Now().lockCount == 0 && Now().indicator)
    Now().indicator->HideInternal();
}
FAILS_WITH()

}  // namespace utility
