/*
 * Holds the condition under which the invitation to sign in appears.
 */
#include "account/SaveYourProgressQuestion.h"

#include "account/Backend.h"
#include "account/VantorHelper.h"

bool SaveYourProgressQuestion::IsDue() { return vantor::Backend::HasServer() && !VantorHelper::IsSocialLoggedIn(); }
