#include "engine/app/AlertView.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <numbers>

#include "engine/controls/Button.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Text.h"
#include "engine/draw/TextLayout.h"

namespace engine {

namespace {

constexpr Vec2 smallestScreen{720, 1280};
constexpr float cardWidth = 600, margin = 40, gap = 24, buttonHeight = 92, corner = 28;
constexpr float inWidth = cardWidth - 2 * margin;
constexpr float roomForMessage = 800;
constexpr float thumb = 64;  // a link is touched above and below its line too
constexpr Color shade{0, 0, 0, 0.55f}, paper = Color::Hex(0xFFFFFF), ink = Color::Hex(0x3B3340),
                                       accent = Color::Hex(0x2E7D4F), quiet = Color::Hex(0xECE8EE);
constexpr const char* linkColor = "#1F66C1";

// A box with round corners, whose edge fades over one unit so that it looks smooth.
std::shared_ptr<Mesh> RoundBox(Vec2 size, float radius) {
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
    const std::uint32_t a = i + 1, b = (i + 2) % count + 1;
    mesh->triangles.insert(mesh->triangles.end(), {0, a, b, a, a + 1, b, a + 1, b + 1, b});
  }
  return mesh;
}

// Makes the things of an alert, each below `parent`, with its middle at a place.
SceneObject& AddBox(SceneObject& parent, const char* name, Vec2 middle, Vec2 size, Color color, float radius) {
  SceneObject& object = World::Current().Make(name, &parent);
  object.MakeRect().SetSize(size);
  object.GetRect().SetAnchoredPosition(middle);
  MeshView& view = object.Add<MeshView>();
  view.mesh = RoundBox(size, radius);
  view.color = color;
  view.takesHits = true;
  return object;
}

Text& AddText(SceneObject& parent, const char* name, const std::string& words, float size, Color color) {
  SceneObject& object = World::Current().Make(name, &parent);
  object.MakeRect();
  Text& text = object.Add<Text>();
  text.style = {.size = size, .color = color};
  text.SetText(words);
  return text;
}

class AlertButton : public Button {
 protected:
  void Show(ControlState state, bool) override { Object().SetScale(state == ControlState::Pressed ? 0.95f : 1); }
};

void AddButton(SceneObject& card, const std::string& words, bool yes, Vec2 middle, float width) {
  SceneObject& object = AddBox(card, yes ? "Yes" : "No", middle, {width, buttonHeight}, yes ? accent : quiet, corner);
  Text& label = AddText(object, "Label", words, 32, yes ? paper : ink);
  label.Object().GetRect().SetSize({width - margin, buttonHeight});
  label.lines = 1;
  object.Add<AlertButton>().click.Add([yes] { Alerts::Current().Answer(yes); });
}

std::string WithLinksColored(const Alert& alert) {
  std::string message = alert.message;
  for (const Alert::Link& link : alert.links)
    if (const auto at = message.find(link.words); at != std::string::npos && !link.words.empty())
      message.replace(at, link.words.size(), std::string("<color=") + linkColor + ">" + link.words + "</color>");
  return message;
}

// Where the words stand in the laid-out text, a box for each line that they touch.
std::vector<Box> PlacesOf(const std::string& words, const TextLayout& layout, Vec2 corner) {
  std::u32string wanted = Decode(words);
  std::erase(wanted, U' ');
  std::vector<const PlacedLetter*> letters;
  for (const PlacedLetter& letter : layout.letters)
    if (letter.letter != U' ') letters.push_back(&letter);
  const auto found = std::search(letters.begin(), letters.end(), wanted.begin(), wanted.end(),
                                 [](const PlacedLetter* placed, char32_t letter) { return placed->letter == letter; });
  std::vector<Box> places;
  if (wanted.empty() || found == letters.end()) return places;
  const float height = Letters::LineHeight() * layout.size;
  float line = INFINITY;
  for (auto letter = found; letter != found + static_cast<std::ptrdiff_t>(wanted.size()); ++letter) {
    const Vec2 pen = corner + (*letter)->pen;
    if (pen.y != line) places.push_back({pen.x, pen.y - height * 0.3f, 0, height});
    line = pen.y;
    places.back().width = pen.x + Letters::Advance((*letter)->letter) * layout.size - places.back().x;
  }
  return places;
}

void AddLinks(Text& message, const Alert& alert) {
  const Box area = message.Object().GetRect().Area();
  const TextLayout layout = TextLayout::Of(message.GetText(), message, area.width, area.height);
  for (const Alert::Link& link : alert.links)
    for (const Box& place : PlacesOf(link.words, layout, {area.x, area.y})) {
      const Vec2 middle{place.x + place.width / 2, place.y + place.height / 2};
      const Vec2 size{std::max(place.width, thumb), std::max(place.height, thumb)};
      SceneObject& spot = AddBox(message.Object(), "Link", middle, size, {1, 1, 1, 0}, 1);
      spot.Add<Button>().click.Add([address = link.address] { Device::Current().OpenLink(address); });
    }
}

}  // namespace

