#pragma once
// The one reward at the end of a goal: how it is given, and how a window shows it.

#include "engine/scene/Component.h"
#include "events/frame/kit/EventReward.h"

class Image;
class Label;

// Coins and golden currency are paid at once, and saved together with what `markPaid` writes. A
// bonus game opens as the next window and calls it with its prize. False when it cannot be given.
// `once` is that of the WonPrize.
bool GrantPrize(const EventReward& prize, std::string_view source, Action markPaid,
                const std::string& once = {});

// Its template is "events/frame/prize".
class PrizeView : public Component {
 public:
  Ref<Image> picture;
  Ref<Label> reward;                // an amount
  Ref<Label> rewardBonusGameLabel;  // in its place

  void Show(const EventReward& prize);  // hidden for none
};
