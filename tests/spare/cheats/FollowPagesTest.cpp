/*
 * Checks that the cheat panel offers just the cheats of the page and popup now on screen. Cheats
 * are offered for the handler types first, then FollowPages ties the panel to both managers, and
 * after each change the button names are compared.
 */
#include "spare/cheats/FollowPages.h"

#include <gmock/gmock.h>

#include "debug/CheatManager.h"
#include "spare/pages/PageManager.h"
#include "spare/popups/PopupManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

static std::vector<std::string> Offered() {
  std::vector<std::string> names;
  for (const auto& cheat : CheatManager::Instance().GetCheatInfos()) names.push_back(cheat->buttonName);
  return names;
}

TEST(FollowPagesTest, ThePanelShowsWhatIsSeen) {
  World world;
  CheatManager::Instance().Offer<PageHandler>({{"Water the garden", [](PageHandler&) {}}});
  CheatManager::Instance().Offer<PopupHandler>({{"Fill the chest", [](PopupHandler&) {}}});
  FollowPages();
  PageManager& pages = PageManager::Instance();
  pages.Add("Garden", &world.Make("Garden", nullptr, false).Add<PageHandler>());
  PopupManager& popups = PopupManager::Instance();
  popups.Add("Chest", &world.Make("Chest", nullptr, false).Add<PopupHandler>());

  pages.Change("Garden");
  EXPECT_THAT(Offered(), ElementsAre("Water the garden"));
  popups.Show("Chest");
  // A popup adds its cheats to those of the page beneath.
  EXPECT_THAT(Offered(), ElementsAre("Water the garden", "Fill the chest"));
  popups.Close();
  // Going to the same page again must not list its cheat twice.
  pages.Change("Garden");
  EXPECT_THAT(Offered(), ElementsAre("Water the garden"));
  pages.Clear();
  EXPECT_THAT(Offered(), IsEmpty());
}
