/*
 * Checks a pool of scene objects copied from a template, and the packing of text and structs into
 * strings and back. The pool tells its listeners the free and total counts, which the test
 * collects and compares at the end.
 */
#include <gmock/gmock.h>

#include "spare/basics/ObjectRecycler.h"
#include "spare/basics/Packing.h"
#include "tests/TemplateFolder.h"

namespace {

using testing::ElementsAre;

TEST(ObjectRecyclerTest, LendsCopiesAndTakesThemBack) {
  TemplateFolder templates;
  World world;
  // The template has to be written before Make asks for it by name.
  templates.Write("Lamp", "{}");
  SceneObject& shelf = world.Make("shelf");
  ObjectRecycler lamps(engine::Templates::Make("Lamp"), 3, &shelf);
  std::vector<std::pair<int, int>> told;
  lamps.onObjectRecyclerChanged.Add([&](int free, int total) { told.emplace_back(free, total); });
  EXPECT_EQ(shelf.Children().size(), 3u);
  EXPECT_EQ(lamps.NextFree(), Ref(shelf.Children()[0]));
  const Ref<SceneObject> second = lamps.NextFree();
  lamps.NextFree();
  EXPECT_TRUE(lamps.NextFree()->IsActive());
  lamps.FreeObject(second);
  EXPECT_EQ(lamps.NextFree(), second);
  using Pair = std::pair<int, int>;
  // Three loans leave 2, 1 and 0 free. The fourth finds none and makes a new copy, so the total
  // becomes 4. One return and one more loan give the last two pairs.
  EXPECT_THAT(told, ElementsAre(Pair{2, 3}, Pair{1, 3}, Pair{0, 3}, Pair{0, 4}, Pair{1, 4}, Pair{0, 4}));
  lamps.FreeAll();
  EXPECT_FALSE(second->IsActive());
  // FreeAll puts the copies away without telling the listeners.
  EXPECT_EQ(told.size(), 6u);
}

struct Leaf {
  std::string name;
  std::vector<int> veins;
  friend bool operator==(const Leaf&, const Leaf&) = default;
};
BOOST_DESCRIBE_STRUCT(Leaf, (), (name, veins))

TEST(PackingTest, ComesBackWhole) {
  using namespace security;
  for (const std::string text : {"", "정원의 등불", "lamp lamp lamp lamp lamp"})
    EXPECT_EQ(Compresser::Unzip(Compresser::Zip(text)), text);
  EXPECT_EQ(Compresser::Zip(""), "AwA=");
  EXPECT_LT(Compresser::Zip(std::string(1000, 'a')).size(), 40u);
  // "QUJD" has the form of Base64 and still must not unzip.
  for (const char* damaged : {"?", "QUJD"}) EXPECT_ANY_THROW(Compresser::Unzip(damaged)) << damaged;

  const Leaf leaf{"ivy", {3, 1, 4}};
  EXPECT_EQ(Serializer::Deserialize<Leaf>(Serializer::Serialize(leaf)), leaf);
  EXPECT_ANY_THROW(Serializer::Deserialize<Leaf>("?"));
}

}  // namespace
