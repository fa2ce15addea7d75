#pragma once
// The rules of one phrase: letters are bought with tokens, or typed for nothing in solve mode,
// until the answer is right or the player gives up. It saves after every change and tells the
// screen. The game scene has one controller: this one, or that of the daily phrases.

#include "engine/scene/Component.h"
#include "games/phrases/level/SWQGameplayState.h"

enum class SWQGameplayMode { normal, qotd };

class SWQGameplayController : public Component {
 public:
  static SWQGameplayMode& currentGameplayMode;  // of the next game scene
  static SWQGameplayController* Instance() { return _Instance; }

  SWQGameplayState currentGame;
  Event<bool> OnAnswerSubmitted;  // whether it was right
  Event<bool> OnSolveModeToggled;
  Event<> OnOutOfTokens;

  bool IsSolveModeOn() const { return solveMode_; }
  int CaretIndex() const { return caret_; }  // where the next typed letter goes; -1: nowhere
  bool IsOpen() const { return phase_ == Phase::kOpen; }  // neither solved nor lost

  // ---- the player's moves ----
  void OnLetterPressed(char32_t letter);
  void SolveModeEnter(bool resetAnyUnconfirmedSlots);
  void SolveModeExit(bool removePlayerEntries);
  void ResetAnyUnconfirmedLetters();
  bool CheckAnswer(bool triggerCallbackOnlyOnCorrect);
  virtual void RevealAnswer();
  std::vector<int> DoPowerupHint();    // the slots that it has opened
  bool DoPowerupRemove();              // whether it took any key
  std::u32string UselessKeys() const;  // that it can still take

  // ---- the end ----
  virtual void ProcessLevelComplete(bool success);
  virtual void GiveUp();
  void RewardMultiPicked(int multiplier);  // pays once
  void TrackLevelComplete(bool isSuccess, std::string_view failReason = {});
  Json GatherLevelCompleteTrackingData(bool isSuccess, std::string_view failReason) const;

  // ---- the first two levels ----
  bool IsTutorialLevel() const { return IsKeyboardTutorial() || IsTokenFeatureTutorial(); }
  virtual bool IsKeyboardTutorial() const;
  virtual bool IsTokenFeatureTutorial() const;

  virtual void UpdateGameSave(const SWQGameplayState* updatedData);  // none ends the saved game
  void Save();                                                       // unless the level is over
  // A solved level stays saved, so that a kill loses nothing, until its chest and gift are paid.
  void ForgetOncePaid();

  void Hack_CompleteLevel();
  void Hack_CompleteChapter();
  void Hack_RestartLevel();

  void OnCreated() override { _Instance = this; }
  void OnStart() override { Init(); }
  void OnDisabled() override {
    if (_Instance == this) _Instance = nullptr;
  }

 protected:
  enum class Phase { kOver, kOpen, kSolved };

  int startOrder() const override { return 1; }  // after the screen, which listens by then
  virtual void Init();
  virtual void OnSolved();
  void Begin();  // with `currentGame`
  void TrackLevelStart(bool daily) const;
  void Refresh();

  Phase phase_ = Phase::kOver;

 private:
  void KeepPrizes();
  void SetupEvents();
  void SetupTutorial();
  static void TellOfNewRound();  // behind the last phrase comes the first
  void SetupKeyboardTutorial(char32_t letter);
  void Buy(char32_t letter);
  void TellWhenOutOfTokens();
  void Type(char32_t key);

  static Ref<SWQGameplayController> _Instance;
  Callback<void(char32_t)> tutorialActionOnCorrectLetterGuessed;
  bool solveMode_ = false;
  int caret_ = -1;
};
