#pragma once

#include <boost/describe.hpp>
#include <string>

#include "ui/covers/CountedOverlay.h"

namespace engine {
class Image;
}
namespace Data {
struct Root;
}

// The picture that covers a change of scene. Whoever changes the scene shows it; the new scene's main screen hides it,
// or it leaves by itself where no screen comes.
class SceneLoading : public CountedOverlay<SceneLoading> {
 public:
  static void ShowIndicator(bool isLoadingPlayScene);

  // What the picture shows of a level that is about to be played: the booster that helps most, once the player has it,
  // or one of the things to know.
  static std::string LogoFor(Data::Root& root, bool isLoadingPlayScene);

  void Created() override;

 private:
  friend class CountedOverlay<SceneLoading>;
  void Appear() override;
  void Leave() override;
  void OnSceneWithoutScreen();

  Ref<engine::Image> logo;
  bool isPlayIn_ = false;
  Tween fade_;
  BOOST_DESCRIBE_CLASS(SceneLoading, (), (), (), (logo))
};
