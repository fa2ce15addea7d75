/*
 * Follows the word above the wheel from its first letter to the end of its fade. A listener writes
 * down the fade notifications in the order they arrive, and the tests compare that record with the
 * text and the opacity. The fade out starts when the board is asked to check a word.
 */
#include "app/NotificationCenter.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "tests/words/input/WheelTest.h"

namespace {
struct FadeListener : Component {
  void OnFadeInBegin() { notes += "in "; }
  void OnFadeOutBegin() { notes += "out "; }
  void OnFadeOutComplete() { notes += "gone "; }
  void OnCreated() override {
    for (const auto name : {"OnFadeInBegin", "OnFadeOutBegin", "OnFadeOutComplete"})
      NotificationCenter::DefaultCenter()->AddObserver(this, name);
  }
  // Empties the notes as well, so each check sees only what came since the last one.
  std::string Take() { return std::exchange(notes, {}); }
  std::string notes;
};
DESCRIBE(FadeListener, Component) {
  FUNCTIONS(OnFadeInBegin, OnFadeOutBegin, OnFadeOutComplete);
}
}  // namespace

TEST_F(WheelTest, WordFadesAfterItsVerdictUnlessTheNextBegins) {
  auto* const listener = root_->Add<FadeListener>();
  Load("S|T|A|R|E", "STARE");
  Spell("AT");
  // One "in" for each of the two letters, then "out" from the board's verdict.
  EXPECT_EQ(listener->Take(), "in in out ");
  EXPECT_TRUE(preview().IsInvisibleOrFading());
  Frames(36);
  EXPECT_EQ(listener->Take(), "gone ");
  EXPECT_EQ(preview().GetText(), "");
  EXPECT_EQ(preview().content->Get<FadeGroup>()->alpha(), 0);

  Spell("AT");
  // Twelve frames are too few for the fade to end. The new word stops it, so no "gone" may follow,
  // and SE must not be wiped later.
  Frames(12);
  Begin("SE");
  Frames(60);
  EXPECT_EQ(listener->Take(), "in in out in in ");
  EXPECT_EQ(preview().GetText(), "SE");
  EXPECT_EQ(preview().content->Get<FadeGroup>()->alpha(), 1);
}

// A preview that is not visible reports both notes within the call, and here the text stays.
TEST_F(WheelTest, FadingWhatIsNotSeenIsDoneAtOnce) {
  auto* const listener = root_->Add<FadeListener>();
  preview().SetText("AT");
  preview().FadeOut();
  EXPECT_EQ(listener->Take(), "out gone ");
  EXPECT_EQ(preview().GetText(), "AT");
}

TEST_F(WheelTest, PillGrowsWithItsWord) {
  // The indexes choose tiles, not letters: 1, 0, 2 reads qu, a, ñ, shown in capitals.
  preview().tileStrings = {"a", "qu", "ñ"};
  preview().SetIndexes({1, 0, 2});
  EXPECT_EQ(preview().GetText(), "QUAÑ");
  EXPECT_FLOAT_EQ(preview().backgroundRT->width(),
                  preview().text->wantedSize().x + preview().extraBackgroundWidth);
  preview().SetActive(true, false);
  EXPECT_TRUE(preview().content->active());
  preview().SetIndexes({});
  preview().SetActive(true, false);
  EXPECT_FALSE(preview().content->active());
}

// After the refusal, lifting the finger must not submit, nor may a second press of the submit
// button; a single AT at the end proves both.
TEST_F(WheelTest, ButtonsSubmitOrDropTheWord) {
  Load("S|T|A|R|E", "STARE");
  Begin("AT");
  preview().OnClick_DenyButton();
  EXPECT_TRUE(board_->words.empty());
  EXPECT_EQ(Lit(), "");
  Lift(At('T'));
  Begin("AT");
  preview().OnClick_SubmitButton();
  preview().OnClick_SubmitButton();
  EXPECT_EQ(board_->words, std::vector<std::string>{"AT"});
}
