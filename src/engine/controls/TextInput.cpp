/*
 * Turns key strokes, composed syllables, clicks and drags into edits of a text, and draws its
 * caret and selection. While the field is in use, Listen hands the strokes of each frame to Insert
 * or Obey; SetText, Insert and Erase end in Change, which calls Refresh. From there FindStops lays
 * out the label's text and fills stops_, the places between characters that the caret, the marks
 * and the search for a clicked place rely on. The caret and the anchor are byte offsets into the
 * text, and what lies between them is selected. A syllable still being composed stays in
 * composed_, outside the text, and is only shown at the caret.
 */
#include "engine/controls/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/core/World.h"
#include "engine/data/Reading.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Text.h"
#include "engine/draw/TextLayout.h"

namespace engine {

static constexpr float blinkSeconds = 0.5f, barWidth = 3, selectionAlpha = 0.25f;
static constexpr Microseconds quickClick = 400'000;

// The place behind the character that begins here.
static std::size_t NextCharacter(std::string_view text, std::size_t from) {
  // Steps over UTF-8 continuation bytes, which begin with the bits 10. From 0 in "é" this gives 2;
  // at the end of the text it stays there.
  for (++from; from < text.size() && (text[from] & 0xC0) == 0x80;) ++from;
  return std::min(from, text.size());
}

static bool Suits(TextKind kind, const std::string& text) {
  if (kind == TextKind::Any) return true;
  // A sole "-" or "." and the empty text pass too, since a number is typed piece by piece. Whoever
  // reads the text must expect them.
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

void TextInput::SetText(std::string value) {
  // The caret keeps its count of characters, not of bytes: behind the second one before, behind
  // the second one after, or at the end of a shorter text. In a field that was empty it goes to
  // the end. Neither kind nor limit is checked on this way.
  std::size_t caret = text.empty() ? value.size() : 0;
  for (std::size_t old = 0; old < caret_; old = NextCharacter(text, old)) caret = NextCharacter(value, caret);
  Change(std::move(value), caret);
}

const std::string& TextInput::FinishedText() {
  EndComposing();
  return text;
}

std::string TextInput::TakeText() {
  std::string taken = FinishedText();
  SetText("");
  return taken;
}

void TextInput::Change(std::string value, std::size_t caret) {
  // The caret is set before Refresh, which needs it to match the new text. The event comes last,
  // so that a handler finds text and display settled, and only when the text differs.
  caret_ = anchor_ = caret;
  const bool isNew = value != text;
  text = std::move(value);
  Refresh();
  if (isNew) changed(text);
}

// The return type makes copies of the two offsets, so callers can go on using them after the caret
// has moved.
std::pair<std::size_t, std::size_t> TextInput::Selected() const { return std::minmax(caret_, anchor_); }

bool TextInput::IsFull(const std::string& value) const {
  // Counted in UTF-16 units, not in bytes or letters; a limit of 0 or less means none.
  return limit > 0 && Utf16Length(value) >= static_cast<std::size_t>(limit);
}

// In place of what is selected, letter by letter: what does not suit or has no room is left out.
void TextInput::Insert(std::string_view letters) {
  const auto [from, to] = Selected();
  const std::string behind = text.substr(to);
  std::string value = text.substr(0, from), left;
  // An empty insert counts as taken and so deletes the selection; Listen makes use of that. If
  // letters were given and none was accepted, the selection stays as it was.
  bool tookAny = letters.empty();
  while (!letters.empty()) {
    const std::string_view letter = letters.substr(0, NextLetter(letters, 0));
    // With a limit of 5 and "abcd" in the field, "efg" adds the e; then the text is full and "fg"
    // goes to refused as a whole.
    if (IsFull(value + behind)) {
      left += letters;
      break;
    }
    letters.remove_prefix(letter.size());
    // Control characters, line breaks among them, vanish without being reported as refused.
    if (static_cast<unsigned char>(letter[0]) < ' ') continue;
    std::string next = Composed(value + std::string(letter));
    const bool hasRoom = limit <= 0 || Utf16Length(next + behind) <= static_cast<std::size_t>(limit);
    // Room and kind are judged on the whole text that would result, including what follows the
    // caret, since a second point or a minus in the middle shows only there.
    if (hasRoom && Suits(kind, next + behind) && Text::CanShow(letter)) {
      value = std::move(next);
      tookAny = true;
    } else {
      left += letter;
    }
  }
  if (tookAny) Change(value + behind, value.size());
  if (!left.empty()) refused(left);
}

// Lines become one.
void TextInput::Paste(std::string letters) {
  while (letters.ends_with('\n') || letters.ends_with('\r')) letters.pop_back();
  // Goes before the replacement, so that a "\r\n" becomes one blank and not two.
  std::erase(letters, '\r');
  std::ranges::replace(letters, '\n', ' ');
  // When nothing is left, Insert must not be called, for an empty insert would delete the
  // selection.
  if (!letters.empty()) Insert(letters);
}

void TextInput::Erase(std::size_t from, std::size_t to) {
  std::string value = text;
  // With from equal to to, the text stays the same: the selection collapses and no changed event
  // follows.
  value.erase(from, to - from);
  Change(std::move(value), from);
}

// ---- editing ----

// One field at a time has the keyboard.
static Ref<TextInput> inUse;

Ref<TextInput> TextInput::InUse() { return inUse; }

void TextInput::BeginEditing() {
  if (editing_ || !IsActive()) return;
  // The other field goes first, as its EndEditing clears inUse and switches typing off; done
  // later, that would undo the lines below.
  if (inUse) inUse->EndEditing();
  inUse = this;
  editing_ = true;
  caret_ = anchor_ = text.size();
  Input::Current().SetTyping(true);
  listening_ = World::Current().arrives.Add(Ref<TextInput>(this), std::function<void()>([this] { Listen(); }));
  Refresh();
}

void TextInput::EndEditing() {
  if (!editing_) return;
  // A field that is no longer alive only gives back what is shared: the keyboard, inUse and its
  // place among the listeners. Its text and display are left alone, and ended is not raised.
  if (IsAlive()) EndComposing();
  editing_ = selecting_ = false;
  inUse = {};
  Input::Current().SetTyping(false);
  World::Current().arrives.Remove(listening_);
  if (!IsAlive()) return;
  anchor_ = caret_;
  Refresh();
  // Raised last, when the field has let go of the keyboard, so that a handler can begin editing
  // elsewhere.
  ended(text);
}

// The syllable belongs to the text as it stands. The system delivers it once more, too late.
void TextInput::EndComposing() {
  if (composed_.empty()) return;
  Input::Current().EndComposing();
  // composed_ is emptied before Insert runs, or Refresh would show the syllable a second time
  // beside the one now in the text.
  Insert(std::exchange(composed_, {}));
}

// Before the game's frame, so that it sees neither an old text nor the key that ended the editing.
void TextInput::Listen() {
  Input& input = Input::Current();
  const bool wasComposing = !composed_.empty();  // then keys, too, were meant for the syllable
  // Goes over a copy, as handlers called from here may alter the list. A stroke can also end the
  // editing, and the rest is then dropped.
  for (const Input::Stroke& stroke : std::vector(input.Strokes())) {
    if (!editing_) return;
    if (stroke.composing) {
      // A syllable that begins while something is selected replaces it, so the selection is
      // deleted before the syllable is shown at the caret.
      if (!stroke.letters.empty() && caret_ != anchor_) Insert("");
      composed_ = stroke.letters;
      Refresh();
    } else if (!stroke.letters.empty()) {
      composed_.clear();
      Insert(stroke.letters);
    } else if (!wasComposing && composed_.empty()) {
      Obey(stroke);
    }
  }
  if (input.WentUp(Key::Back)) EndEditing();
  input.Take(Key::Back);
  // A press lower than the height of the keyboard on the screen is meant for that keyboard and
  // leaves the field in use.
  if (!input.PressBegan() || input.PressPosition().y < Device::Current().facts.keyboardHeight) return;
  // Walks outwards from what was hit: a press on this field, on something inside it or on sender
  // keeps the editing going, any other ends it.
  for (Ref<SceneObject> under = Pointer::HitAt(input.PressPosition()); under; under = under->Parent())
    if (under == Ref<SceneObject>(&Object()) || under == sender) return;
  EndEditing();
}

void TextInput::Obey(const Input::Stroke& stroke) {
  const auto [from, to] = Selected();
  const bool byWords = stroke.withControl, selects = stroke.withShift, isSelected = from != to;
  const auto before = [&] { return byWords ? PreviousWord(text, caret_) : PreviousLetter(text, caret_); };
  const auto behind = [&] { return byWords ? NextWord(text, caret_) : NextLetter(text, caret_); };
  switch (stroke.key) {
    // Without a listener, Return ends the editing; with one, the listener decides what happens and
    // the field stays in use unless it ends it.
    case Key::Return: return entered.IsEmpty() ? EndEditing() : entered(text);
    case Key::Backspace: return isSelected ? Erase(from, to) : Erase(before(), caret_);
    case Key::Delete: return isSelected ? Erase(from, to) : Erase(caret_, behind());
    // Without Shift, a selection from 2 to 5 collapses to 2 on Left and to 5 on Right instead of
    // moving on from the caret.
    case Key::Left: return MoveTo(isSelected && !selects ? from : before(), selects);
    case Key::Right: return MoveTo(isSelected && !selects ? to : behind(), selects);
    case Key::Up: return MoveTo(OtherLine(1), selects);
    case Key::Down: return MoveTo(OtherLine(-1), selects);
    case Key::Home: return MoveTo(byWords ? 0 : LineEnd(false), selects);
    case Key::End: return MoveTo(byWords ? text.size() : LineEnd(true), selects);
    default: break;
  }
  if (!stroke.withControl) return;
  Device& device = Device::Current();
  if (stroke.key == Key::A) {
    SelectAll();
  } else if (stroke.key == Key::V) {
    Paste(device.Clipboard());
  } else if (isSelected && (stroke.key == Key::C || stroke.key == Key::X)) {
    device.SetClipboard(text.substr(from, to - from));
    if (stroke.key == Key::X) Erase(from, to);
  }
}

void TextInput::SelectAll() {
  anchor_ = 0;
  MoveTo(text.size(), true);
}

void TextInput::MoveTo(std::size_t place, bool selects) {
  caret_ = place;
  // The anchor stays behind only when selecting; otherwise it joins the caret and nothing is
  // selected.
  if (!selects) anchor_ = caret_;
  Refresh();
}

// One click sets the caret, two select the word, three all. The one that begins with a number selects it, for a number
// is rather replaced than mended.
void TextInput::OnPointerClick(const PointerEvent& event) {
  // Noted before the base class handles the click, for afterwards editing_ may already be true.
  const bool begins = !editing_;
  Control::OnPointerClick(event);
  if (!editing_ || !label) return;
  const Microseconds now = World::Current().clock.Unscaled();
  // Clicks at 0, 300 and 600 milliseconds count as 1, 2 and 3, because each is measured from the
  // one before it. A fourth quick one selects everything again.
  clicks_ = now - lastClick_ < quickClick ? clicks_ + 1 : 1;
  lastClick_ = now;
  if (begins && kind != TextKind::Any) return SelectAll();
  // Must come before PlaceNear: while a syllable is shown, the offsets in stops_ count its bytes
  // too and do not fit the text.
  EndComposing();
  const std::size_t place = PlaceNear(event.position);
  const Input& input = Input::Current();
  if (clicks_ == 1) return MoveTo(place, input.IsHeld(Key::LeftShift) || input.IsHeld(Key::RightShift));
  const auto [from, to] = clicks_ == 2 ? WordAt(text, place) : std::pair(std::size_t{0}, text.size());
  anchor_ = from;
  MoveTo(to, true);
}

void TextInput::OnPossibleDrag(const PointerEvent& event) {
  if (!editing_) ForDragsAround(Object(), [&](IDrag& around) { around.OnPossibleDrag(event); });
}

void TextInput::OnBeginDrag(const PointerEvent& event) {
  bool isTaken = false;
  // A field not in use leaves the drag to a taker around it, so that a list scrolls from here as
  // well. If there is none, the drag starts editing and selects.
  if (!editing_)
    ForDragsAround(Object(), [&](IDrag& around) {
      around.OnBeginDrag(event);
      isTaken = true;
    });
  if (isTaken || !label) return;
  BeginEditing();
  EndComposing();
  selecting_ = true;
  // From the press and not from the present position, or the letters passed before the drag
  // threshold would be missed.
  anchor_ = PlaceNear(event.pressPosition);
}

void TextInput::OnDrag(const PointerEvent& event) {
  if (selecting_) return MoveTo(PlaceNear(event.position), true);
  ForDragsAround(Object(), [&](IDrag& around) { around.OnDrag(event); });
}

void TextInput::OnEndDrag(const PointerEvent& event) {
  if (!std::exchange(selecting_, false)) ForDragsAround(Object(), [&](IDrag& around) { around.OnEndDrag(event); });
}

// ---- what is seen ----

void TextInput::Enabled() {
  Control::Enabled();
  if (label) {
    // The label keeps its letter size, because KeepCaretInView moves a text that is too long
    // instead.
    label->shrinks = false;
    label->wraps = label->lines != 1;
  }
  Refresh();
}

void TextInput::Disabled() {
  EndEditing();
  Control::Disabled();
}

void TextInput::Refresh() {
  std::string shown = text;
  // Only the shown string gets the syllable. It also hides the placeholder while the text itself
  // is still empty.
  if (editing_) shown.insert(caret_, composed_);
  if (placeholder) placeholder->SetActive(shown.empty());
  // Starts the blinking anew, so the caret is visible right after each change or move.
  blink_ = 0;
  if (!label) return;
  label->SetText(shown);
  FindStops();
}

void TextInput::Tick() {
  if (!label) return;
  // The stops depend on the label's area, so a new size calls for a new layout even when the field
  // is not in use.
  if (label->Object().GetRect().Area() != shownArea_) FindStops();
  if (!editing_) return;
  blink_ += World::Current().clock.UnscaledDelta();
  ShowCaret();
}

void TextInput::FindStops() {
  stops_.clear();
  shownArea_ = label->Object().GetRect().Area();
  const std::string& shown = label->GetText();
  // An empty text is laid out as a blank, so that there is a first letter whose pen gives the
  // caret its place.
  const TextLayout layout = TextLayout::Of(shown.empty() ? " " : shown, *label, shownArea_.width, shownArea_.height);
  const Vec2 corner{shownArea_.x, shownArea_.y};
  // Blanks at which a line was broken have no place of their own.
  auto placed = layout.letters.begin();
  Vec2 end = corner + placed->pen;
  std::size_t byte = 0;
  for (const char32_t letter : Decode(shown)) {
    // A character that the layout left out gets the end of the letter before it. In "ab cd" broken
    // at the blank, the blank's stop lies behind the b, on the upper line.
    if (placed == layout.letters.end() || placed->letter != letter) {
      stops_.push_back({byte, end});
    } else {
      stops_.push_back({byte, corner + placed->pen});
      end = stops_.back().place + Vec2{Letters::Advance(letter, label->style.font) * layout.size, 0};
      ++placed;
    }
    byte = NextCharacter(shown, byte);
  }
  // The stop behind the last character means stops_ is not empty after this, and the offsets rise
  // throughout, as the binary search in StopAt requires.
  stops_.push_back({shown.size(), end});
  // Goes first, for ShowMarks copies the label's position and ShowCaret converts through it to the
  // screen.
  KeepCaretInView();
  ShowMarks();
  ShowCaret();
}

const TextInput::Stop& TextInput::StopAt(std::size_t byte) const {
  const auto found = std::ranges::lower_bound(stops_, byte, {}, &Stop::byte);
  return found == stops_.end() ? stops_.back() : *found;
}

// Between two letters as they are seen.
std::size_t TextInput::PlaceNear(Vec2 pixel) const {
  const Vec2 finger = Canvas::ToObject(label->Object(), pixel);
  const float lineHeight = Letters::LineHeight(label->style.font) * label->style.size;
  const auto distance = [&](const Stop& stop) {
    // A line's middle is taken as a quarter of its height above the baseline. With a height of 40
    // and a baseline at 100, a finger between 90 and 130 is on that line. The factor of 10000
    // makes the line count before the distance sideways.
    const float linesAway = std::round((stop.place.y + lineHeight / 4 - finger.y) / lineHeight);
    return std::abs(stop.place.x - finger.x) + 10000 * std::abs(linesAway);
  };
  const std::size_t place = std::ranges::min_element(stops_, {}, distance)->byte;
  // A stop may lie inside a letter made of several characters. If stepping back and forth does not
  // return to it, the start of that letter is taken.
  const std::size_t before = PreviousLetter(text, place);
  return NextLetter(text, before) == place ? place : before;
}

// The first or last place of the caret's line.
std::size_t TextInput::LineEnd(bool atItsEnd) const {
  const float line = StopAt(caret_).place.y;
  // An exact comparison works, as stops on a line share the same height, including blanks at its
  // break.
  const auto isHere = [&](const Stop& stop) { return stop.place.y == line; };
  if (!atItsEnd) return std::ranges::find_if(stops_, isHere)->byte;
  return std::find_if(stops_.rbegin(), stops_.rend(), isHere)->byte;
}

// Above or below the caret; the text's begin or end where there is no such line.
std::size_t TextInput::OtherLine(float lines) const {
  const Stop& now = StopAt(caret_);
  const float line = now.place.y + lines * Letters::LineHeight(label->style.font) * label->style.size;
  const Stop* nearest = nullptr;
  for (const Stop& stop : stops_)
    if (std::abs(stop.place.y - line) < 1 &&
        (!nearest || std::abs(stop.place.x - now.place.x) < std::abs(nearest->place.x - now.place.x)))
      nearest = &stop;
  return nearest ? nearest->byte : lines > 0 ? 0 : text.size();
}

// Moves the label under the edges of its parent: the caret shows, and no room is left free at an end.
void TextInput::KeepCaretInView() {
  Rect& rect = label->Object().GetRect();
  const float height = Letters::LineHeight(label->style.font) * label->style.size;
  const float ascent = Letters::Ascent(label->style.font) * label->style.size;
  const Vec2 caret = StopAt(caret_ + composed_.size()).place;
  const auto [left, right] = std::ranges::minmax(stops_, {}, [](const Stop& stop) { return stop.place.x; });
  const auto moved = [](float now, float from, float to, float begin, float end, float low, float high) {
    // A text that fits is not moved at all.
    if (end - begin <= high - low) return 0.0f;
    now = std::clamp(now, high - to, std::max(high - to, low - from));
    // For a text from 0 to 300 in a window from 0 to 100, the offset stays between -200 and 0, so
    // no free room opens at either end.
    return std::clamp(now, high - end, low - begin);
  };
  const Box& area = shownArea_;
  const Vec2 now = rect.AnchoredPosition();
  const Vec2 wanted{moved(now.x, caret.x - barWidth, caret.x + barWidth, left.place.x, right.place.x + barWidth, area.x,
                          area.x + area.width),
                    moved(now.y, caret.y + ascent - height, caret.y + ascent, stops_.back().place.y + ascent - height,
                          stops_.front().place.y + ascent, area.y, area.y + area.height)};
  // Out of use, the label returns to its base position.
  if (!editing_) return rect.SetAnchoredPosition({});
  rect.SetAnchoredPosition(wanted);
}

MeshView& TextInput::MakeMark(const char* name, SceneObject& parent) {
  MeshView& view = World::Current().Make(name, &parent).Add<MeshView>();
  view.color = label->style.color;
  return view;
}

static void AddBox(Mesh& mesh, const Box& box) {
  // Indices continue behind the vertices already there, so several boxes can share one mesh.
  const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
  const Vec2 low{box.x, box.y}, high{box.x + box.width, box.y + box.height};
  for (const Vec2 place : {low, Vec2{low.x, high.y}, high, Vec2{high.x, low.y}})
    mesh.vertices.push_back({.place = place});
  for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.triangles.push_back(first + corner);
}

void TextInput::ShowCaret() {
  const bool isSeen = editing_ && caret_ == anchor_ && static_cast<int>(blink_ / blinkSeconds) % 2 == 0;
  // Comes before the early return, so that the bar disappears when the editing ends.
  if (bar_) bar_->Object().SetActive(isSeen);
  if (!editing_) return;
  const float height = Letters::LineHeight(label->style.font) * label->style.size;
  const float low = Letters::Ascent(label->style.font) * label->style.size - height;
  const Vec2 place = StopAt(caret_ + composed_.size()).place;
  const Vec2 corner = Canvas::ToScreen(label->Object(), place + Vec2{0, low});
  const Vec2 top = Canvas::ToScreen(label->Object(), place + Vec2{barWidth, low + height});
  // Input gets the caret's box on the screen even while the bar is dark in its blinking or
  // something is selected.
  Input::Current().caret = {corner.x, corner.y, top.x - corner.x, top.y - corner.y};
  if (!isSeen) return;
  if (!bar_) {
    bar_ = &MakeMark("Caret", label->Object());
    auto mesh = std::make_shared<Mesh>();
    AddBox(*mesh, {-barWidth / 2, low, barWidth, height});
    bar_->mesh = mesh;
  }
  bar_->Object().SetPosition(AtDepth(place, 0));
}

// A shade behind what is selected, and a line below the syllable that is being composed.
void TextInput::ShowMarks() {
  const auto [from, to] = composed_.empty() ? Selected() : std::pair(caret_, caret_ + composed_.size());
  const bool isSeen = editing_ && from != to;
  if (marks_) marks_->Object().SetActive(isSeen);
  if (!isSeen) return;
  const Ref<SceneObject> around = label->Object().Parent();
  if (!marks_) {
    marks_ = &MakeMark("Marks", *around);
    // Takes the label's own index among its siblings, which puts the marks before it and thus
    // behind its letters.
    marks_->Object().SetSiblingIndex(label->Object().SiblingIndex());
  }
  const float height = Letters::LineHeight(label->style.font) * label->style.size;
  const float low = Letters::Ascent(label->style.font) * label->style.size - height;
  auto mesh = std::make_shared<Mesh>();
  const Stop* begin = &StopAt(from);
  for (const Stop* stop = begin; stop->byte <= to; ++stop) {
    const bool isLast = stop->byte == to;
    // One box for each line. With "abc def" broken at the blank and 1 to 5 selected, the first box
    // runs from the b to the end of the c, the second covers the d. The stop at `to` ends the loop
    // before stop[1] could reach past the last one.
    if (!isLast && stop[1].place.y == begin->place.y) continue;
    AddBox(*mesh, {begin->place.x, begin->place.y + low, stop->place.x - begin->place.x,
                   composed_.empty() ? height : barWidth});
    if (isLast) break;
    begin = stop + 1;
  }
  marks_->mesh = mesh;
  marks_->color.a = composed_.empty() ? selectionAlpha : 1;
  // The marks are the label's sibling and not its child, so they have to follow it whenever it was
  // moved.
  marks_->Object().SetPosition(label->Object().Position());
}

}  // namespace engine
