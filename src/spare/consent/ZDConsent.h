#pragma once

#include <functional>

// The former door to all questions of consent, for whoever still knocks. Nobody answers: ZDConsentHelper asks today.
struct ZDConsent {
  static void Begin(const std::function<void()>& /*callback*/) {}
  static void ShowOptOutAdsSetting(const std::function<void()>& /*callback*/) {}
  static void BeginATT(const std::function<void()>& /*callback*/) {}
};
