#pragma once

#include <string>

#include "engine/draw/Text.h"
#include "engine/ui/TemplateData.h"

namespace engine::templates {

// The game's colours and letters, by the names of kit/look.json.
class Look {
 public:
  static void Read(const std::string& file);
  static Color ColorOf(const Data& name);
  static const TextStyle& StyleOf(const Data& name);
};

}  // namespace engine::templates
