#pragma once
// The board of a daily level. A sun or moon, the pointer, sits on a hidden letter of one word:
// finding that word earns a point. Every other word moves it a letter on, and from the last letter
// to another word. Hints go to its word.

#include "words/board/WordRegion.h"

class WGDailyChallengeParticles;
struct DailyChallengeGameLevel;

class WGDailyChallengeWordRegion : public WordRegion {
 public:
  LineWord* GetCurrentSunMoonWord() const { return currentWord.get(); }

  Kind kind() const override { return Kind::DailyChallenge; }
  void UpdateOverlayUI(LineWord* word, bool hintUsed) override;
  void UpdateProgressBar() override;

  void HintClick(bool free, LineWord* line, Cell* cell, bool isPickerHint) override;
  void DoFreeHint(LineWord* line, Cell* cell, SceneObject* hintAnimStartTransform) override;
  void HintReward() override;
  // As CheckAnswer, but it tells when a word is too short, and takes a line that a hint completed.
  void CheckAnswerBetter(const std::string& checkWord, bool fromHint);
  float CalculateCellSizeForLines() const;

  void SaveLevelProgress() override;
  // Nothing calls this yet. "110".
  static std::string SerializeAnswer(std::string_view answer, int revealed);
  // What an earlier form of this board stored: the progress by answer.
  static Json LoadLevelProgress();  // Nothing calls this yet.
  static void ClearLevelProgress();

  void Hack_GrantWord() override;
  void Hack_GrantSunMoonWord();
  using WordRegion::Hack_CompleteLevel;
  void Hack_CompleteLevel(bool) override;

  void OnStart() override;

 private:
  static DailyChallengeGameLevel& currentLevel();
  std::vector<int> OpenLines() const;
  LineWord* LineForHints() const;  // none: the ordinary choice
  void ScoreWord(const LineWord& word);
  void ResetPointer(bool hintUsed);
  static int GetPointerWordIndex(std::vector<int> open, bool mayStay);
  void MarkAnotherWord(const std::vector<int>& open, bool mayStay);
  void CreatePointer(SceneObject* parent);
  void PlacePointer();
  void LoadPointer(int wordIndex, int letterIndex);
  void PlaySunMoonParticles();
  Routine GrantHint(Ref<LineWord> line);
  bool RefuseAsTooShort(const std::string& word);
  void BringIntoView(LineWord& line);
  Routine CalculateCellSizeNextFrame();

  Ref<SceneObject> pointer;  // a child of its cell
  Ref<LineWord> currentWord;
  Ref<WGDailyChallengeParticles> sunMoonParticles;
  bool granting_hint = false;
};
