/*
 * Turns values into Json and back by picking, at compile time, the first branch that fits the
 * type. The branches for containers and for what may be empty call ToJson or FromJson again for
 * what they hold, so nested types are taken apart step by step. For a described type,
 * Boost.Describe lists the members, FieldOf wraps each in two plain functions, and the finished
 * table goes to ReadFields or WriteFields, which need not know the type. The JsonReading is handed
 * down on the way, and the loops over containers leave it to FailOrSkipAt whether a bad entry ends
 * the reading.
 */
#pragma once

// How ToJson and FromJson take a type apart; Json.h includes it.

#include "engine/data/Json.h"

namespace engine {

namespace json {

// One member of a record, with its type forgotten.
struct Field {
  std::string_view name;
  // `record` must point to the very type whose table this field stands in: the functions cast it
  // back unchecked.
  void (*read)(const Json& json, void* record, const JsonReading& reading);
  Json (*write)(const void* record);
};
void ReadFields(const Json& json, void* record, std::span<const Field> fields, const JsonReading& reading);
Json WriteFields(const void* record, std::span<const Field> fields);

std::int64_t ReadInteger(const Json& json, std::int64_t least, std::int64_t most);
struct EnumName {
  std::string_view name;
  std::int64_t value;
};
std::int64_t ReadEnum(const Json& json, std::span<const EnumName> names);
// Passes on what is wrong with a member or element, with its place; or logs it, if the reading skips what is bad.
void FailOrSkipAt(const Json& json, std::string_view place, const std::exception& error, const JsonReading& reading);

template <class T>
concept ReadsItself = requires(T& value, const Json& json) { value.FromJson(json); };
template <class T>
concept WritesItself = requires(const T& value) { value.ToJson(); };

template <class T>
struct IsPair : std::false_type {};
template <class A, class B>
struct IsPair<std::pair<A, B>> : std::true_type {};

// What may hold a value or none.
template <class T>
concept Maybe = requires(T& value) {
  static_cast<bool>(value);
  *value;
  // This keeps out raw pointers, which pass the two tests above but have no reset().
  value.reset();
};
// Either a real map or a sequence of pairs. The latter becomes an object as well, and keeps its
// order and any repeated names.
template <class T>
concept Mapping = requires { typename T::mapped_type; } || IsPair<typename T::value_type>::value;

template <class T>
using MembersOf =
    boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_inherited>;

// The lambdas capture nothing, so they turn into plain function pointers and the whole field can
// be a compile-time constant. The member is part of the type Descriptor, not data in the field.
template <class T, class Descriptor>
constexpr Field FieldOf() {
  return {Descriptor::name,
          [](const Json& json, void* record, const JsonReading& reading) {
            FromJson(json, static_cast<T*>(record)->*Descriptor::pointer, reading);
          },
          [](const void* record) { return ToJson(static_cast<const T*>(record)->*Descriptor::pointer); }};
}
// L stands for whatever list template the library uses; matching it here unpacks the descriptors,
// one field for each, in their order.
template <class T, template <class...> class L, class... Descriptors>
constexpr std::array<Field, sizeof...(Descriptors)> FieldsOf(L<Descriptors...>) {
  return {FieldOf<T, Descriptors>()...};
}
template <class T>
inline constexpr auto fields = FieldsOf<T>(MembersOf<T>());

template <class T, template <class...> class L, class... Descriptors>
constexpr std::array<EnumName, sizeof...(Descriptors)> EnumNamesOf(L<Descriptors...>) {
  return {EnumName{Descriptors::name, static_cast<std::int64_t>(Descriptors::value)}...};
}
template <class T>
constexpr auto EnumNames() {
  if constexpr (boost::describe::has_describe_enumerators<T>::value)
    return EnumNamesOf<T>(boost::describe::describe_enumerators<T>());
  else
    return std::array<EnumName, 0>();
}

template <class Key>
std::string KeyText(const Key& key) {
  if constexpr (std::is_convertible_v<Key, std::string_view>)
    return std::string(std::string_view(key));
  else
    return ToJson(key).AsText();
}

}  // namespace json

template <class T>
Json ToJson(const T& value) {
  if constexpr (std::is_same_v<T, Json>) {
    return value;
  } else if constexpr (json::WritesItself<T>) {
    return value.ToJson();
  } else if constexpr (std::is_enum_v<T>) {
    // Enums are written as numbers, though reading hands ReadEnum the names as well.
    return Json(static_cast<std::int64_t>(value));
  } else if constexpr (std::is_arithmetic_v<T> || std::is_convertible_v<T, std::string_view>) {
    return Json(value);
  } else if constexpr (Described<T>) {
    return json::WriteFields(&value, json::fields<T>);
  } else if constexpr (json::Maybe<T>) {
    return value ? ToJson(*value) : Json();
  } else if constexpr (json::Mapping<T>) {
    Json::Members members;
    for (const auto& [key, element] : value) members.push_back({json::KeyText(key), ToJson(element)});
    return Json(std::move(members));
  } else {
    Json::List list;
    // The cast gives a real element where the container hands out a proxy, as std::vector<bool>
    // may; otherwise it changes nothing.
    for (const auto& element : value) list.push_back(ToJson(static_cast<const typename T::value_type&>(element)));
    return Json(std::move(list));
  }
}

template <class T>
void FromJson(const Json& json, T& value, const JsonReading& reading) {
  // The order of the branches matters from here on: bool is also an integral type, std::string
  // would also pass for a list, and a type with a FromJson of its own keeps it even when it is
  // described.
  if constexpr (std::is_same_v<T, Json>) {
    value = json;
  } else if constexpr (json::ReadsItself<T>) {
    // The reading is not passed on, so its choice to skip what is bad does not reach into such a
    // type.
    value.FromJson(json);
  } else if constexpr (std::is_same_v<T, bool>) {
    value = json.AsBool();
  } else if constexpr (std::is_enum_v<T>) {
    static constexpr auto names = json::EnumNames<T>();
    value = static_cast<T>(json::ReadEnum(json, names));
  } else if constexpr (std::is_integral_v<T>) {
    using Limits = std::numeric_limits<T>;
    // The largest std::uint64_t would become -1 as a signed number and leave an empty range, so
    // all types of eight bytes stop at INT64_MAX. A std::uint8_t gets 0 to 255.
    constexpr auto most = sizeof(T) == 8 ? INT64_MAX : static_cast<std::int64_t>(Limits::max());
    value = static_cast<T>(json::ReadInteger(json, static_cast<std::int64_t>(Limits::min()), most));
  } else if constexpr (std::is_floating_point_v<T>) {
    value = static_cast<T>(json.AsNumber());
  } else if constexpr (std::is_same_v<T, std::string>) {
    value = json.AsText();
  } else if constexpr (Described<T>) {
    if (json.IsNull())
      value = T();
    else
      json::ReadFields(json, &value, json::fields<T>, reading);
  } else if constexpr (json::Maybe<T>) {
    using Held = std::remove_cvref_t<decltype(*value)>;
    if (json.IsNull()) {
      value.reset();
    } else {
      // Reading works on a copy of what is held now: parts that it leaves alone survive, and if it
      // throws, `value` is still as it was.
      Held held = value ? *value : Held{};
      FromJson(json, held, reading);
      if constexpr (requires { value.emplace(std::move(held)); })
        value.emplace(std::move(held));
      else
        value.reset(new Held(std::move(held)));
    }
  } else if constexpr (json::Mapping<T>) {
    const Json::Members none;
    const Json::Members& members = json.IsNull() ? none : json.AsObject();
    value.clear();
    for (const auto& [name, member] : members) try {
        using Entry = typename T::value_type;
        // The key of a map entry is const, so the pair is built without that and can be filled in.
        std::pair<std::remove_const_t<typename Entry::first_type>, typename Entry::second_type> entry{};
        FromJson(Json(name), entry.first);
        FromJson(member, entry.second, reading);
        // In a map, the last of several equal names wins.
        if constexpr (requires { typename T::mapped_type; })
          value.insert_or_assign(std::move(entry.first), std::move(entry.second));
        else
          value.push_back(std::move(entry));
      } catch (const std::exception& error) {
        json::FailOrSkipAt(member, name, error, reading);
      }
  } else {
    const Json::List none;
    const Json::List& list = json.IsNull() ? none : json.AsList();
    value.clear();
    for (std::size_t i = 0; i < list.size(); ++i) try {
        typename T::value_type element{};
        FromJson(list[i], element, reading);
        // insert at the end suits sequences and sets alike. It comes after the reading, so a bad
        // element leaves nothing behind; when it is skipped, the later ones move up: if the second
        // of three is bad, the third ends at index 1.
        value.insert(value.end(), std::move(element));
      } catch (const std::exception& error) {
        json::FailOrSkipAt(list[i], "[" + std::to_string(i) + "]", error, reading);
      }
  }
}

}  // namespace engine
