#pragma once

#include <string>
#include <string_view>

namespace Data {
struct LevelGameData;
struct LevelIndex;
}  // namespace Data

// Level files and indices as bytes. What is read and written again gives the same bytes.
class DataBuilder {
 public:
  static std::string Serialize(const Data::LevelGameData& level);
  static std::string Serialize(const Data::LevelIndex& index);

  // What the bytes do not hold stays as it is. Damaged bytes throw.
  static void Deserialize(std::string_view bytes, Data::LevelGameData& level);
  static void Deserialize(std::string_view bytes, Data::LevelIndex& index);
};
