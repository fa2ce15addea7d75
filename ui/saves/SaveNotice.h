#pragma once
// Covers the whole screen while the save cannot be used, the player is being fetched back from the
// server, or another save is about to take this one's place, and says why. The game below stands
// still. What can pass by itself, such as a full disk or a missing connection, is tried again and
// again, and the notice goes when it has.

#include "engine/scene/Component.h"

class SaveNotice : public Component {
 public:
  Ref<Label> title, message;
  Ref<SceneObject> disk, device;  // what it is about
  Ref<Button> quitButton, playButton, goOnButton;

  // A level begins, also one for which no window may come. Who has ended one before it is at a
  // rest, and is told of his other device.
  static void BeforeLevel();

  void Quit();
  void PlayMeanwhile();
  void GoOn();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  enum class Reason { kNone, kInUse, kCannotOpen, kCannotWrite, kFetching, kNoServer, kElsewhere };

  Reason CurrentReason() const;
  void Show(Reason reason);
  void TryAgain();
  void Close();

  Reason shown_ = Reason::kNone;
  double since_ = 0, nextTry_ = 0;  // real seconds
  float stoppedAt_ = 0;             // the time scale of the game; 0: it was not stopped
};
