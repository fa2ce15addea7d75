#pragma once
// A gift box that the player taps open. It is a popup or a flyout, and holds either the next gift
// of its kind, which is paid at that tap, together with the caller's mark:
//
//   popup->Setup(GiftRewardSource::DailyChallenge_WeeklyReward, {this, &Week::MarkGiftTaken}, id);
//
// or one that the caller has paid already, because it would not offer it again after a kill:
//
//   popup->Setup(gift, GiftRewardSource::Tournaments);
//
// Set up again while it still holds a gift, it shows the boxes one after another.

#include "engine/scene/Component.h"
#include "features/gifts/GiftReward.h"

#include <optional>

class GiftRewardUI;

class WGGiftRewardPopup : public Component {
 public:
  Ref<Button> closedGiftBox;
  Ref<Label> tapToOpen;
  Ref<SceneObject> rewardsGroup;
  Ref<GiftRewardUI> giftRewardUi;
  Event<> OnGiftBoxOpened;  // once, for the box that is shown
  std::string once;         // by which its gift comes, if it has such an id (Ledger.h)

  void Setup(GiftRewardSource source, Action markPaid = {}, const std::string& comesBy = {});
  virtual void Setup(const Gift& rewards, GiftRewardSource source);
  void ComeFrom(const SceneObject& picked);  // the box grows out of that one, and opens by itself
  void WhenClosed(Action then);              // after what others have asked for

  void OnClick_GiftBox();
  virtual void Close();

  void OnEnabled() override;
  void OnDisabled() override;

 protected:
  void SetupUI(size_t count);
  // `postCollectLogic`: the rewards are paid already.
  virtual void SetupRewards(const Gift& rewards, GiftRewardSource source, bool postCollectLogic);

 private:
  void OpenPicked(const Rect& origin);
  bool OnKey(const KeyPress& press);

  bool holdsGift_ = false;
  std::optional<Rect> origin_;
  std::vector<Action> nextBoxes_;
};
