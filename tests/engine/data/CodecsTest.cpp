/*
 * Tests the packing, digest, cipher and escaping helpers on strings of bytes. Most checks go there
 * and back, while the digests and one cipher block are held against known results. Damaged input
 * has to give nullopt, whereas a key of the wrong length is the caller's mistake and throws.
 */
#include "engine/data/Codecs.h"

#include <gmock/gmock.h>

#include <set>

namespace {

using namespace engine;

TEST(Codecs, PackAndUnpack) {
  const std::string text = std::string(100'000, 'a') + "€";
  // The text has 100,003 bytes, as the euro sign takes three, so fewer than 300 shows that it was
  // really packed.
  EXPECT_LT(Gzip(text).size(), 300u);
  EXPECT_EQ(Gunzip(Gzip(text)), text);
  EXPECT_EQ(Inflate(Deflate(text)), text);
  EXPECT_EQ(Gunzip(Gzip("")), "");
  // A stream that breaks off gives nothing, not the part that could be unpacked.
  EXPECT_EQ(Gunzip(Gzip(text).substr(0, 50)), std::nullopt);
  EXPECT_EQ(Gunzip("no archive"), std::nullopt);
}

TEST(Codecs, GiveTheKnownDigests) {
  EXPECT_EQ(HexText(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(HexText(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Codecs, Encipher) {
  const std::string key = "0123456789abcdef", vector(16, '\0');
  // The first block of the published AES-128 vectors.
  const std::string known("\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c", 16);
  const std::string start("\x00\x01\x02\x03\x04\x05\x06\x07\x08\x09\x0a\x0b\x0c\x0d\x0e\x0f", 16);
  const std::string plain("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a", 16);
  EXPECT_EQ(HexText(AesEncipher(plain, known, start, CipherPadding::Zeros)), "7649abac8119b246cee98e9b12e9197d");

  // Keys of 16 and of 32 bytes, for AES-128 and AES-256.
  for (const std::string& any : {key, key + key}) {
    EXPECT_EQ(AesDecipher(AesEncipher("petals", any, vector), any, vector), "petals");
    const std::string zeros = AesEncipher("petals", any, vector, CipherPadding::Zeros);
    // Zeros are not taken off again, since they could belong to the text: 6 letters and 10 zeros
    // make 16 bytes.
    EXPECT_EQ(AesDecipher(zeros, any, vector, CipherPadding::Zeros), std::string("petals").append(10, '\0'));
  }
  // A full block gets a whole block of padding on top, 16 + 16 = 32, so that deciphering can tell
  // how much to take off.
  EXPECT_EQ(AesEncipher(key, key, vector).size(), 32u);
  EXPECT_EQ(AesDecipher("not whole blocks", key, vector), std::nullopt);
  EXPECT_THROW(AesEncipher("x", "short", vector), std::invalid_argument);
}

TEST(Codecs, Base64) {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF", "+/8="}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(engine::Base64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  EXPECT_EQ(FromBase64(" Zm\n9v", Base64Reading::SkipWhiteSpace), "foo");
  for (const char* damaged : {"Zm\n9v", "Zm9", "Z===", "Zg==Zg==", "Zm9*", "=Zm9"})
    EXPECT_EQ(FromBase64(damaged), std::nullopt) << damaged;
}

TEST(Codecs, EscapeForAddresses) {
  EXPECT_EQ(UrlEscape("a b+/é~"), "a%20b%2B%2F%C3%A9~");
  EXPECT_EQ(FormEscape("a b+/é~*"), "a+b%2b%2f%c3%a9%7e*");
  // What is no escape stays as it is, like %zz and the last percent sign. A plus sign becomes a
  // space when the second argument asks for it.
  EXPECT_EQ(UrlUnescape("a%20b%2b+%zz%"), "a b++%zz%");
  EXPECT_EQ(UrlUnescape("a+b%2B", true), "a b+");
}

TEST(Codecs, MakeGuidsOfTheirOwn) {
  EXPECT_THAT(NewGuid(), testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_NE(NewGuid(), NewGuid());
}

}  // namespace
