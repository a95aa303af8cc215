/*
 * Leads the player by a finger on the lobby's button, another on a card, and two bubbles about the
 * pieces. IsRunning joins these steps: the lobby step sets it, the album page and its popup go on
 * only while it is set, and Finish clears it.
 */
#include "album/screens/CollectionTutorial.h"

#include "album/CollectionManager.h"
#include "outgame/OutgameMain.h"
#include "outgame/OutgameTutorialManager.h"
#include "player/PathProgress.h"

static constexpr float textPosY = -250;

static bool IsDue() {
  CollectionManager& album = CollectionManager::Instance();
  // The level itself counts: if the first friend opens at 20, the guide is due at 20 but not at
  // 19.
  return album.NeedTutorial() && !CollectionManager::IsTutorialComplete() &&
         static_cast<int>(PathProgress::LastLevel()) >= album.GetInfo().collections.at(0).openLevel;
}

static bool Point(Ref<SceneObject> button, const char* text) {
  // The button must exist, since its name is read here to be the one allowed.
  return OutgameTutorialManager::SetTutorials(
      {.fingerTarget = button, .allowButtonNames = {button->name}, .text = text, .textPosY = textPosY});
}

void CollectionTutorial::ShowLobbySceneTutorial() {
  const Ref<OutgameMain> shell = OutgameMain::Current();
  // A guide that is not due leaves the flag as it was; otherwise the flag takes the result of
  // showing the bubble.
  if (shell && IsDue()) IsRunning = Point(shell->CollectionBtn(), "Congratulations!\nNow you can meet Lumi's Friends!");
}

void CollectionTutorial::ShowCollectionSceneTutorial(Ref<SceneObject> card) {
  Point(card, "First things first,\nlet's look for Lumi! ");
}

// Two bubbles, each until the next touch.
void CollectionTutorial::ShowPiecePopupTutorial(std::vector<Ref<SceneObject>> parts,
                                                std::function<void()> finCallback) {
  // The parts are copied, because the second bubble is made after this function has returned.
  const auto say = [parts](const char* text, std::function<void()> then) {
    OutgameTutorialManager::SetTutorials({.allowButtonNames = {"TutorialDimLayer"},
                                          .text = text,
                                          .textPosY = textPosY,
                                          .otherTutorialObjs = parts,
                                          .isTapAnywhereOn = true,
                                          .finCallback = std::move(then)});
  };
  say("Collect all friend pieces\nto join Lumi's friends!",
      [say, finCallback] { say("The pieces can be found\nin many rewards, so keep playing!", finCallback); });
}

void CollectionTutorial::Finish() {
  // The flag is cleared and its former value tested in one step, so a second call does nothing and
  // callers need not ask first.
  if (std::exchange(IsRunning, false)) CollectionManager::FinishTutorial();
}
