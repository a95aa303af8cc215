/*
 * Builds cards and strips out of plain meshes and texts, each on an overlay canvas of its own. The
 * constructor makes canvas, shade and an empty card; Add, AddButton and AddCross then put parts on
 * it without their final places, and Finish measures the words, sizes the card and lays everything
 * out. Finish comes once, after the last part, since each call would add another set of sheets.
 * The look is read both while parts are added and in Finish, so it has to stay the same in
 * between.
 */
#include "engine/app/PaperCard.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <numbers>

#include "engine/controls/Button.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Text.h"

namespace engine {

namespace {

constexpr float cardWidth = 600, margin = 40, gap = 24, buttonHeight = 96, corner = 30, buttonCorner = 36;
constexpr float inWidth = cardWidth - 2 * margin;
constexpr float roomForWords = 800;  // of one text
constexpr float crossSize = 88;
constexpr float beyondAnyWindow = 16'000;  // it may be pulled wider or higher meanwhile

// A box with round corners, whose edge fades over one unit so that it looks smooth.
std::shared_ptr<Mesh> RoundBox(Vec2 size, float radius) {
  // A fan round vertex 0, the middle. Four corners of 9 steps give 36 pairs of vertices: one half
  // a unit inside the edge, one half a unit outside with alpha 0. The radius may be at most half
  // the shorter side, or `inner` turns negative and the corners change places.
  constexpr int steps = 8;
  auto mesh = std::make_shared<Mesh>();
  mesh->vertices.push_back({});
  const Vec2 inner = size / 2 - Vec2{radius, radius};
  for (int turn = 0; turn < 4; ++turn)
    for (int step = 0; step <= steps; ++step) {
      const float angle = (static_cast<float>(turn) + static_cast<float>(step) / steps) * std::numbers::pi_v<float> / 2;
      const Vec2 direction{std::cos(angle), std::sin(angle)};
      const Vec2 middle{turn == 0 || turn == 3 ? inner.x : -inner.x, turn < 2 ? inner.y : -inner.y};
      mesh->vertices.push_back({.place = middle + direction * (radius - 0.5f)});
      mesh->vertices.push_back({.place = middle + direction * (radius + 0.5f), .color = {1, 1, 1, 0}});
    }
  const auto count = static_cast<std::uint32_t>(mesh->vertices.size()) - 1;
  for (std::uint32_t i = 0; i < count; i += 2) {
    // `a` and `b` are neighbours on the inner ring, `a + 1` and `b + 1` those outside them. With
    // 72 ring vertices the last round has i = 70, and the remainder brings b back to 1, which
    // closes the ring.
    const std::uint32_t a = i + 1, b = (i + 2) % count + 1;
    mesh->triangles.insert(mesh->triangles.end(), {0, a, b, a, a + 1, b, a + 1, b + 1, b});
  }
  return mesh;
}

class PaperButton : public Button {
 protected:
  void Show(ControlState state, bool) override { Object().SetScale(state == ControlState::Pressed ? 0.95f : 1); }
};

Text& AddText(SceneObject& parent, const char* name, const std::string& words, float size, Color color) {
  SceneObject& object = World::Current().Make(name, &parent);
  // It gets no size here: MakeStrip and Finish set it, once they know the room.
  object.MakeRect();
  Text& text = object.Add<Text>();
  text.style = {.size = size, .color = color};
  text.SetText(words);
  return text;
}

SceneObject& MakeCanvas(const char* name, int order) {
  World& world = World::Current();
  SceneObject& root = world.Make(name);
  world.Keep(root);
  Canvas& canvas = root.Add<Canvas>();
  canvas.kind = CanvasKind::Overlay;
  // A smaller order gives a higher sorting order: 0 gets INT_MAX, 3 gets INT_MAX - 3. A negative
  // one would overflow.
  canvas.sortingOrder = INT_MAX - order;
  canvas.Fit();
  return root;
}

}  // namespace

PaperCard::Look& PaperCard::CurrentLook() { return World::Current().Own<Look>(); }

SceneObject& PaperCard::AddBox(SceneObject& parent, const char* name, Vec2 middle, Vec2 size, Color color,
                               float radius) {
  SceneObject& object = World::Current().Make(name, &parent);
  object.MakeRect().SetSize(size);
  object.GetRect().SetAnchoredPosition(middle);
  MeshView& view = object.Add<MeshView>();
  // The mesh is made for this very size, so whoever resizes the box later has to give it a new
  // one, as Finish does for buttons.
  view.mesh = RoundBox(size, radius);
  view.color = color;
  view.takesHits = true;
  return object;
}

SceneObject& PaperCard::MakeStrip(const char* name, int order, const std::string& words, float height, bool isAtTop) {
  SceneObject& root = MakeCanvas(name, order);
  const Vec2 screen = root.GetRect().Size();
  // The middle lies half a height from the screen's edge: 500 high gives 250 at the bottom and
  // -250 at the top, so that the band ends at the edge it is anchored to.
  SceneObject& band =
      AddBox(root, "Band", {0, height / (isAtTop ? -2 : 2)}, {beyondAnyWindow, height}, CurrentLook().paper, 1);
  const Vec2 edge{0.5f, isAtTop ? 1.0f : 0.0f};
  band.GetRect().SetAnchors(edge, edge);
  Text& text = AddText(band, "Words", words, 24, ink);
  // The words keep to the screen's width, as the band is far wider.
  text.Object().GetRect().SetSize({screen.x - margin, height});
  text.lines = 1;
  return root;
}

PaperCard::PaperCard(const char* name, int order, float darkness)
    : root_(MakeCanvas(name, order)), card_(World::Current().Make("Card", &root_)) {
  // Boxes take hits, so this one stops touches beside the card. Index 0 puts it behind the card,
  // which was made before it.
  AddBox(root_, "Shade", {}, {beyondAnyWindow, beyondAnyWindow}, {0, 0, 0, darkness}, 1).SetSiblingIndex(0);
  card_.MakeRect();
}

Text& PaperCard::Add(const char* name, const std::string& words, float size, Color color) {
  words_.push_back(&AddText(card_, name, words, size, color));
  return *words_.back();
}

void PaperCard::AddButton(const char* name, const std::string& words, bool isMeant, std::function<void()> onClick) {
  const Look& look = CurrentLook();
  SceneObject& object =
      AddBox(card_, name, {}, {inWidth, buttonHeight}, isMeant ? look.accent : look.quiet, buttonCorner);
  Text& label = AddText(object, "Label", words, 32, isMeant ? look.paper : ink);
  label.lines = 1;
  if (isMeant && look.isThick) {
    label.style.outline = ink;
    label.style.stroke = 3.5f;
    label.style.drop = 2;
  }
  object.Add<PaperButton>().click.Add(std::move(onClick));
  buttons_.push_back(&object);
}

// A flat button gets a side below and a light rim round its face. The box that it was becomes their outline.
static void Thicken(SceneObject& button, Vec2 size) {
  constexpr float line = 4, side = 12;
  const float radius = std::min(buttonCorner, size.y / 2);
  // The raised part ends at the same height as `inner` and leaves the side free below. For a
  // button of 520 x 96, `inner` is 512 x 88 and `raised` 512 x 76; moved up by 6, its top is at
  // 44, as is that of `inner`.
  const Vec2 inner = size - Vec2{2 * line, 2 * line}, raised = inner - Vec2{0, side}, middle{0, side / 2};
  const Color face = button.Get<MeshView>()->color;
  // Moves each colour part towards `with` by `share`: 0 darkens, 1 lightens.
  const auto mixed = [face](float with, float share) {
    const auto mix = [&](float part) { return part + (with - part) * share; };
    return Color{mix(face.r), mix(face.g), mix(face.b), 1};
  };
  // Before the layers are added, so that only the label or the cross's lines move up onto the
  // face.
  for (SceneObject* part : button.Children()) part->GetRect().SetAnchoredPosition(middle);
  int layer = 0;
  const auto add = [&](const char* name, Vec2 place, Vec2 area, Color color) {
    // The growing index stacks side, rim and face in this order, all behind the label.
    PaperCard::AddBox(button, name, place, area, color, std::min(radius - line, area.y / 2)).SetSiblingIndex(layer++);
  };
  add("Side", {}, inner, mixed(0, 0.38f));
  add("Rim", middle, raised, mixed(1, 0.6f));
  add("Face", middle, raised - Vec2{2 * line, 2 * line}, face);
  button.Get<MeshView>()->color = PaperCard::ink;
}

void PaperCard::AddCross(std::function<void()> onClick) {
  const Look& look = CurrentLook();
  SceneObject& object = AddBox(card_, "Cross", {}, {crossSize, crossSize}, look.close, crossSize / 2);
  const Color color = look.isThick ? look.paper : ink;
  for (const float angle : {45.0f, -45.0f})
    AddBox(object, "Line", {}, {crossSize * 0.45f, 9}, color, 4).SetAngle(angle);
  // After the lines, which Thicken has to find as children. The cross is not in `buttons_`; Finish
  // finds it by its name.
  if (look.isThick) Thicken(object, {crossSize, crossSize});
  object.Add<PaperButton>().click.Add(std::move(onClick));
}

void PaperCard::Finish() {
  // Each text brings a gap, so one is taken off beforehand. Texts of 40 and 60 with buttons give
  // 56 + 64 + 84 + 136 = 340.
  float height = 2 * margin - gap;
  const auto heightOf = [](Text* text) { return std::min(text->PreferredSize(inWidth).y, roomForWords); };
  for (Text* text : words_) height += heightOf(text) + gap;
  if (!buttons_.empty()) height += margin + buttonHeight;
  card_.GetRect().SetSize({cardWidth, height});
  const Look& look = CurrentLook();
  const auto addSheet = [&](const char* name, float beyond, float below, Color color) {
    const Vec2 size{cardWidth + 2 * beyond, height + 2 * beyond + below};
    // Each new sheet goes behind those before it, so the paper stays in front. Moving down by half
    // of `below` keeps the top in place and lets only the lower edge grow.
    AddBox(card_, name, {0, -below / 2}, size, color, corner + beyond).SetSiblingIndex(0);
  };
  addSheet("Paper", 0, 0, look.paper);
  if (look.isThick) {
    constexpr float rim = 12, side = 12, line = 6;
    addSheet("Rim", rim, 0, look.rim);
    addSheet("Side", rim, side, look.side);
    addSheet("Outline", rim + line, side, ink);
  }

  float top = height / 2 - margin;
  for (Text* text : words_) {
    const float own = heightOf(text);
    text->Object().GetRect().SetSize({inWidth, own});
    text->Object().GetRect().SetAnchoredPosition({0, top - own / 2});
    top -= own + gap;
  }
  const auto count = static_cast<float>(buttons_.size());
  // Two buttons get (520 - 24) / 2 = 248 each.
  const float width = (inWidth - gap * (count - 1)) / count;
  float left = -inWidth / 2;
  for (SceneObject* button : buttons_) {
    button->Get<MeshView>()->mesh = RoundBox({width, buttonHeight}, buttonCorner);
    button->GetRect().SetSize({width, buttonHeight});
    button->GetRect().SetAnchoredPosition({left + width / 2, -height / 2 + margin + buttonHeight / 2});
    button->Find("Label")->GetRect().SetSize({width - margin, buttonHeight});
    if (look.isThick) Thicken(*button, {width, buttonHeight});
    left += width + gap;
  }
  if (const Ref<SceneObject> cross = card_.Find("Cross"))
    cross->GetRect().SetAnchoredPosition({cardWidth / 2 - crossSize / 4, height / 2 - crossSize / 4});
}

}  // namespace engine
