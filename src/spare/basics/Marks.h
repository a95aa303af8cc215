#pragma once

#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Guard.h"
#include "foundation/Host.h"
#include "foundation/SingletonBehaviour.h"

namespace utility {

// What a class tells tools and tests of its members, in a list of its own:
//   static constexpr MemberMark marks[]{{"Count", Mark::UnitTestable, "count"}, {"depth", Mark::ShowIf, "hasDepth"}};
enum class Mark {
  AutoAssignComponent,  // found on the object itself, or below it: "child"
  CanNull,
  HiddenReferenceEditor,
  HideInMobileInspector,  // on the level editor's pages
  LayerSelector,
  ShouldRef,
  ShowIf,  // while the member that is named holds
  ShowInMobileInspector,
  UnitTestable  // under the name given, or its own
};
struct MemberMark {
  std::string_view member;
  Mark mark;
  std::string_view text = {};
};

// Nothing when the member has no such mark.
template <class T>
const MemberMark* FindMark(std::string_view member, Mark mark) {
  for (const MemberMark& one : T::marks)
    if (one.member == member && one.mark == mark) return &one;
  return nullptr;
}

// Lets tests call functions that a class keeps to itself, but describes and marks as UnitTestable. A name that none of
// them has with these arguments is an error and gives the empty value.
class PrivateInvoker {
 public:
  template <class R = void, class T, class... A>
  static R Invoke(T& target, std::string_view identifier, A... arguments) {
    return Call<T, 0, R, T&, A...>("Method", identifier, target, arguments...);
  }
  template <class T, class R = void, class... A>
  static R InvokeStatic(std::string_view identifier, A... arguments) {
    return Call<T, boost::describe::mod_static, R, A...>("Static method", identifier, arguments...);
  }

 private:
  template <class T, unsigned modifiers, class R, class... A>
  static R Call(const std::string& kind, std::string_view identifier, A... arguments) try {
    using namespace boost::describe;
    std::function<R()> found;
    boost::mp11::mp_for_each<describe_members<T, mod_protected | mod_private | mod_function | modifiers>>(
        [&](auto described) {
          using Described = decltype(described);
          if constexpr (std::is_invocable_r_v<R, decltype(Described::pointer), A...>) {
            const MemberMark* mark = FindMark<T>(described.name, Mark::UnitTestable);
            if (mark && identifier == (mark->text.empty() ? mark->member : mark->text))
              found = [&] { return std::invoke(Described::pointer, arguments...); };
          }
        });
    if (found) return found();
    throw std::invalid_argument(kind + " with identifier '" + std::string(identifier) + "' not found in " +
                                NameOfType(typeid(T)) + ".");
  }
  FAILS_WITH(R())
};

// The public static fields that a class describes.
template <class T>
std::vector<std::string> StaticFieldNamesInClass() {
  using namespace boost::describe;
  std::vector<std::string> names;
  boost::mp11::mp_for_each<describe_members<T, mod_public | mod_static>>(
      [&](auto described) { names.emplace_back(described.name); });
  return names;
}

// ---- notes for whoever opens a scene ----

class CommentComponent : public Component {
 public:
  std::string comment = "여기에 주석을 입력하세요.";
};

class ComponentChecker : public Component {
 public:
  Ref<Component> targetComponent;
};

}  // namespace utility
