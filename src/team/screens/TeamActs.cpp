#include "team/screens/TeamActs.h"

#include <algorithm>

#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "platform/CheatWrapper.h"
#include "session/LoadingIndicator.h"
#include "team/Messages.h"
#include "team/TeamDBController.h"
#include "ui/widgets/MessageSystem.h"

namespace {

// Turns the spinner while the service is asked.
class Waiting {
 public:
  Waiting() { LoadingIndicator::ShowIndicator(); }
  ~Waiting() {
    if (World::Exists()) LoadingIndicator::HideIndicator();
  }
  Waiting(const Waiting&) = delete;
};

// Of all that can go wrong, this concerns the player.
struct Sentence {
  DBErrorCode error;
  const char* words;
};
constexpr Sentence sentences[]{
    {DBErrorCode::TransactionFail, Messages::network_is_unstable},
    {DBErrorCode::NoInternetConnection, Messages::network_is_unstable},
};

// Whether it worked. If not, the player hears why; developers hear of everything.
bool Told(DBErrorCode error) {
  if (error == DBErrorCode::None) return true;
  TSNLogger::Log(engine::NameOf(error));
  const auto sentence = std::ranges::find(sentences, error, &Sentence::error);
  if (sentence != std::end(sentences))
    MessageSystem::Instance()->ShowMessage(sentence->words);
  else if (CheatWrapper::CanUseCheatFunctions())
    MessageSystem::Instance()->ShowMessage(engine::NameOf(error));
  return false;
}

}  // namespace

Task<bool> TeamActs::Rename(std::string name) {
  const Waiting waiting;
  const DBErrorCode error = (co_await TeamDBController::Instance().ChangeNameAsync(name)).error;
  if (error != DBErrorCode::UserNotJoinTeam && !Told(error)) co_return false;
  engine::Preferences::SetText("userName", name);
  co_return true;
}
