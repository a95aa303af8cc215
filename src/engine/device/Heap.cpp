#include "engine/device/Heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>
#include <span>
#include <thread>

namespace engine {

static constexpr std::size_t largePage = std::size_t{2} << 20;

// As long as nobody uses it, it is only an address.
static constexpr int wholeRoom = 256 << 20;
// Lobby and level, and a page of the lobby that waits.
static constexpr std::size_t roomForPictures = std::size_t{192} << 20;

static std::span<std::byte> room;  // one for the process

// The last byte that belongs to the heap, at the border of a large page.
static std::byte* End() {
  auto* const end = static_cast<std::byte*>(sbrk(0));
  return end - reinterpret_cast<std::uintptr_t>(end) % largePage;
}

void Heap::Begin() {
  std::byte* const from = End() + largePage;
  constexpr int largestPiece = 32 << 20;  // the most that the library allows here
  mallopt(M_TOP_PAD, wholeRoom);
  mallopt(M_TRIM_THRESHOLD, wholeRoom);
  mallopt(M_MMAP_THRESHOLD, largestPiece);
  void* volatile more = std::malloc(largePage);  // lets it grow
  std::free(more);
  if (End() <= from) return;  // another library minds the memory
  room = {from, End()};
  madvise(room.data(), room.size(), MADV_HUGEPAGE);
}

void Heap::FetchRoomForPictures() {
  if (room.empty()) return;
  std::thread([pictures = room.first(std::min(room.size(), roomForPictures))] {
    for (std::size_t at = 0; at < pictures.size(); at += largePage)
      madvise(pictures.data() + at, largePage, MADV_POPULATE_WRITE);
  }).detach();
}

}  // namespace engine
