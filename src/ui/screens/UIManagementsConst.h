#pragma once

// Times and distances that a screen's animation takes where its template gives none.
struct UIManagementsConst {
  static inline float UIDefault_EnterDuration = 0.5f;
  static inline float UIDefault_ExitDuration = 0.3f;
  static inline float UIDefault_InDistance = 75;
  static inline float UIDefault_OutDistance = 75;

  // How many pixels a touch moves before it counts as a drag: a quarter of a centimetre.
  static int DragThreshold();
};
