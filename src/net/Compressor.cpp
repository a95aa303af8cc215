/*
 * Packs text as gzip and unpacks it, in memory or from file to file. The file methods finish
 * reading and converting before Files::Write is called, so a missing source or bad gzip throws
 * with the target untouched. GZipCompressor wraps the in-memory pair and gives an empty optional
 * instead.
 */
#include "net/Compressor.h"

#include <stdexcept>

#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "foundation/Guard.h"

static std::string ReadFile(std::string_view path) {
  auto content = engine::Files::Read(path);
  if (!content) throw std::runtime_error(std::string(path) + ": there is no such file");
  return *std::move(content);
}

std::string Compressor::CompressFromString(std::string_view text) { return engine::Gzip(text); }

std::string Compressor::DecompressFromBytes(std::string_view packed) {
  auto text = engine::Gunzip(packed);
  if (!text) throw std::runtime_error("the bytes are no gzip");
  // A UTF-8 byte order mark is dropped, so a text that was packed with one comes back three bytes
  // shorter.
  if (text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);
  return *std::move(text);
}

void Compressor::CompressFile(std::string_view fromFile, std::string_view toFile) {
  engine::Files::Write(toFile, CompressFromString(ReadFile(fromFile)));
}
void Compressor::DecompressFile(std::string_view fromFile, std::string_view toFile) {
  engine::Files::Write(toFile, DecompressFromBytes(ReadFile(fromFile)));
}

std::optional<std::string> GZipCompressor::Compress(std::string_view text) try {
  return Compressor::CompressFromString(text);
}
FAILS_WITH(std::nullopt)

std::optional<std::string> GZipCompressor::Decompress(std::string_view packed) try {
  return Compressor::DecompressFromBytes(packed);
}
FAILS_WITH(std::nullopt)
