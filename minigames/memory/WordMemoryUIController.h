#pragma once
// The card table of Word Pairs.

#include "common/controls/MyButton.h"
#include "minigames/frame/hud/MinigamePause.h"

class Image;
class Label;
class Particles;

namespace KVQ::Minigames::WordMemory {

class CardItem : public MyButton {
 public:
  Ref<Label> label;
  Ref<Image> back, face;
  Ref<SceneObject> content;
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
  SceneObject *cardItemMoldkit = nullptr, *cardRowMoldkit = nullptr;
  Ref<SceneObject> cardHolder, pauseMenu, confetti;
  Ref<Label> livesText, advice;
  std::vector<Ref<CardItem>> cards;

  void LoadLevel(int maxLives, int lives, int pairs, const std::vector<std::string>& words);
  void SetLives(int lives, int maxLives) const;
  void FaceUpAll() const;
  void FaceDownAll() const;
  Routine DelayHidePair(int card1, int card2);
  Routine DelayFaceDownPair(int card1, int card2);
  void HandleComplete() const;

  Routine Playing(float seconds) const;  // waits, but not while it is held
  void Resume();
  void Quit();

  void OnStart() override;

 private:
  Routine FaceUpOnStart();
};

}  // namespace KVQ::Minigames::WordMemory
