#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/data/Date.h"
#include "engine/data/Json.h"

// A value as recorders keep it. Whatever is no plain value is kept as JSON.
using RecordedValue = std::variant<int, bool, float, std::string, engine::Date, engine::Json>;

// Typed values by key, wherever they lie. Reading never fails: the default answers for what is missing or of no use.
class IRecorder {
 public:
  virtual ~IRecorder() = default;

  template <class T>
  T Get(const std::string& key, const T& defaultValue) {
    if (!HasKey(key)) return defaultValue;
    try {
      const RecordedValue value = Read(key, ToRecorded(defaultValue));
      if constexpr (isPlain<T>) {
        return std::get<T>(value);
      } else {
        T record{};
        engine::FromJson(std::get<engine::Json>(value), record);
        return record;
      }
    } catch (const std::exception& error) {
      LogUnreadable(key, error);
      return defaultValue;
    }
  }
  // Whether it was written.
  template <class T>
  bool Set(const std::string& key, const T& value) {
    return Write(key, ToRecorded(value));
  }

  virtual bool HasKey(const std::string& key) const = 0;
  virtual void DeleteKey(const std::string& key) = 0;
  virtual void SaveAll() = 0;
  virtual void DeleteAll() = 0;

 protected:
  // In the kind of `like`; throws when it has no such value.
  virtual RecordedValue Read(const std::string& key, const RecordedValue& like) const = 0;
  virtual bool Write(const std::string& key, const RecordedValue& value) = 0;

 private:
  template <class T>
  static constexpr bool isPlain = std::same_as<T, int> || std::same_as<T, bool> || std::same_as<T, float> ||
                                  std::same_as<T, std::string> || std::same_as<T, engine::Date>;
  template <class T>
  static RecordedValue ToRecorded(const T& value) {
    if constexpr (isPlain<T>)
      return value;
    else
      return engine::ToJson(value);
  }
  void LogUnreadable(const std::string& key, const std::exception& error) const;
};

// Among the preferences. Truths are kept as 1 and 0, dates as "yyyy-MM-dd HH:mm:ss".
class PlayerPrefsRecorder : public virtual IRecorder {
 public:
  bool HasKey(const std::string& key) const override;
  void DeleteKey(const std::string& key) override;
  void SaveAll() override;
  // Empties the preferences, whoever wrote them.
  void DeleteAll() override;

 protected:
  RecordedValue Read(const std::string& key, const RecordedValue& like) const override;
  bool Write(const std::string& key, const RecordedValue& value) override;
};

// In memory only.
class MemoryRecorder : public virtual IRecorder {
 public:
  bool HasKey(const std::string& key) const override { return records_.contains(key); }
  void DeleteKey(const std::string& key) override { records_.erase(key); }
  void SaveAll() override {}
  void DeleteAll() override { records_.clear(); }

 protected:
  RecordedValue Read(const std::string& key, const RecordedValue& like) const override;
  bool Write(const std::string& key, const RecordedValue& value) override;

  std::map<std::string, RecordedValue> records_;
};

// A recorder that knows its own keys and counts how often it was saved.
class IDocument : public virtual IRecorder {
 public:
  virtual int Version() = 0;
  virtual std::vector<std::string> GetKeys() = 0;
};

class MemoryDocument : public MemoryRecorder, public IDocument {
 public:
  int Version() override { return Get(versionKey, 0); }
  std::vector<std::string> GetKeys() override;
  void SaveAll() override { Set(versionKey, Version() + 1); }

 private:
  static inline const std::string versionKey = "MemoryDocument_Version";
};

class PlayerPrefsDocument : public PlayerPrefsRecorder, public IDocument {
 public:
  explicit PlayerPrefsDocument(const std::string& prefix = {})
      : keysKey_(prefix + "PlayerPrefsDocument_Keys"), versionKey_(prefix + "PlayerPrefsDocument_Version") {}

  int Version() override { return Get(versionKey_, 0); }
  std::vector<std::string> GetKeys() override;
  void SaveAll() override;
  // Only what this document wrote.
  void DeleteAll() override;

 protected:
  bool Write(const std::string& key, const RecordedValue& value) override;

 private:
  std::set<std::string>& Keys();

  std::string keysKey_, versionKey_;
  std::optional<std::set<std::string>> keys_;
};

// A document's whole content as one JSON object.
class DocumentJsonSerializer {
 public:
  static std::string Serialize(IDocument& document);
  // Nothing for the text null; throws for what is no object.
  template <class Document>
  static std::optional<Document> Deserialize(std::string_view json) {
    const engine::Json values = engine::Json::Parse(json);
    if (values.IsNull()) return std::nullopt;
    std::optional<Document> document(std::in_place);
    for (const auto& [name, value] : values.AsObject()) SetValue(*document, name, value);
    return document;
  }

 private:
  static void SetValue(IDocument& document, const std::string& name, const engine::Json& value);
};

// One record under one key of a recorder. It is read when it is first asked for.
template <class TRecord>
class RecordBase {
 public:
  explicit RecordBase(IRecorder& recorder) : recorder_(&recorder) {}
  virtual ~RecordBase() = default;

  IRecorder& Recorder() const { return *recorder_; }
  TRecord& Record() {
    if (!record_) record_ = Load();
    return *record_;
  }
  virtual void Save() { recorder_->Set(Key(), Record()); }

 protected:
  virtual std::string Key() const = 0;
  virtual TRecord Load() { return recorder_->Get(Key(), TRecord()); }

 private:
  IRecorder* recorder_;
  std::optional<TRecord> record_;
};
