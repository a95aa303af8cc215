#pragma once

#include "engine/services/AgeSignals.h"
#include "spare/android/JavaBridge.h"

// What the phone's store knows of the age of its user, through the maker's plug-in for it.
class AndroidAgeSignals : public engine::AgeSignals {
 public:
  explicit AndroidAgeSignals(std::shared_ptr<JavaBridge> java) : java_(std::move(java)) {}
  void Ask(engine::AgeListener listener) override;

 private:
  std::shared_ptr<JavaBridge> java_;
};
