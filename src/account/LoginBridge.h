#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"

namespace vantor {

// An outside account that the player can sign in with, to find this one again on another device.
class LoginBridge {
 public:
  using LivesLong = void;  // VantorHelper keeps it to the end
  enum class TYPE : int { NONE, FACEBOOK, APPLE, GOOGLE };
  BOOST_DESCRIBE_NESTED_ENUM(TYPE, NONE, FACEBOOK, APPLE, GOOGLE)

  virtual ~LoginBridge() = default;
  virtual TYPE Type() const = 0;
  virtual bool IsReady() const = 0;
  virtual bool IsCurrentPlatformSupported() const = 0;
  // The id of whoever is signed in, or an empty text.
  virtual std::string UniqueId() const = 0;
  virtual std::string GetDisplayName() const { return "Unknown"; }

  // False if the player or the service declined.
  virtual Task<bool> Login() = 0;
  virtual void Logout() = 0;
  // Forgets who was signed in.
  virtual void Reset() = 0;
};

}  // namespace vantor
using vantor::LoginBridge;
