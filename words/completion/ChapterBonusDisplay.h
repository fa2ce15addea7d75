#pragma once
// Shows in the reward for a chapter what a live event adds to it, or would add to who joins. It
// stands on the template that the event brings (see CompletionHooks::ChapterBonus).

#include "engine/scene/Component.h"

#include <vector>

class Decimal;
class shake;

class ChapterBonusDisplay : public Component {
 public:
  std::vector<Ref<FadeGroup>> appearingOrder;  // one after another
  Ref<shake> highlight;                        // on one of these: shakes once that is there
  Ref<Label> coinAmount;
  Ref<SceneObject> overlay;  // covers a bonus that the player does not get yet
  Ref<Button> button;        // leads to the event

  void Setup(const Decimal& coins, bool joined);
  void Show(const Decimal& coins, bool joined);  // anew, where it stands revealed
  Routine Reveal();
};
