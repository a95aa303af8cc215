/*
 * Keeps what is seen of one block in step with its record. SetData stores record, cell and weights
 * and calls DoDataExchange, which forgets the tap preview, settles a missing colour, then
 * refreshes the added view and last the block's own sprite. That order matters, because the colour
 * may still change on the way and the sprite is picked from it. The short motions are tweens named
 * by the object, the root or the sprite, and are ended through that same name.
 */
#include "puzzle/views/BlockHandler.h"

#include "engine/controls/Collider.h"
#include "engine/draw/Image.h"
#include "foundation/Guard.h"
#include "puzzle/views/BlockKinds.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/BlockSpriteName.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/Widget.h"
#include "ui/screens/SelectableBlocker.h"

namespace {

constexpr Color white{1, 1, 1, 1};

// Kinds that always have a colour.
bool DrawsColor(const BlockInfo& info) {
  using enum BlockBlocker;
  return info.Is(BlockType::NORMAL) || info.Is(CHAMELEON) || info.Is(COLORBRICK) || info.Is(COLORHYARANGEA) ||
         info.Is(BUTTERFLY);
}

// Growth that has fallen off leaves a bare brick.
bool HasChild(const BlockInfo& info) {
  // Both bricks name the Vines template, so the life decides: at life 1 a brick has its added
  // view, at life 0 it keeps its sprite alone.
  const bool isBrick = info.Is(BlockBlocker::BRICK) || info.Is(BlockBlocker::COLORBRICK);
  return !KindOf(info).view.name.empty() && !(isBrick && info.blockLife == 0);
}

bool ShowsOwnSprite(const BlockInfo& info, bool isEdit) {
  const KindView::Sprite sprite = KindOf(info).view.sprite;
  return sprite == KindView::Sprite::Always || (sprite == KindView::Sprite::InEditor && isEdit);
}

}  // namespace

void BlockHandler::Created() { boxCollider_ = &Object().Add<engine::Collider>(); }

void BlockHandler::SetData(Ref<SceneObject> newParent, Point newPoint, const BlockInfo& newInfo,
                           const std::vector<int>& newRate, bool isEdit) {
  parent = newParent;
  point = newPoint;
  info = newInfo;
  rate = newRate;
  isEdit_ = isEdit;
  DoDataExchange();
}

void BlockHandler::DoDataExchange() try {
  if (isEdit_) boxCollider_->SetEnabled(false);
  InitState();
  // Settled before anything is shown, since the view and the sprite both read info. In the editor
  // the record keeps RANDOM.
  if (!isEdit_ && info.blockColor == BlockColor::RANDOM && DrawsColor(info)) SetRandomColor(false);
  ShowChild();
  ShowSprite();
}
FAILS_WITH()

void BlockHandler::ShowChild() {
  const KindView& view = KindOf(info).view;
  const bool isWanted = HasChild(info);
  // The present view is known by its object's name, so renaming that object would rebuild it at
  // the next refresh. COL and ROW both name FireRocketIdle: when one becomes the other, the view
  // stays and just gets the new record.
  if (child_ && !(isWanted && child_->Object().name == view.name)) {
    World::Current().Destroy(child_->Object());
    child_ = {};
  }
  if (!isWanted) return;

  const bool isFirst = !child_;
  if (isFirst) {
    const Ref<SceneObject> made = Widget::Create(std::string(view.name));
    made->SetParent(root, SceneObject::Keep::Local);
    made->SetPosition({0, 0, isEdit_ ? -0.5f : 0});
    // The frog looks into the board; its picture looks to the right.
    if (info.Is(BlockBlocker::BUBBLEMAKER) && Object().WorldPosition().x > 0) made->SetScale({-1, 1, 1});
    child_ = made->Get<BlockChild>();
  } else if (info.Is(BlockBlocker::CHAMELEON) && !isEdit_) {
    // A refresh that finds the view already there gives the chameleon another colour. It has to
    // happen before SetData below and before ShowSprite, which both show it.
    SetRandomColor(true);
  }
  child_->SetData(info, isFirst);
}

void BlockHandler::ShowSprite() {
  sprite->SetSprite(ShowsOwnSprite(info, isEdit_) ? BlockSpriteName::GetBlockName(info) : "");
}

void BlockHandler::SetState(BlockItem state) try {
  statusChange = BlockStatusChange::CHANGE;
  if (info.Is(BlockType::NORMAL) || info.Is(BlockBlocker::CHAMELEON))
    sprite->SetSprite(BlockSpriteName::GetStateName(state, info));

  const bool glows = info.Is(BlockType::ITEM) && state == BlockItem::COLROW;
  // The glow is made once, however often COLROW is set again. A refresh leaves it; another state
  // takes it away.
  if (glows && !specialGlow_) {
    specialGlow_ = Widget::Create("SpecialGlow");
    specialGlow_->name = "specialGlow";
    specialGlow_->SetParent(&Object(), SceneObject::Keep::Local);
    specialGlow_->SetPosition({0, 0, 1});
  } else if (!glows && specialGlow_) {
    World::Current().Destroy(*specialGlow_);
  }
}
FAILS_WITH()

