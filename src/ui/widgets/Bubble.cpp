/*
 * Keeps at most one bubble open in a world, held in Current. The public Open sets the text and the
 * answer, lets the protected Open place the bubble and start its tweens, and then starts the wait.
 * A tap on it, a press beside it and the end of the wait lead to Close, which fades it out and
 * then hides the object.
 */
#include "ui/widgets/Bubble.h"

#include <utility>

#include "engine/controls/Pointer.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"

Ref<Bubble>& Bubble::Current() { return World::Current().Own<Ref<Bubble>>(); }

// The game's own words, which may have pictures in them.
void Bubble::CreateImpl() {
  if (words) words->hasMarkup = true;
}

void Bubble::Open(const Ref<SceneObject>& at, const std::string& text, std::function<void()> chosen) {
  chosen_ = std::move(chosen);
  words->SetText(text);
  Open(at);
  // Must follow the inner Open, which stops any wait in progress.
  stay_ = CoStay();
}

void Bubble::Open(const Ref<SceneObject>& at) {
  constexpr float seconds = 0.2f;
  // Current names this bubble before the other closes, so the other's Close finds itself replaced
  // and leaves the entry alone.
  if (const Ref<Bubble> other = std::exchange(Current(), Ref(this)); other && other != this) other->Close();
  Object().SetActive(true);
  engine::Layout::Run(Object());  // what stands in it has changed, and with it its place
  const auto corners = at->GetRect().WorldCorners();
  // Halfway between corners 1 and 2 lies the middle of the upper edge.
  Object().SetWorldPosition((corners[1] + corners[2]) * 0.5f);
  // A fade left over from Close would hide the object at its end, so the old tweens go before new
  // ones start.
  growing_.Kill();
  fading_.Kill();
  Object().SetScale(0.8f);
  Object().alpha = 0;
  growing_ = ScaleTo(&Object(), 1, seconds).Eased(Ease::OutBack);
  fading_ = FadeTo(&Object(), 1, seconds);
  stay_.Stop();
}

Routine Bubble::CoStay() {
  co_await Seconds(2);
  Close();
}

void Bubble::Close() {
  if (Current() == this) Current() = {};
  stay_.Stop();
  chosen_ = {};
  fading_.Kill();
  fading_ = FadeTo(&Object(), 0, 0.15f).OnComplete([self = Ref(this)] {
    if (self) self->Object().SetActive(false);
  });
}

void Bubble::OnClick() {
  // Taken out first because Close empties chosen_. It runs last, when this bubble is no longer the
  // current one, so it may open another.
  const auto chosen = std::exchange(chosen_, {});
  Close();
  if (chosen) chosen();
}

// A press beside it closes it, and does there what it does otherwise.
void Bubble::UpdateTick() {
  const engine::Input& input = engine::Input::Current();
  if (Current() != this || !input.PressBegan()) return;
  // Walking up the parents finds a press on any part of the bubble, which keeps it open.
  for (Ref<SceneObject> hit = engine::Pointer::HitAt(input.PressPosition()); hit; hit = hit->Parent())
    if (hit == &Object()) return;
  Close();
}

void Bubble::Disabled() {
  if (Current() == this) Current() = {};
}
