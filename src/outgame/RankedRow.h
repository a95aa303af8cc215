#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "foundation/Host.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// What a ranked list tells of somebody.
struct RankedEntry {
  std::string name, remark;  // the words of others: plain, on one line
  int badge = 0;             // from 1 on; others show none
  std::vector<std::string> figures;
};

// One place of a ranked list. Which figures it shows, and beside which pictures, is its template's business.
class RankedRow : public Component {
 public:
  // The first three are medals, places below 1 are "-", and those behind `last`, if there is one, "1000+". The words
  // have pictures in them.
  static std::string PlaceText(int place, int last = 0);

  // A place of which nothing is known stays empty.
  void Show(int number, int last, bool isMine, const std::optional<RankedEntry>& entry);
  std::function<void()> chosen;
  void OnClick();

  void Created() override;

 private:
  Ref<engine::Image> background, badge;
  Ref<engine::Text> place, userName, remark;
  std::vector<Ref<engine::Text>> figures;
  BOOST_DESCRIBE_CLASS(RankedRow, (), (OnClick), (), (background, badge, place, userName, remark, figures))
};
