#pragma once

#include <string>

#include "foundation/Host.h"

// What the designer does with the open level and those around it, from whichever button or key: each act asks first
// where something could be lost, says what went wrong, and answers whether it was done. Levels are counted from 0.
namespace LevelActs {

Task<bool> Open(int stage);
// The next one that can be read, that way: 1 or -1.
Task<bool> OpenNext(int way);
// Reads the open level's file again; its draft is gone.
Task<bool> Reopen();
Task<bool> OpenDataSet(std::string name);

// A level that is wrong is not saved. The game plays what is saved.
Task<bool> Save();
// Empty levels: behind the last one, and in place of the open one, which moves on.
Task<bool> New();
Task<bool> Add();
Task<bool> Delete();
Task<bool> ChangeWith(int other);
// Takes the levels of the bulk file.
Task<bool> Split();
// Makes what the game loads of this data set, or of all.
Task<bool> Merge();
Task<bool> Make();

// What the board and the rules ask for, written into the level.
void SetGoals();
void SetStars();
void AddGates();

// Tells what is wrong with the open level, or with all whose files are to be checked.
Task<bool> Check();
Task<bool> CheckAll();

// The level as it is now, saved or not, is the one that is played next.
void Choose();
// Plays it. It leads back here.
void Play();
Task<bool> SaveAndPlay();
// Opens the game itself, which has the lobby. It plays what is saved.
Task<bool> OpenGame();

}  // namespace LevelActs
