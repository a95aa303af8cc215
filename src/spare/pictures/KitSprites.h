#pragma once

#include <algorithm>
#include <functional>
#include <string>

#include "engine/controls/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/Host.h"

// What pictures, buttons and texts can do beyond the engine's.

// A frame whose edges, given as shares of the drawing, keep their shape when it stretches.
class KitSpriteExpand : public engine::Image {
 public:
  // From the lower left corner.
  engine::Box marginRate{0.1f, 0.1f, 0.8f, 0.8f};  // what lies within the edges
  engine::Box uvRate{0, 0, 1, 1};                  // the part of the drawing that is used

  void Paint(engine::Painter& painter, const Color& tint) override;
};

// Shows as much of its drawing as its value has come from `min` to `max`.
class KitSpriteProgress : public engine::Image {
 public:
  enum class Style : std::uint8_t { FromLeft, FromBelow };
  Style style = Style::FromLeft;
  float min = 0, max = 10, value = 10;

  void Paint(engine::Painter& painter, const Color& tint) override;
};

// For drawings that are half as wide again as what they show.
class TintboxImage : public engine::Image {
 public:
  void SetNativeSize() {
    if (const engine::Sprite* sprite = GetSprite())
      Object().MakeRect().SetSize({sprite->size.x * 2 / 3, sprite->size.y});
  }
};

// Has another drawing while it is pressed. Without a name it keeps the one that it has.
class KitUISpriteButton : public engine::Button {
 public:
  std::string buttonDownSprite, buttonUpSprite;

 protected:
  void Show(engine::ControlState state, bool) override {
    const std::string& name = state == engine::ControlState::Pressed ? buttonDownSprite : buttonUpSprite;
    if (!name.empty()) Get<engine::Image>()->SetSprite(name);
  }
};

// A text that shows a value, and is written only when that changes.
template <class T>
class KitTextWrap {
 public:
  KitTextWrap(Ref<engine::Text> text, T value, std::function<std::string(const T&)> convert = Words)
      : text_(text), convert_(std::move(convert)), value_(std::move(value)) {
    text_->SetText(convert_(value_));
  }

  const T& Value() const { return value_; }
  void SetValue(T value) {
    if (value == value_) return;
    value_ = std::move(value);
    text_->SetText(convert_(value_));
  }

 private:
  static std::string Words(const T& value) { return fmt::format("{}", value); }

  Ref<engine::Text> text_;
  std::function<std::string(const T&)> convert_;
  T value_;
};
