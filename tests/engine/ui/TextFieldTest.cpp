/*
 * Types, taps and swipes into a TextField and checks its text, its selection and who receives the
 * keys. The field shows its text through a label that SetUp adds on a single line, and Before asks
 * that label's layout where a letter stands, so that taps and swipes can aim between letters. Key
 * sends named keys and Type sends text, each followed by a frame.
 */
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Label.h"
#include "tests/engine/ui/TouchTest.h"

#include <SDL.h>

namespace {

class TextFieldTest : public TouchTest {
 protected:
  void SetUp() override {
    field_->label = Make("Text", {100, 500, 600, 100}, field_->object())->Add<Label>();
    field_->label->SetAlign(TextAlign::Left);
    field_->label->SetWrap(false);
  }
  // The caret in front of the letter with this index, counted from 0; the length of the text gives
  // its end.
  Vec2 Before(int letter) const {
    const Rect caret = field_->label->layout().Caret(letter);
    return field_->label->object()->ToWorld(caret.centre());
  }

  TextField* field_ = Pad("Field", {100, 500, 600, 100})->Add<TextField>();
};

TEST_F(TextFieldTest, EditsByLetters) {
  field_->SetText("äbc");
  Tap(Before(3));
  ASSERT_TRUE(field_->focused());
  struct Step {
    std::string keys, text, selected;
  };
  // Each word is a key: ^ with the command key, + selecting, ' typed text.
  const Step steps[] = {
      {"'é", "äbcé", ""},
      {"'e '\u0301", "äbcéé", ""},  // an accent that comes alone
      {"Backspace Left Backspace", "äbé", ""},
      {"Home Delete 'X", "Xbé", ""},
      {"+Right +Right", "Xbé", "bé"},
      {"'Q", "XQ", ""},
      {"+Left ^C Home ^V", "QXQ", ""},
      {"^A ^X", "", ""},
      {"Backspace Delete Left Right ^V", "QXQ", ""},
      {"+Home Left 'a", "aQXQ", ""},
      {"^A Right '\u0301", "aQXQ\u0301", ""},
  };
  // The steps share one field, so text, caret, selection and clipboard carry over and the order
  // matters. For example, ^X empties "QXQ" in one step and ^V brings it back in the next.
  for (const Step& step : steps) {
    for (std::string key : Split(step.keys, " ")) {
      const char mark = key[0];
      // Keys are split at spaces, so typed text in the table can't contain one.
      if (mark == '\'' || mark == '^' || mark == '+') key.erase(0, 1);
      mark == '\'' ? Type(key) : Key(key, mark == '^', mark == '+');
    }
    EXPECT_EQ(field_->text(), step.text) << step.keys;
    EXPECT_EQ(field_->selected(), step.selected) << step.keys;
    EXPECT_EQ(field_->label->text(), step.text);
  }
}

TEST_F(TextFieldTest, TypingReplacesASuggestionHoweverOftenItWasTapped) {
  field_->Suggest("Guest_1234");
  Tap(Before(3));
  // A second tap would normally just move the caret, but the suggestion must still be replaced as
  // a whole.
  Tap(Before(5));
  Type("Anna");
  EXPECT_EQ(field_->text(), "Anna");
  field_->Leave();
  // Once typed over, the text is the player's own: the tap sets the caret at the end and "b" is
  // added.
  Tap(Before(4));
  Type("b");
  EXPECT_EQ(field_->text(), "Annab");
}

TEST_F(TextFieldTest, TakesOnlyWhatFits) {
  struct Case {
    TextKind kind;
    int limit;
    std::string typed, text;
  };
  // A limit of 0 means none. Limits count letters, not bytes, and what the kind rejects doesn't
  // use them up: "1a2 3-45" with a limit of 4 gives "1234".
  for (const Case& c : {Case{TextKind::Any, 0, "a <b>\n1\x07", "a <b> 1"},
                        {TextKind::Any, 3, "äöüß", "äöü"},
                        {TextKind::Number, 4, "1a2 3-45", "1234"},
                        {TextKind::Email, 0, "A b.c+d@e-f.org\"é", "Ab.c+d@e-f.org"}}) {
    field_->SetText("");
    field_->kind = c.kind;
    field_->limit = c.limit;
    field_->Focus();
    Type(c.typed);
    EXPECT_EQ(field_->text(), c.text);
  }
}

TEST_F(TextFieldTest, KeepsTheKeysWhileItIsUsed) {
  field_->placeholder = Make("Hint", {}, field_->object());
  std::string told;
  field_->changed.Add(field_, [&](const std::string& text) { told += text + " "; });
  field_->submitted.Add(field_, [&](const std::string& text) { told += "(" + text + ") "; });
  // Without focus the field leaves the keys to the game, so this "a" is missing from told below.
  Type("a");
  EXPECT_EQ(Input::typed(), "a");
  Tap({200, 550});
  EXPECT_TRUE(field_->placeholder->active());
  Type("b");
  EXPECT_EQ(Input::typed(), "");
  EXPECT_FALSE(field_->placeholder->active());
  Key("Return");
  EXPECT_EQ(told, "b (b) ");

  const auto leave = [&](const char* how, const auto& action) {
    field_->Focus();
    EXPECT_TRUE(field_->focused());
    action();
    EXPECT_FALSE(field_->focused()) << how;
  };
  leave("back", [&] { Key("Back"); });
  leave("a tap elsewhere", [&] { Tap({500, 1500}); });
  leave("off", [&] { field_->SetInteractable(false), Frame(); });
  // A field that can't be used doesn't take the focus either.
  field_->Focus();
  EXPECT_FALSE(field_->focused());
}

TEST_F(TextFieldTest, SelectsUnderTheFingerAndKeepsTheCaretInSight) {
  field_->SetText("one two");
  field_->Focus();
  Frame();
  Swipe(Before(4), Before(7));
  EXPECT_EQ(field_->selected(), "two");
  const Vec2 rest = field_->label->object()->position();
  Type(std::string(60, 'm'));
  // The field spans 100 to 700. The text is far wider, so the label has to shift to keep the caret
  // inside, with one unit of tolerance.
  EXPECT_LE(Before(field_->caret()).x, 701);
  Key("Home");
  EXPECT_GE(Before(0).x, 99);
  Key("End");
  // Back leaves the field, unlike Backspace, and the label returns to where it rested.
  Key("Back");
  EXPECT_EQ(field_->label->object()->position(), rest);
}

}  // namespace
