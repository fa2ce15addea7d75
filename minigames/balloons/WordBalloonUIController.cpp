/*
 * Turns the manager's events into what the player sees, and clicks into calls on the manager.
 * StartOver prepares a level and begins it; OnMinigameBegin later builds the grid from
 * CurrentLevelData, and the two end events show or sound the result and report it through Won or
 * Lost. The tutorial is a chain of its own: ShowFTUXStep waits, highlights a word, and
 * OnFTUXWordProcessed starts the next step until no words remain.
 */
#include "minigames/balloons/WordBalloonUIController.h"

#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/balloons/WordBalloonFTUXPointer.h"
#include "minigames/balloons/WordBalloonGrid.h"
#include "minigames/balloons/WordBalloonManager.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames::WordBalloon {

DESCRIBE(WordBalloonUIController, Component) {
  REQUIRED(categoryLabel, letterGrid, levelCompleteOverlay, hintButton, flyoutGroup, flyoutLabel,
           pauseButton, pauseOverlayGroup, ftuxPointer, ftuxMessageBlurb, resetBoardButton,
           newBoardButton);
  FUNCTIONS(Resume, Quit);
}

// Earlier tweens on the object go first, or a fade-out still running would pull the alpha down
// again and switch the object off at its end.
static Tween FadeIn(FadeGroup* group, float seconds) {
  Tween::KillAll(group->object());
  group->SetAlpha(0);
  group->object()->SetActive(true);
  return Tween::Alpha(group->object(), 1, seconds);
}

static Tween FadeOut(const FadeGroup* group, float seconds) {
  SceneObject* const object = group->object();
  return Tween::Alpha(object, 0, seconds).OnComplete([object] { object->SetActive(false); });
}

void WordBalloonUIController::OnStart() {
  Game().OnMinigameBegin.Add(this, &WordBalloonUIController::OnMinigameBegin);
  Game().OnMinigameEnd.Add(this, &WordBalloonUIController::OnMinigameEnd);
  Game().OnLevelComplete.Add(this, &WordBalloonUIController::OnLevelComplete);
  hintButton->clicked.Add(this, &WordBalloonUIController::OnHintClicked);
  // Reset hands the manager a pointer to its own CurrentLevelData, so InitializeGame has to cope
  // with a source that is also its target. A null pointer asks for a new level.
  resetBoardButton->clicked.Add(this, [this] { OnBoardButton(&Game().CurrentLevelData); });
  newBoardButton->clicked.Add(this, [this] { OnBoardButton(nullptr); });
  // Within a session the pause click comes from the frame; standing alone, the screen listens to
  // its own button.
  MinigameManager* const session = MinigameManager::Instance();
  (session ? session->OnPauseClicked : pauseButton->clicked)
      .Add(this, &WordBalloonUIController::OnPauseClicked);
}

// ---- a level ----

void WordBalloonUIController::StartOver(const WordBalloonLevelData* level) {
  // The tutorial and the flyout are stopped before the level changes, so that no delayed step or
  // old message runs on into the new one.
  EndFTUX();
  flyoutGroupSeq.Kill();
  flyoutGroup->object()->SetActive(false);
  // Only the old letters fade. OnMinigameBegin puts the alpha back to 1 at once for the new ones.
  Tween::Alpha(letterGrid->object(), 0, 0.5f);
  Game().InitializeGame(level);
  Game().BeginGame();
}

// A level that has been won or lost stays so.
void WordBalloonUIController::OnBoardButton(const WordBalloonLevelData* level) {
  if (Game().TakesMoves()) StartOver(level);
}

void WordBalloonUIController::OnMinigameBegin() {
  const WordBalloonLevelData& level = Game().CurrentLevelData;
  FadeOut(levelCompleteOverlay, 0.1f);
  categoryLabel->SetText(level.category);
  letterGrid->Get<FadeGroup>()->SetAlpha(1);
  letterGrid->ClearGrid();
  letterGrid->CreateGrid(level.gridData, level.columnLimit);
  Audio().PlayGameSpecificSound("Inflate");
  for (const auto& button : {hintButton, resetBoardButton, newBoardButton})
    button->object()->SetActive(!Game().IsFTUX());
  // This comes after CreateGrid because the tutorial asks the grid for its slots and for a word to
  // show.
  if (Game().IsFTUX()) StartFTUX();
}

void WordBalloonUIController::OnLevelComplete() {
  FadeIn(levelCompleteOverlay, 0.1f);
  Audio().PlayGameSpecificSound("Win");
  Game().Won(kResultSeconds);
}

void WordBalloonUIController::OnMinigameEnd() {
  Audio().PlayGameSpecificSound("Lose");
  Game().Lost(kResultSeconds);
}

// The grid is asked for a word that can be solved as the letters lie now, so the hint fits the
// current board. An empty answer gives a message and highlights nothing.
void WordBalloonUIController::OnHintClicked() {
  if (!Game().TakesInput()) return;
  const std::vector<int> word = letterGrid->GetSolvableSlotSequence();
  if (word.empty())
    return ShowFlyoutStatus(Localization::Localize("balloons_no_hints", "No hints found!"));
  letterGrid->HighlightSlots(word);
  Audio().PlayGameSpecificSound("Hint");
}

