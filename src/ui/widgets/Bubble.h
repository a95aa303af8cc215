#pragma once

#include <functional>
#include <string>

#include "foundation/TSNBehaviour.h"

namespace engine {
class Text;
}

// A small offer on the upper edge of what was tapped. It goes after two seconds, at a tap beside it, and when another
// opens. Whoever opens it says what a tap on it does, and so keeps the record of what was tapped:
//   bubble->Open(row, team.name, [team] { Ask(TeamCardQuestion{team.id}); });
class Bubble : public TSNBehaviour {
 public:
  void Open(const Ref<SceneObject>& at, const std::string& text, std::function<void()> chosen);
  void Close();
  void OnClick();

  void Disabled() override;
  void UpdateTick() override;

 protected:
  // With what stands in it, until something else is touched.
  void Open(const Ref<SceneObject>& at);

 private:
  void CreateImpl() override;
  Routine CoStay();
  // The one that is open in this world.
  static Ref<Bubble>& Current();

  std::function<void()> chosen_;
  Routine stay_;
  Tween growing_, fading_;

  Ref<engine::Text> words;
  BOOST_DESCRIBE_CLASS(Bubble, (), (OnClick), (), (words))
};
