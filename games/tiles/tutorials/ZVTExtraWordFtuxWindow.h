#pragma once
// The lesson at the first extra word: the word stays in sight, then the letter that it earned flies
// into its cell, and an arrow points at it.

#include "engine/scene/Component.h"

#include <string>

namespace KVQ::Tilewhirl {

class ZVTExtraWordFtuxWindow : public Component {
 public:
  static inline Ref<SceneObject> TargetLetter;  // none until the letter is granted
  static bool ShowingCurrentWordUI();           // the preview must not fade meanwhile

  Ref<Button> continueButton;
  Ref<SceneObject> ftuxCurrentWord, ftuxIntro, ftuxOutro, wordRegionMask, arrow;
  Ref<Label> wordText;

  void ShowFtuxIntro(const std::string& word);
  // The target flies from the origin back to its own place, above all windows.
  static void PlayAnimation(const SceneObject* origin, SceneObject* target, Action OnAnimFinished);

  void OnStart() override;
  void OnUpdate() override { Place(); }

 private:
  void Place();
  void PlayExtraWordAnim();
  Routine StartExtraWordAnim();
  void ShowFtuxOutro();
  void Close();
};

}  // namespace KVQ::Tilewhirl
