#pragma once
// Word Jumble: put the letters of some words of one category in order. There is no clock, and a
// wrong word costs nothing; the level is won when every word stands.

#include "minigames/frame/Round.h"
#include "minigames/jumble/WordJumbleWordArea.h"

namespace KVQ::Minigames::WordJumble {

// Marks the game's scene.
class WordJumbleController : public KestrelSingleton<WordJumbleController> {};

class WordJumbleGameplayController : public MinigameRules<WordJumbleGameplayController> {
 public:
  static constexpr float kWonSeconds = 1.2f;  // to enjoy the finished trays

  Ref<SceneObject> wordAreaParent;
  SceneObject* wordAreaMoldkit = nullptr;
  SceneObject* answerLetterMoldkit = nullptr;
  SceneObject* letterTileMoldkit = nullptr;
  std::vector<Ref<WordJumbleWordArea>> wordAreas;
  Ref<Label> categoryText, hintCostText;
  Ref<SceneObject> hintButton;

  const std::vector<Ref<WordJumbleWordArea>>& getWordAreas() const { return wordAreas; }
  bool IsPlaying() const { return TakesMoves(); }

  void StartGame();
  void HandleComplete() { Won(); }
  void HandleFailed() { Lost(); }
  void Hint();
  void BuyHint();  // by its button or the space key

  // ---- for the debug panel ----
  void HACK_InstantWin() { HandleComplete(); }

  void OnStart() override;
  void OnUpdate() override;

 private:
  std::vector<WordJumbleWordArea*> OpenAreas() const;
  bool IsFound() const;  // all that is missing

  void Begin(int) override { StartGame(); }
  DriverAnswer Solve(Hands& hands, int moves) override;
};

}  // namespace KVQ::Minigames::WordJumble
