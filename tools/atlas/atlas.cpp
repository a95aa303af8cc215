// Turns the drawings of assets/art into what the game shows at once: the pixels of all, and an index beside them.
//
//   atlas assets/art OUT     writes OUT/index and OUT/pixels, in which each drawing is packed by itself
//
// Each folder of drawings is an atlas. On a drawing's root stand `data-slice`, the edges that keep their shape when it
// stretches, `data-face`, the margins round its flat part, and `data-scale`, how much larger than drawn it is shown.
#include <SDL_image.h>
#include <lz4hc.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace {

namespace fs = std::filesystem;

// Pixels for a drawn unit, so that each kind is sharp on a tablet: tiles are shown smaller than they were drawn.
float ScaleOf(const std::string& atlas) {
  if (atlas == "board") return 1.3f;
  if (atlas == "effects" || atlas == "scenery") return 1;
  return 1.6f;
}

struct Drawing {
  fs::path file;
  std::string atlas, name;
  std::vector<float> size, slice, face;
  int width = 0, height = 0;
  std::vector<char> packed;
  bool isOpaque = false;
};

std::vector<float> Numbers(const std::string& head, const std::string& attribute) {
  std::vector<float> numbers;
  const std::size_t at = head.find(" " + attribute + "=\"");
  if (at == std::string::npos) return numbers;
  const char* from = head.c_str() + head.find('"', at) + 1;
  for (char* end;; from = end) {
    const float number = std::strtof(from, &end);
    if (end == from) return numbers;
    numbers.push_back(number);
  }
}

// Where nothing was drawn, the colour of the nearest paint: edges then blend with themselves and not with black.
void SpreadColors(std::vector<std::uint32_t>& pixels, int width, int height) {
  const auto spread = [&](int from, int to) {
    if (pixels[to] >> 24 == 0 && (pixels[to] & 0xFFFFFF) == 0) pixels[to] = pixels[from] & 0xFFFFFF;
  };
  for (int y = 0; y < height; ++y) {
    for (int x = 1; x < width; ++x) spread(y * width + x - 1, y * width + x);
    for (int x = width - 1; x-- > 0;) spread(y * width + x + 1, y * width + x);
  }
  for (int x = 0; x < width; ++x) {
    for (int y = 1; y < height; ++y) spread((y - 1) * width + x, y * width + x);
    for (int y = height - 1; y-- > 0;) spread((y + 1) * width + x, y * width + x);
  }
}

std::vector<char> Pack(const std::vector<std::uint32_t>& pixels) {
  const int size = static_cast<int>(pixels.size() * sizeof(pixels[0]));
  std::vector<char> packed(static_cast<std::size_t>(LZ4_compressBound(size)));
  packed.resize(static_cast<std::size_t>(LZ4_compress_HC(reinterpret_cast<const char*>(pixels.data()), packed.data(),
                                                         size, static_cast<int>(packed.size()), LZ4HC_CLEVEL_DEFAULT)));
  return packed;
}

void Render(Drawing& drawing) {
  std::ifstream in(drawing.file);
  const std::string text{std::istreambuf_iterator<char>(in), {}};
  const std::size_t open = text.find("<svg");
  if (open == std::string::npos) throw std::runtime_error(drawing.file.string() + ": this is no SVG");
  const std::string head = text.substr(open, text.find('>', open) - open);
  const std::vector<float> box = Numbers(head, "viewBox"), width = Numbers(head, "width"),
                           height = Numbers(head, "height");
  if (width.size() == 1 && height.size() == 1)
    drawing.size = {width[0], height[0]};
  else if (box.size() == 4)
    drawing.size = {box[2], box[3]};
  else
    throw std::runtime_error(drawing.file.string() + ": it says nowhere how large it is");
  drawing.slice = Numbers(head, "data-slice");
  drawing.face = Numbers(head, "data-face");
  drawing.slice.resize(4);
  drawing.face.resize(4);

  // What the game shows several times as large as it was drawn says so.
  const std::vector<float> enlarged = Numbers(head, "data-scale");
  const float scale = ScaleOf(drawing.atlas) * (enlarged.empty() ? 1 : enlarged[0]);
  const int w = std::max(1, static_cast<int>(drawing.size[0] * scale + 0.5f));
  const int h = std::max(1, static_cast<int>(drawing.size[1] * scale + 0.5f));
  SDL_Surface* drawn = IMG_LoadSizedSVG_RW(SDL_RWFromConstMem(text.data(), static_cast<int>(text.size())), w, h);
  if (!drawn) throw std::runtime_error(drawing.file.string() + ": " + IMG_GetError());
  SDL_Surface* surface = SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_BGRA32, 0);
  SDL_FreeSurface(drawn);
  drawing.width = surface->w;
  drawing.height = surface->h;
  std::vector<std::uint32_t> pixels(static_cast<std::size_t>(surface->w * surface->h));
  for (int y = 0; y < surface->h; ++y)
    std::copy_n(reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface->pixels) + y * surface->pitch), surface->w,
                pixels.data() + y * surface->w);
  SDL_FreeSurface(surface);
  drawing.isOpaque = std::ranges::all_of(pixels, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
  SpreadColors(pixels, drawing.width, drawing.height);
  drawing.packed = Pack(pixels);
}

void Write(const std::vector<Drawing>& drawings, const fs::path& out) {
  fs::remove_all(out);  // a running game keeps the old files
  fs::create_directories(out);
  std::ofstream index(out / "index"), pixels(out / "pixels", std::ios::binary);
  std::size_t firstByte = 0;
  for (const Drawing& drawing : drawings) {
    index << drawing.atlas << '\t' << drawing.name << '\t';
    for (const auto* numbers : {&drawing.size, &drawing.slice, &drawing.face})
      for (const float number : *numbers) index << number << ' ';
    index << drawing.width << ' ' << drawing.height << ' ' << firstByte << ' ' << drawing.packed.size() << ' '
          << drawing.isOpaque << '\n';
    pixels.write(drawing.packed.data(), static_cast<std::streamsize>(drawing.packed.size()));
    firstByte += drawing.packed.size();
  }
  if (!index.flush() || !pixels.flush()) throw std::runtime_error(out.string() + ": the disk is full");
}

}  // namespace

int main(int count, char** arguments) try {
  if (count != 3) throw std::runtime_error("atlas ART_FOLDER OUT_FOLDER");
  std::vector<Drawing> drawings;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(arguments[1]))
    if (entry.path().extension() == ".svg")
      drawings.push_back(
          {.file = entry.path(), .atlas = entry.path().parent_path().filename(), .name = entry.path().stem()});
  std::ranges::sort(drawings, {}, &Drawing::file);

  std::atomic<std::size_t> next = 0;
  std::atomic<bool> failed = false;
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      for (std::size_t one; (one = next++) < drawings.size();) try {
          Render(drawings[one]);
        } catch (const std::exception& error) {
          std::fprintf(stderr, "%s\n", error.what());
          failed = true;
        }
    });
  workers.clear();
  if (failed) return 1;

  Write(drawings, arguments[2]);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
