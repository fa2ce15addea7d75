#pragma once
// The screen of Word Fill: it lays out the board, runs its clock, turns a finger into a path and
// judges that as an answer, an extra word, a repeat or a miss.

#include "app/KestrelSingleton.h"
#include "minigames/fill/WFLetter.h"
#include "minigames/fill/WordFillLevel.h"

class BlurCanvas;

namespace KVQ::Minigames::WordFill {

class WordFillUIController : public KestrelSingleton<WordFillUIController> {
 public:
  static constexpr float kEndSeconds = 1.5f;

  Ref<SceneObject> pauseCanvas, blur;
  Ref<BlurCanvas> blurCanvas;
  Ref<Slider> lifeMeter;  // the time that is left
  Ref<SceneObject> lifeGainIndicator;
  Ref<WFLifeIcon> lifeCountIndicator1, lifeCountIndicator2, lifeCountIndicator3;
  Ref<Label> categoryText, spellingWord;
  Ref<SceneObject> boardTransform;  // on its frame, which shrinks to fit the room around it
  SceneObject* boardLetter = nullptr;
  Ref<Button> pauseButton, quitButton, resumeButton;
  Ref<Line> thread;           // along the path
  std::vector<Color> cloths;  // one for each answer
  Ref<SceneObject> confetti;

  float remainingTime = 0, extraWordBonusDisplay = 0, completedWordDisplay = 0;
  bool overlay = false;  // frozen, for a step of the tutorial
  WordFillLevel currentLevel;
  std::vector<WFLetter*> allLetters;  // by index
  std::vector<WFLetter*> spelling;
  std::vector<std::set<int>> usedPaths;  // of answers and extra words

  void StartLevel(const WordFillLevel& level);
  bool IsPlaying() const;
  void SetOverlay(bool frozen) { overlay = frozen; }
  SceneObject* GetGridPos(int x, int y) const;

  void OnClick_Pause();
  void OnClick_Resume();
  void OnClick_Quit();

  void OnUpdate() override;

 private:
  void InitKestrelSingleton() override;
  void ShowPause(bool paused);
  void LayOutBoard();
  void RunOutOfTime();

  // From each event of the finger: on a slow phone it crosses several cells in a frame.
  void BeginPath(const Pointer& finger);
  void FollowPath(const Pointer& finger);
  void EndPath(const Pointer& finger);
  WFLetter* GetTouchedLetter(Vec2 place) const;
  void Append(WFLetter* cell);
  void MoveOnto(WFLetter* cell);
  void DropPath();

  std::string SpelledWord() const;
  std::set<int> ConstructSpellingPath() const;
  static bool ContainsPath(const std::vector<std::set<int>>& paths, const std::set<int>& path);
  void Judge();
  void AcceptAnswer(const std::set<int>& path);
  void GainExtraWordBonus();
  void CheckWin();
  void RefreshPlayerDisplay();

  int finger_ = 0;  // that draws the path
};

inline WordFillUIController& Screen() {
  return *WordFillUIController::Instance();
}

}  // namespace KVQ::Minigames::WordFill
