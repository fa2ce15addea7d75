#pragma once
// The window at the end of a letter-tile level. There are no chapters, so it always shows the panel
// for a level; going on loads the scene anew, with the next level.

#include "words/completion/LevelCompletePopup.h"

class LevelPraise;

namespace KVQ::Tilewhirl {

class ZVTLevelClearPopup : public LevelCompletePopup {
 public:
  Ref<LevelPraise> praise;

  void ShowWithEffects() override;
  void HandleWindowClose(bool chapterClear) override;
  void OnEnabled() override;

 protected:
  void WaitAndPlayAnim() override;

 private:
  int words_ = 0, extraWords_ = 0;
};

}  // namespace KVQ::Tilewhirl
