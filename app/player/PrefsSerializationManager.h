#pragma once
// The save queue: however many parts of the game ask for it within a frame, the settings go to disk
// once, when the frame is over, so that what belongs together is kept or lost together.

#include "app/KestrelSingleton.h"

class PrefsSerializationManager : public KestrelSingleton<PrefsSerializationManager> {
 public:
  // Without the manager the settings are written at once, and the answer is true.
  static bool SaveKeystash();
  void QueueSavePrefs() {
    if (!std::exchange(shouldSaveThisFrame, true)) StartRoutine(SaveAtEndOfFrame());
  }

  bool shouldSaveThisFrame = false;  // asked, not yet done

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }

 private:
  Routine SaveAtEndOfFrame();
};
