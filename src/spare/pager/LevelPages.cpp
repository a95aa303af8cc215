/*
 * Gives the pager a filler that turns each page object into a grid of columns times rows cells and
 * passes those cells to `fill` in order.
 */
#include "spare/pager/LevelPages.h"

#include "spare/pager/CenterGridLayoutGroup.h"

void ShowLevelPages(Pager& pager, int pageCount, int columns, int rows,
                    std::function<void(const Ref<SceneObject>& cell, int page, int level)> fill) {
  pager.ShowPages(pageCount, [=, fill = std::move(fill)](const Ref<SceneObject>& page, int number) {
    const int count = columns * rows;
    ShowChildren(*page, count, *page->Children().at(0));
    const Ref<CenterGridLayoutGroup> grid = page->Get<CenterGridLayoutGroup>();
    grid->constraint = GridConstraint::FixedColumnCount;
    grid->constraintCount = columns;
    grid->LayOut();
    // A page may hold more children, switched off by ShowChildren, so only the first `count` are
    // filled.
    for (int level = 0; level < count; ++level) fill(page->Children()[static_cast<std::size_t>(level)], number, level);
  });
}
