/*
 * Runs the opening of a chest as one coroutine. OnOpen resets the scene and starts CoPlay, which
 * waits for the chest to be opened, settles the goods, plays CoOpen and CoShow and then waits for
 * the claim. The timed steps wait through Stage, which clears isTapped_ and ends at a tap or when
 * its time is up; the routines pass a tap on in isOver to skip what is left. OnPreExit stops the
 * routine and gathers the goods.
 */
#include "presents/ChestOpenPopup.h"

#include <fmt/format.h>

#include <array>
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "presents/Present.h"
#include "rewards/RewardItemHandler.h"
#include "wallet/Items.h"

// ---- chests ----

static Present PresentIn(const ChestOpenQuestion& question) {
  // Only these two types can be paid by opening them. For any other type the question must come
  // with its goods in `paid`, or CoPlay ends in this exception.
  if (question.type == ChestType::STARCHEST) return Present::StarChest();
  if (question.type == ChestType::PACKCLEAR) return Present::EpisodeChest(question.index);
  throw std::invalid_argument("whoever opens this chest says what was paid");
}

static bool IsOpenedByHand(ChestType type) {
  // Rests on the order of ChestType: the six team levels have to stay side by side.
  const bool isOfTeam = type >= ChestType::TEAMCHEST_LV1 && type <= ChestType::TEAMCHEST_LV6;
  return type == ChestType::STARCHEST || type == ChestType::PACKCLEAR || isOfTeam;
}
static bool IsGrand(ChestType type) {
  return type == ChestType::PACKCLEAR || type == ChestType::REWARD_DAY7 || type == ChestType::TREASURE_FINAL;
}

void ChestOpenPopup::SetChestResource(ChestType type) {
  std::string kind = "team", cover = "cover_", color, badge = "team_badge_special";
  // The tests lean on the order of ChestType. Treasure chests come last; once star and episode are
  // ruled out, whatever is not above REWARD_DAY7 is a calendar day, and the rest are team levels.
  // A new type in the wrong place would get another chest's pictures.
  if (type >= ChestType::TREASURE_BONUS) {
    kind = type == ChestType::TREASURE_FINAL ? "findingTreasure_final" : "findingTreasure_bonus";
    cover = "", badge = kind + "_badge";
  } else if (type == ChestType::STARCHEST) {
    kind = "star", badge = "star_badge";
  } else if (type == ChestType::PACKCLEAR) {
    kind = "episode", badge = "episode_badge";
  } else if (type <= ChestType::REWARD_DAY7) {
    kind = "calendar";
    color = type <= ChestType::REWARD_DAY3 ? "_pink" : type <= ChestType::REWARD_DAY6 ? "_blue" : "_special";
    // Day 7 keeps the badge from the top and shows "chest_team_badge_special".
    if (type != ChestType::REWARD_DAY7) badge = "calendar_badge_common";
  } else {
    // TEAMCHEST_LV3 lies two behind TEAMCHEST_LV1 and so gets "team_badge_3".
    badge = fmt::format("team_badge_{}", static_cast<int>(type) - static_cast<int>(ChestType::TEAMCHEST_LV1) + 1);
  }
  chestBody->SetSprite(fmt::format("chest_{}_body{}", kind, color));
  // The star chest alone asks for "chest_chest_cover_open" here; its body and its closed cover go
  // by "star".
  chestOpen->SetSprite(fmt::format("chest_{}_{}open{}", kind == "star" ? "chest" : kind, cover, color));
  chestClose->SetSprite(fmt::format("chest_{}_{}close{}", kind, cover, color));
  chestBadge->SetSprite("chest_" + badge);
}

// ---- the show ----

void ChestOpenPopup::OnOpen(const ChestOpenQuestion& question) {
  SetChestResource(question.type);
  for (const Ref<SceneObject>& slot : rewards) {
    slot->SetScale(0);
    slot->SetPosition({-15, -6.5f, 0});
  }
  btnOpen->SetActive(IsOpenedByHand(question.type));
  btnClaim->SetActive(false);
  rays->alpha = 0;
  // The routine takes a copy of the question, because it runs on after this call has returned.
  CoPlay(question);
}

// Whatever fails in the show, the button comes.
Routine ChestOpenPopup::CoPlay(ChestOpenQuestion question) {
  co_await CoWait(question.type);
  btnOpen->SetActive(false);
  // Goods that were paid elsewhere are only shown; otherwise Pay is called here, before the chest
  // opens, so that breaking off the show does not decide what the player gets.
  const Goods goods = question.paid.empty() ? Pay(PresentIn(question)) : question.paid;
  if (goods.empty()) {
    Close();
    co_return;
  }
  co_await CoOpen(IsGrand(question.type));
  co_await CoShow(goods, IsGrand(question.type));

  btnClaim->SetActive(true);
  btnClaim->SetScale(0);
  ScaleTo(btnClaim, 1, 0.3f).Eased(Ease::OutBack);
  FadeTo(rays, 0.45f, 0.6f);
  ZDSoundHelper::Play("star_appear");
  // Drops a tap that skipped the last stage, so that claiming takes a new one.
  isTapped_ = false;
  co_await Until([this] { return isTapped_; });
  Close(FlyingHome(goods));
}

