/*
 * Shows one tutorial step over the play screen and turns a tap into its answer. OnOpen stores the
 * question and calls PointAtTargets, which fills targets_ with boxes in this object's units; the
 * darkness, the finger and the tap test all work from those boxes. A change of the screen runs
 * PointAtTargets again, so it first removes the marks of the previous pass. CloseAnimation gives
 * the answer once the form has slid out, and OnPreExit then drops the question and leaves the
 * darkness to fade by itself.
 */
#include "play/popups/TutorialOverlay.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Templates.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/views/TutorialViews.h"
#include "puzzle/views/Widget.h"

using engine::Box;
using TouchType = Data::TutorialModel::TutorialTouchType;

// ---- opening ----

void TutorialOverlay::CreateImpl() {
  engine::Device::Current().screenChanged.Add(Ref(this), &TutorialOverlay::PointAtTargets);
}

static constexpr float fadeDuration = 0.12f;

void TutorialOverlay::OnOpen(const TutorialQuestion& question) {
  const Data::TutorialModel& step = question.step;
  question_ = question;
  // CloseAnimation leaves this set. An overlay opened again would neither point at anything nor
  // close.
  isClosing_ = false;
  isButton_ = step.touchType == TouchType::BUTTON;
  message->SetText(step.message);
  tapAniwhere->SetActive(isButton_);
  btnSkip->SetActive(!isButton_);
  // The place for a step without a friend. With one, CoPlaceBubble moves it a frame later, and may
  // shrink the panel, hence the scale is reset here.
  bgRoot->SetPosition({0, 64 * step.position, 0});
  panel->SetScale(1);
  tail->SetActive(bool(question.friendOnRail));
  PointAtTargets();
  // dark_ exists only once PointAtTargets has been through Darken, so the question must bring a
  // grid.
  dark_->alpha = 0;
  FadeTo(dark_, 1, fadeDuration);
  const float height = Object().GetRect().Size().y;
  MoveTo(form, {}, showDuration)
      .From(Vec3{0, step.position >= 0 ? height : -height, 0})
      .Eased(Ease::OutElastic, {.amount = 0.8f, .period = showDuration * 0.625f});
}

// Again when the window is pulled: then the board stands elsewhere.
void TutorialOverlay::PointAtTargets() {
  if (isClosing_ || !question_.grid) return;
  ClearMarks();
  if (question_.friendOnRail) CoPlaceBubble(question_.friendOnRail);
  // Before Darken and StartFinger, which read targets_. A step with a finger needs at least one
  // target, or at(0) throws there.
  AddTargets(question_);
  Darken();
  if (!question_.cells.empty()) Outline(question_.cells, *question_.grid);
  if (!question_.gates.empty()) {
    Outline(question_.gates, *question_.grid);
    SetArrows(question_);
  }
  if (question_.object) Outline(*question_.object);
  if (question_.step.isFinger) StartFinger();
}

static constexpr float inTheLight = -30;  // before everything that is dark

static void SetDepth(SceneObject& object, float depth) { object.SetPosition(AtDepth(object.Position().XY(), depth)); }

// Beside the friend who looks over the rail, once it is as wide as its words. Where long ones would hide him, they
// shrink a little.
Routine TutorialOverlay::CoPlaceBubble(Ref<SceneObject> friendOnRail) {
  constexpr float toFriend = 88, aboveRail = 84, margin = 12, smallest = 0.8f;
  speaker_ = friendOnRail->GetBelow<engine::Animator>(true).at(0);
  speaker_->Play("talk");
  SetDepth(speaker_->Object(), inTheLight);
  // The message was set in this same frame; the panel's width is read only after the next one has
  // begun.
  co_await NextFrame();
  const Vec3 place = Object().WorldPlacement().Undo(friendOnRail->WorldPosition());
  const float left = Object().GetRect().Area().x + margin, right = place.x - toFriend;
  // With left at -300 and right at 162 there is room for 462: a panel of 500 gets scale 0.924,
  // while one of 700 would need 0.66 and stops at 0.8.
  const float wanted = panel->GetRect().Size().x, scale = std::clamp((right - left) / wanted, smallest, 1.0f);
  const float width = wanted * scale;
  panel->SetScale(scale);
  // Normally the bubble ends at right. If it is too wide even at the smallest scale, the left
  // margin wins and it reaches towards the friend instead of leaving the screen.
  bgRoot->SetPosition({std::max(right - width / 2, left + width / 2), place.y + aboveRail, 0});
}

// The targets take their tap at once.
void TutorialOverlay::StartEnterAnimation(std::function<void()> endCallback) { endCallback(); }

