/*
 * Shows the sign while SaveYourProgressQuestion is due, and asks it on a press.
 */
#include "lobby/DataSyncBanner.h"

#include "account/SaveYourProgressQuestion.h"
#include "ui/screens/Question.h"

void DataSyncBanner::ForceRefresh() { Show(SaveYourProgressQuestion::IsDue()); }

void DataSyncBanner::OnClickBanner() { Ask(SaveYourProgressQuestion{}); }
