#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

enum class UmpStatusType : int {
  NoInstance,  // there is no form
  BeforeLoad,  // the service has not answered yet
  UpdateError,
  LoadError,
  ShowError,
  NotRequired,  // the player's region asks nothing
  Obtained,     // it was answered before
  ReadyToShow,
  Agreed,
  Rejected
};
BOOST_DESCRIBE_ENUM(UmpStatusType, NoInstance, BeforeLoad, UpdateError, LoadError, ShowError, NotRequired, Obtained,
                    ReadyToShow, Agreed, Rejected)

struct UmpResult {
  UmpStatusType status = UmpStatusType::BeforeLoad;
  std::string message;

  static UmpResult Failure() { return {UmpStatusType::ShowError, "the consent form failed"}; }
};

// The question that a player's region wants asked before advertisements may go by what the player does. The service
// behind it is engine::ConsentForm.
class UmpHelper {
 public:
  // Once, at the start: asks what the region wants as soon as the player's age is known, and gets the form ready.
  static void Load();

  static bool UmpImplemented();
  // At the start, if there is something to ask.
  static Task<UmpResult> ShowConsent();
  // Again, because the player wants to. Also where it was answered before.
  static Task<UmpResult> ShowConsentAgain();
  // The outcome of both.
  static Event<const UmpResult&>& OnChangeConsent();

  // What a player in the US may forbid.
  static bool IsUsPrivacyOptionsRequired();
  static Task<UmpResult> ShowPrivacyOptionsAsync();
};
