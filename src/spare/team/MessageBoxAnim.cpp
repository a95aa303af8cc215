/*
 * Makes a new toast from its template at each call and leaves it to one sequence, which brings it
 * in, holds it, takes it out and destroys it. The caller has nothing to keep or clean up.
 */
#include "spare/team/MessageBoxAnim.h"

#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "ui/widgets/MessageSystem.h"

void MessageBoxAnim::Show(const std::string& message, int milliseconds, float y, bool isDaily) {
  constexpr float motion = 0.2f;
  const Ref<SceneObject> toast = engine::Templates::Make("MessageBox", &MessageSystem::Instance()->Object());
  const Ref<MessageBoxAnim> box = toast->Get<MessageBoxAnim>();
  box->messageText->SetText(message);
  box->inboxIcon->SetActive(isDaily);
  toast->GetRect().SetAnchoredPosition({0, y});
  // Invisible at first, so that the fade has somewhere to rise from.
  toast->alpha = 0;
  // Each fade runs beside its punch. At 1500 milliseconds that makes 0.2 + 1.5 + 0.2, so 1.9
  // seconds in all.
  Sequence::Begin()
      .Append(PunchScale(toast, {0.05f, 0.05f, 0.05f}, motion, 1))
      .Join(FadeTo(toast, 1, motion))
      .AppendPause(static_cast<float>(milliseconds) / 1000)
      .Append(PunchScale(toast, {0.1f, 0.1f, 0.1f}, motion, 1))
      .Join(FadeTo(toast, 0, motion))
      .AppendCall([toast] { World::Current().Destroy(*toast); });
}
