#pragma once

#include "outgame/OutgamePageBase.h"

class StoreList;

// The store, first of the pages between levels.
class StoreMain : public OutgamePageBase {
 public:
  void OnEnter() override;
  void OnExit() override;

 private:
  Ref<StoreList> list;
  BOOST_DESCRIBE_CLASS(StoreMain, (OutgamePageBase), (), (), (list))
};
