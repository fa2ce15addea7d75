#pragma once
// The two ways from the lobby into a picture-pair level. While one is half played, the play button
// resumes it and a second one, otherwise hidden, starts the same board again.

#include "ui/stage/ButtonPlayGame.h"

namespace KVQ::Pairsnap {

class PSQPlayButton : public ButtonPlayGame {
 public:
  bool restartButton = false;
  Ref<Label> loss;  // by beginning again; the other button has none

  void OnStart() override;
  void OnButtonClick() override;

 protected:
  void SetupPlayText() override;

 private:
  bool previousProgression = false;
};

}  // namespace KVQ::Pairsnap
