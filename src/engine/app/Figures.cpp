/*
 * Measures what frames cost. The calls of a frame go BeginFrame, BeginDrawing, EndDrawing,
 * EndFrame: the first three leave readings in members, which EndFrame turns into sums and maxima.
 * The first two frames stay out of these; the second gives the starting time and the base from
 * which pictures are counted.
 */
#include "engine/app/Figures.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <limits>
#include <sstream>
#include <utility>

#include "engine/app/Script.h"
#include "engine/device/Heap.h"
#include "engine/draw/Renderer.h"

namespace engine {

static double Now() {
  // The clock since boot, because ProcessStart gives a time since boot too and EndFrame subtracts
  // the two.
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// The kernel notes it in hundredths of a second, behind the program's name and 19 other things.
static double ProcessStart() {
  std::string line;
  std::getline(std::ifstream("/proc/self/stat"), line);
  // The program's name may itself hold spaces and brackets, so fields are counted from the last
  // bracket.
  std::istringstream fields(line.substr(line.rfind(')') + 1));
  std::string skipped;
  for (int i = 0; i < 19; ++i) fields >> skipped;
  double ticks = 0;
  fields >> ticks;
  return ticks / static_cast<double>(sysconf(_SC_CLK_TCK));
}

void Figures::BeginFrame() {
  frameBegin_ = Now();
  drawing_ = 0;
}

static std::int64_t Memory() { return static_cast<std::int64_t>(Heap::InUse()); }

void Figures::BeginDrawing() {
  drawingBegin_ = Now();
  memoryBefore_ = Memory();
}

void Figures::EndDrawing() {
  // Signed, as a drawing may also give memory back.
  driverMemory_ += Memory() - memoryBefore_;
  drawing_ = Now() - drawingBegin_;
}

void Figures::EndFrame() {
  const double now = Now(), whole = now - frameBegin_, own = whole - drawing_;
  // The first scene stands at the end of the first frame and is seen in the second.
  if (++frames_ < 2) return;
  if (frames_ == 2) {
    firstFrame_ = now - ProcessStart();
    firstPictures_ = pictures_ = Renderer::Current().PicturesShown();
    return;
  }
  const int pictures = Renderer::Current().PicturesShown();
  // A frame without a new picture adds nothing, so Text divides this sum by pictures and not by
  // frames.
  if (std::exchange(pictures_, pictures) != pictures) sum_ += whole;
  ownSum_ += own;
  worst_ = std::max(worst_, whole);
  ownWorst_ = std::max(ownWorst_, own);
  // Seconds are counted in frames: 3 to 59 belong to entry 0, frame 60 opens entry 1.
  worstOfSecond_.resize(static_cast<std::size_t>(frames_ / Script::frameRate) + 1);
  worstOfSecond_.back() = std::max(worstOfSecond_.back(), whole);
}

std::string Figures::Text() const {
  // At least 1, so that a play of two frames divides by no zero.
  const double counted = std::max(1, frames_ - 2), drawn = std::max(1, pictures_ - firstPictures_);
  std::string text = fmt::format(
      "first frame\t{:.3f} s\nframe\t{:.2f} ms\nslowest frame\t{:.2f} ms\n"
      "frame without drawing\t{:.3f} ms\nslowest without drawing\t{:.3f} ms\nmemory\t{:.0f} MB\nshown\t{} pictures\n",
      firstFrame_, sum_ / drawn * 1000, worst_ * 1000, ownSum_ / counted * 1000, ownWorst_ * 1000,
      static_cast<double>(Memory() - driverMemory_) / (1024 * 1024), pictures_);
  for (std::size_t second = 0; second < worstOfSecond_.size(); ++second)
    text += fmt::format("second {}\t{:.2f} ms\n", second, worstOfSecond_[second] * 1000);
  return text;
}

}  // namespace engine
