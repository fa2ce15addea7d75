#pragma once
// The tutorial: which of its steps is being shown, and which are done. The screens know when a step
// is due and when the player has done what it asks; they say so through RestaurantHooks.

#include "app/KestrelSingleton.h"
#include "games/restaurant/model/LDQFTUXType.h"

namespace Larderlux {

class LDQFTUXPlayDemoPopup;

class LDQFTUXManager : public KestrelSingleton<LDQFTUXManager> {
 public:
  LDQFTUXType CurrentSlotPlayFTUXType = LDQFTUXType::None;
  Ref<LDQFTUXPlayDemoPopup> slotPlayDemoPopup;  // from two frames after ShowFTUX on

  static int CompleteFTUX(LDQFTUXType type);  // saves; the new mask
  static bool IsCompleteFTUX(LDQFTUXType type);

  // Also one that is done. It takes the place of the step that shows.
  void ShowFTUX(LDQFTUXType type, Action onComplete = {});
  void ShowMessageByName(LDQFTUXType type);  // in a moment, unless it is done

  // The player has done what the step asks, maybe before its popup came. Only in sequence is it
  // marked as done.
  void EndStep(bool inSequence);
  // The step cannot be shown, or no longer. It is not done, and nobody waits for it any more.
  void DropStep();

 private:
  Routine ShowPopup();
  Routine ShowUnlessDone(LDQFTUXType type);
  void Clear();

  Action OnComplete;
  RoutineHandle opening_;
};

}  // namespace Larderlux
