/*
 * Runs the game inside the engine's application and returns its result as the exit status.
 */
#include "startup/Game.h"

int main(int argumentCount, char** arguments) { return engine::Application(Game()).Run(argumentCount, arguments); }
