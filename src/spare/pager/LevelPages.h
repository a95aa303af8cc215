#pragma once

#include <functional>

#include "spare/pager/Pager.h"

// Fills a pager with pages of levels. Each page has a CenterGridLayoutGroup, and a first child after which its cells
// are made; cells stay when there are fewer. `fill` gets a cell, its page and its number there.
void ShowLevelPages(Pager& pager, int pageCount, int columns, int rows,
                    std::function<void(const Ref<SceneObject>& cell, int page, int level)> fill);
