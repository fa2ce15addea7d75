/*
 * Leads from a played level to the choice of the next book. Display resets the groups, draws the
 * bar and, if there is a library, starts at most one routine: the celebration of a finished book,
 * the renewed question about an open choice, or a shaking book. The first two lead to
 * ShowBookOptions, the celebration by way of the Continue button. A chosen book then passes
 * through OnBookOptionClicked to ShowFinalScreen, where a tap closes the popup.
 * levelCompletePopupParent has to be set before these later steps, which use it unchecked.
 */
#include "words/completion/ChapterBookLevelCompleteDisplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "words/completion/ChapterBookProgressBar.h"
#include "words/completion/ChapterReward.h"
#include "words/completion/CompletionHooks.h"
#include "words/completion/Fades.h"
#include "words/completion/LevelCompletePopup.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/LXQChapterManager.h"

DESCRIBE(ChapterBookLevelCompleteDisplay, Component) {
  REQUIRED(thisMainCanvasGroup, progressBarCanvasGroup, chapterBookProgressBar, progressBarButton,
           button_Library, text_levels_until_reward, bookRewardAnimate, bookRewardProgressBarXfm,
           bookRewardFinalXfm, largeBookRewardGroup, otherBookRewardInfo, button_Continue,
           chooseNextBookDisplay, bookOptionButtons, bookOptions, bookOptionCollectionProgress,
           tapToContinueButton, tapToContinueCanvasGroup);
  FIELDS(afterChoiceCanvasGroup, confetti, heightForBook);
}

// Asked anew at each use. Null means there is no library: Display then stops after the bar, and
// the two library buttons do nothing.
static const CompletionHooks::Library* Library() {
  return CompletionHooks::Get().library();
}

void ChapterBookLevelCompleteDisplay::OnCreated() {
  for (const Ref<Button>& button : {progressBarButton, button_Library})
    button->clicked.Add(this, [] {
      if (Library()) Library()->open();
    });
  button_Continue->clicked.Add(this, &ChapterBookLevelCompleteDisplay::ShowBookOptions);
  // The index is captured by value and later picks from both availableBookOptions and bookOptions,
  // so these lists must keep the order of the buttons.
  for (size_t i = 0; i < bookOptionButtons.size(); ++i)
    bookOptionButtons[i]->clicked.Add(this, [this, i] { OnBookOptionClicked(i); });
  tapToContinueButton->clicked.Add(this, &ChapterBookLevelCompleteDisplay::HandleWindowConcluded);
}

// ---- the book that moves; it and its places have the same parent ----

static void PlaceLike(SceneObject* book, const SceneObject* place) {
  book->SetSize(place->size());
  book->SetPosition(place->position());
  book->SetRotation(place->rotation());
  book->SetScale(place->scale());
}

static void MoveTo(SceneObject* book, const SceneObject* place, float seconds) {
  // Ends a shake or an earlier move, which would otherwise work against the new tweens.
  Tween::KillAll(book);
  // Changing the anchors can shift the book, so its position is kept and put back before the move
  // starts.
  const Vec2 from = book->position();
  book->SetAnchors(place->anchorMin(), place->anchorMax());  // the card may grow meanwhile
  book->SetPosition(from);
  Tween::Size(book, place->size(), seconds);
  Tween::MoveAnchored(book, place->anchored(), seconds).SetEase(Ease::kInOutQuad);
  Tween::Rotate(book, place->rotation(), seconds).SetEase(Ease::kInOutQuad);
  Tween::Scale(book, place->scale(), seconds).SetEase(Ease::kInOutQuad);
}

// ---- after every level ----

