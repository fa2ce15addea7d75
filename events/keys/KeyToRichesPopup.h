#pragma once
// The window of key to riches: nine chests, which three keys give access to, and the offer of the
// keys that are missing.

#include "events/frame/kit/EventWindow.h"
#include "events/keys/KeyToRichesChest.h"

#include <set>

class PanelryNetworkedButton;
struct Notification;

class KeyToRichesPopup : public EventPopup {
 public:
  enum State { DEFAULT, REWARD };

  Ref<Label> keyBalance, description;
  std::vector<Ref<SceneObject>> heldKeys;  // the first ones, each in its socket
  Ref<SceneObject> chestMoldkit, chestParent, keyStart;
  Ref<SceneObject> defaultMode, rewardMode;
  Ref<PanelryNetworkedButton> purchaseButton, promptPurchaseButton;
  Ref<SceneObject> prompt, message;
  Ref<Button> promptCloseButton, okayButton;
  Ref<Label> messageTitle, messageText;
  std::vector<std::string> rewardPictures;  // by RewardType, without the golden currency
  float delayBeforeReveal = 3, delayAfterReveal = 3, delayBeforePrompt = 3;

  void PutNextInto(int index);
  void OnCollect(int index);
  void AnimateReward(int index);
  void OnToggleKTRChestContent(Notification& notification);

  void OnCreated() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  using Handler = KeyToRichesEventHandler;

  void ShowKeys(int count);
  void UpdateTimer();
  void OnKeyBalanceChanged();
  void SetupReward(bool isPurchase);
  void ReturnToChests();
  void KeepChests() const;
  void Offer(PanelryNetworkedButton& button, int keys);
  void Purchase(bool connected, TrackerPurchasePoints point);
  void ShowMessage(const PurchaseResult& result);
  void TellAfterEnd(const PurchaseResult& result);
  Routine RevealAndClose();
  void EndVisit();

  State state = DEFAULT;
  std::vector<Ref<KeyToRichesChest>> chests;
  std::vector<Handler::Reward> currentRewards;
  std::set<int> openedChests;
  int keysToPurchase = 0;
  int coinsToCome_ = 0;  // paid, but not yet seen to fly
  bool visiting_ = false;
};
