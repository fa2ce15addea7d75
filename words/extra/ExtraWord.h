#pragma once
// Judges and pays extra words: real words that are not among the answers of the level. Each counts
// once, however often the level is left and played on. Most games pay a golden apple for each when
// the level is done; in the others they fill a bar that pays coins. One stands in each game scene,
// and the board asks it about every word that is no answer.

#include "engine/data/Geometry.h"
#include "ui/stage/OneInScene.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class GameLevel;
class LineWord;
class WGGameplayMessage;

class ExtraWord : public OneInScene<ExtraWord> {
 public:
  static constexpr std::string_view GAMETYPE_DAILY_CHALLENGE = "dailychallenge";
  static constexpr std::string_view GAMETYPE_CATEGORY_LEVELS = "categorylevels";

  // These three are false or 0 then.
  static bool HasViewedWordList();
  static void SetHasViewedWordList(bool viewed);
  static bool PaysHere();  // in the level that is being played, golden apples
  static int ApplesFromExtra();
  static int ApplesFromExtraBonus();  // of a golden ticket

  // True for a new extra word. `isWord`: it is on the level's list of them.
  bool ProcessWord(const std::string& word, const std::vector<Ref<LineWord>>& lines, bool isWord);
  void AddNewExtraWord(const std::string& word);
  // After an answer that used to be an extra word: now and then, tells that words can be looked up.
  void CheckRequiredExtraWord(const std::string& word);
  void DisplayDefinitionFlyout();
  void OnClaimed() { UpdateUI(); }
  void UpdateUI();
  static void ClearEventExtraWordProgress(std::string_view gameTypeId);
  void Forget();  // those of the level in play

  std::vector<std::string> extraWordsFound;  // in the order of finding
  Event<int> OnExtraWordAdded;               // how many there are now

  // ---- the scene around it; all may be missing ----
  Ref<SceneObject> beginPoint;  // where found words fly off; none: the word under the finger
  Ref<SceneObject> endPoint;
  Ref<SceneObject> lightEffect;      // turns once when a word arrives
  Ref<SceneObject> lightOpenEffect;  // while there are coins to collect
  Ref<SceneObject> icon;             // hops when a word arrives
  Ref<Particles> extraWordParticles;

  void OnCreated() override;
  void OnStart() override;

 protected:
  // Before the level's controller, which hides it in some levels: it counts on, but never starts.
  int startOrder() const override { return -1; }

 private:
  bool SendAway(const std::string& word, const std::vector<Ref<LineWord>>& lines);
  void Fly(const std::string& word);
  void OnTextMoveToComplete();
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  void OnLevelComplete();
  void AwardGoldenApples();
  std::vector<std::string> Stored() const;
  void Store() const;

  int world = 0, subWorld = 0, level = 0;  // when the scene began: the player's own move on
  bool restrictLength_ = false;
  bool hasViewedWordList = false;
  std::deque<Ref<SceneObject>> flyTexts;
  std::shared_ptr<GameLevel> currentLevel;
};