void TutorialOverlay::AddTargets(const TutorialQuestion& question) {
  targets_.clear();
  const engine::Placement here = Object().WorldPlacement(), board = question.grid->Object().WorldPlacement();
  const auto add = [&](Vec3 worldLow, Vec3 worldHigh, Point cell) {
    const Vec3 low = here.Undo(worldLow), size = here.Undo(worldHigh) - low;
    targets_.push_back({{low.x, low.y, size.x, size.y}, cell});
  };
  const Vec3 half{Coordinate::Now().sizeX / 2, Coordinate::Now().sizeY / 2, 0};
  // Cells come before gates, so the first cell becomes targets_[0], where the finger points.
  for (const PointList* cells : {&question.cells, &question.gates})
    for (const Point cell : *cells) {
      const Vec3 middle = Coordinate::PuzzleToWorld(cell);
      add(board.Apply(middle - half), board.Apply(middle + half), cell);
    }
  if (!question.object) return;
  const auto corners = question.object->GetRect().WorldCorners();
  // Opposite corners of the rectangle. No cell belongs to it, so a tap reports the same one as a
  // default TutorialAnswer.
  add(corners[0], corners[2], {-100, -100});
}

// ---- what points at the targets ----

// The light on a thing has corners as round as its outline, in steps that the dashes hide.
static void AddRounded(const Box& area, std::vector<Box>& gaps) {
  constexpr int steps = 6;
  const float radius = area.width * 0.07f;
  // Seven nested boxes together make the shape. For a width of 100 the radius is 7: the first box
  // is 14 narrower at full height, the last has full width and is 14 lower.
  for (int step = 0; step <= steps; ++step) {
    const float angle = std::numbers::pi_v<float> / 2 * step / steps;
    const float x = radius * (1 - std::sin(angle)), y = radius * (1 - std::cos(angle));
    gaps.push_back({area.x + x, area.y + y, area.width - 2 * x, area.height - 2 * y});
  }
}

// Everything but the targets: bands between their edges, each with gaps where a target lies.
void TutorialOverlay::Darken() {
  constexpr float beyond = 200, hairline = 0.5f;
  if (dark_) World::Current().Destroy(*dark_);
  dark_ = engine::Templates::Copy(*shades, &Object());
  dark_->SetSiblingIndex(shades->SiblingIndex());
  const Box all = Object().GetRect().Area();
  const float left = all.x - beyond, right = all.x + all.width + beyond;
  std::vector<Box> gaps;
  // The set sorts the edges and drops equal ones, so targets in one row share a band.
  std::set<float> edges{all.y - beyond, all.y + all.height + beyond};
  for (const Target& target : targets_) question_.object ? AddRounded(target.area, gaps) : gaps.push_back(target.area);
  for (const Box& gap : gaps) edges.insert({gap.y, gap.y + gap.height});
  // By left edge, because the sweep below moves only to the right.
  std::ranges::sort(gaps, {}, &Box::x);

  const auto add = [&](Box box) {
    // Gaps that touch or overlap give a width of zero or less, which is left out here too.
    if (box.width < hairline || box.height < hairline) return;
    const Ref<SceneObject> piece = engine::Templates::Copy(*shade, dark_);
    piece->GetRect().SetSize({box.width, box.height});
    piece->SetPosition({box.x + box.width / 2, box.y + box.height / 2, 0});
  };
  // A single gap from 0 to 80 both ways gives three bands: a full one below, one with a piece on
  // either side of the gap, and a full one above.
  for (auto low = edges.begin(), high = std::next(low); high != edges.end(); low = high++) {
    float x = left;
    for (const Box& gap : gaps) {
      // Every upper and lower edge of a gap is also a band's edge, so a gap either spans the whole
      // band or has no part in it.
      if (gap.y > *low || gap.y + gap.height < *high) continue;
      add({x, *low, gap.x - x, *high - *low});
      // A gap may end inside an earlier one, as the nested boxes of AddRounded do; x must not go
      // back then.
      x = std::max(x, gap.x + gap.width);
    }
    add({x, *low, right - x, *high - *low});
  }
}

// Outlines and arrows are things of the world, which stand here in its measure.
template <class View>
Ref<View> TutorialOverlay::Mark(Vec3 place) {
  const Ref<View> view = Widget::Create<View>();
  view->Object().SetParent(markRoot, SceneObject::Keep::Local);
  view->Object().SetWorldPosition(AtDepth(place.XY(), markRoot->WorldPosition().z));
  // ClearMarks destroys what is listed here; a mark left out would stay on the screen.
  marks_.push_back(&view->Object());
  return view;
}

void TutorialOverlay::Outline(const PointList& cells, const BlockGrid& grid) {
  // The mark stands where the board has cell {0, 0}, so the cells can be passed on in board
  // coordinates.
  const Vec3 origin = grid.Object().WorldPlacement().Apply(Coordinate::PuzzleToWorld({0, 0}));
  const Ref<DashBound> bound = Mark<TutorialBoundHandler>(origin)->bound;
  bound->SetBlockPositions(cells);
  bound->AnimateTex();
}

