/*
 * Gathers pointers to the records that live in the player's root and runs loading or saving over
 * them in that order; the list owns nothing and is built anew for each pass.
 */
#include "spare/puzzle/ContextPool.h"

#include "player/Root.h"

std::vector<ContextHolderBase*> ContextPool::List() {
  Data::Root& root = Root::Data();
  std::vector<ContextHolderBase*> all{&root.options, &root.tutorialdata, &root.gamedata, &root.userdata};
  for (Data::LevelRecordData& level : root.levelData) all.push_back(&level);
  return all;
}

void ContextPool::LoadAllContext() {
  for (ContextHolderBase* holder : List()) holder->LoadContext();
}
void ContextPool::SaveAllContext() {
  for (ContextHolderBase* holder : List()) holder->SaveContext();
}