void ChapterBookLevelCompleteDisplay::Display(int currentPlayerLevel, float secondsBeforeDisplay) {
  const int level = currentPlayerLevel < 1 ? App::Player()->level() : currentPlayerLevel;
  const bool bookCompleted = ChapterReward::HasOwnReward();
  for (const Ref<FadeGroup>& group :
       {thisMainCanvasGroup, largeBookRewardGroup, otherBookRewardInfo, chooseNextBookDisplay,
        afterChoiceCanvasGroup, tapToContinueCanvasGroup})
    Hide(group);
  ShowLevelsUntilReward(level);
  // Setup has to come first, because it creates the elements from which GrowLastLevel picks the
  // current chapter.
  chapterBookProgressBar->Setup(level, false);
  chapterBookProgressBar->GrowLastLevel(level, 1.3f);
  FadeIn(thisMainCanvasGroup, 0.5f, secondsBeforeDisplay);

  bookRewardAnimate->SetActive(Library());
  if (!Library()) return;
  PlaceLike(bookRewardAnimate, bookRewardProgressBarXfm);
  Library()->show(*bookRewardAnimate,
                  bookCompleted ? Library()->lastBook() : Library()->nextBook());
  if (bookCompleted) {
    StartRoutine(PlayBookCompleteAnimation());
  } else if (!Library()->choices().empty() && !ChapterReward::ChapterEnded()) {
    StartRoutine(AskAgain());
  } else if ((level - 1 - ChapterBookLogic::GetFirstLevelOfBook(level)) % 5 == 0) {
    // True once in five levels, counted from the start of the book: if that starts at level 101,
    // the book shakes when the player has reached 102, 107, 112 and so on.
    StartRoutine(ShakeBook());
  }
}

void ChapterBookLevelCompleteDisplay::ShowLevelsUntilReward(int level) {
  // The current level still has to be played, hence the 1: in a chapter of 20 levels, standing at
  // 18 leaves 3, and standing at 20 leaves 1, which takes the singular text.
  const int left = LXQChapterManager::GetNumLevelsInCurrentChapter() + 1 -
                   LXQChapterManager::GetCurrentLevelWithinChapter();
  const std::string text =
      left > 1
          ? Localization::Localize("x_levels_until_next_reward", "{0} levels until next reward!")
          : Localization::Localize("x_level_until_next_reward", "{0} level until next reward!");
  text_levels_until_reward->SetText(Format(text, left));
  text_levels_until_reward->object()->SetActive(!ChapterBookLogic::ShowChapterComplete(level));
}

Routine ChapterBookLevelCompleteDisplay::ShakeBook() {
  while (true) {
    // The pause runs from the end of one shake to the start of the next, since the tween is
    // awaited too: one round takes 5.75 s.
    co_await Seconds(5);
    co_await Tween::ShakeRotation(bookRewardAnimate, 25, 0.75f);
  }
}

// ---- after the last level of a book ----

Routine ChapterBookLevelCompleteDisplay::PlayBookCompleteAnimation() {
  // MakeRoomForBooks fades the bar out, so this wait leaves time to see the last step grow, which
  // Display delays by 1.3 s.
  co_await Seconds(3.5);
  levelCompletePopupParent->SetTitle(
      Localization::Localize("book_complete_upper", "BOOK COMPLETE"));
  MakeRoomForBooks();
  MoveTo(bookRewardAnimate, bookRewardFinalXfm, 1);
  FadeIn(largeBookRewardGroup, 0.25f);
  // The delay of 1.25 s lets this text begin a quarter of a second after the book has arrived.
  FadeIn(otherBookRewardInfo, 0.5f, 1.25f);
  // As long as the move of the book, so confetti and sound come on its arrival; change both
  // together.
  co_await Seconds(1);
  if (confetti) confetti->SetActive(true);
  PlaySound(GeneralClip::ChapterComplete);
}

void ChapterBookLevelCompleteDisplay::MakeRoomForBooks() {
  levelCompletePopupParent->HideUpperUI(0.5f, 0);
  levelCompletePopupParent->HideLowerUI(0.5f, 0);
  LevelCompletePopup::GrowCard(object(), heightForBook);
  FadeOut(progressBarCanvasGroup, 0.75f);
}