void TutorialOverlay::Outline(const SceneObject& object) {
  const auto corners = object.GetRect().WorldCorners();
  const Vec3 size = corners[2] - corners[0];
  const Ref<DashBound> bound = Mark<TutorialBoundHandler>((corners[0] + corners[2]) * 0.5f)->bound;
  bound->SetRect({-size.x / 2, -size.y / 2, size.x, size.y});
  bound->AnimateTex();
}

// It comes from below and touches no more than the edge; at the lower edge of the screen it comes from above.
void TutorialOverlay::StartFinger() {
  constexpr float length = 150, reach = 6;
  const Box& area = targets_.at(0).area;
  // With the screen's lower edge at -640, a target at y -560 has no room for 150 below it. If it
  // is 80 high, the finger turns round and stands at -486.
  const bool isFromAbove = area.y - length < Object().GetRect().Area().y;
  // In a target less than 12 high the finger goes to the middle, not past it.
  const float inside = std::min(reach, area.height / 2);
  finger->SetActive(true);
  finger->SetPosition({area.x + area.width / 2, isFromAbove ? area.y + area.height - inside : area.y + inside, 0});
  finger->SetAngle(isFromAbove ? 180 : 0);
}

// They show the way home: down, or up where the board stands under water.
void TutorialOverlay::SetArrows(const TutorialQuestion& question) {
  const bool isUpwards = MapStatus::Current() == MapState::WATER;
  for (const Point cell : question.cells) {
    // One cell further on the way home: for {3, 4} the arrow stands at {3, 3}, under water at {3,
    // 5}.
    const Vec3 place = Coordinate::PuzzleToWorld({cell.x, cell.y + (isUpwards ? 1 : -1)});
    const auto arrow = Mark<TutorialArrowHandler>(question.grid->Object().WorldPlacement().Apply(place));
    arrow->Object().SetScale(0.5f);
    arrow->Object().SetAngle(isUpwards ? 180 : 0);
    arrow->Play();
  }
}

void TutorialOverlay::ClearMarks() {
  // The list is emptied first, and marks that are already gone are passed over.
  for (const Ref<SceneObject>& mark : std::exchange(marks_, {}))
    if (mark) World::Current().Destroy(*mark);
  finger->SetActive(false);
  if (!speaker_) return;
  // Undoes what CoPlaceBubble did to the friend, who otherwise would go on talking in front of the
  // darkness.
  speaker_->Play("look");
  SetDepth(speaker_->Object(), 0);
  speaker_ = {};
}

// ---- closing ----

void TutorialOverlay::OnPointerDown(const engine::PointerEvent& event) {
  // Gives the default answer: skips is true and no target's cell is named.
  if (isButton_) return OnClickNext();
  const Vec2 place = engine::Canvas::ToObject(Object(), event.position);
  const auto touched = std::ranges::find_if(targets_, [place](const Target& one) { return one.area.Contains(place); });
  // A tap beside the targets does nothing. Where targets overlap, the one added first counts.
  if (touched != targets_.end()) CloseAnimation({.skips = false, .cell = touched->cell});
}

Routine TutorialOverlay::CloseAnimation(TutorialAnswer answer) {
  // Only the first call goes on, so a second tap while the form slides out cannot close twice.
  if (std::exchange(isClosing_, true)) co_return;
  ClearMarks();
  const float height = Object().GetRect().Size().y;
  // Leaves by the side on which the bubble stands, upwards from the middle on. Close has to wait
  // for the end, or the movement would be cut off.
  co_await MoveTo(form, {0, bgRoot->Position().y >= 0 ? height : -height, 0}, closeDuration)
      .Eased(Ease::InElastic, {.amount = 0.8f, .period = closeDuration * 1.625f})
      .Ended();
  Close(answer);
}

void TutorialOverlay::OnPreExit() {
  // Without a grid PointAtTargets returns at once, so a later change of the screen draws nothing.
  question_ = {};
  ClearMarks();
  LeaveDark();
}

// It outlives this step until that of the next one can have come: the board does not flash between them.
void TutorialOverlay::LeaveDark() {
  const Ref<SceneObject> dark = std::exchange(dark_, {});
  if (!dark) return;
  // Under the parent it no longer depends on this overlay, and since dark_ is empty by now, the
  // next Darken does not destroy it either.
  dark->SetParent(Object().Parent(), SceneObject::Keep::World);
  SetDepth(*dark, dark->Position().z + 1);  // behind the next step
  FadeTo(dark, 0, fadeDuration).Delayed(0.03f).OnComplete([dark] { World::Current().Destroy(*dark); });
}
