/*
 * Loads the index of drawings into one lasting table, looks them up by name and unpacks their
 * pixels on demand. Open has to come first: it fills the table and sets the folder from which the
 * first Unpack maps the pixel file. What Find and All hand out points into the table and holds
 * until Open is called again.
 */
#include "engine/draw/Sprite.h"

#include <fcntl.h>
#include <lz4.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <deque>
#include <fstream>
#include <iterator>
#include <memory>
#include <new>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Log.h"

namespace engine {

namespace {

// The packed pixels of all drawings, read by the system as they are used.
class PixelFile {
 public:
  explicit PixelFile(const std::string& name) {
    const int file = open(name.c_str(), O_RDONLY);
    const off_t size = file < 0 ? 0 : lseek(file, 0, SEEK_END);
    if (size > 0) {
      bytes_ = static_cast<std::size_t>(size);
      void* mapped = mmap(nullptr, bytes_, PROT_READ, MAP_PRIVATE, file, 0);
      // If mapping fails, packed_ stays null although bytes_ is set already, so the other methods
      // go by packed_.
      if (mapped != MAP_FAILED) packed_ = static_cast<const char*>(mapped);
    }
    if (file >= 0) close(file);
    if (!packed_) Log::Error(name + ": the drawings are missing, so no picture is shown");
  }
  ~PixelFile() {
    if (packed_) munmap(const_cast<char*>(packed_), bytes_);
  }
  PixelFile(const PixelFile&) = delete;

  const std::uint32_t* Unpack(const Sprite& sprite, PixelRoom& room) const {
    if (!packed_ || sprite.firstByte + sprite.packedBytes > bytes_) return nullptr;
    std::uint32_t* colors = room.Get(static_cast<std::size_t>(sprite.width) * static_cast<std::size_t>(sprite.height));
    const int size = sprite.width * sprite.height * static_cast<int>(sizeof *colors);
    const int unpacked = LZ4_decompress_safe(packed_ + sprite.firstByte, reinterpret_cast<char*>(colors),
                                             static_cast<int>(sprite.packedBytes), size);
    // LZ4 returns the number of bytes written, or a negative one for damaged data. A drawing of 10
    // by 10 pixels must give exactly 400. Even when this fails, the room may have been written
    // over.
    return unpacked == size ? colors : nullptr;
  }

 private:
  const char* packed_ = nullptr;
  std::size_t bytes_ = 0;
};

struct Index {
  std::string folder;
  std::deque<Sprite> sprites;  // they never move
  // The keys look into the names held by the sprites above, which is one more reason why those
  // must not move.
  std::unordered_map<std::string_view, const Sprite*> byName;
  std::unique_ptr<PixelFile> pixels;
};

Index& Known() {
  static Index& index = *new Index;
  return index;
}

// Numbers with a blank before each.
struct Numbers {
  std::string_view rest;

  template <class T>
  Numbers& operator>>(T& number) {
    // If nothing but blanks is left, the search gives npos, which is cut down to the length. From
    // " 12 7" the 12 is read and " 7" remains for the next number.
    rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
    const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (error != std::errc()) throw std::runtime_error("a number is missing");
    rest.remove_prefix(static_cast<std::size_t>(end - rest.data()));
    return *this;
  }
};

// A line of the index: atlas, name and numbers, with tabs between them.
Sprite ReadSprite(std::string_view line) {
  // Without a first tab, name is npos and name + 1 wraps round to 0. The second search then finds
  // no tab either, so the one check below covers both.
  const std::size_t name = line.find('\t'), numbers = line.find('\t', name + 1);
  if (numbers == std::string_view::npos) throw std::runtime_error("a name is missing");
  Sprite sprite{.name = std::string(line.substr(name + 1, numbers - name - 1)),
                .atlas = std::string(line.substr(0, name))};
  Edges &slice = sprite.slice, &face = sprite.face;
  int isOpaque = 0;
  Numbers{line.substr(numbers + 1)} >> sprite.size.x >> sprite.size.y >> slice.left >> slice.top >> slice.right >>
      slice.bottom >> face.left >> face.top >> face.right >> face.bottom >> sprite.width >> sprite.height >>
      sprite.firstByte >> sprite.packedBytes >> isOpaque;
  sprite.isOpaque = isOpaque;
  return sprite;
}

}  // namespace

std::uint32_t* PixelRoom::Get(std::size_t pixels) {
  constexpr std::size_t largePage = std::size_t{2} << 20;
  // Rounds up to whole large pages, since the size should be a multiple of the alignment: 1000 by
  // 1000 pixels are 4000000 bytes and take two pages, 4194304.
  const std::size_t needed = (pixels * sizeof(std::uint32_t) + largePage - 1) / largePage * largePage;
  if (needed <= bytes_) return memory_.get();
  // The new room is fetched before the old one is freed, and the old pixels are not carried over.
  // If there is none to be had, the old one is gone as well, so bytes_ goes back to 0.
  memory_.reset(static_cast<std::uint32_t*>(std::aligned_alloc(largePage, needed)));
  bytes_ = memory_ ? needed : 0;
  if (!memory_) throw std::bad_alloc();
  madvise(memory_.get(), bytes_, MADV_HUGEPAGE);
  return memory_.get();
}

void Sprites::Open(const std::string& folder) {
  std::ifstream file(folder + "/index", std::ios::binary);
  if (!file) throw std::runtime_error(folder + "/index: the drawings' index cannot be read");
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  Index& index = Known();
  index = {};
  index.folder = folder;
  int number = 1;
  // A line break at the very end adds no empty line, as from then equals the length of the text.
  // If a line throws, byName is still empty and Find knows no drawing.
  for (std::size_t from = 0, to; from < text.size(); from = to + 1, ++number) try {
      to = std::min(text.find('\n', from), text.size());
      index.sprites.push_back(ReadSprite(std::string_view(text).substr(from, to - from)));
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(folder + "/index:" + std::to_string(number) + ": " + error.what());
    }
  // Of several drawings with one name, emplace keeps the first. The others are reached through
  // their atlas, by a search through all.
  for (const Sprite& sprite : index.sprites) index.byName.emplace(sprite.name, &sprite);
}

const Sprite* Sprites::Find(std::string_view name) {
  const auto found = Known().byName.find(name);
  return found == Known().byName.end() ? nullptr : found->second;
}

const Sprite* Sprites::Find(std::string_view atlas, std::string_view name) {
  const Sprite* sprite = Find(name);
  if (!sprite || sprite->atlas == atlas) return sprite;
  const std::deque<Sprite>& all = Known().sprites;
  const auto found =
      std::ranges::find_if(all, [&](const Sprite& one) { return one.name == name && one.atlas == atlas; });
  return found == all.end() ? nullptr : &*found;
}

std::vector<const Sprite*> Sprites::All() {
  std::vector<const Sprite*> all;
  for (const Sprite& sprite : Known().sprites) all.push_back(&sprite);
  return all;
}

const std::uint32_t* Sprites::Unpack(const Sprite& sprite, PixelRoom& room) {
  Index& index = Known();
  // A file that could not be mapped is kept too, so the error is logged once and not for each
  // drawing.
  if (!index.pixels) index.pixels = std::make_unique<PixelFile>(index.folder + "/pixels");
  return index.pixels->Unpack(sprite, room);
}

}  // namespace engine
