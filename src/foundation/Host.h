#pragma once

#include "engine/core/Beside.h"
#include "engine/core/World.h"

// The host layer's words that the whole game speaks. Functions such as MoveTo are found through their arguments.
using engine::Beside;
using engine::CancelToken;
using engine::Color;
using engine::Component;
using engine::Ease;
using engine::EndOfFrame;
using engine::Event;
using engine::FirstOf;
using engine::MissingObject;
using engine::NextFrame;
using engine::RaisingTask;
using engine::Ref;
using engine::Routine;
using engine::SceneObject;
using engine::Seconds;
using engine::Sequence;
using engine::Signal;
using engine::Task;
using engine::Tween;
using engine::Unhurried;
using engine::Until;
using engine::UntilOrTimeout;
using engine::Vec2;
using engine::Vec3;
using engine::World;
