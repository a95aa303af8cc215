#include "engine/controls/TextInput.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/data/Text.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Text.h"
#include "engine/draw/TextLayout.h"

namespace engine {

static constexpr float blinkSeconds = 0.5f, barWidth = 3;

static bool IsFirstByte(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

static int CharactersIn(const std::string& text) { return static_cast<int>(std::ranges::count_if(text, IsFirstByte)); }

static std::size_t ByteOf(const std::string& text, int character) {
  std::size_t byte = 0;
  for (; byte < text.size(); ++byte)
    if (IsFirstByte(text[byte]) && character-- == 0) break;
  return byte;
}

static bool Suits(TextKind kind, const std::string& text) {
  if (kind == TextKind::Any) return true;
  const std::size_t first = text.starts_with('-') ? 1 : 0;
  int points = 0;
  for (std::size_t i = first; i < text.size(); ++i) {
    const bool isPoint = kind == TextKind::Decimal && text[i] == '.';
    points += isPoint;
    if (points > 1 || (!isPoint && (text[i] < '0' || text[i] > '9'))) return false;
  }
  return true;
}

// ---- the text ----

void TextInput::SetText(std::string value) { Change(std::move(value), caret_); }

void TextInput::Change(std::string value, int caret) {
  caret_ = std::clamp(caret, 0, CharactersIn(value));
  const bool isNew = value != text;
  text = std::move(value);
  Refresh();
  if (isNew) changed(text);
}

// Letter by letter: what does not suit or has no room is left out.
void TextInput::Insert(const std::string& letters) {
  std::string value = text;
  int caret = caret_;
  for (std::size_t from = 0, to = 0; from < letters.size(); from = to) {
    for (to = from + 1; to < letters.size() && !IsFirstByte(letters[to]);) ++to;
    if (static_cast<unsigned char>(letters[from]) < ' ') continue;
    std::string next = value;
    next.insert(ByteOf(value, caret), letters, from, to - from);
    if (!Suits(kind, next) || (limit > 0 && Utf16Length(next) > static_cast<std::size_t>(limit))) continue;
    value = std::move(next);
    ++caret;
  }
  Change(std::move(value), caret);
}

void TextInput::Erase(int from, int to) {
  from = std::max(from, 0);
  std::string value = text;
  const std::size_t byte = ByteOf(value, from);
  value.erase(byte, ByteOf(value, to) - byte);
  Change(std::move(value), from);
}

// ---- editing ----

// One field at a time has the keyboard.
static Ref<TextInput> inUse;

void TextInput::BeginEditing() {
  if (editing_ || !IsActive()) return;
  if (inUse) inUse->EndEditing();
  inUse = this;
  editing_ = true;
  caret_ = CharactersIn(text);
  Input::Current().SetTyping(true);
  listening_ = World::Current().arrives.Add(Ref<TextInput>(this), std::function<void()>([this] { Listen(); }));
  Refresh();
}

void TextInput::EndEditing() {
  if (!editing_) return;
  editing_ = false;
  inUse = {};
  composed_.clear();
  Input::Current().SetTyping(false);
  World::Current().arrives.Remove(listening_);
  if (!IsAlive()) return;
  Refresh();
  ended(text);
}

// Before the game's frame, so that it sees neither an old text nor the key that ended the editing.
void TextInput::Listen() {
  Input& input = Input::Current();
  for (const Input::Stroke& stroke : std::vector(input.Strokes())) {
    if (!editing_) return;
    if (stroke.composing) {
      composed_ = stroke.letters;
      Refresh();
    } else if (!stroke.letters.empty()) {
      composed_.clear();
      Insert(stroke.letters);
    } else if (composed_.empty()) {
      Obey(stroke.key);
    }
  }
  if (input.WentUp(Key::Back)) EndEditing();
  input.Take(Key::Back);
  if (!input.PressBegan()) return;
  Ref<SceneObject> under = Pointer::HitAt(input.PressPosition());
  while (under && under != Ref<SceneObject>(&Object())) under = under->Parent();
  if (!under) EndEditing();
}

void TextInput::Obey(Key key) {
  const int end = CharactersIn(text);
  switch (key) {
    case Key::Return: return EndEditing();
    case Key::Backspace: return caret_ > 0 ? Erase(caret_ - 1, caret_) : void();
    case Key::Delete: return caret_ < end ? Erase(caret_, caret_ + 1) : void();
    case Key::Left: caret_ = std::max(caret_ - 1, 0); break;
    case Key::Right: caret_ = std::min(caret_ + 1, end); break;
    case Key::Home: caret_ = 0; break;
    case Key::End: caret_ = end; break;
    default: return;
  }
  Refresh();
}

void TextInput::OnPointerClick(const PointerEvent& event) {
  Control::OnPointerClick(event);
  if (!editing_ || !label) return;
  const Vec2 finger = Canvas::ToObject(label->Object(), event.position);
  const std::vector<Vec2> places = CaretPlaces();
  const auto distance = [&](Vec2 place) { return std::abs(place.x - finger.x) + 4 * std::abs(place.y - finger.y); };
  const auto nearest = std::ranges::min_element(places, [&](Vec2 a, Vec2 b) { return distance(a) < distance(b); });
  caret_ = static_cast<int>(nearest - places.begin());
  Refresh();
}

// ---- what is seen ----

void TextInput::Enabled() {
  Control::Enabled();
  Refresh();
}

void TextInput::Disabled() {
  EndEditing();
  Control::Disabled();
}

void TextInput::Refresh() {
  std::string shown = text;
  if (editing_) shown.insert(ByteOf(text, caret_), composed_);
  if (placeholder) placeholder->SetActive(shown.empty());
  if (label) label->SetText(shown);
  blink_ = 0;
  ShowCaret();
}

void TextInput::Tick() {
  if (!editing_) return;
  blink_ += World::Current().clock.UnscaledDelta();
  ShowCaret();
}

std::vector<Vec2> TextInput::CaretPlaces() const {
  const Box area = label->Object().GetRect().Area();
  const std::string& shown = label->GetText();
  const TextLayout layout = TextLayout::Of(shown.empty() ? " " : shown, *label, area.width, area.height);
  const Vec2 corner{area.x, area.y};
  std::vector<Vec2> places;
  // Blanks at which a line was broken have no place of their own.
  auto placed = layout.letters.begin();
  Vec2 end = corner + placed->pen;
  for (const char32_t letter : Decode(shown)) {
    if (placed == layout.letters.end() || placed->letter != letter) {
      places.push_back(end);
      continue;
    }
    places.push_back(corner + placed->pen);
    end = places.back() + Vec2{Letters::Advance(letter, label->style.font) * layout.size, 0};
    ++placed;
  }
  places.push_back(end);
  return places;
}

void TextInput::ShowCaret() {
  const bool isSeen = editing_ && label && static_cast<int>(blink_ / blinkSeconds) % 2 == 0;
  if (bar_) bar_->SetActive(isSeen);
  if (!isSeen) return;
  const float size = label->style.size;
  if (!bar_) {
    bar_ = &World::Current().Make("Caret", &label->Object());
    const float low = (Letters::Ascent(label->style.font) - Letters::LineHeight(label->style.font)) * size;
    const float high = Letters::Ascent(label->style.font) * size;
    auto mesh = std::make_shared<Mesh>();
    constexpr float side = barWidth / 2;
    for (const Vec2 place : {Vec2{-side, low}, Vec2{-side, high}, Vec2{side, high}, Vec2{side, low}})
      mesh->vertices.push_back({.place = place});
    mesh->triangles = {0, 1, 2, 0, 2, 3};
    MeshView& view = bar_->Add<MeshView>();
    view.mesh = mesh;
    view.color = label->style.color;
  }
  const std::vector<Vec2> places = CaretPlaces();
  const int shownCaret = caret_ + CharactersIn(composed_);
  bar_->SetPosition(AtDepth(places[std::min<std::size_t>(static_cast<std::size_t>(shownCaret), places.size() - 1)], 0));
}

}  // namespace engine
