/*
 * Registers the camera, the canvas and the control components under the names that templates use
 * for them.
 */
#include "engine/ui/EngineClasses.h"

#include "engine/controls/Button.h"
#include "engine/controls/Collider.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

namespace engine {

// Boost.Describe gives generic code the names of the fields listed here; one left out stays
// unknown to it. The empty parentheses name no base classes.
BOOST_DESCRIBE_STRUCT(Camera, (), (size, background))
BOOST_DESCRIBE_ENUM(CanvasKind, Camera, Overlay)
BOOST_DESCRIBE_STRUCT(Canvas, (), (kind, reference, sortingLayer, sortingOrder, overridesSorting, takesHits))

void RegisterEngineClasses() {
  Register<Camera>("Camera");
  Register<Canvas>("Canvas");

  Register<Button>("Button");
  Register<Collider>("Collider");
  Register<ScrollView>("ScrollView");
  Register<TextInput>("TextInput");
  Register<Toggle>("Toggle");
  Register<ToggleGroup>("ToggleGroup");
}

}  // namespace engine
