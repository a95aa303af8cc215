#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

// Turns JSON values into text and back. Errors reach the caller.
class ISimpleJsonSerializer {
 public:
  virtual ~ISimpleJsonSerializer() = default;
  virtual std::string Serialize(const engine::Json& json) = 0;
  virtual engine::Json Deserialize(std::string_view text) = 0;
};

// By the house's own reader and writer.
class LibraryJsonSerializer : public ISimpleJsonSerializer {
 public:
  std::string Serialize(const engine::Json& json) override { return json.Text(); }
  engine::Json Deserialize(std::string_view text) override { return engine::Json::Parse(text); }
};

// Records as JSON for modules that must not depend on one way of writing it.
class SimpleJsonConverter {
 public:
  static ISimpleJsonSerializer& Serializer() {
    if (!serializer_) serializer_ = std::make_unique<LibraryJsonSerializer>();
    return *serializer_;
  }
  // None: the house's own again.
  static void SetSerializer(std::unique_ptr<ISimpleJsonSerializer> serializer) { serializer_ = std::move(serializer); }

  template <class T>
  static std::string Serialize(const T& object) {
    return Serializer().Serialize(engine::ToJson(object));
  }
  // What may be null in the text is asked for as an optional.
  template <class T>
  static T Deserialize(std::string_view text) {
    T object{};
    engine::FromJson(Serializer().Deserialize(text), object);
    return object;
  }

 private:
  static inline std::unique_ptr<ISimpleJsonSerializer> serializer_;
};
