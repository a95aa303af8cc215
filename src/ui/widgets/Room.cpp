/*
 * Makes the widget classes known to the engine under their names, so that they can be found by
 * text. The record uiWidgets carries RegisterWidgets, and whoever calls that gets the classes, the
 * motions and the numbered pictures in one go. In the list of pictures the empty names hold
 * places: they keep the exclamation mark five places behind the coin, and the medals at the end.
 */
#include "ui/widgets/Widgets.h"

#include "config/LocalizationImage.h"
#include "config/LocalizationText.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "foundation/Room.h"
#include "ui/widgets/AboveKeyboard.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/ButtonFeedback.h"
#include "ui/widgets/Choice.h"
#include "ui/widgets/ChoiceList.h"
#include "ui/widgets/ColorContainer.h"
#include "ui/widgets/Form.h"
#include "ui/widgets/InputFieldChecker.h"
#include "ui/widgets/SafeArea.h"
#include "ui/widgets/ScrollThumb.h"
#include "ui/widgets/Slider.h"
#include "ui/widgets/TabOrder.h"
#include "ui/widgets/TableView.h"
#include "ui/widgets/TextEffects.h"
#include "ui/widgets/UIInputBlocker.h"

using engine::Register;

// Declared by hand and not through a header, so changed parameters would show only when linking.
void RegisterMotions();

// Each string repeats the name of its class. Renaming a class here without its string compiles,
// but data keeps finding it by the old string.
void RegisterWidgets() {
  Register<ButtonEventHook>("ButtonEventHook");
  Register<ButtonScaleUpDown>("ButtonScaleUpDown");
  Register<ButtonTweenCanvas>("ButtonTweenCanvas");
  Register<ButtonTweenCanvasWithGraph>("ButtonTweenCanvasWithGraph");
  Register<JellyButtonTween>("JellyButtonTween");

  Register<AboveKeyboard>("AboveKeyboard");
  Register<BGScaler>("BGScaler");
  Register<LongScreenCover>("LongScreenCover");
  Register<SafeArea>("SafeArea");
  Register<InputFieldChecker>("InputFieldChecker");
  Register<UIInputBlocker>("UIInputBlocker");
  Register<TableView>("TableView");
  Register<ScrollThumb>("ScrollThumb");
  Register<ArchText>("ArchText");
  Register<WaveText>("WaveText");
  Register<TextSplitter>("TextSplitter");
  Register<ColorContainer>("ColorContainer");
  Register<Bubble>("Bubble");
  Register<Slider>("Slider");
  Register<Choice>("Choice");
  Register<ChoiceList>("ChoiceList");
  Register<Form>("Form");
  Register<FormLine>("FormLine");
  Register<TabOrder>("TabOrder");

  Register<LocalizationText>("LocalizationText");
  Register<LocalizationImage>("LocalizationImage");
  Register<LocalizationSpriteView>("LocalizationSpriteView");
  // This stands behind the registration of LocalizationText, the type that it hands to the
  // templates.
  engine::Templates::UseWords<LocalizationText>();

  RegisterMotions();

  // By the numbers that texts have always called them.
  engine::Text::NumberPictures(
      {"icon_coin", "", "", "", "", "icon_exclamation", "", "img_medal_gold", "img_medal_silver", "img_medal_bronze"});
}

namespace rooms {
// A const at namespace scope is otherwise private to its source file; extern lets others refer to
// it.
extern const Room uiWidgets{.classes = RegisterWidgets};
}
