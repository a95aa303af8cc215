/*
 * Turns one cell's layer record into child objects under the cell: an upper view chosen by
 * layerType and a gate chosen by layerType2, each coming and going without the other. Setting a
 * record stores it and redraws, and a redraw keeps the children that still fit. A bubble flight
 * sends a separate effect object to the cell and, once the flight time is over, writes the bubble
 * into the record and goes through the same redraw.
 */
#include "puzzle/views/LayerHandler.h"

#include <array>

#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/LayerUpperHandler.h"
#include "puzzle/views/Widget.h"

namespace {

constexpr Vec3 inFront{0, 0, -10};

Ref<SceneObject> MakeBelow(SceneObject& layer, const std::string& name, float depth) {
  const Ref<SceneObject> view = Widget::Create(name);
  view->SetParent(&layer, SceneObject::Keep::Local);
  view->SetPosition({0, 0, depth});
  return view;
}

// Clears the caller's own reference too, so that the next redraw sees no view and can build a new
// one.
void Remove(Ref<SceneObject>& view) {
  if (view) World::Current().Destroy(*view);
  view = {};
}

Ref<BoardEffect> MakeBubble(Vec3 start, float scale) {
  const Ref<SceneObject> bubble = Widget::Create("MoveBubble");
  bubble->SetPosition(start);
  bubble->SetScale(scale);
  return bubble->Get<BoardEffect>();
}

// It flies, and bursts into a film over the cell.
void Launch(BoardEffect& bubble, float seconds) {
  bubble.Play({{"fly", seconds}, {"land", 1, BlockSound::NameOf(BlockBlocker::BATH, 0)}});
}

}  // namespace

void LayerHandler::SetData(const LayerInfo& newInfo, bool isEdit) {
  info = newInfo;
  isEdit_ = isEdit;
  DoDataExchange();
}

void LayerHandler::DoDataExchange() try {
  sprite->color.a = isEdit_ ? 0.5f : 0;
  ShowUpper();
  ShowSinkerHole();
}
FAILS_WITH()

void LayerHandler::ShowUpper() {
  const bool isDust = info.layerType == LayerType::DUSTMAN;
  const std::string wanted = info.layerType == LayerType::NONE ? "" : isDust ? "LayerSpine" : "LayerUpper";
  // The object's name tells which template it came from. From cage to bubble LayerUpper stays and
  // only gets the new record; from cage to dust it is destroyed and LayerSpine takes its place.
  if (upper_ && upper_->name != wanted) Remove(upper_);
  if (wanted.empty()) return;
  if (!upper_) upper_ = MakeBelow(Object(), wanted, isDust ? -5 : -7);
  if (const auto upper = upper_->Get<LayerUpperHandler>()) upper->SetData(info);
}

void LayerHandler::ShowSinkerHole() {
  const bool isWanted = info.layerType2 == LayerType2::SINKERHOLE;
  if (!isWanted) return Remove(sinkerHole_);
  if (!sinkerHole_) sinkerHole_ = MakeBelow(Object(), "LayerSinkerHole", -7.1f);
}

void LayerHandler::TurnSinkerHole(DirectionType way) {
  // The direction's number is the index: 2 turns the gate to 180, 3 to -90, 4 to 90, while 0 and 1
  // leave it upright. A number outside 0 to 4 makes at() throw.
  static constexpr std::array<float, 5> angles{0, 0, 180, -90, 90};
  if (sinkerHole_) TurnTo(sinkerHole_, angles.at(static_cast<std::size_t>(+way)), 0.3f);
}

void LayerHandler::PlaySinkerHole() try { sinkerHole_->Get<engine::Animator>()->Play("bounce"); }
FAILS_WITH()

Ref<SceneObject> LayerHandler::GetSinkerHole() const { return sinkerHole_ ? sinkerHole_->Find("Picture") : nullptr; }

void LayerHandler::PlayBath(Vec3 startPosition, float time) try {
  const Vec3 start = startPosition + inFront, end = AtDepth(Object().WorldPosition().XY(), start.z);
  const Ref<BoardEffect> bubble = MakeBubble(start, Coordinate::Now().sizeX);
  MoveInWorldTo(&bubble->Object(), end, time);
  Launch(*bubble, time);
  CoTakeBubble(time);
}
FAILS_WITH()

void LayerHandler::PlayBubblePotion(Vec3 startPosition) try {
  // It leaves the frog's mouth, which looks to the board's middle.
  const Vec3 mouth = startPosition + Vec3{startPosition.x > 0 ? -0.2f : 0.2f, 0.2f, 0} + inFront;
  const Vec3 end = AtDepth(Object().WorldPosition().XY(), mouth.z);
  // One second for ten units and 0.3 on top, so that a near cell still gets a visible flight: 2
  // units take 0.5 seconds.
  const float time = (end - mouth).Length() / 10 + 0.3f;
  engine::Random& random = World::Current().random;
  const Vec3 aside{random.Range(-0.2f, 0.2f), random.Range(-0.2f, 0.2f), 0};

  const Ref<BoardEffect> bubble = MakeBubble(mouth, 0.6f * Coordinate::Now().sizeX);
  const Vec3 start = mouth + Vec3{0, 0.2f, 0};
  FollowPath(&bubble->Object(), {start, (start + end) / 2 + aside, end}, time).Eased(Ease::Linear);
  ScaleTo(&bubble->Object(), Coordinate::Now().sizeX, time);
  Launch(*bubble, time);
  CoTakeBubble(time);
}
FAILS_WITH()

Routine LayerHandler::CoTakeBubble(float seconds) {
  layerAction = LayerAction::BUBBLE;
  co_await Seconds(seconds);
  layerAction = LayerAction::NONE;
  // Only this field changes, and only after the wait, so a gate in the record, or a change made to
  // it during the flight, is kept.
  info.layerType = +LayerType::BUBBLE;
  SetData(info, false);
}
