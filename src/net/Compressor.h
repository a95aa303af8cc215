#pragma once

#include <optional>
#include <string>
#include <string_view>

// Texts as gzip, in memory and in the program's own files. Whatever fails throws, and leaves the target file as it was.
class Compressor {
 public:
  static std::string CompressFromString(std::string_view text);
  static std::string DecompressFromBytes(std::string_view packed);
  void CompressFile(std::string_view fromFile, std::string_view toFile);
  void DecompressFile(std::string_view fromFile, std::string_view toFile);
};

// The same in memory for callers that cannot be failed: they get nothing, and the log tells why.
class GZipCompressor {
 public:
  static std::optional<std::string> Compress(std::string_view text);
  static std::optional<std::string> Decompress(std::string_view packed);
};
