#pragma once

class PuzzleCtrl;

// The obstacles' turn between two taps: they all move at the same time. Gives the seconds until the last is done.
float MoveObstacles(PuzzleCtrl& ctrl);