AlertView::AlertView() {
  Alerts::Current().answerer = nullptr;
  World::Current().arrives.Add([this] { BeginFrame(); });
}

void AlertView::BeginFrame() {
  Alerts& alerts = Alerts::Current();
  if (alerts.Number() != shown_) {
    if (root_) World::Current().Destroy(*root_);
    shown_ = alerts.Number();
    if (const Alert* alert = alerts.Showing()) Build(*alert);
  }
  if (!alerts.Showing()) return;
  if (Input::Current().WentUp(Key::Back)) alerts.Answer(false);
  Input::Current().Take(Key::Back);  // the game is not meant
}

void AlertView::Build(const Alert& alert) {
  World& world = World::Current();
  SceneObject& root = world.Make("Alert");
  root_ = &root;
  world.Keep(root);
  Canvas& canvas = root.Add<Canvas>();
  canvas.kind = CanvasKind::Overlay;
  canvas.reference = smallestScreen;
  canvas.sortingOrder = INT_MAX;
  canvas.Fit();
  AddBox(root, "Shade", {}, root.GetRect().Size() * 2, shade, 1);

  SceneObject& card = world.Make("Card", &root);
  card.MakeRect();
  Text& title = AddText(card, "Title", alert.title, 40, ink);
  Text& message = AddText(card, "Message", WithLinksColored(alert), 30, ink);
  message.hasMarkup = !alert.links.empty();
  const float titleHeight = title.PreferredSize(inWidth).y;
  const float messageHeight = std::min(message.PreferredSize(inWidth).y, roomForMessage);
  const float height = margin + titleHeight + gap + messageHeight + margin + buttonHeight + margin;
  const bool isQuestion = !alert.no.empty();

  card.GetRect().SetSize({cardWidth, height});
  AddBox(card, "Paper", {}, {cardWidth, height}, paper, corner).SetSiblingIndex(0);
  float top = height / 2 - margin;
  const auto place = [&](Text& text, float textHeight) {
    text.Object().GetRect().SetSize({inWidth, textHeight});
    text.Object().GetRect().SetAnchoredPosition({0, top - textHeight / 2});
    top -= textHeight + gap;
  };
  place(title, titleHeight);
  place(message, messageHeight);
  AddLinks(message, alert);

  const float low = -height / 2 + margin + buttonHeight / 2;
  const std::string yes = alert.yes.empty() ? "OK" : alert.yes;
  if (!isQuestion) return AddButton(card, yes, true, {0, low}, inWidth);
  const float width = (inWidth - gap) / 2;
  AddButton(card, alert.no, false, {-(width + gap) / 2, low}, width);
  AddButton(card, yes, true, {(width + gap) / 2, low}, width);
}

}  // namespace engine
