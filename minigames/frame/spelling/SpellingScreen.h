#pragma once
// The screen of a game in which one hidden word is spelled: answer row, keyboard, hint, result
// marks and pause. A game derives its own from it and adds what asks for the word.

#include "minigames/frame/spelling/SpellingRules.h"
#include "minigames/frame/spelling/SpellingTile.h"
#include "net/tracking/TrackerPurchasePoints.h"

namespace KVQ::Minigames {

class SpellingGuide;

class SpellingScreen : public Component {
 public:
  SceneObject* letterTileMoldkit = nullptr;
  Ref<SceneObject> checkMarkCorrect, checkMarkWrong, answerGroup, tutorialText;
  Ref<Grid> keyboardArea;
  Ref<SceneObject> FTUXHand;
  Vec2 FTUXHandOffset;
  Ref<Button> hintBtn;
  Ref<Label> hintCostText;
  Ref<SceneObject> pauseCanvas;
  std::vector<Ref<SpellingTile>> answerTiles, keyboardTiles;

  virtual SpellingRules& rules() const = 0;
  static int GetKeyboardAreaCol(int keyboardLetterNumber);
  std::string CurrentAnswer() const;

  void ClearUI();
  void OnTileSelected(SpellingTile* tile);
  // That letter and all later ones go back, but for the hinted.
  void OnTileDeselected(SpellingTile* tile, bool fromHint = false);
  void ShowHint();
  void ShowWholeAnswer();
  void OnClickHintBtn();
  void UpdateSuccessLevelUI();
  void UpdateFailedLevelUI(bool on = true);

  void OnClickPause();
  void OnClickResume();
  void OnClickQuit();

  SpellingTile* GetNextLetterInFTUX(int index) const;  // a free key for that place, or none
  void DisableOtherLetterTiles(const SpellingTile* currentFTUXLetterTile);
  void ShowFTUXHand(const SpellingTile* tile);
  void HideFTUXHand() { FTUXHand->SetActive(false); }

  DriverAnswer Solve(Hands& hands, int moves);

  void OnEnabled() override;
  void OnStart() override;
  void OnUpdate() override;

 protected:
  void BuildTiles(std::vector<std::string> letters, int keyboardLetterNum);
  virtual void OnAnswerTileTapped(SpellingTile* tile);
  virtual SpellingGuide& guide() const = 0;
  virtual TrackerPurchasePoints hintPurchasePoint() const = 0;

 private:
  bool IsFound() const;  // all that is missing
  bool TakesLetters() const { return !answerTiles.empty() && rules().TakesMoves(); }
  void LayOutKeyboard(int keys, int columns);
  SpellingTile* MakeTile(SceneObject* parent, const std::string& name) const;
  void GuideOn();
};

}  // namespace KVQ::Minigames
