#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"

class SheetNameHandler;
class Slider;
class TweakboardElement;
class TweakboardInputField;
class TweakboardSliderField;
class TweakboardToggle;
namespace engine {
class Control;
class Text;
}  // namespace engine

// The panel's tab from which levels play themselves: which ones, how often, how fast, and how far they are.
class SolverView : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Tick() override;

  void OnChangedTimeScale(float timeScale);
  void OnClickSolve();
  void OnClickStop();

 private:
  void UpdateUI();
  std::vector<TweakboardElement*> Elements() const;

  // As they are shown.
  std::string problem_;
  float timeScale_ = 1;

  // Parts of the template.
  Ref<SheetNameHandler> sheetNameHandler;
  Ref<TweakboardInputField> customLabel, operatorName, levels, playCountText;
  Ref<TweakboardToggle> randomMode, advanceAfterWinning;
  Ref<TweakboardSliderField> randomModeCount, allowedMoveMultiplier;
  Ref<Slider> speed;
  Ref<engine::Text> speedText, status;
  Ref<engine::Control> solveButton, stopButton;

  BOOST_DESCRIBE_CLASS(SolverView, (), (OnChangedTimeScale, OnClickSolve, OnClickStop), (),
                       (sheetNameHandler, customLabel, operatorName, levels, playCountText, randomMode,
                        advanceAfterWinning, randomModeCount, allowedMoveMultiplier, speed, speedText, status,
                        solveButton, stopButton))
};
