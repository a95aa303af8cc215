#include "startup/StartHooks.h"

int main(int argumentCount, char** arguments) {
  engine::Application application({.name = "Garden",
                                   .id = "garden",
                                   .company = "Example Studio",
                                   .version = "2608.1.0",
                                   .firstScene = "Start",
                                   .hooks = StartHooks()});
  return application.Run(argumentCount, arguments);
}
