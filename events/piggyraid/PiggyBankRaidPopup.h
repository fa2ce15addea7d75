#pragma once
// The player's own bank. While it fills, the window shows its level and who has raided it; once it
// is full, the offer to open it. What the bank cannot hold is lost when the player closes it.

#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"
#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventWindow.h"

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
class PiggyBankRaidEventHandler;

// One raid suffered.
class PiggyBankRaidHistoryItem : public Component {
 public:
  Ref<Image> profileImage;
  Ref<Label> messageText;

  void InitialiseMessage(std::string_view senderName, const Decimal& amount, SpriteRef avatar);
};

class PiggyBankRaidPopup : public EventPopup {
 public:
  Ref<SceneObject> piggyImageTransform, piggyImageInProgress, piggyImageFull, piggyImageOverflow;
  Vec2 piggyImagePositionInProgress, piggyImagePositionFull;
  Ref<Slider> progressBar;
  Ref<Label> progressBarText;
  Ref<SceneObject> ProgressBarCoinIcon;
  Vec2 progressBarPositionInProgress, progressBarPositionFull;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimation;
  Ref<Particles> pouringCoins;  // while it fills

  Ref<SceneObject> inProgressGroup;
  Ref<Label> piggyLevelText;
  Ref<SceneObject> raidHistoryParent;
  SceneObject* raidHistoryItemMoldkit = nullptr;
  Ref<SceneObject> noHistoryNote;  // tells how to raid

  Ref<SceneObject> fullGroup;
  Ref<Label> infoTextFull, openButtonFullText;
  Ref<PanelryNetworkedButton> openButtonFull;
  Ref<Button> discardButton;
  Ref<Label> discardButtonText, discardButtonTextAmountOnly;  // each may be missing

  // Of coins that are in the bank already. It plays when the window appears.
  void PlayAddCoinAnimation(const Decimal& amount);

  void OnStart() override;

 private:
  PiggyBankRaidEventHandler* eventHandler() const;
  void RefreshState();
  void ShowInProgress(const PiggyBankRaidEventHandler& bank);
  void ShowFull(const PiggyBankRaidEventHandler& bank);
  void ShowCoins(const Decimal& coins, const Decimal& capacity);
  void ShowHistory(const PiggyBankRaidEventHandler& bank);
  void CountUp();
  void Open();
  void OnPurchaseAttempt(bool success, const Decimal& credits);

  Decimal toCount_;
  bool started_ = false;
  bool buying_ = false, payingOut_ = false;
};
