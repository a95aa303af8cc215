/*
 * Checks who hears the back key and what a lock shows. Listeners stand in a stack inside
 * EscapeButtonHandler, and a simulated press followed by one step should reach the top one alone.
 * Three kinds of lock drop the key: EscapeLock and ScreenMultiLock count their holders, while
 * ScreenLock is simply on or off. The last test reads the indicator that ScreenLock puts on the
 * screen.
 */
#include "spare/popups/EscapeButtonHandler.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/controls/Input.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "foundation/IndicatorWithMessage.h"
#include "foundation/ScreenLock.h"

using engine::Input;

namespace {

class Listener : public Component, public IEscapeListener {
 public:
  int escapes = 0;
  void OnEscape() override { ++escapes; }
  std::string EscapeListenerName() const override { return Object().name; }
};

class EscapeButtonHandlerTest : public testing::Test {
 protected:
  EscapeButtonHandlerTest() {
    // The art is found relative to the running program, two levels up from its file, so the
    // working directory does not matter. /proc exists on Linux only.
    const auto program = std::filesystem::read_symlink("/proc/self/exe");
    engine::Sprites::Open(program.parent_path().parent_path() / "art");
    engine::Register<utility::IndicatorWithMessage>("IndicatorWithMessage");
    Input::Current();
    world.Step(0.1);
  }
  Ref<Listener> Add(const char* name) { return &world.Make(name).Add<Listener>(); }
  void PressBack() {
    Input::Current().PressKey(engine::Key::Back);
    world.Step(0.1);
  }
  std::string Names() {
    std::string names;
    for (const std::string& name : handler->GetListenerNames()) names += name + " ";
    return names;
  }
  // Compares the count before and after one press, so it can be called repeatedly. It speaks for
  // page alone, which must be the top listener.
  bool IsHeard() {
    const int before = page->escapes;
    PressBack();
    return page->escapes > before;
  }

  World world;
  // Declared after world because members are built in this order, and Add makes its objects in
  // that world.
  Ref<EscapeButtonHandler> handler = EscapeButtonHandler::Instance();
  Ref<Listener> page = Add("page"), popup = Add("popup");
};

TEST_F(EscapeButtonHandlerTest, TheTopListenerHearsTheKey) {
  handler->PushListener(popup);
  // Index 0 is the bottom of the stack, so popup stays on top and hears the first two presses. The
  // third goes to page after the pop.
  handler->Insert(0, page);
  PressBack();
  PressBack();
  handler->PopListener();
  PressBack();
  EXPECT_EQ(popup->escapes, 2);
  EXPECT_EQ(page->escapes, 1);
  handler->PopListener();
  handler->PopListener();  // there is none
  PressBack();

  // An index may run from 0 to Count(). With an empty stack both -1 and 1 are out of range and are
  // ignored.
  for (const int index : {-1, 1}) handler->Insert(index, page);
  EXPECT_EQ(handler->Count(), 0);
  handler->Insert(0, page);
  handler->Insert(1, popup);
  for (const int index : {-1, 2}) handler->Remove(index);
  EXPECT_EQ(Names(), "page popup ");
  // A destroyed listener keeps its place and is listed as "null". The key stops there and is not
  // passed down to page, whose count stays at 1.
  world.Destroy(popup->Object());
  EXPECT_EQ(Names(), "page null ");
  PressBack();  // reported
  EXPECT_EQ(page->escapes, 1);
}

TEST_F(EscapeButtonHandlerTest, LocksDropTheKey) {
  handler->PushListener(page);
  {
    // Two locks make a count of 2. One Unlock leaves 1, so the key is still dropped. The Lock
    // afterwards restores the 2 that the destructors will take away.
    const EscapeLock outer, inner;
    handler->Unlock();
    EXPECT_FALSE(IsHeard());
    handler->Lock();
  }
  EXPECT_TRUE(IsHeard());
  {
    const ScreenMultiLock first("Wait"), second;
    ScreenMultiLock::Unlock();
    EXPECT_FALSE(IsHeard());
    ScreenMultiLock::Lock();
  }
  EXPECT_TRUE(IsHeard());
  // One unlock too many must not leave the lock in a locked state.
  ScreenMultiLock::Unlock();
  EXPECT_FALSE(ScreenMultiLock::IsLock());
  ScreenLock::Lock();
  // A second Lock does not add up here: a single Unlock opens the screen again.
  ScreenLock::Lock();
  EXPECT_FALSE(IsHeard());
  ScreenLock::Unlock();
  EXPECT_TRUE(IsHeard());
}

TEST_F(EscapeButtonHandlerTest, WhatALockShows) {
  // Puts what is visible into one string. "nothing" means there is no indicator at all, while an
  // empty string means that it is there but shows neither curtain, text nor spinner.
  const auto seen = [&] {
    const auto shown = world.FindFirst<utility::IndicatorWithMessage>();
    if (!shown) return std::string("nothing");
    return std::string(shown->curtain->color.a > 0 ? "curtain " : "") + shown->message->GetText() +
           (shown->indicator->IsActiveItself() ? " spinner" : "");
  };
  ScreenLock::Lock();
  EXPECT_EQ(seen(), "");
  ScreenLock::Lock(true);
  EXPECT_EQ(seen(), "curtain Loading... spinner");
  ScreenLock::Lock("Saving");
  EXPECT_EQ(seen(), "curtain Saving spinner");
  // Without the curtain the message is dropped too. The third argument brings back the spinner
  // alone.
  ScreenLock::Lock(false, "unseen");
  EXPECT_EQ(seen(), "");
  ScreenLock::Lock(false, "unseen", true);
  EXPECT_EQ(seen(), " spinner");
  ScreenLock::Unlock();
  EXPECT_EQ(seen(), "nothing");
}

}  // namespace
