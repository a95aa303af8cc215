/*
 * Checks the helpers that network code leans on: JSON checking, compression, address joining,
 * encryption and settings by environment. The first three tests need no set-up, while the last
 * three build a World and then change shared state, either the key in Configuration or the folder
 * that Resources has open. The settings tests point Resources back at "assets" before their own
 * folder goes out of scope.
 */
#include <gmock/gmock.h>

#include "config/Configuration.h"
#include "engine/data/Resources.h"
#include "net/Compressor.h"
#include "net/ConfigManager.h"
#include "net/Crypto.h"
#include "net/JsonValidator.h"
#include "net/ServiceAddress.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

TEST(JsonValidator, CountsBracketsOutsideStrings) {
  // Nesting across kinds is not checked: "[{]" passes with its brace left open, because its square
  // brackets balance.
  for (const char* good : {"{}", " [ ] ", R"({"a":"}"})", "{}{}", "[{]", R"({"path":"C:\\"})", R"({"say":"\"}"})"})
    EXPECT_TRUE(JsonValidator::Validate(good)) << good;
  // In {"a} the string never closes, so its brace counts as text and the first one stays open.
  for (const char* bad : {"", "  ", "1", "\"{}\"", "{", "{{}", "{}}{}", R"({"a})", "[}"})
    EXPECT_FALSE(JsonValidator::Validate(bad)) << bad;
}

TEST(Compressor, FailsLoudlyAndItsFrontQuietly) {
  EXPECT_EQ(Compressor::DecompressFromBytes(Compressor::CompressFromString("tulips: 🌷")), "tulips: 🌷");
  EXPECT_THROW(Compressor::DecompressFromBytes("tulips"), std::runtime_error);
  EXPECT_EQ(GZipCompressor::Decompress("tulips"), std::nullopt);
}

TEST(ServiceAddress, JoinsWithOneSlashAndLeavesNothingWithoutARoot) {
  EXPECT_EQ(JoinAddress("https://a.org", "getTime?x=1"), "https://a.org/getTime?x=1");
  EXPECT_EQ(JoinAddress("https://a.org/", "/getTime"), "https://a.org/getTime");
  EXPECT_EQ(JoinAddress("https://a.org", ""), "https://a.org");
  EXPECT_EQ(JoinAddress("", "getTime"), "");
}

TEST(Crypto, OpensWhatItSealedAndNothingElse) {
  const World world;
  Configuration::Set<std::string>("TransportKey", "0123456789abcdef");
  // The lengths are 0, 6 and 16; the last fills an AES block exactly.
  for (const std::string text : {"", "tulips", "sixteen letters."})
    EXPECT_EQ(Crypto::DecryptWithAES(Crypto::EncryptWithAES(text)), text);
  std::string sealed = Crypto::EncryptWithAES("tulips");
  EXPECT_EQ(sealed, "uUPismpCqNhWLRklegGzxQ==");
  EXPECT_EQ(Crypto::DecryptWithAES("uUPismpC\r\nqNhWLRklegGzxQ==\n"), "tulips");
  // "tulips" is no whole number of base64 groups, the second gives 15 bytes, one short of a block,
  // and the third is a full block that was not sealed with this key.
  for (const char* bad : {"tulips", "uUPismpCqNhWLRklegGz", "AAAAAAAAAAAAAAAAAAAAAA=="})
    EXPECT_THROW(Crypto::DecryptWithAES(bad), std::runtime_error) << bad;
  Configuration::Set<std::string>("TransportKey", "short");
  EXPECT_THROW(Crypto::EncryptWithAES("tulips"), std::invalid_argument);
}

// The JSON below leaves out timeOutSec, so the 15 seen there is this default.
struct Section {
  std::string url = "none";
  int timeOutSec = 15;
};
BOOST_DESCRIBE_STRUCT(Section, (), (url, timeOutSec))

TEST(ConfigManager, GivesTheSectionOfTheEnvironment) {
  const World world;
  const TemporaryFolder folder;
  folder.Write("tsbs.configuration.json", R"({"TargetEnv": "production", "configs": {
      "production": {"duplane": {"url": "here"}, "vantor": []}, "staging": {"duplane": {"url": "there"}}}})");
  engine::Resources::Open(folder.Path());
  EXPECT_EQ(ConfigManager::GetConfig<Section>("duplane")->url, "here");
  EXPECT_EQ(ConfigManager::GetConfig<Section>("duplane")->timeOutSec, 15);
  EXPECT_EQ(ConfigManager::GetConfig<Section>(platform::Environment::Staging, "duplane")->url, "there");
  // An array cannot fill a Section, yet "vantor" still counts among the target services.
  EXPECT_FALSE(ConfigManager::GetConfig<Section>("vantor"));
  EXPECT_FALSE(ConfigManager::GetConfig<Section>("rankel"));
  EXPECT_THAT(ConfigManager::TargetServices(), testing::ElementsAre("duplane", "vantor"));
  engine::Resources::Open("assets");
}

TEST(ConfigManager, WithoutSettingsThereIsNothing) {
  const World world;
  const TemporaryFolder folder;
  engine::Resources::Open(folder.Path());
  EXPECT_FALSE(ConfigManager::GetConfig<Section>("duplane"));
  EXPECT_TRUE(ConfigManager::TargetServices().empty());
  engine::Resources::Open("assets");
}

}  // namespace
