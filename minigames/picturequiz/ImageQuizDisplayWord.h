#pragma once
// The answer of the picture quiz: a tile for each letter, and a caret on the next one to fill. When
// the last is filled it hands the word in.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames::ImageQuiz {

class ImageQuizLetterButton;

enum class TileStatus { Empty, Unconfirmed, Confirmed };  // none, the player's, given
enum class TileAnimation {
  AddTileToWordUnconfirmed,
  AddTileToWordConfirmed,
  WithdrawTileFromWord,
  TileBump
};

class ImageQuizDisplayLetter : public Component {
 public:
  Ref<Button> button;
  Ref<Image> backgroundImage;
  Ref<SceneObject> tileContainer, unconfirmedTile, confirmedTile;
  std::vector<Ref<Label>> letterLabel;
  TileStatus CurrentTileStatus = TileStatus::Empty;
  bool IsAnimating = false;

  void Initialize(int indexInWord);
  void SetLetter(char letter) const;
  void SetTileStatus(TileStatus status, bool dontUpdateVisual = false);
  void PlayAnimation(TileAnimation animation, float delay);
  void OnClick();

 private:
  void Land(TileStatus status);
  void OnAnimationComplete();

  int buttonIndex = 0;
  Tween tileAnimationSequence;
};

class ImageQuizDisplayWord : public Component {
 public:
  static constexpr float BACK_TRACK_DELAY = 0.033f;

  Ref<FadeGroup> containerCanvasGroup;
  Ref<Grid> lettersGridLayoutGroup;
  SceneObject* letterTileMoldkit = nullptr;
  Ref<SceneObject> currentInputIndicator;
  float preferredCellSize = 160;

  Event<> OnInputProcessed;  // a button's letter has been placed
  bool AllowInput = false, AllowErase = false;

  int CaretPosition() const { return caretPosition; }
  int FilledLettersCount() const { return int(GetCurrentInput().size()); }
  std::string GetCurrentInput() const;
  bool TakesLetters() const;
  bool TakesHints() const { return TakesLetters() && AllowErase; }  // which take back what is typed
  bool IsLetterOccupied(int index) const { return places_[index].letter != 0; }
  bool IsLetterGiven(int index) const { return places_[index].given; }
  bool IsFound() const;  // all that is missing
  bool IsTilesAnimating() const;

  void Initialize(int numberOfLetters);
  void AddInput(char letter, ImageQuizLetterButton* originatingButton);
  void EraseLetter(int letterIndex);  // and all after it that are not given
  bool GiveLetterHint();              // false: none can be given now
  bool GiveLetterHint(int letterIndex);
  void ShowAnswer() const;
  void FadeVisible(bool visible) const;

  void OnResized() override { DetermineCellSize(); }

 private:
  struct Place {
    Ref<ImageQuizDisplayLetter> tile;
    char letter = 0;
    bool given = false, found = false;  // by a hint; by himself, see HintPlaces.h
    Ref<ImageQuizLetterButton> sourceLetterButton;
  };

  int numberOfLetters() const { return int(places_.size()); }
  void DetermineCellSize() const;
  void IncrementInputCursor();
  void RefreshUI();
  void MoveIndicator(int position) const;
  void SubmitCurrentWord();
  Routine SubmitAtRest();
  Routine LockUntilRest();

  std::vector<Place> places_;
  int caretPosition = 0;
};

}  // namespace KVQ::Minigames::ImageQuiz
