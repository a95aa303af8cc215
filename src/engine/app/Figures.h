#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// What a play costs: time from the process's start to its first frame; frames that showed something new, all frames
// without their drawing, the slowest one of each second; the memory that the game holds itself.
class Figures {
 public:
  void BeginFrame();
  void BeginDrawing();
  void EndDrawing();
  void EndFrame();

  // A line for each figure: its name, a tab, its value and unit.
  std::string Text() const;

 private:
  double firstFrame_ = 0;  // seconds
  double frameBegin_ = 0, drawingBegin_ = 0, drawing_ = 0;
  double sum_ = 0, worst_ = 0, ownSum_ = 0, ownWorst_ = 0;
  std::vector<double> worstOfSecond_;
  int frames_ = 0, pictures_ = 0, firstPictures_ = 0;
  std::int64_t memoryBefore_ = 0, driverMemory_ = 0;
};

}  // namespace engine
