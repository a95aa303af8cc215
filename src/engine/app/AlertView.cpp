/*
 * Puts the current alert on a paper card and passes the player's choice back to Alerts. At the
 * start of a frame BeginFrame compares the alert's number with the one last built and replaces the
 * card when they differ. Links are colored within the message through markup, and after layout
 * each gets invisible buttons over the places where its words ended up.
 */
#include "engine/app/AlertView.h"

#include <algorithm>
#include <cmath>

#include "engine/app/PaperCard.h"
#include "engine/controls/Button.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Text.h"
#include "engine/draw/TextLayout.h"

namespace engine {

namespace {

constexpr float thumb = 64;  // a link is touched above and below its line too
constexpr const char* linkColor = "#1F66C1";

// Colors the first occurrence of each link's words. Empty words are skipped, as find would report
// them at position 0.
std::string WithLinksColored(const Alert& alert) {
  std::string message = alert.message;
  for (const Alert::Link& link : alert.links)
    if (const auto at = message.find(link.words); at != std::string::npos && !link.words.empty())
      message.replace(at, link.words.size(), std::string("<color=") + linkColor + ">" + link.words + "</color>");
  return message;
}

// Where the words stand in the laid-out text, a box for each line that they touch.
std::vector<Box> PlacesOf(const std::string& words, const TextLayout& layout, Vec2 corner) {
  // Spaces are dropped from both sides before the search: "terms of use" is looked for as
  // "termsofuse". Decoding makes the words comparable with the char32_t letters of the layout.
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
  // No pen stands at infinity, so the first letter opens a box; after that a change of height
  // does, which is how a wrapped link gets one box per line.
  float line = INFINITY;
  for (auto letter = found; letter != found + static_cast<std::ptrdiff_t>(wanted.size()); ++letter) {
    const Vec2 pen = corner + (*letter)->pen;
    if (pen.y != line) places.push_back({pen.x, pen.y - height * 0.3f, 0, height});
    line = pen.y;
    // The box reaches to the right edge of the latest letter: with its left at 100, a pen at 130
    // and an advance of 12, the width is 42.
    places.back().width = pen.x + Letters::Advance((*letter)->letter) * layout.size - places.back().x;
  }
  return places;
}

// Build calls this after Finish, since the text is laid out again here with the area that the
// message has by then.
void AddLinks(Text& message, const Alert& alert) {
  const Box area = message.Object().GetRect().Area();
  const TextLayout layout = TextLayout::Of(message.GetText(), message, area.width, area.height);
  for (const Alert::Link& link : alert.links)
    for (const Box& place : PlacesOf(link.words, layout, {area.x, area.y})) {
      const Vec2 middle{place.x + place.width / 2, place.y + place.height / 2};
      // A place of 200 by 36 gets a spot of 200 by 64, around the same middle.
      const Vec2 size{std::max(place.width, thumb), std::max(place.height, thumb)};
      SceneObject& spot = PaperCard::AddBox(message.Object(), "Link", middle, size, {1, 1, 1, 0}, 1);
      // The handler keeps its own copy of the address, as it can run long after the reference to
      // the alert is gone.
      spot.Add<Button>().click.Add([address = link.address] { Device::Current().OpenLink(address); });
    }
}

}  // namespace

AlertView::AlertView() {
  Alerts::Current().answerer = nullptr;
  // The handler holds this, so the view must stay where it is for as long as the world runs
  // frames.
  World::Current().arrives.Add([this] { BeginFrame(); });
}

void AlertView::BeginFrame() {
  Alerts& alerts = Alerts::Current();
  // Comparing numbers also catches one alert following another directly. When none follows, the
  // old card goes and no new one is built.
  if (alerts.Number() != shown_) {
    if (root_) World::Current().Destroy(*root_);
    shown_ = alerts.Number();
    if (const Alert* alert = alerts.Showing()) Build(*alert);
  }
  if (!alerts.Showing()) return;
  // Back counts as "no". The key is taken after it was asked for, and also in the frame whose
  // answer closes the alert.
  if (Input::Current().WentUp(Key::Back)) alerts.Answer(false);
  Input::Current().Take(Key::Back);  // the game is not meant
}

void AlertView::Build(const Alert& alert) {
  PaperCard card("Alert", 0, 0.55f);
  root_ = &card.Root();
  card.Add("Title", alert.title, 40);
  Text& message = card.Add("Message", WithLinksColored(alert), 30);
  // Without links markup stays off, so a "<" in an ordinary message is not read as a tag.
  message.hasMarkup = !alert.links.empty();
  if (!alert.no.empty()) card.AddButton("No", alert.no, false, [] { Alerts::Current().Answer(false); });
  card.AddButton("Yes", alert.yes.empty() ? "OK" : alert.yes, true, [] { Alerts::Current().Answer(true); });
  card.Finish();
  AddLinks(message, alert);
}

}  // namespace engine
