#pragma once
// One line of text that the player types. A tap gives it the keys; Return, the back key or a tap
// elsewhere takes them away. Places in the text count letters as the player sees them.

#include "engine/data/Names.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/touch/Pointer.h"

#include <string>
#include <string_view>

class TextMarks;

enum class TextKind : uint8_t {
  Any,
  Number,  // digits only
  Email,   // what an address may hold
};
ENUM_NAMES(TextKind, Any, Number, Email)

class TextField : public Control, public PressHandler, public ClickHandler, public DragHandler {
 public:
  const std::string& text() const { return text_; }
  void SetText(std::string_view text);  // as it is, quietly
  // One that the player has not typed. A tap selects it all, so that typing replaces it.
  void Suggest(std::string_view text);

  // Shows the text. A Mask on the field cuts what is too long for it.
  Ref<Label> label;
  Ref<SceneObject> placeholder;  // shown while there is no text
  int limit = 0;                 // letters; 0: none
  TextKind kind = TextKind::Any;
  Callback<bool(const std::string& letter)> accepts;  // what is typed, besides the kind
  Event<const std::string&> changed;                  // by the player
  Event<const std::string&> submitted;                // with Return
  Event<const std::string&> ended;                    // it has lost the keys, in whatever way

  // ---- while it has the keys ----
  bool focused() const { return focused_; }
  void Focus();
  void Leave();
  int caret() const { return caret_; }
  void Select(int from, int to);  // the caret stands at `to`
  std::string selected() const;
  void Type(std::string_view text);  // in place of the selection
  void Copy() const;
  void Cut();
  void Paste();

  // ---- called by the engine ----
  void OnCreated() override { Show(); }
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnDisabled() override { Leave(); }
  void OnPointerDown(const Pointer& pointer) override;
  void OnPointerClick(const Pointer& pointer) override;
  bool WantsDrag(const Pointer& pointer) const override;
  void OnDrag(const Pointer& pointer) override;

 private:
  static const bool described_;

  bool Accepts(const std::string& letter) const;
  bool TakeKey(const KeyPress& press);
  void Command(std::string_view key);
  void MoveCaret(int to, bool selecting);
  void Erase(int from, int to);
  void Change(const std::string& before, const std::string& after);
  int LetterAt(const Pointer& pointer) const;
  int first() const { return std::min(anchor_, caret_); }
  int last() const { return std::max(anchor_, caret_); }
  void Show();
  void ShowMarks();

  std::string text_;
  bool focused_ = false, suggested_ = false;
  int anchor_ = 0, caret_ = 0;  // the selection lies between them
  Ref<TextMarks> marks_;
  float shift_ = 0;  // of a long text, to keep the caret in sight
};