// ---- colours ----

void BlockHandler::SetRandomColor(bool isExclude) {
  // Colours count from 1 and weights from 0, so rate[i] belongs to colour i + 1.
  const auto weightOf = [&](std::size_t i) {
    const bool isPresent = static_cast<int>(i) + 1 == info.blockColor;
    return isExclude && isPresent ? 0 : rate[i];
  };
  int total = 0;
  for (std::size_t i = 0; i < rate.size(); ++i) total += weightOf(i);
  int draw = World::Current().random.Range(0, total);
  for (std::size_t i = 0; i < rate.size() && total > 0; ++i) {
    // Weights {1, 2, 1} and a draw of 2 leave 1, then -1, so index 1 wins, which is colour 2. A
    // weight of 0 changes nothing and so cannot win.
    draw -= weightOf(i);
    if (draw < 0) {
      info.blockColor = static_cast<int>(i) + 1;
      return;
    }
  }
}

int BlockHandler::GetColorPotColor() const {
  // The present colour, read as an index, is already the next colour. With rate {1, 0, 1, 0},
  // colour 1 skips the empty index 1 and gives 3; colour 3 finds nothing behind it and falls back
  // to BLUE, whatever BLUE weighs.
  for (std::size_t next = static_cast<std::size_t>(info.blockColor); next < rate.size(); ++next)
    if (rate[next] != 0) return static_cast<int>(next) + 1;
  return +BlockColor::BLUE;
}

bool BlockHandler::SetBroochColor(BlockColor color) try { return Child<BroochHandler>()->SetColor(color); }
FAILS_WITH(false)
bool BlockHandler::SetMushroomColor(BlockColor color) try { return Child<MushroomHandler>()->SetColor(color); }
FAILS_WITH(false)
bool BlockHandler::IsDestroyBrooch() const try { return Child<BroochHandler>()->IsFullColor(); }
FAILS_WITH(false)
bool BlockHandler::IsDestroyMushroom() const try { return Child<MushroomHandler>()->IsFullColor(); }
FAILS_WITH(false)

// ---- short motions ----

Tween BlockHandler::ShadeTo(float brightness, float seconds) {
  return ColorTo(sprite, {brightness, brightness, brightness, 1}, seconds);
}

// It swells, shines and glows in one beat, in front of its neighbours.
void BlockHandler::StartHintAnimation() {
  StopHintAnimation();
  constexpr float beat = 0.3f;
  constexpr int beats = 6;
  ScaleTo(root, 1.06f, beat).Eased(Ease::InOutSine).Looped(beats, engine::Loop::SwingBack).OnComplete([this] {
    StopHintAnimation();
  });
  hintGlow_ = Widget::Create("HintGlow");
  hintGlow_->SetParent(root, SceneObject::Keep::Local);
  hintGlow_->SetPosition({0, 0, 0.00001f});
  root->SetPosition(AtDepth(root->Position().XY(), -1));
}

void BlockHandler::StopHintAnimation() {
  SetUpColor();
  // hintGlow_ tells whether a hint runs; without it only the tint is reset. Killing the tween
  // leaves the root at some size in between, so scale and depth are set back by hand.
  if (!hintGlow_) return;
  World::Current().Destroy(*hintGlow_);
  hintGlow_ = {};
  World::Current().tweens.Kill(Ref<engine::Living>(root));
  root->SetScale(1);
  root->SetPosition(AtDepth(root->Position().XY(), 0));
}

void BlockHandler::SetDownColor() {
  SetUpColor();
  ShadeTo(0.65f, 0.3f);
}

void BlockHandler::SetUpColor() {
  World::Current().tweens.Complete(Ref<engine::Living>(sprite));
  sprite->color = white;
}

// A jump to the left that springs back.
void BlockHandler::StartShakeAnimation() {
  // Ends a shake that still runs, or its displaced position would be taken for the resting place
  // and the block would creep to the left.
  AnimationComplete();
  const Ref<SceneObject> self = &Object();
  const Vec3 place = self->Position();
  MoveTo(self, place, 1).From(place - Vec3{0.3f, 0, 0}).Eased(Ease::OutElastic, {.amount = 0.1f, .period = 0.15f});
}

void BlockHandler::BoosterAnimation() {
  BlockSound::Play("specialshow");
  const Ref<SceneObject> self = &Object();
  ScaleTo(self, self->Scale(), 0.3f).From(self->Scale() * 1.3f);
  ColorTo(sprite, white, 0.3f).From({1, 1, 1, 0.5f});
}

void BlockHandler::AnimationComplete() {
  engine::Tweens& tweens = World::Current().tweens;
  // Complete rather than Kill, so that a dip cut short still ends in the block's cell.
  tweens.Complete(Ref<engine::Living>(&Object()));
  tweens.Complete(Ref<engine::Living>(sprite));
}

void BlockHandler::OnPointerDown(const engine::PointerEvent&) {
  if (status == BlockStatus::DESTROY || !SelectableBlockerManager::Instance().IsAllowSelectable("BlockHandler")) return;
  for (const auto& listener : parent->GetAll<BlockTouchListener>()) listener->TouchDownBlock(this);
}