// The player left the window before he had chosen, or was torn away from it.
Routine ChapterBookLevelCompleteDisplay::AskAgain() {
  // There is no large book on this way: ShowBookOptions shrinks the book straight from its place
  // at the bar.
  co_await Seconds(1.5);
  MakeRoomForBooks();
  ShowBookOptions();
}

void ChapterBookLevelCompleteDisplay::ShowBookOptions() {
  FadeOut(largeBookRewardGroup, 0.5f);
  // Shrunk to nothing but not destroyed, because OnBookOptionClicked still needs its parent.
  Tween::Scale(bookRewardAnimate, 0, 0.5f).SetEase(Ease::kInBack);
  // Kept in a member, because the later click brings only an index into this list.
  availableBookOptions = Library()->choices();
  if (availableBookOptions.empty()) return ShowFinalScreen();
  // There are only so many places: five choices for three places become the first three.
  if (availableBookOptions.size() > bookOptions.size())
    availableBookOptions.resize(bookOptions.size());

  levelCompletePopupParent->SetTitle(
      Localization::Localize("your_next_book_upper", "YOUR NEXT BOOK"));
  // Runs over the places, not the choices, so that the spare ones are switched off: one choice for
  // three places leaves two buttons inactive.
  for (size_t i = 0; i < bookOptions.size(); ++i) {
    const bool offered = i < availableBookOptions.size();
    bookOptionButtons[i]->object()->SetActive(offered);
    if (!offered) continue;
    Library()->show(*bookOptions[i], availableBookOptions[i]);
    bookOptionCollectionProgress[i]->SetText(Library()->collection(availableBookOptions[i]));
  }
  FadeIn(chooseNextBookDisplay, 0.25f);
}

void ChapterBookLevelCompleteDisplay::OnBookOptionClicked(size_t chosenIndex) {
  // Removed from all buttons first, so a second tap during the fade cannot choose another book.
  for (const Ref<Button>& button : bookOptionButtons) button->clicked.Remove(this);
  Library()->chooseNextBook(availableBookOptions[chosenIndex]);

  SceneObject* const book = bookOptions[chosenIndex].get();
  // MoveTo copies anchors and anchored position, which mean the same only under the same parent,
  // so the book has to change parents before it moves.
  book->SetParent(bookRewardAnimate->parent());
  FadeOut(chooseNextBookDisplay, 0.25f);
  MoveTo(book, bookRewardProgressBarXfm, 1);
  // After a finished book the bar must show the new one, still empty. Setup looks at the level
  // before the one it is given: if the new book starts at 101 and the player stands there, 101
  // would give the chapter of level 100, so 102 is passed. Without a finished book the bar keeps
  // the state that Display drew.
  const bool begins = ChapterReward::HasOwnReward();
  chapterBookProgressBar->Setup(App::Player()->level() + begins, begins);
  // ShowLevelsUntilReward may have switched this label off at the end of a chapter.
  text_levels_until_reward->object()->SetActive(true);
  FadeIn(progressBarCanvasGroup, 0.5f);
  FadeIn(afterChoiceCanvasGroup, 0.25f);
  levelCompletePopupParent->ShowUpperUI(0.5f, 0);
  // Waits out the move of the chosen book, which also takes 1 s.
  After(1, "final", {this, &ChapterBookLevelCompleteDisplay::ShowFinalScreen});
}

void ChapterBookLevelCompleteDisplay::ShowFinalScreen() {
  FadeIn(afterChoiceCanvasGroup, 0.5f);  // when there was nothing to choose
  FadeIn(tapToContinueCanvasGroup, 0.5f);
}

void ChapterBookLevelCompleteDisplay::HandleWindowConcluded() {
  levelCompletePopupParent->HandleWindowClose(ChapterReward::ChapterEnded());
}
