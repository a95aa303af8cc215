/*
 * Checks the marks by which a class opens private methods to tests and says more about its
 * members. Purse holds a table of marks and describes its members to Boost. PrivateInvoker runs a
 * method only if it is private and marked, and FindMark reads the table directly.
 */
#include "spare/basics/Marks.h"

#include <gmock/gmock.h>

using namespace utility;

namespace {

class Purse {
 public:
  int Total() const { return coins_; }
  static inline int owners = 0, colors = 3;
  // The third value depends on the mark: for UnitTestable it is the name to call the method by, so
  // Add answers to "put" only, while Half keeps its own name.
  static constexpr MemberMark marks[]{{"Add", Mark::UnitTestable, "put"},
                                      {"Half", Mark::UnitTestable},
                                      {"Total", Mark::UnitTestable},
                                      {"coins_", Mark::ShowIf, "isOpen"}};

 private:
  int Add(int coins) { return coins_ += coins; }
  void Steal() { coins_ = 0; }
  static int Half(int coins) { return coins / 2; }
  int coins_ = 0;
  static inline int hidden = 0;
  BOOST_DESCRIBE_CLASS(Purse, (), (Total, owners, colors), (), (Add, Steal, Half, coins_, hidden))
};

TEST(MarksTest, TestsCallWhatAClassKeepsToItself) {
  Purse purse;
  EXPECT_EQ(PrivateInvoker::Invoke<int>(purse, "put", 5), 5);
  PrivateInvoker::Invoke(purse, "put", 2);
  EXPECT_EQ(purse.Total(), 7);
  EXPECT_EQ((PrivateInvoker::InvokeStatic<Purse, int>("Half", 8)), 4);

  const int caught = engine::CaughtCount();
  EXPECT_EQ(PrivateInvoker::Invoke<int>(purse, "Add", 5), 0) << "it has another name";
  PrivateInvoker::Invoke(purse, "Steal");  // without a mark
  EXPECT_EQ(PrivateInvoker::Invoke<int>(purse, "Total"), 0) << "everybody can call it";
  EXPECT_EQ(PrivateInvoker::Invoke<int>(purse, "put", std::string("5")), 0);
  // Each of the four refused calls is caught and counted, and those with a result give 0. The
  // total of 7 below shows that Steal did not run.
  EXPECT_EQ(engine::CaughtCount(), caught + 4);
  EXPECT_EQ(purse.Total(), 7);
}

TEST(MarksTest, MembersTellMoreOfThemselves) {
  EXPECT_EQ(FindMark<Purse>("coins_", Mark::ShowIf)->text, "isOpen");
  EXPECT_EQ(FindMark<Purse>("coins_", Mark::CanNull), nullptr);
  // Only public static data is named, in the order described: hidden is private and coins_ belongs
  // to an object.
  EXPECT_THAT(StaticFieldNamesInClass<Purse>(), testing::ElementsAre("owners", "colors"));
  World world;
  SceneObject& object = world.Make("board");
  object.Add<ComponentChecker>().targetComponent = &object.Add<CommentComponent>();
  EXPECT_EQ(object.Get<ComponentChecker>()->targetComponent->Get<CommentComponent>()->comment,
            "여기에 주석을 입력하세요.");
}

}  // namespace
