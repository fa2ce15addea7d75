#pragma once
// The word board of a level: makes a line of cells for each answer, judges the words that the
// player submits, gives hints and ends the level once every line is shown. One stands in each game
// scene. Features follow the play through its hooks.

#include "engine/data/Decimal.h"
#include "words/board/LevelCompleteBlockerType.h"
#include "words/board/WordRegionBase.h"
#include "words/board/WordRegionHooks.h"

#include <memory>
#include <string_view>
#include <utility>

class Cell;
class WGCompliment;
enum class GeneralClip;

class WordRegion : public WordRegionBase, public WordRegionHooks {
 public:
  // The board that is played on; none in scenes and games without one.
  static WordRegion* instance();

  // ---- the level ----
  // Over several frames; `loadComplete` is called once, when all of it stands.
  void Load(std::shared_ptr<GameLevel> level, Action loadComplete = {});
  std::shared_ptr<GameLevel> gameLevel;
  std::vector<std::string> validWords;  // extra words that count
  const std::vector<std::string>& ExtraWords() const { return validWords; }
  std::vector<std::string> ExtraRequiredList;  // extra words that the level asks for; "n/a": none
  int GetTotalAcceptableWords() const;
  std::string GetFirstIncompleteWord() const;  // empty when all are shown
  std::vector<std::string> GetCompletedWords() const;

  // ---- play ----
  virtual void CheckAnswer(const std::string& word);  // in upper case
  void CheckGameComplete();                           // saves, and ends the level when all is shown
  void CheckLinesShowing();  // lines whose last cell was shown from elsewhere count as found
  void TryShowWordDefinition(Cell* cell);  // of a word already found
  void SetActive(bool state);

  // ---- hints; their code stands in words/hints/ ----
  virtual void HintClick(bool free, LineWord* line, Cell* cell, bool isPickerHint);
  virtual void DoFreeHint(LineWord* line, Cell* cell, SceneObject* hintAnimStartTransform);
  virtual void HintReward();
  virtual void MegalHint(LineWord* line, Cell* cell);
  // After a cell of the line was revealed: pays and tells when that completed it.
  virtual void ApplyHintToLine(LineWord* line, Cell* cell);
  void DoHintAnimation(SceneObject* letterGroup, SceneObject* startTransform);
  void OnHintDemoEnable();
  void OnHintDemoDisable();
  bool canHint = true;         // not while the mega hint runs
  bool _hintDemoFTUX = false;  // a hint tutorial is showing
  Decimal ooc_coins = -1;      // what the player had when a hint was too dear

  // ---- holding back the end of the level ----
  // Until it is removed or its owner is gone.
  void AddLevelCompleteBlocker(LevelCompleteBlockerType type, Object* owner);
  void RemoveLevelCompleteBlocker(LevelCompleteBlockerType type);
  bool levelCompleteBlocked() const;
  bool solved() const { return completionStarted_; }  // it ends as soon as nothing holds it back

  // ---- for hints and boards of other kinds ----
  void CreditStarBonus(const LineWord& line);  // when a line is complete; only starred ones pay
  void RemindOfNextAnswer();                   // so that the player can be called back to it
  // After each answer and hint.
  virtual void UpdateOverlayUI(LineWord* line, bool hintUsed) { (void)line, (void)hintUsed; }
  virtual void UpdateProgressBar() {}
  virtual void SaveLevelProgress();
  void ClearLevelProgress();
  enum class Kind { List, Crossword, DailyChallenge };
  virtual Kind kind() const { return Kind::List; }

  // ---- words ----
  static std::string ScrubStar(std::string_view word);
  // From "C|A|T", each used once.
  static bool IsSpellableWord(std::string_view letters, std::string_view word);

  // ---- for the debug pages ----
  void SetupHackedWordsLists(const std::vector<std::string>& wordList);
  virtual void Hack_GrantWord();  // submits a word that is still to find, extra words first
  void Hack_CompleteLevel() { Hack_CompleteLevel(true); }
  virtual void Hack_CompleteLevel(bool notifyLevelCompleteImmediately);
  std::string Debug_GetExtraRequiredWordsInfo() const;
  static bool& hackTapToReveal;  // on test devices a tap reveals a cell

  // ---- the scene around the board ----
  Event<> onWordFound, onBeforeLevelComplete;  // for templates
  Ref<WGCompliment> compliment;                // may be missing
  Ref<SceneObject> safeTransform;              // may be missing
  SceneObject* SafeTransform() const;
  Ref<Particles> hintEffect;        // played where a hint lands
  bool validWordsIncluded = false;  // the extra words hold the answers, too

  void OnCreated() override;
  void OnLateUpdate() override { ScaleToFit(); }

 protected:
  // ---- for the ways to load a level ----
  // Those of the record that can be found, each once, with their stars.
  std::vector<std::string> ReadAnswers() const;
  void ReadExtraWords();
  LineWord* AddLine(std::string_view answer, SceneObject* parent, float cellSize);
  void FinishLoading();
  virtual Routine LoadStepline();

 private:
  Routine CompleteLoading();
  Routine DoLevelCompleteActions();
  void CountColumns(const std::vector<std::string>& answers);
  void TakeExtraWord(Word word);
  void TakeAnswer(LineWord* line);
  void StartCompletion();

  std::vector<std::pair<LevelCompleteBlockerType, Ref<Object>>> levelCompleteBlockers;
  int correctChainCount = 0;  // answers found in a row
  bool completionStarted_ = false;
  std::vector<std::string> Hack_ExtraWords, Hack_EssentialWords;
};
