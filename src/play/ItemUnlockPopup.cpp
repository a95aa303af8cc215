#include "play/ItemUnlockPopup.h"

#include <map>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"

void ItemUnlockPopup::OnOpen(const ItemUnlockQuestion& question) {
  struct Words {
    const char *name, *sprite, *desc;
    float scale;
  };
  static const std::map<UseItem, Words> words{
      {UseItem::DRILL, {"Hammer", "ns_hammer", "Clear any block or item!", 1.4f}},
      {UseItem::COL, {"Barrel", "ns_arrow_col", "Clear every block in a column!", 1.2f}},
      {UseItem::ROW, {"Carrot Car", "ns_arrow_row", "Clear every block in a row!", 1.2f}},
      {UseItem::SHUFFLE, {"Cube", "ns_cube", "Shuffle all blocks on the board!", 1.3f}}};
  const Words& item = words.at(question.item);
  ZDSoundHelper::Play("panpare");
  name->SetText(item.name);
  desc->SetText(item.desc);
  icon->SetSprite(item.sprite);
  icon->Object().SetScale(item.scale);
}

void ItemUnlockPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

void ItemUnlockPopup::OnClickClose() {
  ZDSoundHelper::Play("button_click");
  Close();
}
