#pragma once
// The two windows of You Betcha: the rule, and the offer of a bet, for which the quiz waits.

#include "events/frame/goal/PrizePopup.h"

struct StoreVisit;

class QZRYouBetchaPopup : public PrizePopup {
 public:
  Ref<Button> okayButton;
  Ref<Label> topText, descText;

  void OnEnabled() override;
};

class QZRYouBetchaBetPopup : public PrizePopup {
 public:
  Ref<Button> betButton, noThanksButton;
  Ref<Counter> cAnim, gems;
  Ref<Label> betCostText, bestDescText;
  Ref<Particles> sparkles;

  void OnBetPressed();
  void OnClose() { Close(); }
  void OnClickCoinBalance();
  void OnClickGemBalance();

  void OnEnabled() override;
  void OnStart() override;

 private:
  static void OpenStore(StoreVisit visit);
};
