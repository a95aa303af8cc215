/*
 * Fills one row of a ranked list, again and again for different people. Created notes the
 * template's name height and remark width, because Show changes both and has to find its way back
 * for the next entry.
 */
#include "ranking/RankedRow.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "ranking/PlaceText.h"
#include "ui/widgets/OthersWords.h"

void RankedRow::Created() {
  medals->hasMarkup = true;
  for (const Ref<engine::Text>& figure : figures) figure->hasMarkup = true;
  nameHeight_ = userName->Object().GetRect().AnchoredPosition().y;
  remarkWidth_ = remark->Object().GetRect().Size().x;
}

void RankedRow::Show(int number, int last, bool isMine, const std::optional<RankedEntry>& entry) {
  static const RankedEntry nobody;
  const RankedEntry& shown = entry ? *entry : nobody;
  background->SetSprite(isMine ? "bg_info_member_me" : "bg_info_member");
  place->Show(number, last);
  userName->SetText(OthersWords(shown.name, playerNameLimit));
  remark->SetText(OthersWords(shown.remark, teamNameLimit));
  medals->SetText(shown.medals);
  // With nothing beside or below it, the name moves to height 0.
  const bool isAlone = shown.remark.empty() && shown.medals.empty();
  userName->Object().GetRect().SetAnchoredPosition({0, isAlone ? 0 : nameHeight_});
  // Medals share the remark's space, so the remark gets half its width.
  remark->Object().GetRect().SetWidth(shown.medals.empty() ? remarkWidth_ : remarkWidth_ / 2);
  // Badge 7 becomes "img_teamBadge_07"; 0 gives an empty name. A template may leave the badge out.
  if (badge) badge->SetSprite(shown.badge > 0 ? fmt::format("img_teamBadge_{:02}", shown.badge) : "");
  for (std::size_t i = 0; i < figures.size(); ++i) {
    figures[i]->SetText(i < shown.figures.size() ? shown.figures[i] : "");
    figures[i]->Object().SetActive(!figures[i]->GetText().empty());  // the others move up
  }
}

void RankedRow::OnClick() {
  if (chosen) chosen();
}
