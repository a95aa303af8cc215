/*
 * Checks typed values kept under text keys: straight in the preferences, in documents that track
 * their own keys and a version, in records bound to one key, and as JSON. Set stores a value, and
 * SaveAll adds the document's bookkeeping to it. The fixture reopens the preferences before and
 * after a test, since they are reached through static calls.
 */
#include "spare/records/Recorder.h"

#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "spare/records/SimpleJsonConverter.h"

namespace {

using engine::Date;
using engine::Preferences;
using testing::ElementsAre;

struct Visit {
  std::string who;
  // This default shows when JSON leaves the member out: {"who":"Ivy","age":3} gives 1 below, and
  // the unknown age is passed over.
  int times = 1;
  friend bool operator==(const Visit&, const Visit&) = default;
};
BOOST_DESCRIBE_STRUCT(Visit, (), (who, times))

struct RecorderTest : testing::Test {
  RecorderTest() { Preferences::Open(); }
  ~RecorderTest() override { Preferences::Open(); }
};

TEST_F(RecorderTest, KeepsEachKindAsThePreferencesDo) {
  PlayerPrefsRecorder recorder;
  const Date date(2024, 3, 5, 1, 2, 3);
  const Visit visit{"Iris", 2};
  recorder.Set("bool", true);
  recorder.Set("float", 0.5f);
  recorder.Set("text", std::string("abc"));
  recorder.Set("date", date);
  recorder.Set("record", visit);
  // A bool lies in the preferences as the number 1, a described struct as JSON with its members in
  // the order described.
  EXPECT_EQ(Preferences::GetInt("bool"), 1);
  EXPECT_EQ(Preferences::GetText("record"), R"({"who":"Iris","times":2})");

  EXPECT_TRUE(recorder.Get("bool", false));
  EXPECT_EQ(recorder.Get("float", 0.0f), 0.5f);
  EXPECT_EQ(recorder.Get("text", std::string()), "abc");
  EXPECT_EQ(recorder.Get("date", Date()), date);
  EXPECT_EQ(recorder.Get("record", Visit()), visit);
  // "abc" is no date, so the default comes back instead of an exception.
  EXPECT_EQ(recorder.Get("text", Date(2000, 1, 1)), Date(2000, 1, 1));
  EXPECT_EQ(recorder.Get("text", std::optional<std::string>()), std::nullopt) << "abc is no JSON";
  Preferences::SetInt("bool", 2);
  EXPECT_FALSE(recorder.Get("bool", true));
}

TEST_F(RecorderTest, DocumentsKnowTheirKeys) {
  PlayerPrefsDocument document("P");
  // This key is set past the document, so it is missing from the key list and outlives DeleteAll.
  Preferences::SetInt("other", 1);
  document.Set("a", 1);
  document.SaveAll();
  // A save raises the version by one, so two saves give 2, which a new document with the same
  // prefix reads.
  document.SaveAll();
  EXPECT_EQ(PlayerPrefsDocument("P").Version(), 2);
  EXPECT_THAT(PlayerPrefsDocument("P").GetKeys(),
              ElementsAre("PPlayerPrefsDocument_Keys", "PPlayerPrefsDocument_Version", "a"));
  document.DeleteAll();
  EXPECT_FALSE(Preferences::Has("a"));
  EXPECT_TRUE(Preferences::Has("other"));
}

TEST_F(RecorderTest, DocumentsAreWrittenAsOneObject) {
  MemoryDocument document;
  document.Set("x", 5);
  document.Set("s", std::string("t"));
  document.SaveAll();
  EXPECT_EQ(document.Get("x", 0.0f), 5);
  const std::string json = DocumentJsonSerializer::Serialize(document);
  // Keys are sorted, not kept in the order they were set: s comes before x, and the capital M
  // before both.
  EXPECT_EQ(json, R"({"MemoryDocument_Version":1,"s":"t","x":5})");

  auto copy = DocumentJsonSerializer::Deserialize<MemoryDocument>(json);
  EXPECT_EQ(copy->Version(), 1);
  EXPECT_EQ(copy->Get("x", 0), 5);
  EXPECT_EQ(copy->Get("s", std::string()), "t");
  EXPECT_FALSE(DocumentJsonSerializer::Deserialize<MemoryDocument>("null"));

  PlayerPrefsDocument stored;
  stored.Set("x", 5);
  stored.Set("f", 0.5f);
  stored.Set("s", std::string("t"));
  // This document was not saved, and its JSON holds no version.
  EXPECT_EQ(DocumentJsonSerializer::Serialize(stored), R"({"f":0.5,"s":"t","x":5})");
}

struct VisitRecord : RecordBase<Visit> {
  using RecordBase::RecordBase;
  std::string Key() const override { return "visit"; }
};

TEST_F(RecorderTest, RecordsAreBoundToAKey) {
  MemoryRecorder recorder;
  VisitRecord visit(recorder);
  EXPECT_EQ(visit.Record(), Visit());
  // Record gives a reference, so the change stays in this object until Save hands it to the
  // recorder, where a second VisitRecord finds it.
  visit.Record().who = "Iris";
  visit.Save();
  EXPECT_EQ(VisitRecord(recorder).Record().who, "Iris");
}

TEST(SimpleJsonConverter, GoesThroughTheInstalledSerializer) {
  struct Loud : LibraryJsonSerializer {
    std::string Serialize(const engine::Json& json) override { return LibraryJsonSerializer::Serialize(json) + "!"; }
  };
  SimpleJsonConverter::SetSerializer(std::make_unique<Loud>());
  EXPECT_EQ(SimpleJsonConverter::Serialize(Visit()), R"({"who":"","times":1}!)");
  // A null serializer brings the usual one back: the next result has no exclamation mark.
  SimpleJsonConverter::SetSerializer(nullptr);
  EXPECT_EQ(SimpleJsonConverter::Serialize(std::optional<Visit>()), "null");
  EXPECT_EQ(SimpleJsonConverter::Deserialize<Visit>(R"({"who":"Ivy","age":3})"), (Visit{"Ivy", 1}));
  EXPECT_THROW(SimpleJsonConverter::Deserialize<Visit>("{"), engine::JsonSyntaxError);
}

}  // namespace
