#pragma once

#include <boost/core/type_name.hpp>
#include <string>

#include "foundation/Host.h"

// The one factory for everything that the puzzle puts on the board while it runs. Each view class has a template under
// its own name without "Handler": BlockHandler is made from "Block".
namespace Widget {

std::string TemplateName(std::string className);

// A new object from the template, at the world's origin and without a parent, or nothing.
Ref<SceneObject> Create(const std::string& templateName);

// The view on such an object, or nothing. Whoever asks places, names and scales it.
template <class T>
Ref<T> Create() {
  const Ref<SceneObject> object = Create(TemplateName(boost::core::type_name<T>()));
  return object ? object->Get<T>() : Ref<T>();
}

}  // namespace Widget
