#pragma once
// The stars of this week or month on their way to its gift, and the button that collects it. For
// the calendar and the end of a level, in games with the revamped challenge.

#include "engine/scene/Component.h"

#include <string>

class PanelryNetworkedButton;

class DailyChallengeProgressUI : public Component {
 public:
  Ref<Slider> progressBar;
  Ref<Label> progressBarText, collectButtonText;
  Ref<PanelryNetworkedButton> collectButton;
  Ref<SceneObject> giftTransform;

  void InitializeWeeklyProgress();
  void InitializeMonthlyProgress();
  void UpdateUI(int current, int max, Action onCollect, bool rewardAvailable);
  // Goes back by that many stars and counts them up again.
  void TweenProgressBar(int amount, float delay);
  static std::string GetProgressBarText(int current, int max);

  void OnStart() override;

 private:
  void ShowCount(float stars);
  void ShowButton(bool shown);
  void FadeToButton();
  void OnCollectButtonClicked(bool connected);

  Action onCollectClicked;
  int currentProgress = 0, maxProgress = 0;
};
