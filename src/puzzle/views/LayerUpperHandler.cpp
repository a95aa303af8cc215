/*
 * Shows a layer record by its picture and one of three clips; whatever is neither a bubble nor a
 * trap plays "cage".
 */
#include "puzzle/views/LayerUpperHandler.h"

#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSpriteName.h"

void LayerUpperHandler::SetData(const LayerInfo& info) {
  sprite->SetSprite(BlockSpriteName::GetLayerName(info));
  const bool isBubble = info.layerType == LayerType::BUBBLE;
  const bool isTrap = info.layerType == LayerType::LOCK || info.layerType == LayerType::UNLOCK;
  Get<engine::Animator>()->Play(isBubble ? "bubble" : isTrap ? "trap" : "cage");
}
