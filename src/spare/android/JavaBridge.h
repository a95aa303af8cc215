#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "foundation/Host.h"

// What goes between Java and the game. A JavaObject that holds nothing, and the variant's first kind, are Java's null.
using JavaObject = std::shared_ptr<void>;
using JavaValue =
    std::variant<std::monostate, bool, int, std::int64_t, std::string, std::vector<std::string>, JavaObject>;
using JavaValues = std::vector<JavaValue>;
// A class, for what is static, or an object.
using JavaTarget = std::variant<std::string, JavaObject>;
// What Java can call, by its name there.
using JavaMethods = std::map<std::string, std::function<void(const JavaValues&)>>;

// The only way from the game into the Java half of an Android phone. Every call is over when it returns, and throws
// what Java throws.
class JavaBridge {
 public:
  virtual ~JavaBridge() = default;

  virtual JavaObject Make(const std::string& className, const JavaValues& arguments) = 0;
  virtual JavaValue Call(const JavaTarget& target, const std::string& method, const JavaValues& arguments) = 0;
  virtual JavaValue Read(const JavaTarget& target, const std::string& field) = 0;
  // What the player sees the game in.
  virtual JavaObject Activity() = 0;

  // The answer of a certain kind; null and any other throw.
  template <class T, class... Arguments>
  T Ask(const JavaTarget& target, const std::string& method, const Arguments&... arguments) {
    return std::get<T>(Call(target, method, {JavaValue(arguments)...}));
  }

  // An object that Java calls by the methods of an interface, on any thread. They run on the main thread.
  JavaObject Listen(const std::string& interfaceName, JavaMethods methods) {
    const auto shared = std::make_shared<const JavaMethods>(std::move(methods));
    return Implement(interfaceName, [shared](const std::string& method, const JavaValues& arguments) {
      if (!World::Exists()) return;
      World::Current().Post([=] {
        if (const auto called = shared->find(method); called != shared->end()) called->second(arguments);
      });
    });
  }
  // A function with typed parameters as one of them. Java's null is an empty text, or 0.
  template <class... Values, class Function>
  static std::function<void(const JavaValues&)> Method(Function function) {
    return [function](const JavaValues& arguments) {
      const auto call = [&]<std::size_t... i>(std::index_sequence<i...>) {
        function(std::holds_alternative<std::monostate>(arguments.at(i)) ? Values()
                                                                         : std::get<Values>(arguments.at(i))...);
      };
      call(std::index_sequence_for<Values...>());
    };
  }

 protected:
  using Listener = std::function<void(const std::string& method, const JavaValues& arguments)>;
  virtual JavaObject Implement(const std::string& interfaceName, Listener listener) = 0;
};
