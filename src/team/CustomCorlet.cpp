/*
 * Posts one life for each heart received, under its sender's name and with the heart's own id.
 */
#include "team/CustomCorlet.h"

#include "lives/PostSystem.h"
#include "wallet/Items.h"

void CustomCorlet::AfterReceiveHeart(const Heart& heart) {
  PostSystem::AddPost(Item::Lives, 1, heart.SenderName, heart.Id);
}
