#pragma once
// What the windows of both clashes share: two sides with a tug of war between them, a countdown,
// the prize pool with its table, and one button. Their templates use "social/contests/clash".

#include "engine/scene/Component.h"
#include "events/frame/GameEventV2.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

class EventWindow;
class FrameSkipper;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
struct PrizeTable;

class ClashWindow : public Component {
 public:
  Ref<Label> primaryWindowText, rewardHeaderText, buttonText, secondaryButtonText;
  Ref<Label> playerPointsText, opposingPointsText, timerText;
  Ref<SceneObject> rewardBox, timerParent, infoPopup;
  Ref<Button> closeButton, infoButton;
  Ref<PanelryNetworkedButton> primaryButton, secondaryButton;
  Ref<Image> playerBarImage, playerClubImage, opposingClubImage;
  std::vector<Ref<Label>> infoReqText, infoRewardText;  // a row each, as the golden ones
  Ref<GridCoinCollectAnimationInstantiator> coinCollector;
  Ref<SceneObject> victorySystem;  // optional

  EventRecord myEvent;

  void ToggleInfo();
  void CloseWindow();  // back to where the player came from

  void OnCreated() override;
  void OnStart() override;
  void OnDisabled() override;

 protected:
  using AccessPoint = AmplitudePluginHelper::FeatureAccessPoints;
  using Press = Callback<void(bool connected)>;

  virtual AccessPoint AccessPointIn(bool gameScene) const = 0;
  virtual void FillInfo() = 0;
  virtual void CleanUI();

  EventWindow& window() const;
  void ShowAtStart(Action view);  // at once, when the window is up already
  // Shows the countdown, the close button and the prize; `tick` runs now and every ten frames.
  void ShowRunning(Action tick);
  void ShowInfoButton();
  void ShowPoints(const std::string& mine, const std::string& theirs);
  void ShowVictory(std::string_view words, Press collect);
  void OfferSecondary(std::string_view text, Press press);
  void OfferToPlay(Press press);  // "LEVEL 52" in the lobby, "CONTINUE" in a level
  void LockButtons();
  TimeSpan Remaining() const;
  void UpdateFeaturePoint() const;
  void Play();  // and not back to the list of events

  // A row for each threshold but the base.
  void FillInfoRows(const PrizeTable& coins, const PrizeTable& golden,
                    const std::vector<Ref<Label>>& goldenText,
                    const Callback<std::string(int threshold)>& required);

 private:
  void Offer(PanelryNetworkedButton& button, Label& label, std::string_view text, Press press);

  Action onStartAction;
  Ref<FrameSkipper> mySkipper;  // from the start on
  Press press_;                 // of the one button that shows
};
