#pragma once

// What an attempt at a level has brought so far.
struct ScoreInfo {
  int score = 0;
  int star = 0;        // how many stars the score has reached
  int touchCount = 0;  // taps used
};
