/*
 * Gives a badge cell its picture and keeps the number for its click.
 */
#include "team/screens/BadgeInfo.h"

#include "engine/draw/Image.h"
#include "team/screens/TeamLooks.h"

void BadgeInfo::Init(int index, std::function<void(int)> callback) {
  index_ = index;
  callback_ = std::move(callback);
  badgeIcon->SetSprite(BadgeSprite(index));
}
