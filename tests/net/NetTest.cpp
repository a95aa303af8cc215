#include <gmock/gmock.h>

#include "net/Compressor.h"
#include "net/JsonValidator.h"

namespace {

TEST(JsonValidator, CountsBracketsOutsideStrings) {
  for (const char* good : {"{}", " [ ] ", R"({"a":"}"})", "{}{}", "[{]", R"({"path":"C:\\"})", R"({"say":"\"}"})"})
    EXPECT_TRUE(JsonValidator::Validate(good)) << good;
  for (const char* bad : {"", "  ", "1", "\"{}\"", "{", "{{}", "{}}{}", R"({"a})", "[}"})
    EXPECT_FALSE(JsonValidator::Validate(bad)) << bad;
}

TEST(Compressor, FailsLoudlyAndItsFrontQuietly) {
  EXPECT_EQ(Compressor::DecompressFromBytes(Compressor::CompressFromString("tulips: 🌷")), "tulips: 🌷");
  EXPECT_THROW(Compressor::DecompressFromBytes("tulips"), std::runtime_error);
  EXPECT_EQ(GZipCompressor::Decompress("tulips"), std::nullopt);
}

}  // namespace
