#pragma once

// What is heard of a press: on a button, or on the back key where it does what a button would. It sounds when the press
// has been dealt with, and once, however many of these stand in one another.
class PressSound {
 public:
  PressSound();
  PressSound(const PressSound&) = delete;
  ~PressSound();

  // For a handler that had nothing to do: then nothing sounds.
  static void Omit();
};
