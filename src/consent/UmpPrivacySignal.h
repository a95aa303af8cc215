#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string_view>

// Whether a player in the US has forbidden to sell and share what is known of them.
enum class UsOptOutState : int { Unknown, NotOptedOut, OptedOut };
BOOST_DESCRIBE_ENUM(UsOptOutState, Unknown, NotOptedOut, OptedOut)

// The answer as the region's consent form stores it.
class GppUsNatReader {
 public:
  static constexpr std::string_view OptedOutGpp = "DBABL~BVQVAAAAAg", NotOptedOutGpp = "DBABL~BVQqAAAAAg";
  // Unknown for whatever is neither of the two.
  static UsOptOutState Read(std::string_view gppString);
};

// Tells everybody of that answer, and of each change.
class UmpPrivacySignal {
 public:
  static UsOptOutState UsOptOut();
  // Called at once when the answer is known, then with each change.
  static void OnUsOptOutChanged(std::function<void(UsOptOutState)> listener);
  static void Publish(UsOptOutState state);
};
