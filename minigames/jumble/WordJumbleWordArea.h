#pragma once
// One word on its baking tray: a row of slots above a row of its letters, shuffled.

#include "engine/scene/Callback.h"
#include "engine/scene/Component.h"

namespace KVQ::Minigames::WordJumble {

class WordJumbleWordArea;

class WordJumbleLetterTile : public Component {
 public:
  Ref<Label> letter;
  char character = 0;
  WordJumbleWordArea* wordAreaParent = nullptr;
  Ref<Button> button;

  bool used() const;
  void Init(WordJumbleWordArea* area, char shown);
  void OnLetterClick();
  void HideLetter();
  void ReshowLetter();

  void OnCreated() override;
};

class WordJumbleAnswerLetter : public Component {
 public:
  Ref<Label> letter;  // on its biscuit
  WordJumbleWordArea* wordAreaParent = nullptr;
  Ref<WordJumbleLetterTile> letterTile;
  Ref<Button> button;
  bool confirmed = false;  // by a hint: it stays
  bool found = false;      // by himself: see HintPlaces.h
  Ref<SceneObject> icing;  // shows that

  char character() const { return letterTile ? letterTile->character : 0; }
  bool IsLetterSet() const;
  SceneObject* biscuit() const;
  void Init(WordJumbleWordArea* area);
  void SetLetter(WordJumbleLetterTile* tile, bool confirm);
  void ResetLetter();
  void OnLetterClick();

  void OnCreated() override;
};

class WordJumbleWordArea : public Component {
 public:
  Ref<SceneObject> answerArea, inputArea;
  bool IsCompleted = false;
  std::vector<Ref<WordJumbleAnswerLetter>> answerLetters;
  std::vector<Ref<WordJumbleLetterTile>> inputLetters;  // in the word's order, however they lie
  std::string correctAnswer;
  Action onLetterSubmitted, onWordComplete;
  Ref<SceneObject> doneMark;
  bool guided = false;  // by the tutorial: no letter is taken back

  void Init(const std::string& word, const SceneObject* slotMoldkit,
            const SceneObject* tileMoldkit);
  void LetterTileClicked(WordJumbleLetterTile* tile);
  void AnswerLetterClicked(const WordJumbleAnswerLetter* slot);
  void ResetLetters(size_t startIndex);
  bool checkCanSubmit() const;
  bool IsFound() const;  // all that is missing
  void SubmitWord();
  void Hint();
  WordJumbleLetterTile* FreeTile(char character) const;

 private:
  void ShuffleTiles();
};

}  // namespace KVQ::Minigames::WordJumble
