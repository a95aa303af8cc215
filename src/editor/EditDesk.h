#pragma once

#include <boost/describe.hpp>

#include "foundation/SingletonBehaviour.h"

// What lies round the board: the brushes and the last line below it, pages at its sides. It stays while levels are
// tried, and then only the pages show.
class EditDesk : public SingletonBehaviour<EditDesk> {
 public:
  // Pages stand in here, in front of everything else. It covers the whole window and is measured like a screen.
  Ref<SceneObject> pages;

  enum class Side { Left, Right };
  // An open page stands at that side and is so wide; 0 when it has gone. The board moves over, unless the window is too
  // narrow: then pages slide over it.
  void TakeRoom(Side side, float width);
  // What pages leave free has to be so wide at least.
  static constexpr float leastRoom = 700;

  // Where the board can stand: pixels from the window's lower left corner.
  engine::Box BoardRoom() const;

  // The tools are hidden for a look at the board alone, and while a level is tried.
  void ToggleTools();
  void SetTrying(bool isTrying);

  // A sheet that lists the keys.
  void ToggleKeys() { keys->SetActive(!keys->IsActiveItself()); }
  void HideKeys() { keys->SetActive(false); }

  void LateTick() override;

 private:
  void Arrange();
  void FitLetters();

  float left_ = 0, right_ = 0;
  Vec2 size_;
  bool isHidden_ = false, isTrying_ = false;

  // Parts of the template.
  Ref<SceneObject> middle, doors, room, tools, keys;
  BOOST_DESCRIBE_CLASS(EditDesk, (), (pages, HideKeys), (), (middle, doors, room, tools, keys))
};
