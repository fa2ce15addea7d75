#pragma once
// The window of an event that sets a goal and gives one prize for it. It has two faces: what to do,
// with the time left and the way to the level; and the prize, which can only be collected.
//
// A subclass shows one of them when it is enabled. Its template uses "events/frame/goalWindow",
// whose parts it finds by itself.

#include "events/frame/kit/EventReward.h"
#include "events/frame/kit/EventWindow.h"

class PanelryNetworkedButton;
class PrizeView;
struct EventProgress;

class GoalWindow : public Component {
 public:
  Ref<Label> description, progressText;
  Ref<Slider> progressBar;
  Ref<PrizeView> prize;
  Ref<PanelryNetworkedButton> collectButton;  // asks for the network only where a template says so
  Ref<SceneObject> timerGroup, victorySystem, buyButton;
};

class GoalPopup : public EventPopup {
 public:
  void OnCreated() override;

 protected:
  void ShowInfoView(std::string_view description, const EventReward& prize);
  void ShowCollectView(std::string_view description, const EventReward& prize);
  void ShowBar(const EventProgress& progress);
  // Once: `grant` settles, then what the balances have gained flies to them and the window closes.
  void Collect(const Action& grant);

  virtual void OnClick_PlayButton() {}  // besides leading to the level
  // Gives what the event owes, and tells it by MarkEventRewarded.
  virtual void OnClick_CollectButton(bool connected);
  virtual std::string GetEventEndsText();
  virtual std::string GetEventRemainingTime();

  GoalWindow& parts() const;

 private:
  void ShowView(bool collects, std::string_view description, const EventReward& prize);
  void UpdateEventTimer();
};
