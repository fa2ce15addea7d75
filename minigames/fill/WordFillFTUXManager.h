#pragma once
// Leads through the first two boards of Word Fill: a message, a hand along the word that is wanted,
// and no clock meanwhile.

#include "app/KestrelSingleton.h"
#include "minigames/fill/WordFillLevel.h"

#include <optional>

namespace KVQ::Minigames::WordFill {

class WordFillFTUXManager : public KestrelSingleton<WordFillFTUXManager> {
 public:
  static constexpr float curveEnd = 1.3f, curveFade = 0.4f;  // seconds

  Ref<Label> FTUXText;  // on its card
  Ref<SceneObject> FTUXHand;
  bool ftux = false;
  float curveTime = 0;
  bool animatingCurve = false;
  int ftuxPhase = 0;

  static bool IsFtuxLevel(int level) { return level < 2; }
  static int GetFtuxLevelSize(int) { return 6; }
  static float GetFtuxLevelTime(int) { return 30; }
  static WordFillLevel GetFtuxLevel(int level) { return WordFillFtuxLevel(level); }
  static std::string GetFtuxLevelCategory(int level) { return level == 0 ? "Colors" : "Birds"; }

  void SetLevel(int level);
  void FtuxProceed();
  std::optional<std::string> RequiredFtuxAnswer() const;
  std::vector<SceneObject*> HandCells() const;  // of this phase
  void ShowHand(const SceneObject* one, const SceneObject* two, const SceneObject* three);
  void HideHand();
  void EndFTUX();

  void OnUpdate() override;

 private:
  Routine ShowFTUXElements();
  void HideStep();
  void PlaceHand() const;

  Vec2 start_, bend_, end_;  // of the hand's curve, on the screen
};

}  // namespace KVQ::Minigames::WordFill
