/*
 * Declares a card that turns and reports its clicks, and the table that deals the cards and times
 * what happens to a chosen pair.
 */
#pragma once
// The card table of Word Pairs.

#include "common/controls/MyButton.h"

namespace KVQ::Minigames::WordMemory {

class CardItem : public MyButton {
 public:
  Ref<Label> label;
  Ref<Image> back, face;
  Ref<SceneObject> content;
  // Position in the table's cards, which is also what the manager is told.
  int index = 0;
  bool faceUp = false;

  void Init(int position, std::string_view word);
  void FaceUp() { Turn(true); }
  void FaceDown() { Turn(false); }
  void Hide();
  void OnButtonClick() override;

 private:
  void Turn(bool up);
};

class WordMemoryUIController : public Component {
 public:
  static constexpr float kPairSeconds = 1;  // for which the two cards are seen

  SceneObject *cardItemMoldkit = nullptr, *cardRowMoldkit = nullptr;
  Ref<SceneObject> cardHolder, confetti;
  Ref<Label> livesText, advice;
  std::vector<Ref<CardItem>> cards;

  // words goes card by card, two entries for each pair.
  void LoadLevel(int maxLives, int lives, int pairs, const std::vector<std::string>& words);
  void SetLives(int lives, int maxLives) const;
  void FaceUpAll() const;
  void FaceDownAll() const;
  // Both indices must be valid in cards until the wait is over.
  Routine DelayHidePair(int card1, int card2);
  Routine DelayFaceDownPair(int card1, int card2);
  void HandleComplete() const { confetti->SetActive(true); }

 private:
  Routine FaceUpOnStart();
};

}  // namespace KVQ::Minigames::WordMemory
