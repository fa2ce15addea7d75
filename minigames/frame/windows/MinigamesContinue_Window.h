#pragma once
// After a failure: go on for coins or videos, each time for more, or give up.

#include "engine/scene/Component.h"

struct Notification;

namespace KVQ::Minigames {

class MinigameRankSpriteDisplay;

class MinigamesContinue_Window : public Component {
 public:
  Ref<Button> storeButton;
  Ref<Label> coinAmountText;
  Ref<Button> useCoinsButton;
  Ref<Label> useCoinsButtonText, useCoinsButtonText_largeCount;
  Ref<Button> watchVideosButton;
  Ref<SceneObject> watchVideosContinueGroup, watchVideosGroup;
  Ref<Label> watchVideosButtonText, watchVideosButtonText_largeCount;
  Ref<Button> continueButton;  // to the game's end
  Ref<Label> rankText;
  std::vector<Ref<MinigameRankSpriteDisplay>> rankDisplayIcons;
  Ref<Label> plusLivesText;
  Ref<SceneObject> lifeDisplayImage, snakeLivesImage, onwardImage;
  Ref<Slider> nextRankSlider;  // to the next checkpoint
  Ref<Label> levelCountText, sliderText;

  // Whether that mini-game goes on with one more try rather than with new lives.
  static bool isContinueStyle(int index);

  void OnClick_UseCoinsButton();
  void OnClick_WatchVideosButton();
  void OnClick_ContinueButton();
  void OnClick_StoreButton();
  void OnVideoResponse(Notification& notification);
  void OnCoinsChanged();

  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowProgress() const;
  void ShowLives() const;
  void ShowCost();
  void ShowVideos() const;
  void Tell(const std::string& title, const std::string& message, const std::string& button);
};

}  // namespace KVQ::Minigames
