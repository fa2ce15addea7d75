#pragma once
// The two windows of Trivia Masters: the rule with the tokens so far, and the prize.

#include "engine/draw/Sprite.h"
#include "events/frame/goal/PrizePopup.h"

struct QZRReward;

class QZRTriviaMastersEventPopup : public PrizePopup {
 public:
  Ref<Button> continueButton;
  Ref<Label> progressText, rewardText;
  Ref<Image> progressBar, rewardIcon;
  SpriteRef coinSp, gemSp;

  void SetupUI(std::string_view text, float progressValue);
};

class QZRTriviaMastersEventRewardPopup : public PrizePopup {
 public:
  Ref<Button> collectButton;
  Ref<Label> description, rewardText, progressText;
  Ref<Image> rewardIcon;
  SpriteRef coinSp, gemSp;
  Ref<Counter> coinAnim, gemAnim;

  void SetupUI(int tokens, const QZRReward& reward);
  void CollectReward(const QZRReward& reward);
  void OnEnabled() override { ShowPrizeFace(true); }
};
