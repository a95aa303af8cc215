/*
 * Connects the panel's controls to the preferences. On creation a control takes up the value saved
 * under its key, and Save writes it back; without a key neither happens. Each kind stores its own
 * type, so loading and saving have to agree on it.
 */
#include "debug/TweakboardElements.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/Slider.h"

using engine::Preferences;

bool TweakboardElement::IsKept() const { return !key.empty() && Preferences::Has(key); }

void TweakboardElement::SetInteractable(bool interactable) {
  for (const Ref<engine::Control>& control : Object().GetBelow<engine::Control>(true))
    control->SetInteractable(interactable);
}

// ---- words ----

const std::string& TweakboardInputField::Text() const { return inputField->GetText(); }
void TweakboardInputField::SetText(const std::string& text) { inputField->SetText(text); }

void TweakboardInputField::Save() {
  if (!key.empty()) Preferences::SetText(key, Text());
}

void TweakboardInputField::Created() {
  if (IsKept()) SetText(Preferences::GetText(key));
}

// ---- a number ----

float TweakboardSliderField::Value() const { return slider->Value(); }

void TweakboardSliderField::SetValue(float value) {
  // Rounds to tenths: 1.47 becomes 14.7, then 15, then 1.5. The label reads the value back from
  // the slider and so shows what it really holds.
  slider->SetValue(std::nearbyint(value * 10) / 10);
  sliderText->SetText(slider->wholeNumbers ? fmt::format("x{}", static_cast<int>(Value()))
                                           : fmt::format("x{:.1f}", Value()));
}

void TweakboardSliderField::Save() {
  if (!key.empty()) Preferences::SetFloat(key, Value());
}

// Sets the slider's own value if none is saved, as the label would otherwise not be written.
void TweakboardSliderField::Created() { SetValue(IsKept() ? Preferences::GetFloat(key) : Value()); }

// ---- on or off ----

bool TweakboardToggle::IsOn() const { return toggle->IsOn(); }
void TweakboardToggle::SetOn(bool on) { toggle->SetOn(on); }

void TweakboardToggle::Save() {
  if (!key.empty()) Preferences::SetInt(key, IsOn() ? 1 : 0);
}

void TweakboardToggle::Created() {
  if (IsKept()) SetOn(Preferences::GetInt(key) != 0);
}

void TweakboardButton::TakeClick() {
  // Stays alive until every listener of click has returned.
  const PressSound sound;
  click();
}
