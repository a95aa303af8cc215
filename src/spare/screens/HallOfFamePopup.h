#pragma once

#include "spare/servers/LeaderboardManager.h"
#include "ui/screens/Question.h"

class TableView;
namespace engine {
class Image;
class Text;
}  // namespace engine

// The three best players of a season.
class HallOfFameRow : public Component {
 public:
  void Show(const IndividualHallOfFameInfo& season);

 private:
  Ref<engine::Text> period;
  std::vector<Ref<engine::Text>> names, medals, stars, levels;
  std::vector<Ref<engine::Image>> badges;
  BOOST_DESCRIBE_CLASS(HallOfFameRow, (), (), (), (period, names, medals, stars, levels, badges))
};

struct HallOfFameQuestion {
  const char* screen = "HallOfFamePopup";
};

// All past seasons of the studio's own leaderboard.
class HallOfFamePopup : public Screen<HallOfFameQuestion> {
 private:
  void CreateImpl() override;
  void OnOpen(const HallOfFameQuestion& question) override;
  Routine CoAsk();
  void Show();

  Ref<TableView> seasons;
  Ref<HallOfFameRow> pattern;
  Ref<SceneObject> line, nobody;  // below the last one, and in place of all
  BOOST_DESCRIBE_CLASS(HallOfFamePopup, (UIBase), (), (), (seasons, pattern, line, nobody))
};
