/*
 * Edits a text counted in letters, not bytes, with the selection lying between `anchor_` and
 * `caret_`. While the field has the focus, TakeKey() gets the keys. Typing and erasing cut the
 * text around the selection and hand both halves to Change(), which joins them, sets the caret and
 * tells the listeners; SetText() tells nobody. Until Leave(), each late update draws the marks and
 * shifts the label to keep the caret in sight.
 */
#include "engine/ui/controls/TextField.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/TextMarks.h"
#include "engine/ui/touch/Input.h"

#include <SDL_clipboard.h>
#include <SDL_keyboard.h>
#include <algorithm>

const bool TextField::described_ = [] {
  Describe<TextField, Control>("TextField")
      .Field("text", &TextField::text_)
      .Required("label", &TextField::label)
      .Field("placeholder", &TextField::placeholder)
      .Field("limit", &TextField::limit)
      .Field("kind", &TextField::kind)
      .Field("changed", &TextField::changed)
      .Field("submitted", &TextField::submitted);
  return true;
}();

// The letters from `from` up to but without `to`. Numbers outside the text are cut to it, so
// callers need not check: Backspace at the very beginning asks for -1 and changes nothing.
static std::string Part(const std::string& text, int from, int to) {
  const std::vector<std::string> letters = Letters(text);
  std::string part;
  for (int i = std::max(from, 0); i < std::min<int>(to, int(letters.size())); ++i) {
    part += letters[i];
  }
  return part;
}

// Beyond the end of a text; Part() and Select() cut it to the real length. In Type() it stands for
// no limit.
static constexpr int kEnd = 1 << 30;

// ---- the text ----

void TextField::SetText(std::string_view text) {
  text_ = text;
  suggested_ = false;
  anchor_ = caret_ = static_cast<int>(LetterCount(text_));
  Show();
}

void TextField::Suggest(std::string_view text) {
  SetText(text);
  // After SetText(), which clears it. The click that brings the focus then selects the whole text,
  // so that typing replaces it.
  suggested_ = true;
}

std::string TextField::selected() const {
  return Part(text_, first(), last());
}

bool TextField::Accepts(const std::string& letter) const {
  // A letter of several bytes gives 0. It passes the test for control characters but is neither
  // digit nor plain, so numbers and e-mail addresses refuse it.
  const unsigned char c = letter.size() == 1 ? letter[0] : 0;
  const bool digit = c >= '0' && c <= '9';
  if (letter.empty() || (c != 0 && c < ' ') || c == 127) return false;
  if (kind == TextKind::Number && !digit) return false;
  if (kind == TextKind::Email) {
    const bool plain = digit || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    const bool sign = c != 0 && Contains("!#$%&'*+-/=?^_`{|}~.@", letter);
    if (!plain && !sign) return false;
  }
  return !accepts || accepts(letter);
}

void TextField::Type(std::string_view typed) {
  const std::string before = Part(text_, 0, first()), after = Part(text_, last(), kEnd);
  size_t room = limit > 0 ? size_t(limit) : size_t(kEnd);
  // Selected letters do not count, for they are replaced: with a limit of 10, a text of 8 with 3
  // selected has room for 5. The minimum keeps the unsigned number from wrapping when the text is
  // already too long.
  room -= std::min(room, LetterCount(before) + LetterCount(after));

  std::string added;
  for (const std::string& letter : Letters(Replace(typed, "\n", " "))) {
    if (room == 0) break;
    // Refused letters are left out and use up no room: "a1b2" typed into a number field adds "12".
    if (!Accepts(letter)) continue;
    added += letter;
    --room;
  }
  // If nothing was accepted, the selected text stays.
  if (!added.empty()) Change(before + added, after);
}

void TextField::Erase(int from, int to) {
  // A selection goes before the given range, which is why Cut() can pass 0 and 0.
  if (first() != last()) {
    from = first();
    to = last();
  }
  Change(Part(text_, 0, from), Part(text_, to, kEnd));
}

// The caret comes to stand between the two. An accent typed alone joins the letter before it.
void TextField::Change(const std::string& before, const std::string& after) {
  const std::string old = std::exchange(text_, Part(before + after, 0, kEnd));
  suggested_ = false;
  anchor_ = caret_ = static_cast<int>(LetterCount(before));
  Show();
  // Told last, when label and caret already fit the new text.
  if (text_ != old) changed(text_);
}

void TextField::Select(int from, int to) {
  const int count = static_cast<int>(LetterCount(text_));
  anchor_ = std::clamp(from, 0, count);
  caret_ = std::clamp(to, 0, count);
}

// ---- the clipboard ----

void TextField::Copy() const {
  if (first() != last()) SDL_SetClipboardText(selected().c_str());
}

void TextField::Cut() {
  if (first() == last()) return;
  Copy();
  Erase(0, 0);
}

void TextField::Paste() {
  char* text = SDL_GetClipboardText();
  // By way of Type(), so the limit and the refused letters hold for pasted text, too.
  if (text) Type(RepairUtf8(text));
  // SDL hands the text over, and the caller has to free it.
  SDL_free(text);
}

// ---- keys ----

void TextField::Focus() {
  if (focused_ || !answers()) return;
  focused_ = true;
  Select(kEnd, kEnd);
  Input::TakeKeys(this, {this, &TextField::TakeKey});
  SDL_StartTextInput();
}

