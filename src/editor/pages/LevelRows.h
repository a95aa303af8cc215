#pragma once

#include "ui/widgets/Form.h"

// How the values of a level are called and asked for on its page.
Form::Table LevelRows();
// The same for its tutorial, which has a place of its own there.
Form::Table TutorialRows();
