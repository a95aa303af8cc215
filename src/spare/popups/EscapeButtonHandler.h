#pragma once

#include <string>
#include <vector>

#include "foundation/SingletonBehaviour.h"

namespace utility {

// Hears the back key when nobody stands above it.
class IEscapeListener {
 public:
  virtual void OnEscape() = 0;
  // For the log.
  virtual std::string EscapeListenerName() const { return "Anonymous"; }

 protected:
  virtual ~IEscapeListener() = default;
};

// Gives the back key to whatever the player sees on top: the last of a stack of listeners, which takes itself off when
// its screen closes. While a screen lock holds, the key is dropped.
class EscapeButtonHandler : public SingletonBehaviour<EscapeButtonHandler> {
 public:
  bool EnableLog = false;

  void PushListener(Ref<IEscapeListener> handler);
  void PopListener();
  void Insert(int i, Ref<IEscapeListener> handler);
  void Remove(int index);
  // Wherever it stands, if it does.
  void Remove(Ref<IEscapeListener> handler);
  void ClearListeners();

  // Whoever locks unlocks: one time too often, and the next lock does not hold.
  void Lock() { ++lockCount_; }
  void Unlock() { --lockCount_; }
  int LockCount() const { return lockCount_; }

  int Count() const { return static_cast<int>(listeners_.size()); }
  const std::vector<Ref<IEscapeListener>>& Listeners() const { return listeners_; }  // bottom first
  std::vector<std::string> GetListenerNames() const;
  static std::string GetName(Ref<IEscapeListener> listener);

  void Tick() override;

 private:
  void Note(const std::string& what, Ref<IEscapeListener> listener) const;

  std::vector<Ref<IEscapeListener>> listeners_;
  int lockCount_ = 0;
};

// Holds the back key for as long as it lives.
class EscapeLock {
 public:
  EscapeLock() { EscapeButtonHandler::Instance()->Lock(); }
  ~EscapeLock() {
    if (World::Exists() && !World::Current().IsEnding()) EscapeButtonHandler::Instance()->Unlock();
  }
  EscapeLock(const EscapeLock&) = delete;
};

}  // namespace utility

using utility::EscapeButtonHandler;
using utility::EscapeLock;
using utility::IEscapeListener;
