/*
 * Declares the letter keys and the grid that holds them. The grid is built from a level's letters
 * through Initialize, and the rest of the screen then reaches single keys with GetButton or goes
 * through all of them with LetterButtons. A key carries its own letter, its highlight and whether
 * it is in the answer.
 */
#pragma once
// The letters from which the player of the picture quiz chooses, and the grid that holds them.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

namespace KVQ::Minigames::ImageQuiz {

enum class HighlightState { None, GivenLetter };

class ImageQuizLetterButton : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> spriteDefault, spriteHighlighted;
  Ref<Label> letterLabel;
  HighlightState CurrentHighlightState = HighlightState::None;
  bool IsUsed = false;  // its letter is in the answer

  char Letter() const { return _letter; }
  void SetLetter(char letter);
  void SetHighlight(HighlightState state);
  void ToggleButtonVisibility(bool isVisible);
  void OnClick();

 private:
  char _letter = 0;
  Tween buttonTweener;
};

class ImageQuizLetterButtonGrid : public Component {
 public:
  static constexpr float IdealCellSize = 175;

  SceneObject* letterButtonMoldkit = nullptr;
  Ref<Grid> gridLayoutGroup;
  Ref<FadeGroup> buttonsCanvasGroup;

  const std::vector<Ref<ImageQuizLetterButton>>& LetterButtons() const { return letterButtons; }
  static std::pair<int, int> GetInputGridSize(int totalButtons);  // columns, rows
  // A plain pointer, since the grid keeps its keys in letterButtons; Solve tests it for null
  // before tapping.
  ImageQuizLetterButton* GetButton(char letter, bool getOnlyUnusedButtons) const;

  void Initialize(std::string letters);
  void SetVisible(bool state, bool isAnimated) const;

  // DetermineCellSize is const, so a resize leaves the keys and the row and column counts alone.
  void OnResized() override { DetermineCellSize(); }

 private:
  void InitializeObjects(int rows, int columns);
  void DetermineCellSize() const;

  std::vector<Ref<ImageQuizLetterButton>> letterButtons;
  // Both start at 1, so a resize that comes before Initialize finds no count of zero.
  int gridRowCount = 1, gridColumnCount = 1;
};

}  // namespace KVQ::Minigames::ImageQuiz
