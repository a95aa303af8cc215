#pragma once

#include <algorithm>
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/Json.h"

// How a form sees the record that it edits: as JSON, whatever its type.

// The way to a value in it: names of members, and numbers of elements.
using FormPath = std::vector<std::string>;

class FormRecord {
 public:
  virtual ~FormRecord() = default;
  // Since it was read.
  virtual bool HasChanged() const = 0;
  // The members that are wanted.
  virtual engine::Json Read(const std::function<bool(std::string_view)>& isWanted) = 0;
  // Members that are not there stay as they are.
  virtual void Write(const engine::Json& record) = 0;
  // Lists grow by their type: an empty one does not say what it holds.
  virtual void SetLength(const FormPath& list, std::size_t length) = 0;
};

// By all that is described of it, so that records need no comparison of their own.
template <class T>
bool IsSame(const T& one, const T& other) {
  if constexpr (requires(T& list) { list.emplace_back(); }) {
    return std::ranges::equal(one, other, [](const auto& a, const auto& b) { return IsSame(a, b); });
  } else if constexpr (engine::Described<T>) {
    bool isSame = true;
    boost::mp11::mp_for_each<engine::json::MembersOf<T>>(
        [&](auto member) { isSame = isSame && IsSame(one.*member.pointer, other.*member.pointer); });
    return isSame;
  } else {
    return one == other;
  }
}

template <class T>
void SetLengthAt(T& value, const FormPath& path, std::size_t depth, std::size_t length) {
  if constexpr (requires { value.emplace_back(); }) {
    if (depth == path.size()) return value.resize(length);
    SetLengthAt(value.at(std::stoul(path[depth])), path, depth + 1, length);
  } else if constexpr (engine::Described<T>) {
    boost::mp11::mp_for_each<engine::json::MembersOf<T>>([&](auto member) {
      if (path.at(depth) == member.name) SetLengthAt(value.*member.pointer, path, depth + 1, length);
    });
  }
}

template <class T>
class FormRecordOf : public FormRecord {
 public:
  FormRecordOf(std::function<const T&()> read, std::function<void(T)> write)
      : read_(std::move(read)), write_(std::move(write)) {}

  bool HasChanged() const override { return !IsSame(seen_, read_()); }
  engine::Json Read(const std::function<bool(std::string_view)>& isWanted) override {
    seen_ = read_();
    engine::Json::Members members;
    for (const engine::json::Field& field : engine::json::fields<T>)
      if (isWanted(field.name)) members.push_back({std::string(field.name), field.write(&seen_)});
    return engine::Json(std::move(members));
  }
  void Write(const engine::Json& record) override {
    T changed = read_();
    engine::FromJson(record, changed);
    write_(std::move(changed));
  }
  void SetLength(const FormPath& list, std::size_t length) override {
    T changed = read_();
    SetLengthAt(changed, list, 0, length);
    write_(std::move(changed));
  }

 private:
  std::function<const T&()> read_;
  std::function<void(T)> write_;
  T seen_{};
};
