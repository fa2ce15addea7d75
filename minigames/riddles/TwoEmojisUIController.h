/*
 * Holds the scene's parts, the tiles and answer blocks of the level in play, and the handlers for
 * their clicks. StartLevel takes the level's data, and the private builders take its lines and
 * tiles. Whatever code has no reference of its own reaches the one instance through Ui().
 */
#pragma once
// The screen of Two Emojis: pictures, answer lines, letter tiles, hint, marks and pause.

#include "app/KestrelSingleton.h"
#include "engine/data/Decimal.h"
#include "engine/draw/Sprite.h"
#include "minigames/frame/emoji/EmojiManagerMinigames.h"
#include "minigames/riddles/J2ELevel.h"
#include "minigames/riddles/TwoEmojisTiles.h"

namespace KVQ::Minigames::TwoEmojis {

class TwoEmojisUIController : public KestrelSingleton<TwoEmojisUIController> {
 public:
  Ref<FadeGroup> canvas;
  Ref<SceneObject> pauseCanvas, markRight, markWrong, answerLayout1, answerLayout2;
  Ref<EmojiDisplay> emojiDisplay_1, emojiDisplay_2;
  // Plain pointers that start as null, so they have to be set before a copy or a placement uses
  // them.
  SceneObject* answerLetterBlock = nullptr;
  SceneObject* blankSpace = nullptr;
  SpriteRef answerEmptySprite, answerFilledSprite;
  Ref<SceneObject> letterLayouts;  // a child for each number of tiles
  Ref<Button> hintButton;
  Ref<Label> hintButton_hintCostText;

  std::vector<Ref<TwoEmojisItem>> letters;  // of the layout in use
  std::vector<Ref<TwoEmojisAnswer>> answerBlocks;

  void StartLevel(const J2ELevel& level);
  void ToggleUI(bool on);
  void SetLettersInteractable(bool on);
  void SetAnswersInteractable(bool on);
  bool ShouldDisable() const { return shouldDisable; }  // letters are returning
  float FindBestAnswerFontSize();
  TwoEmojisItem* FreeTile(char letter) const;
  static char GetLetter();
  static Decimal hintCost();

  void OnLetterBlockClicked(char letter, int index, TwoEmojisItem* tile);
  void AnswerClicked(const TwoEmojisAnswer* block);
  void OnAnswerBlockClicked(int index);
  void Hinted(int index);
  void MarkCorrectAnswer();
  void MarkWrongAnswer();
  void DisplayAnswer();

  void OnClick_Hint();
  void OnClick_Pause();
  void OnClick_Resume();
  void OnClick_Quit();

  // Forwards to FTUXHighlight, so a change there changes both entry points.
  void StartFTUX() { FTUXHighlight(); }
  void FTUXHighlight();
  void FTUXUnhighlight();
  const SceneObject* FTUXNewLetterPosition() const;

  void OnUpdate() override;

 private:
  void InitKestrelSingleton() override;
  void Initialize();
  void BuildAnswer(const std::vector<std::string>& lines);
  void SetUpAnswerDisplay(std::string_view text, SceneObject* line, float blockSize);
  void DealTiles(const J2ELevel& level);
  bool IsFound() const;                   // all that is missing
  bool TakeBack(TwoEmojisAnswer& block);  // false: it was empty
  Routine DelayedReturn(int index);

  // Look up with find or at: operator[] on a missing key would insert an empty entry.
  std::map<int, Ref<SceneObject>> layoutDictionary;
  // Indices differ from those of the displayed text: in "ice cream" the second c is at 4, in
  // "icecream" at 3.
  std::string answer;  // without its spaces
  float answerLetterFontSize = 0, answerLayoutStartWidth = 0;
  bool init = false, shouldDisable = false;
};

// Dereferences the instance untested, so it may be called only while one exists.
inline TwoEmojisUIController& Ui() {
  return *TwoEmojisUIController::Instance();
}

}  // namespace KVQ::Minigames::TwoEmojis
