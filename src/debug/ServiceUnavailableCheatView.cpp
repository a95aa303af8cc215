#include "debug/ServiceUnavailableCheatView.h"

#include "account/VantorHelper.h"
#include "engine/draw/Text.h"

void ServiceUnavailableCheatView::OnClickShowAlert() { VantorHelper::ShowServiceUnavailableAlert().Forget(); }

Routine ServiceUnavailableCheatView::CoRefresh() {
  for (;;) {
    RefreshStatus();
    RefreshOnStart();
    co_await Seconds(1);
  }
}

void ServiceUnavailableCheatView::RefreshStatus() {
  const std::string end = VantorHelper::GetServiceUnavailableUntilLocalString();
  if (!VantorHelper::IsServiceUnavailable())
    statusText->SetText("점검중 아님 (정상)");
  else if (end.empty())
    statusText->SetText("점검중 · 종료 시각 없음 (Retry-After 미제공)");
  else
    statusText->SetText("점검중 · " + end + " 까지");
}

// Nothing can ask for it.
void ServiceUnavailableCheatView::RefreshOnStart() { onStartStatusText->SetText("다음 실행부터 점검 : 꺼짐"); }
