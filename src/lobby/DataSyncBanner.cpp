#include "lobby/DataSyncBanner.h"

#include "account/VantorHelper.h"
#include "outgame/MenuQuestions.h"
#include "ui/screens/Question.h"

void DataSyncBanner::ForceRefresh() {
  Show(IsOffered(SaveYourProgressQuestion{}.screen, !vantor::VantorHelper::IsSocialLoggedIn()));
}

void DataSyncBanner::OnClickBanner() { Ask(SaveYourProgressQuestion{}); }
