#include "team/CustomCorlet.h"

#include "lives/PostSystem.h"

void CustomCorlet::AfterReceiveHeart(const Heart& heart) { PostSystem::AddPost("heart", 1, heart.SenderName); }
