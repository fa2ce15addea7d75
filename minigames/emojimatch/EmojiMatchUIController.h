/*
 * Declares the screen object that holds one selected card and one selected phrase side by side,
 * together with the drag, countdown and pause state around them. Choosing either kind runs through
 * the same Select, told apart by the slot that is passed in. Pausing and resuming likewise meet in
 * PauseGame, with the wanted state as its argument. The board starts with input blocked and
 * without a time limit.
 */
#pragma once
// The board of Emoji Match: deals a level, draws the strings, counts down and judges.

#include "app/KestrelSingleton.h"
#include "minigames/emojimatch/EmojiMatchDisplay.h"

namespace KVQ::Minigames {
class MinigameLivesDisplay;
}

namespace KVQ::Minigames::EmojiMatch {

class EmojiMatchUIController : public KestrelSingleton<EmojiMatchUIController> {
 public:
  using Piece = EmojiMatchDisplay;
  static constexpr float wait_for_answer_time = 1.5f;

  Ref<Line> draggingLine, FTUXRenderer;
  Ref<SceneObject> cardParent, phraseParent, FTUXHand, FTUXText;
  Ref<SceneObject> gameplayContainer, pausedContainer;
  // These plain pointers start as null and have to be assigned before they are used.
  SceneObject* matchCardMoldkit = nullptr;
  SceneObject* phraseCardMoldkit = nullptr;
  SceneObject* lrMoldkit = nullptr;
  Ref<MinigameLivesDisplay> livesDisplay;
  Ref<Slider> timerSlider;

  std::vector<Ref<Piece>> spawnedCards;
  Ref<Piece> selectedCard, selectedPhrase;
  float timerDurationToWait = -1;  // seconds left; below 0 the level is untimed
  bool blockInput = true;          // between two tries at the tutorial

  void GetAndDisplayLevel();
  void ClearLevel();
  bool TakesInput() const;
  bool CheckGameComplete() const;
  const Piece* PhraseOf(const Piece& card) const;

  // The slot goes in by reference, so Select can change selectedCard itself; SelectPhrase does the
  // same with the other slot.
  void SelectCard(Piece* card) { Select(selectedCard, card); }
  void SelectPhrase(Piece* phrase) { Select(selectedPhrase, phrase); }
  void MaybeDeselectCard(Piece* card, bool isDragging);
  void MaybeDeselectPhrase(Piece* phrase, bool isDragging);
  bool dragging() const { return dragging_; }
  void BeginDrag();
  void UpdateLineRenderer(const Pointer& pointer);
  void EndDrag();

  void PauseGame(bool pause);
  void OnPauseClicked() { PauseGame(true); }
  void OnPausedResume() { PauseGame(false); }
  void OnPausedQuit();
  void UnpauseForRestart();
  void SetTimerSpeedForHack(float speed) { timerSpeed = speed; }

  void OnUpdate() override;

 private:
  void InitKestrelSingleton() override;
  void DisplayCard(std::string_view emojis, int index);
  void DisplayPhrase(std::string_view phrase, int index);
  void Select(Ref<Piece>& selected, Piece* piece);
  void Deselect(Ref<Piece>& selected, Piece* piece);
  void DropSelection();
  bool CheckMatch();
  void OnFailure();
  Routine TryAgain();
  void Timer();
  void MoveFTUXHand();

  Ref<SceneObject> wrongLine_;
  // timerFullDuration starts at -1 like timerDurationToWait, the value that stands for an untimed
  // level.
  float timerSpeed = 1, timerFullDuration = -1, handSeconds_ = 0, readingSeconds_ = 0;
  bool firstSession = true, dragging_ = false;
};

// Dereferences the instance without a null test, so it may be called only while the controller
// exists.
inline EmojiMatchUIController& Ui() {
  return *EmojiMatchUIController::Instance();
}

}  // namespace KVQ::Minigames::EmojiMatch