void WordBalloonUIController::ShowFlyoutStatus(const std::string& message) {
  flyoutLabel->SetText(message);
  flyoutGroupSeq.Kill();
  // FadeIn has to run before the fade-out is built, since it kills every tween on the same object.
  // A message takes 0.1 + 2.5 + 0.3 = 2.9 seconds in all unless a newer one cuts it short.
  const Tween appear = FadeIn(flyoutGroup, 0.1f);
  flyoutGroupSeq = Sequence(this).Append(appear).Wait(2.5f).Append(FadeOut(flyoutGroup, 0.3f));
}

// ---- pause ----

void WordBalloonUIController::OnPauseClicked() {
  // The same button opens and closes the overlay. FadeIn makes it active at once, so a second
  // click resumes even during the fade.
  if (pauseOverlayGroup->object()->active()) return Resume();
  FadeIn(pauseOverlayGroup, 0.15f);
  Audio().PlayButtonSound();
}

void WordBalloonUIController::Resume() {
  pauseOverlayGroup->object()->SetActive(false);
  Audio().PlayButtonSound();
}

void WordBalloonUIController::Quit() {
  // Closing the overlay first makes a second call do nothing, so the game-over window is asked for
  // once.
  if (!pauseOverlayGroup->object()->active()) return;
  pauseOverlayGroup->object()->SetActive(false);
  if (auto* const frame = MinigamesUIController::Instance()) frame->ShowGameOver();
}

// ---- the tutorial ----

void WordBalloonUIController::StartFTUX() {
  letterGrid->OnWordProcessed.AddOnce(this, &WordBalloonUIController::OnFTUXWordProcessed);
  ftuxHighlightTween = Tween::Delay(this, 0.1f, {this, &WordBalloonUIController::ShowFTUXStep});
}

// The step follows from the words already found. With 4 required and 4 remaining, the first
// message shows and the grid is locked until the pointer comes; at 3 remaining the second message
// shows. From 2 found on, the card is hidden and the grid free, and the pointer comes only after 3
// seconds.
void WordBalloonUIController::ShowFTUXStep() {
  const size_t found = Game().CurrentLevelData.requiredWords.size() - Game().RemainingWords.size();
  const bool guided = found < 2;
  FtuxSetGridInteractable(!guided, {});
  ftuxMessageBlurb->object()->parent()->SetActive(guided);
  ftuxMessageBlurb->SetText(
      found == 0
          ? Localization::Localize("balloons_find_words", "Find words to pop Balloons")
          : Localization::Localize("balloons_pop_all", "Pop every Balloon to complete the level"));
  ftuxHighlightTween = Tween::Delay(this, guided ? 0.1f : 3, [this] {
    FtuxHighlightAction(letterGrid->GetSolvableSlotSequence());
  });
}

void WordBalloonUIController::FtuxHighlightAction(const std::vector<int>& slotSequence) const {
  if (slotSequence.empty()) return;
  // From here only the tiles of the shown word react, even in a step that began with a free grid.
  FtuxSetGridInteractable(false, slotSequence);
  ftuxPointer->object()->SetActive(true);
  ftuxPointer->MoveAlong(letterGrid->GetSlotFromUid(slotSequence.front())->object(),
                         letterGrid->GetSlotFromUid(slotSequence.back())->object(), 1,
                         Loop::kRestart, Ease::kLinear);
}

// Slots in the list get the opposite of blanketState. With false and {3, 4}, tiles 3 and 4 can be
// used and the others cannot.
void WordBalloonUIController::FtuxSetGridInteractable(bool blanketState,
                                                      const std::vector<int>& exclusionList) const {
  for (const auto& [id, slot] : letterGrid->LetterSlots())
    slot->letterTile->interactable = blanketState != (std::ranges::count(exclusionList, id) > 0);
}

// A wrong word leaves pointer and locks as they are. For a right one, RemainingWords must already
// be up to date when the grid raises this event, as the next step is worked out from it.
void WordBalloonUIController::OnFTUXWordProcessed(bool isWordValid, const std::string&) {
  if (!isWordValid) return;
  HidePointer();
  Game().RemainingWords.empty() ? EndFTUX() : ShowFTUXStep();
}

void WordBalloonUIController::HidePointer() {
  // Stops a pointer still waiting, which would otherwise show up for a step that is over.
  ftuxHighlightTween.Kill();
  ftuxPointer->Stop();
  ftuxPointer->object()->SetActive(false);
}

// StartOver calls this before every level, whether or not a tutorial was running.
void WordBalloonUIController::EndFTUX() {
  letterGrid->OnWordProcessed.Remove(this);
  ftuxMessageBlurb->object()->parent()->SetActive(false);
  HidePointer();
}

}  // namespace KVQ::Minigames::WordBalloon
