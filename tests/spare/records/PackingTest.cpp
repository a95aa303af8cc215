/*
 * Sends texts and a described struct through packing and back, and expects damaged input to throw.
 */
#include "spare/records/Packing.h"

#include <gtest/gtest.h>

namespace {

struct Leaf {
  std::string name;
  std::vector<int> veins;
  // The round trip is judged by this comparison of both members.
  friend bool operator==(const Leaf&, const Leaf&) = default;
};
BOOST_DESCRIBE_STRUCT(Leaf, (), (name, veins))

TEST(PackingTest, ComesBackWhole) {
  using namespace security;
  for (const std::string text : {"", "정원의 등불", "lamp lamp lamp lamp lamp"})
    EXPECT_EQ(Compresser::Unzip(Compresser::Zip(text)), text);
  EXPECT_EQ(Compresser::Zip(""), "AwA=");
  // A thousand equal letters must shrink to under 40 characters, so the text is compressed and not
  // just encoded.
  EXPECT_LT(Compresser::Zip(std::string(1000, 'a')).size(), 40u);
  for (const char* damaged : {"?", "QUJD"}) EXPECT_ANY_THROW(Compresser::Unzip(damaged)) << damaged;

  const Leaf leaf{"ivy", {3, 1, 4}};
  EXPECT_EQ(Serializer::Deserialize<Leaf>(Serializer::Serialize(leaf)), leaf);
  EXPECT_ANY_THROW(Serializer::Deserialize<Leaf>("?"));
}

}  // namespace
