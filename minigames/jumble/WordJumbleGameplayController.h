#pragma once
// Word Jumble: put the letters of some words of one category in order. There is no clock, and a
// wrong word costs nothing; the level is won when every word stands.

#include "app/KestrelSingleton.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/jumble/WordJumbleWordArea.h"

class FadeGroup;

namespace KVQ::Minigames::WordJumble {

// Marks the game's scene.
class WordJumbleController : public KestrelSingleton<WordJumbleController> {};

class WordJumbleGameplayController : public KestrelSingleton<WordJumbleGameplayController> {
 public:
  static constexpr float kWonSeconds = 1.2f;  // to enjoy the finished trays

  Ref<SceneObject> wordAreaParent;
  SceneObject* wordAreaMoldkit = nullptr;
  SceneObject* answerLetterMoldkit = nullptr;
  SceneObject* letterTileMoldkit = nullptr;
  std::vector<Ref<WordJumbleWordArea>> wordAreas;
  Ref<Label> categoryText, hintCostText;
  Ref<SceneObject> hintButton, pauseMenu;
  Ref<FadeGroup> mainCanvasGroup;

  const std::vector<Ref<WordJumbleWordArea>>& getWordAreas() const { return wordAreas; }
  bool IsPlaying() const { return state_ == State::playing && !IsHeld(); }

  void StartGame();
  void OnRestartFromCheckpoint() { StartGame(); }
  void OnContinue() { StartGame(); }
  void OnRankUpContinue() { StartGame(); }
  void HandleComplete();
  void HandleFailed();
  void Hint();
  void BuyHint();  // by its button or the space key
  void Resume();
  void Quit();

  // ---- for the debug panel ----
  void HACK_InstantWin() { HandleComplete(); }

  void OnStart() override;
  void OnUpdate() override;

 private:
  enum class State { playing, won, reported };

  std::vector<WordJumbleWordArea*> OpenAreas() const;
  void TogglePause();
  void HideForPopup(bool showing);

  State state_ = State::reported;
  float wonFor_ = 0;
};

}  // namespace KVQ::Minigames::WordJumble
