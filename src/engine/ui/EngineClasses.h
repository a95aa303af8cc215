#pragma once

namespace engine {

// Makes the host layer's own components known to the templates. Once, before the first template is made.
void RegisterEngineClasses();

}  // namespace engine
