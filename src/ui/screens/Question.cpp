#include "ui/screens/Question.h"

#include "ui/screens/SceneUIManager.h"

namespace {

using Answered = std::function<void(const UIParameter&)>;

// Goes with the screen, wherever the manager keeps it. Whoever drops it last without an answer has left the question
// open: then it is answered from the next frame, outside of whatever the manager is doing.
class Reply {
 public:
  explicit Reply(Answered answered) : answered_(std::move(answered)) {}
  Reply(const Reply&) = delete;
  ~Reply() {
    if (answered_ && World::Exists()) World::Current().Post([answered = std::move(answered_)] { answered({}); });
  }
  void Give(const UIParameter& value) {
    if (const Answered answered = Take()) answered(value);
  }
  Answered Take() { return std::exchange(answered_, nullptr); }

 private:
  Answered answered_;
};

}  // namespace

bool questions::Open(const char* screen, UIParameter question, Answered answered, Turn turn) {
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  const auto reply = std::make_shared<Reply>(std::move(answered));
  const auto close = [reply](const UIParameter& value) { reply->Give(value); };
  const auto request = turn == Turn::Now ? &SceneUIManager::RequestPushUI : &SceneUIManager::RequestQueueUI;
  const bool isDoubleTap = screens->IsLoading(screen) ||
                           ((*screens).*request)(screen, std::move(question), close) == PushReqCode::DuplicatedKey;
  if (isDoubleTap) reply->Take();
  return !isDoubleTap;
}
