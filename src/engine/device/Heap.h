#pragma once

#include <cstddef>

namespace engine {

// What is new in memory costs a page fault for each 4 KB. A screen's pictures are dozens of megabytes, and where a
// processor draws, its driver keeps them all here: then it was not the drawing that made a frame long.
class Heap {
 public:
  // Fetches them room beside the game, in large pages. Before the first picture is shown it would only delay it.
  static void FetchRoomForPictures();
  static bool IsFetchingRoom();
  // Bytes that somebody holds. The room does not count.
  static std::size_t InUse();
};

}  // namespace engine
