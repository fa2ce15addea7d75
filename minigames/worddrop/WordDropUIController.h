/*
 * Declares two singletons that the rest of the game reaches through Instance(): one puts numbers
 * and panels on the screen, the other holds the state of the lesson and switches its hints.
 */
#pragma once
// The screen of Word Drop, and the lesson with which each visit begins: catch one, let one fall.

#include "app/KestrelSingleton.h"

class InputEventsHandler;

namespace KVQ::Minigames {
class MinigameLivesDisplay;
}

namespace KVQ::Minigames::WordDrop {

class WordDropController;

class WordDropUIController : public KestrelSingleton<WordDropUIController> {
 public:
  Ref<Canvas> canvas;
  Ref<SceneObject> pauseCanvas;
  Ref<Button> resumeButton, quitButton;
  Ref<MinigameLivesDisplay> minigameLivesDisplay;
  Ref<Label> scoopsDisplay;
  Ref<InputEventsHandler> inputEventsHandler;

  InputEventsHandler* GetInputEventsHandler() const { return inputEventsHandler; }
  void UpdateScoopsDisplay(int scoops) const;
  void UpdateLivesDisplay(int lives) const;
  void ToggleUI(bool shown) const;
  void OnClick_Pause() { ShowPause(true); }
  void OnClick_Resume() { ShowPause(false); }
  void OnClick_Quit();

  void OnStart() override;

 private:
  void ShowPause(bool paused) const;
};

class WordDropFTUXManager : public KestrelSingleton<WordDropFTUXManager> {
 public:
  Ref<WordDropController> wordDropController;
  Ref<SceneObject> FTUXText1, FTUXText2, FTUXswipe;
  // Read at each drop: while false, the lesson picks the word and the long gap; once true, words
  // and gaps are random.
  bool ftux = false;  // it is over

  void FirstLevelFTUX();
  void SecondLevelFTUX() const;
  void EndFTUX();
  void RestartFTUX();

  // FirstLevelFTUX also calls BeginDrops, so this start is what sets the scoops going.
  void OnStart() override { FirstLevelFTUX(); }
};

}  // namespace KVQ::Minigames::WordDrop