void TextField::Leave() {
  if (!focused_) return;
  // Cleared first: if a listener of `ended` calls Leave() again, it returns at once.
  focused_ = false;
  Input::LeaveKeys(this);
  if (SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
  // Once more by hand, since OnLateUpdate() draws only with the focus. This hides the marks and
  // moves the label back.
  ShowMarks();
  // A copy, so that a listener may set a new text while it still reads this one.
  ended(std::string(text_));
}

bool TextField::TakeKey(const KeyPress& press) {
  const std::string& key = press.key;
  if (!press.text.empty()) {
    Type(press.text);
  } else if (press.command) {
    Command(key);
  } else if (key == "Return" || key == "Keypad Enter") {
    // Before `submitted`, so `ended` comes first, and a listener may give the field the focus
    // again.
    Leave();
    submitted(text_);
  } else if (key == "Back") {
    Leave();
  } else if (key == "Backspace") {
    Erase(caret_ - 1, caret_);
  } else if (key == "Delete") {
    Erase(caret_, caret_ + 1);
  } else if (key == "Left") {
    // Without selecting, an arrow key only goes to the near end of a selection and not a letter
    // further.
    MoveCaret(press.selecting || first() == last() ? caret_ - 1 : first(), press.selecting);
  } else if (key == "Right") {
    MoveCaret(press.selecting || first() == last() ? caret_ + 1 : last(), press.selecting);
  } else if (key == "Home" || key == "End") {
    MoveCaret(key == "Home" ? 0 : kEnd, press.selecting);
  }
  return true;
}

void TextField::Command(std::string_view key) {
  if (key == "A") Select(0, kEnd);
  if (key == "C") Copy();
  if (key == "X") Cut();
  if (key == "V") Paste();
}

void TextField::MoveCaret(int to, bool selecting) {
  Select(selecting ? anchor_ : to, to);
}

// ---- fingers ----

int TextField::LetterAt(const Pointer& pointer) const {
  return label ? label->layout().CaretAt(label->object()->FromWorld(pointer.position)) : 0;
}

void TextField::OnPointerDown(const Pointer& pointer) {
  if (focused_ && !suggested_) MoveCaret(LetterAt(pointer), false);
}

void TextField::OnPointerClick(const Pointer& pointer) {
  if (focused_) return;
  Focus();
  // Focus() does nothing when the control does not answer.
  if (!focused_) return;
  if (suggested_) return Select(0, kEnd);
  MoveCaret(LetterAt(pointer), false);
}

bool TextField::WantsDrag(const Pointer&) const {
  return focused_;
}

void TextField::OnDrag(const Pointer& pointer) {
  if (focused_) MoveCaret(LetterAt(pointer), true);
}

void TextField::OnUpdate() {
  if (!focused_) return;
  const Vec2 finger = object()->FromWorld(Input::position());
  // Asked in each frame: a press anywhere outside ends the editing, and so does switching the
  // field off.
  if (!answers() || (Input::pressed() && !object()->rect().Contains(finger))) Leave();
}

// ---- the look ----

void TextField::Show() {
  if (placeholder) placeholder->SetActive(text_.empty());
  if (!label) return;
  // Typed text is shown as it is, so marks in it do not format it.
  label->SetRich(false);
  label->SetText(text_);
}

void TextField::OnLateUpdate() {
  if (focused_) ShowMarks();
}

void TextField::ShowMarks() {
  if (!label) return;
  SceneObject* const object = label->object();
  if (!marks_) {
    // Made when first needed. As a stretched child of the label it shares the label's space and
    // moves along with it.
    SceneObject* made = SceneObject::Make("Marks", object);
    made->SetPivot(object->pivot());
    made->Stretch();
    marks_ = made->Add<TextMarks>();
  }
  marks_->object()->SetActive(focused_);
  marks_->SetColor(label->color());

  const TextLayout& layout = label->layout();
  const Rect caret = layout.Caret(caret_), room = object->rect();
  const bool selects = first() != last();
  marks_->SetCaret(selects ? Rect{} : caret);
  std::vector<Rect> selection;  // one for each line
  for (int i = first(); i < std::min(last(), layout.letterCount()); ++i) {
    const Rect letter = layout.letter(i);
    // Another y means another line. Two letters from 0 to 10 and from 10 to 18 on the same line
    // become one rectangle 18 wide.
    if (selection.empty() || selection.back().y != letter.y) selection.push_back(letter);
    Rect& line = selection.back();
    const float right = std::max(line.right(), letter.right());
    line.x = std::min(line.x, letter.x);
    line.w = right - line.x;
  }
  marks_->SetSelection(std::move(selection));

  // A text that fits stays where it is.
  const bool fits = !focused_ || layout.size().x <= room.w;
  // Moves no further than needed. In a room from -100 to 100 a caret at 130 turns a shift of 0
  // into -30; back at 50 the limits are -150 and 50, and the text stays at -30.
  const float shift = fits ? 0 : std::clamp(shift_, room.left() - caret.x, room.right() - caret.x);
  // Only the difference is added, so the label's own place is kept.
  object->SetAnchored(object->anchored() + Vec2{shift - shift_, 0});
  shift_ = shift;
}
