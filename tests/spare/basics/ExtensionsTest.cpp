/*
 * Tries out helpers for strings, for struct members found by name, and for the scene tree. The
 * string tests run through small tables of input. The scene test is one long story about a shelf
 * and a lamp, in which later steps build on the objects and positions that earlier steps left
 * behind.
 */
#include "spare/basics/Extensions.h"

#include <gtest/gtest.h>

#include "engine/draw/Camera.h"

TEST(StringExtTest, TellsBase64ByItsForm) {
  // Only the form counts. White space around the text is ignored, empty text passes, and so does
  // "Q===", although its one character carries just six bits and cannot fill a byte.
  for (const char* text : {"", "  ", "QUJD", " QUJD\n", "Q==="}) EXPECT_TRUE(StringExt::IsBase64String(text)) << text;
  // Three and five characters are no multiple of four, a pad may not stand before a letter, and
  // white space inside is refused.
  for (const char* text : {"QUJ", "QU=D", "QQ===", "QUJD =="}) EXPECT_FALSE(StringExt::IsBase64String(text)) << text;
}

TEST(StringExtTest, ReadsWildcards) {
  // Case is ignored, "?" takes exactly one character and "*" any number, even none. "abcabd"
  // against "*abd*" needs a second try: the first "ab" is followed by "c", so the star must
  // stretch over "abc".
  const std::tuple<const char*, const char*, bool> cases[] = {{"Hello.txt", "*.TXT", true},
                                                              {"a.b", "a?b", true},
                                                              {"ab", "a?b", false},
                                                              {"", "", true},
                                                              {"a", "", false},
                                                              {"", "*", true},
                                                              {"abcabd", "*abd*", true},
                                                              {"abcabd", "*b?", true},
                                                              {"ab", "*c", false}};
  for (const auto& [text, pattern, matches] : cases) EXPECT_EQ(StringExt::Like(text, pattern), matches) << pattern;
}

struct Cell {
  int life = 3;
  std::string kind = "ice";
};
// Lookup by name relies on this description, so a new member has to be listed here to be found.
BOOST_DESCRIBE_STRUCT(Cell, (), (life, kind))

TEST(ObjectExtTest, FindsMembersByName) {
  Cell cell;
  EXPECT_TRUE(ObjectExt::HasProperty(cell, "kind"));
  EXPECT_EQ(ObjectExt::GetPropValue<int>(cell, "life"), 3);
  ObjectExt::SetPropValue(cell, "life", 5);
  // There is no member "lives": writing it changes nothing, and reading it below gives the default
  // 0.
  ObjectExt::SetPropValue(cell, "lives", 7);
  EXPECT_EQ(cell.life, 5);
  EXPECT_EQ(cell.kind, "ice");
  EXPECT_EQ(ObjectExt::GetPropValue<int>(cell, "lives"), 0);
}

TEST(SceneObjectExtTest, FindsOrMakesWhatIsAskedFor) {
  World world;
  const Ref<SceneObject> shelf = &world.Make("shelf");
  const Ref<SceneObject> lamp = SceneObjectExt::GetOrCreateSceneObjectWithName(shelf, "lamp");
  // The second request must find the first lamp and not make a twin.
  EXPECT_EQ(SceneObjectExt::GetOrCreateSceneObjectWithName(shelf, "lamp"), lamp);
  const Ref<engine::Camera> camera = SceneObjectExt::GetOrCreateComponent<engine::Camera>(lamp);
  EXPECT_EQ(SceneObjectExt::GetOrCreateComponent<engine::Camera>(lamp), camera);
  EXPECT_EQ(TransformExt::GetChildComponentNamed<engine::Camera>(shelf, "lamp"), camera);
  // A missing child gives an empty Ref, not an exception.
  EXPECT_FALSE(TransformExt::GetChildComponentNamed<engine::Camera>(shelf, "vase"));

  TransformExt::SetLocalPositionX(lamp, 1);
  TransformExt::SetLocalPositionY(lamp, 2);
  TransformExt::SetLocalPositionZ(lamp, 3);
  EXPECT_EQ(lamp->Position(), (Vec3{1, 2, 3}));
  TransformExt::AddLocalPositionX(lamp, 3);
  TransformExt::AddLocalPositionY(lamp, 3);
  TransformExt::AddLocalPositionZ(lamp, 3);
  EXPECT_EQ(lamp->Position(), (Vec3{4, 5, 6}));
  TransformExt::SetLocalScaleXY(lamp, 2, 3);
  // The third axis keeps its scale of 1.
  EXPECT_EQ(lamp->Scale(), (Vec3{2, 3, 1}));

  const Ref<engine::Camera> kept = SceneObjectExt::CreateTemporarySceneObjectWithComponent<engine::Camera>();
  world.LoadScene("Another");
  // A few frames let the change of scene finish. The temporary object outlives it, while the lamp
  // goes with its scene and its Ref turns false.
  for (int frame = 0; frame < 3; ++frame) world.Step(0.1);
  EXPECT_TRUE(kept);
  EXPECT_FALSE(lamp);
}