// It rocks until somebody opens it. The days of the calendar open by themselves.
Routine ChestOpenPopup::CoWait(ChestType type) {
  constexpr float arrival = 0.6f, rest = 2, untilItOpens = 0.5f;
  chest->Play("arrive");
  if (!IsOpenedByHand(type)) {
    co_await Stage(untilItOpens);
    co_return;
  }
  // The first wait leaves time to arrive; after that the chest rocks once every 2 seconds until a
  // tap ends a stage.
  for (bool isOpened = co_await Stage(arrival); !isOpened; isOpened = co_await Stage(rest)) {
    chest->Play("rock");
    ZDSoundHelper::Play("starchest_shake", 0.4f);
  }
}

Routine ChestOpenPopup::CoOpen(bool isGrand) {
  constexpr float tremble = 0.4f, rest = 0.6f;
  chest->Play("open");
  ZDSoundHelper::Play("starchest_shake", false, 1.3f);
  bool isOver = co_await Stage(tremble);
  burst->Play();
  if (isGrand) confetti->Play();
  ZDSoundHelper::Play(isGrand ? "fanfare" : "specialshow");
  FadeTo(rays, 1, 0.3f);
  // After a tap during the trembling, the second stage is not even started: one tap skips both
  // waits.
  isOver = isOver || co_await Stage(rest);
  if (isOver) chest->Play("open", 1);
}

// Where the goods land, by their number.
static std::vector<Vec3> GetRewardItemPosition(std::size_t count) {
  switch (count) {
    case 1: return {{32, 512, 0}};
    case 2: return {{-96, 512, 0}, {160, 512, 0}};
    case 3: return {{-160, 512, 0}, {32, 512, 0}, {224, 512, 0}};
    // Four places are the most there are, so a chest can show up to four goods; asking for a fifth
    // place throws std::out_of_range.
    default: return {{-205.44f, 467.2f, 0}, {-54, 467.2f, 0}, {100.6f, 467.2f, 0}, {247, 467.2f, 0}};
  }
}

Routine ChestOpenPopup::CoShow(Goods goods, bool isGrand) {
  constexpr float pause = 0.2f, rest = 1;
  const std::vector<Vec3> places = GetRewardItemPosition(goods.size());
  bool isOver = false;
  for (std::size_t i = 0; i < goods.size(); ++i) {
    const auto& [id, count] = goods[i];
    items.at(i)->SetItemIcon(id, count);
    Leap(i, places.at(i), Item::IsPiece(id));
    // After a tap the remaining goods leap without a pause between them. Otherwise 0.2 seconds lie
    // between two goods, and a full second follows the last.
    isOver = isOver || co_await Stage(i + 1 < goods.size() ? pause : rest);
  }
  if (isGrand) burst->Play();
  // The goods may still be in the air when the show is skipped. Completing their tweens puts them
  // in place; Leap names its sequence after the slot, which is how it is found here.
  if (isOver)
    for (const Ref<SceneObject>& slot : rewards) World::Current().tweens.Complete(slot, false);
}

// Up in an arc, and down on its place with a bounce.
void ChestOpenPopup::Leap(std::size_t place, Vec3 to, bool isPiece) {
  constexpr float landing = 0.55f;
  const Ref<SceneObject> slot = rewards.at(place), count = itemCounts.at(place);
  count->SetScale(0);
  // Each place sounds two semitones higher: the first gives a factor of 1, the fourth 2 to the
  // power of 6/12, about 1.41.
  ZDSoundHelper::Play("collection_appear", false, std::pow(2.0f, static_cast<float>(place) * 2 / 12));
  Sequence::Begin()
      .Insert(0, ScaleTo(slot, 1, 0.6f).Eased(Ease::OutBack))
      .Insert(0, MoveXTo(slot, to.x, 0.8f).Eased(Ease::OutSine))
      .Insert(0, MoveYTo(slot, to.y, 0.8f).Eased(Ease::OutBack, {2.6f}))
      .Insert(landing, ScaleTo(count, 1, 0.3f).Eased(Ease::OutBack, {3}))
      .InsertCall(landing, [sparks = isPiece ? goldSparks.at(place) : sparks.at(place)] { sparks->Play(); })
      .Named(slot);
}

// ---- home ----

// The goods draw together in the middle, where others take them over, and the chest sinks away.
void ChestOpenPopup::OnPreExit() {
  // Comes first, so that CoShow cannot send up more goods while these are being gathered.
  StopRoutines();
  constexpr float seconds = 0.22f;
  // The claim button is active only after a finished show; a popup that closes earlier, as for an
  // empty chest, leaves out the sinking.
  if (btnClaim->IsActiveItself()) chest->Play("sink");
  for (const Ref<SceneObject>& slot : rewards) {
    // Ends a leap that is still running, which would otherwise pull the slot against the move that
    // follows.
    World::Current().tweens.Complete(slot, false);
    MoveInWorldTo(slot, Object().WorldPosition(), seconds).Eased(Ease::InOutQuad);
  }
}
