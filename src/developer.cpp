#include "startup/StartHooks.h"

int main(int argumentCount, char** arguments) {
  engine::Application application({.name = "Garden, with tools",
                                   .id = "garden.developer",
                                   .company = "Example Studio",
                                   .version = "2608.1.0",
                                   .firstScene = "Start",
                                   .hooks = StartHooks()});
  return application.Run(argumentCount, arguments);
}
