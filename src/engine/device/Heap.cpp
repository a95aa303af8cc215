#include "engine/device/Heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {

static constexpr std::size_t largePage = std::size_t{2} << 20;

// Lobby and level, and a page of the lobby that waits.
static constexpr std::size_t roomForPictures = std::size_t{192} << 20;

static std::mutex mutex;
static std::size_t heldAsRoom = 0;  // until it is fetched

void Heap::FetchRoomForPictures() {
  const std::scoped_lock lock(mutex);
  // One heap for all sizes, which never shrinks: what one picture leaves the next one takes.
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  void* const room = std::malloc(roomForPictures);
  if (!room || room > sbrk(0)) return std::free(room);  // another library minds the memory
  heldAsRoom = roomForPictures;
  std::thread([room] {
    void* pages = room;
    std::size_t size = roomForPictures;
    std::align(largePage, largePage, pages, size);
    madvise(pages, size, MADV_HUGEPAGE);
    for (std::size_t page = 0; page < size; page += largePage) static_cast<volatile char*>(pages)[page] = 0;
    const std::scoped_lock fetched(mutex);
    std::free(room);
    heldAsRoom = 0;
  }).detach();
}

bool Heap::IsFetchingRoom() {
  const std::scoped_lock lock(mutex);
  return heldAsRoom > 0;
}

std::size_t Heap::InUse() {
  const std::scoped_lock lock(mutex);
  const struct mallinfo2 heap = mallinfo2();
  return heap.uordblks + heap.hblkhd - heldAsRoom;
}

}  // namespace engine
