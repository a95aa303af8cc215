// Looks for bytes on which the reader of level files crashes. Run by hand:
//
//   cmake --preset fuzz && cmake --build --preset fuzz --target level_fuzzer
//   build/fuzz/level_fuzzer -max_total_time=600 FINDINGS tests/puzzle/level/seeds
//
// What it finds goes to the seeds, which the tests read again.

#include <cstdint>
#include <cstdlib>
#include <string_view>

#include "puzzle/level/DataBuilder.h"
#include "puzzle/level/LevelGameDataLoader.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  try {
    const auto level = Data::LevelGameDataLoader::Read({reinterpret_cast<const char*>(data), size});
    const std::string bytes = DataBuilder::Serialize(level);
    if (DataBuilder::Serialize(Data::LevelGameDataLoader::Read(bytes)) != bytes) std::abort();
  } catch (const std::exception&) {
  }
  return 0;
}
