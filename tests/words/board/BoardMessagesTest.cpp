/*
 * Checks when the board may speak: a message holds its place for a while, and praise depends on a
 * run of right answers.
 */
#include "app/player/Player.h"
#include "engine/ui/graphics/Label.h"
#include "tests/words/board/BoardTest.h"
#include "words/board/WGCompliment.h"
#include "words/board/WGGameplayMessage.h"

TEST_F(BoardTest, OneMessageAtATime) {
  auto* const message = Resources::Make<WGGameplayMessage>("words/board/Message", root_);
  Frame();
  EXPECT_TRUE(message->ShowMessage("Found already", true, 4));
  // After 4 s the first message still refuses others; 0.2 s later it gives way.
  Wait(4);
  EXPECT_FALSE(message->ShowMessage("Too soon"));
  EXPECT_EQ(message->message_text->text(), "Found already");
  EXPECT_EQ(message->letterNoText->text(), "4");
  Wait(0.2);
  EXPECT_TRUE(message->ShowMessage("Next"));
  EXPECT_FALSE(message->letterNoObj->active());
}

TEST_F(BoardTest, ThirdAnswerInARowIsPraised) {
  for (const int level : {2, 3}) {
    SCOPED_TRACE(level);
    MakeBoard(GameId::Lexomire);
    App::Player()->SetLevel(level);
    Load("ACT|CAT|CATS|SCAT|TACO");
    // DOG breaks the run, so CAT and CATS make two and SCAT the third. Level 2 gets no praise even
    // then.
    for (const char* const word : {"ACT", "DOG", "CAT", "CATS"}) board().CheckAnswer(word);
    EXPECT_TRUE(board().compliment->IsAvailable2Show());
    board().CheckAnswer("SCAT");
    EXPECT_EQ(board().compliment->IsAvailable2Show(), level == 2);
  }
}
