/*
 * Stores values of several kinds under text keys, either in the preferences or in memory. Reading
 * takes a sample value whose kind chooses the conversion, and writing goes by the kind that is
 * held. The documents add a list of their keys, which lets the serializer walk through a whole
 * document and turn it into one JSON text. PlayerPrefsDocument has to keep that list itself, as a
 * preference of its own.
 */
#include "spare/records/Recorder.h"

#include "engine/data/Preferences.h"
#include "foundation/SingletonBehaviour.h"
#include "foundation/TSNLogger.h"

using engine::Date;
using engine::Json;
using engine::Preferences;

// The name logged is that of the object's actual class, not of this base.
void IRecorder::LogUnreadable(const std::string& key, const std::exception& error) const {
  TSNLogger::Log(NameOfType(typeid(*this)) + ".Get: Invalid Type: " + key + ", " + error.what());
}

bool PlayerPrefsRecorder::HasKey(const std::string& key) const { return Preferences::Has(key); }
void PlayerPrefsRecorder::DeleteKey(const std::string& key) { Preferences::Delete(key); }
void PlayerPrefsRecorder::SaveAll() { Preferences::Save(); }
void PlayerPrefsRecorder::DeleteAll() { Preferences::DeleteAll(); }

// `like` does two jobs: its kind picks the overload, and for kinds other than Json its value is
// the fallback for a missing key.
RecordedValue PlayerPrefsRecorder::Read(const std::string& key, const RecordedValue& like) const {
  struct Reader {
    const std::string& key;
    RecordedValue operator()(int fallback) const { return Preferences::GetInt(key, fallback); }
    // Matches the Writer, which stores a bool as 0 or 1; another number reads as false.
    RecordedValue operator()(bool fallback) const { return Preferences::GetInt(key, fallback) == 1; }
    RecordedValue operator()(float fallback) const { return Preferences::GetFloat(key, fallback); }
    RecordedValue operator()(const std::string& fallback) const { return Preferences::GetText(key, fallback); }
    // The fallback takes the way through text as well. A stored text that is no date makes value()
    // throw.
    RecordedValue operator()(Date fallback) const {
      return Date::Parse(Preferences::GetText(key, fallback.Text())).value();
    }
    // Finds out the stored kind by asking twice with different defaults: a stored 7 answers 7 both
    // times, while a missing key or a text answers 0 and 1. What is neither an int nor a float is
    // parsed as JSON text.
    RecordedValue operator()(const Json&) const {
      // An entry of another kind gives the default, whichever that is.
      if (Preferences::GetInt(key, 0) == Preferences::GetInt(key, 1)) return Json(Preferences::GetInt(key));
      if (Preferences::GetFloat(key, 0) == Preferences::GetFloat(key, 1)) return Json(Preferences::GetFloat(key));
      return Json::Parse(Preferences::GetText(key));
    }
  };
  return std::visit(Reader{key}, like);
}

bool PlayerPrefsRecorder::Write(const std::string& key, const RecordedValue& value) {
  struct Writer {
    const std::string& key;
    void operator()(int number) const { Preferences::SetInt(key, number); }
    void operator()(bool truth) const { Preferences::SetInt(key, truth); }
    void operator()(float number) const { Preferences::SetFloat(key, number); }
    void operator()(const std::string& text) const { Preferences::SetText(key, text); }
    void operator()(Date date) const { Preferences::SetText(key, date.Text()); }
    void operator()(const Json& json) const { Preferences::SetText(key, json.Text()); }
  };
  std::visit(Writer{key}, value);
  return true;
}

static Json AsJson(const RecordedValue& value) {
  return std::visit([](const auto& held) { return engine::ToJson(held); }, value);
}

// Throws for an unknown key. Numbers go through JSON, so an int 3 can be read as the float 3.0,
// and an integer is checked against the range of int. For a bool, a text or a date, the value
// returns in the kind it was stored in, whatever `like` holds.
RecordedValue MemoryRecorder::Read(const std::string& key, const RecordedValue& like) const {
  const RecordedValue& value = records_.at(key);
  if (std::holds_alternative<int>(like))
    return static_cast<int>(engine::json::ReadInteger(AsJson(value), INT32_MIN, INT32_MAX));
  if (std::holds_alternative<float>(like)) return static_cast<float>(AsJson(value).AsNumber());
  if (std::holds_alternative<Json>(like)) return AsJson(value);
  return value;
}

bool MemoryRecorder::Write(const std::string& key, const RecordedValue& value) {
  records_[key] = value;
  return true;
}

std::vector<std::string> MemoryDocument::GetKeys() {
  std::vector<std::string> keys;
  for (const auto& [key, value] : records_) keys.push_back(key);
  return keys;
}

// Read from the preferences on first use and then kept, so later writes change this set and reach
// the preferences with SaveAll.
std::set<std::string>& PlayerPrefsDocument::Keys() {
  if (!keys_) keys_ = Get(keysKey_, std::set<std::string>());
  return *keys_;
}

std::vector<std::string> PlayerPrefsDocument::GetKeys() { return {Keys().begin(), Keys().end()}; }

// Notes the key as well, since GetKeys and DeleteAll know only what is in the list.
bool PlayerPrefsDocument::Write(const std::string& key, const RecordedValue& value) {
  Keys().insert(key);
  return PlayerPrefsRecorder::Write(key, value);
}

void PlayerPrefsDocument::SaveAll() {
  // Each save raises the version by one, from 4 to 5 for example.
  Set(versionKey_, Version() + 1);
  // Comes before the list is written, so that the stored list names its own key too.
  Keys().insert(keysKey_);
  Set(keysKey_, Keys());
  PlayerPrefsRecorder::SaveAll();
}

// Removes only the keys of this document, where the base's DeleteAll clears all preferences. It
// ends with the base's SaveAll because its own would write the version and the list again.
void PlayerPrefsDocument::DeleteAll() {
  for (const std::string& key : Keys()) DeleteKey(key);
  DeleteKey(versionKey_);
  DeleteKey(keysKey_);
  PlayerPrefsRecorder::SaveAll();
}

std::string DocumentJsonSerializer::Serialize(IDocument& document) {
  Json::Members values;
  for (const std::string& key : document.GetKeys()) {
    const Json value = document.Get(key, Json());
    // A value that comes back as null is asked for once more as plain text, so text that gives no
    // JSON value is still carried over.
    values.push_back({key, value.IsNull() ? Json(document.Get(key, std::string())) : value});
  }
  return Json(std::move(values)).Text();
}

// Picks the narrowest kind that holds the value: 5 is stored as an int, while 3000000000 does not
// survive the cast to int and stays JSON, as do 2.5, null, lists and objects.
void DocumentJsonSerializer::SetValue(IDocument& document, const std::string& name, const Json& value) {
  if (value.IsText())
    document.Set(name, value.AsText());
  else if (value.IsBool())
    document.Set(name, value.AsBool());
  else if (value.IsInteger() && value.AsInteger() == static_cast<int>(value.AsInteger()))
    document.Set(name, static_cast<int>(value.AsInteger()));
  else
    document.Set(name, value);
}
