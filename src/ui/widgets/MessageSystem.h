#pragma once

#include <string>

#include "foundation/SingletonBehaviour.h"

// What the toast often says. MessageSystem.cpp has the words in the same order.
enum class Message : int {
  CompleteFirst,
  ClearPreviousLevel,
  LivesAreFull,
  OpensAtLevel,
  FiveMovesLeft,
  CollectCoins,
  ReachLevelForTeamLimit,
  TeamNameIsTooShort,
  LevelIsTooLowForTeam,
  TeamIsFull,
  RequestIsPending,
  LeaveYourTeamFirst,
  UserIsInAnotherTeam,
  NoNameYet,
  NameIsChanged,
  MessageIsInappropriate,
  NameIsInvalid,
  DescriptionIsInvalid,
  NeedsThreeCharacters,
  NoResults,
  WaitToRequestLives,
  InboxIsFull
};

// The game's one toast: a short word that rises over everything and fades. A new one takes the place of the old.
class MessageSystem : public SingletonBehaviour<MessageSystem> {
 public:
  // It stays for so long until it fades.
  void ShowMessage(const std::string& message, float seconds = 1.3f);
  // `subMessage` fills the gap in the words.
  void ShowMessage(Message message, const std::string& subMessage = {});

  void Init() override;

 private:
  Ref<SceneObject> toast_;
  Sequence sequence_;
};
