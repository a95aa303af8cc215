#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"
#include "ui/screens/TSNButton.h"

class Slider;
namespace engine {
class Text;
class TextInput;
class Toggle;
}  // namespace engine

// The panel's tabs are made of these. A control remembers its value under the key that its template gives it, if it
// gives one: it begins with what was saved last, and its tab decides when that is.
class TweakboardElement : public Component {
 public:
  std::string key;

  virtual void Save() {}
  void SetInteractable(bool interactable);

 protected:
  bool IsKept() const;  // there is a key, and something was saved under it

 private:
  BOOST_DESCRIBE_CLASS(TweakboardElement, (), (key), (), ())
};

class TweakboardInputField : public TweakboardElement {
 public:
  const std::string& Text() const;
  void SetText(const std::string& text);

  void Save() override;
  void Created() override;

 private:
  Ref<engine::TextInput> inputField;
  BOOST_DESCRIBE_CLASS(TweakboardInputField, (TweakboardElement), (), (), (inputField))
};

// Its label says "x1.5": whole numbers, if its slider has only those, or tenths.
class TweakboardSliderField : public TweakboardElement {
 public:
  float Value() const;
  void SetValue(float value);

  void Save() override;
  void Created() override;
  void OnChangeSlider(float value) { SetValue(value); }

 private:
  Ref<Slider> slider;
  Ref<engine::Text> sliderText;
  BOOST_DESCRIBE_CLASS(TweakboardSliderField, (TweakboardElement), (OnChangeSlider), (), (slider, sliderText))
};

class TweakboardToggle : public TweakboardElement {
 public:
  bool IsOn() const;
  void SetOn(bool on);

  void Save() override;
  void Created() override;

 private:
  Ref<engine::Toggle> toggle;
  BOOST_DESCRIBE_CLASS(TweakboardToggle, (TweakboardElement), (), (), (toggle))
};

// A button that also acts while the game lets nobody press its own, as during a tutorial.
class TweakboardButton : public TSNButton {
 public:
  void TakeClick() override;

 private:
  BOOST_DESCRIBE_CLASS(TweakboardButton, (TSNButton), (), (), ())
};
