#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"
#include "foundation/IHandlerBase.h"

// What all that is seen of the board has in common.
class BoardView : public Component, public IHandlerBase, public IWidget {};
