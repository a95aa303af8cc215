#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Life.h"

namespace engine {

// Something that happens and whom it concerns. Listeners run in order of subscription; whoever joins or leaves
// meanwhile counts from the next raise. A listener whose object is destroyed is skipped and dropped, and one that
// fails does not silence the next. Added twice, it runs twice.
template <class... Arguments>
class Event {
 public:
  // Gives the number by which the listener is removed.
  int Add(std::function<void(Arguments...)> listener) { return Append(Ref<Living>(), {}, std::move(listener)); }

  // A method of a component, heard for as long as the component lives.
  template <class T>
  int Add(Ref<T> object, void (T::*method)(Arguments...)) {
    return Append(object, Mark(method),
                  [object, method](Arguments... arguments) { ((*object).*method)(arguments...); });
  }
  // The same for a function of its own that belongs to a component.
  template <class T>
  int Add(Ref<T> object, std::function<void(Arguments...)> listener) {
    return Append(object, {}, std::move(listener));
  }

  void Remove(int number) {
    RemoveLast([&](const Listener& listener) { return listener.number == number; });
  }
  template <class T>
  void Remove(Ref<T> object, void (T::*method)(Arguments...)) {
    RemoveLast([&, mark = Mark(method)](const Listener& listener) {
      return listener.holder == object.Id() && listener.method == mark;
    });
  }
  void Clear() { listeners_.reset(); }
  bool IsEmpty() const { return !listeners_ || listeners_->empty(); }

  void operator()(Arguments... arguments) {
    if (IsEmpty()) return;
    const auto heard = listeners_;
    bool anyGone = false;
    for (const Listener& listener : *heard) {
      if (listener.IsGone()) {
        anyGone = true;
        continue;
      }
      try {
        listener.run(arguments...);
      } catch (...) {
        LogCaught(std::source_location::current());
      }
    }
    if (anyGone && listeners_) std::erase_if(Own(), [](const Listener& listener) { return listener.IsGone(); });
  }

 private:
  struct Listener {
    int number;
    std::uint32_t slot, holder;  // 0 for a free function
    std::string method;          // the bytes of its pointer, since methods of different classes do not compare
    std::function<void(Arguments...)> run;

    bool IsGone() const {
      if (holder == 0) return false;
      const Life& life = Living::LifeOf(slot);
      return life.id != holder || !life.alive;
    }
  };

  template <class Method>
  static std::string Mark(Method method) {
    return {reinterpret_cast<const char*>(&method), sizeof method};
  }

  template <class T>
  int Append(Ref<T> object, std::string method, std::function<void(Arguments...)> run) {
    Own().push_back({++lastNumber_, object.Slot(), object.Id(), std::move(method), std::move(run)});
    return lastNumber_;
  }

  template <class Matches>
  void RemoveLast(Matches matches) {
    if (IsEmpty()) return;
    const auto found = std::find_if(listeners_->rbegin(), listeners_->rend(), matches);
    if (found == listeners_->rend()) return;
    const auto index = listeners_->rend() - found - 1;
    auto& own = Own();
    own.erase(own.begin() + index);
  }

  // The list, copied first while a raise still walks it.
  std::vector<Listener>& Own() {
    if (!listeners_)
      listeners_ = std::make_shared<std::vector<Listener>>();
    else if (listeners_.use_count() > 1)
      listeners_ = std::make_shared<std::vector<Listener>>(*listeners_);
    return *listeners_;
  }

  std::shared_ptr<std::vector<Listener>> listeners_;
  int lastNumber_ = 0;
};

}  // namespace engine
