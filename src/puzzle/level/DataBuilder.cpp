/*
 * Converts level records to protobuf bytes and back without code for single fields. Boost.Describe
 * lists the members of a record, and each is paired by name with a field of the message through
 * protobuf's reflection. Write and Read walk the members and hand each to Field or StoredField,
 * whose overloads go by the member's C++ type; nested records lead back into Write and Read. That
 * type has to fit the type of the field, which reflection checks only at run time.
 */
#include "puzzle/level/DataBuilder.h"

#include <google/protobuf/message.h>

#include <boost/mp11.hpp>
#include <stdexcept>

#include "puzzle/level/LevelFile.pb.h"
#include "puzzle/level/LevelIndex.h"

namespace {

using boost::describe::describe_members;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

// Public members, those of base classes included. FieldsOf, Write and Read pair members with
// fields by position, so all three have to use this same set.
constexpr auto members = boost::describe::mod_public | boost::describe::mod_inherited;

template <class T>
concept Record = boost::describe::has_describe_members<T>::value;

// Declared ahead because Field and StoredField call these two for nested records, while their
// definitions use both structs.
template <class T>
void Write(const T& record, Message& message);
template <class T>
void Read(const Message& message, T& record);

// One member of a record and its field in a message.
struct Field {
  Message& message;
  const FieldDescriptor* field;
  // Initialized from message, which therefore has to be declared before it.
  const Reflection& reflection = *message.GetReflection();

  void Write(int value) { reflection.SetInt32(&message, field, value); }
  void Write(bool value) { reflection.SetBool(&message, field, value); }
  void Write(float value) { reflection.SetFloat(&message, field, value); }
  void Write(const std::string& value) { reflection.SetString(&message, field, value); }
  // An enum goes out as its number, so its field has to be an int32.
  template <class E>
    requires std::is_enum_v<E>
  void Write(E value) {
    Write(static_cast<int>(value));
  }
  // The :: is needed, as the members named Write hide the free function. MutableMessage creates
  // the nested message, so it is present even if the record holds only defaults.
  template <Record T>
  void Write(const T& record) {
    ::Write(record, *reflection.MutableMessage(&message, field));
  }
  // An empty optional leaves its field unset, and Read then skips the member.
  template <class T>
  void Write(const std::optional<T>& record) {
    if (record) Write(*record);
  }
  void Write(const std::vector<int>& values) {
    for (const int value : values) reflection.AddInt32(&message, field, value);
  }
  template <Record T>
  void Write(const std::vector<T>& records) {
    for (const T& record : records) ::Write(record, *reflection.AddMessage(&message, field));
  }
};

struct StoredField {
  const Message& message;
  const FieldDescriptor* field;
  const Reflection& reflection = *message.GetReflection();

  void Read(int& value) const { value = reflection.GetInt32(message, field); }
  void Read(bool& value) const { value = reflection.GetBool(message, field); }
  void Read(float& value) const { value = reflection.GetFloat(message, field); }
  void Read(std::string& value) const { value = reflection.GetString(message, field); }
  // A number that the enum does not describe throws, so no record gets an enum value without a
  // name. Members that are plain ints take any number.
  template <class E>
    requires std::is_enum_v<E>
  void Read(E& value) const {
    const int number = reflection.GetInt32(message, field);
    bool isKnown = false;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
        [&](auto name) { isKnown |= number == static_cast<int>(name.value); });
    if (!isKnown) throw std::runtime_error(field->full_name() + " has no member " + std::to_string(number));
    value = static_cast<E>(number);
  }
  template <Record T>
  void Read(T& record) const {
    ::Read(reflection.GetMessage(message, field), record);
  }
  // Creates the value only where there is none, so that fields missing from the message keep what
  // an existing value holds.
  template <class T>
  void Read(std::optional<T>& record) const {
    if (!record) record.emplace();
    Read(*record);
  }
  // Appends to what the vector already holds.
  void Read(std::vector<int>& values) const {
    for (int i = 0; i < reflection.FieldSize(message, field); ++i)
      values.push_back(reflection.GetRepeatedInt32(message, field, i));
  }
  template <Record T>
  void Read(std::vector<T>& records) const {
    const int count = reflection.FieldSize(message, field);
    records.reserve(records.size() + static_cast<std::size_t>(count));
    // Each element starts with its record's defaults, which stay wherever the message has no such
    // field.
    for (int i = 0; i < count; ++i) ::Read(reflection.GetRepeatedMessage(message, field, i), records.emplace_back());
  }
};

// The field of each member of T, in the members' order, or nothing for a member that is not stored.
template <class T>
const auto& FieldsOf(const Message& message) {
  // Looked up once for each T, with the first message that comes. T must therefore always go with
  // the same message type, since the descriptors belong to that one. A member without a field of
  // its name gets a null pointer.
  static const auto fields = [&message] {
    std::vector<const FieldDescriptor*> found;
    boost::mp11::mp_for_each<describe_members<T, members>>(
        [&](auto member) { found.push_back(message.GetDescriptor()->FindFieldByName(member.name)); });
    return found;
  }();
  return fields;
}

template <class T>
void Write(const T& record, Message& message) {
  auto field = FieldsOf<T>(message).begin();
  boost::mp11::mp_for_each<describe_members<T, members>>([&](auto member) {
    if (*field) Field{message, *field}.Write(record.*member.pointer);
    // Also moves on past a member that is not stored; otherwise all later members would meet the
    // wrong field.
    ++field;
  });
}

template <class T>
void Read(const Message& message, T& record) {
  const Reflection& reflection = *message.GetReflection();
  auto field = FieldsOf<T>(message).begin();
  boost::mp11::mp_for_each<describe_members<T, members>>([&](auto member) {
    // HasField may not be asked about a repeated field, so that test comes first. A single field
    // that is not present leaves the member as it was.
    if (*field && ((*field)->is_repeated() || reflection.HasField(message, *field)))
      StoredField{message, *field}.Read(record.*member.pointer);
    ++field;
  });
}

template <class M, class T>
std::string ToBytes(const T& record) {
  M message;
  Write(record, message);
  return message.SerializeAsString();
}

template <class M, class T>
void FromBytes(std::string_view bytes, T& record) {
  M message;
  // Throws before the record is touched.
  if (!message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size())))
    throw std::runtime_error("the bytes are no " + message.GetTypeName());
  // An unknown enum number throws midway, and the record then keeps what was read up to there.
  Read(message, record);
}

}  // namespace

std::string DataBuilder::Serialize(const Data::LevelGameData& level) {
  return ToBytes<levelfile::LevelGameData>(level);
}
std::string DataBuilder::Serialize(const Data::LevelIndex& index) { return ToBytes<levelfile::Root>(index); }

// Reads on top of what the record holds: single values are replaced, lists grow. Only a fresh
// record ends up equal to the stored one.
void DataBuilder::Deserialize(std::string_view bytes, Data::LevelGameData& level) {
  FromBytes<levelfile::LevelGameData>(bytes, level);
}
void DataBuilder::Deserialize(std::string_view bytes, Data::LevelIndex& index) {
  FromBytes<levelfile::Root>(bytes, index);
}
