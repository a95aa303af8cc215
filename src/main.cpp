#include "startup/StartHooks.h"

int main(int argumentCount, char** arguments) {
  engine::Application application({.name = "Garden",
                                   .id = "garden",
                                   .company = "Example Studio",
                                   .version = BUNDLE_VERSION,
                                   .versionCode = VERSION_CODE,
                                   .firstScene = "Start",
                                   .hooks = StartHooks()});
  return application.Run(argumentCount, arguments);
}
