#pragma once
// After giving up: the treasure chest loses as many stars as the level had brought, unless the
// player watches a video. When there are none to lose, nothing is asked. Then the next level comes.

#include "engine/scene/Component.h"

namespace KVQ::Pairsnap {

class ChestStarBar;
class StarsVideoButton;

class PSQLevelCompleteFailPopup : public Component {
 public:
  Ref<ChestStarBar> starBar;
  Ref<StarsVideoButton> keepStarsButton;
  Ref<Button> loseStarsButton, nextButton;
  Ref<Label> loseStarsText;

  void SetupStars(int points);

  void OnStart() override;

 private:
  void OnClick_LoseStars();
  Routine LoseStars();
  void HandleWindowClose();

  int gainedStars = 0;
};

}  // namespace KVQ::Pairsnap
