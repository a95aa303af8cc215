/*
 * Turns a class name into the name of its template and makes objects from templates.
 */
#include "puzzle/views/Widget.h"

#include "engine/ui/Templates.h"

std::string Widget::TemplateName(std::string className) {
  constexpr std::string_view suffix = "Handler";
  // Drops any namespace: "a::BlockHandler" becomes "BlockHandler". Without a colon rfind gives
  // npos, and npos + 1 wraps to 0, so nothing is erased.
  className.erase(0, className.rfind(':') + 1);
  for (std::size_t at; (at = className.find(suffix)) != std::string::npos;) className.erase(at, suffix.size());
  return className;
}

Ref<SceneObject> Widget::Create(const std::string& templateName) { return engine::Templates::Make(templateName); }
