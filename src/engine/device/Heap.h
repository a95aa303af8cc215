#pragma once

namespace engine {

// What is new in memory costs a page fault for each 4 KB. A screen's pictures are dozens of megabytes, and where a
// processor draws, its driver keeps them all here: then it was not the drawing that made a frame long.
class Heap {
 public:
  // Grows in one piece from here on, in large pages. To be called first of all.
  static void Begin();
  // Fetches, beside the game, what a processor needs that draws.
  static void FetchRoomForPictures();
};

}  // namespace engine
