#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "foundation/Host.h"

class PlaceText;
namespace engine {
class Image;
class Text;
}  // namespace engine

// What a ranked list tells of somebody.
struct RankedEntry {
  std::string name, remark;  // the words of others
  std::string teamId = {};
  int badge = 0;  // from 1 on; others show none
  // The game's own words, which may have pictures in them.
  std::string medals;  // beside the remark
  std::vector<std::string> figures;
};

// One place of a ranked list. Which figures it shows, and beside which pictures, is its template's business.
class RankedRow : public Component {
 public:
  // A place of which nothing is known stays empty; for numbers see PlaceText.
  void Show(int number, int last, bool isMine, const std::optional<RankedEntry>& entry);
  std::function<void()> chosen;
  void OnClick();

  void Created() override;

 private:
  float nameHeight_ = 0, remarkWidth_ = 0;  // as the template has them

  Ref<engine::Image> background, badge;
  Ref<PlaceText> place;
  Ref<engine::Text> userName, remark, medals;
  std::vector<Ref<engine::Text>> figures;
  BOOST_DESCRIBE_CLASS(RankedRow, (), (OnClick), (), (background, badge, place, userName, remark, medals, figures))
};
