#pragma once
// The window of a season: the way to the next tier, the list of all tiers, in which rewards are
// claimed, and two further panes that explain the season and sell the plus pass.

#include "engine/data/Decimal.h"
#include "engine/ui/Sprites.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/season/SeasonPassEcon.h"

#include <deque>

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
class SeasonPassEventHandler;
struct PurchaseResult;

class SeasonPassEventPopup : public EventPopup {
 public:
  Ref<SceneObject> mainWindow, infoWindow, passWindow;
  Ref<Image> head;
  Ref<Label> timerText, passTimerText;
  Ref<Button> continueButton, levelButton;  // in a level, and elsewhere

  Ref<SceneObject> nextTierCaption;
  Ref<Slider> lvlProgressionBar;
  Ref<Label> lvlProgressionText, currentTierText;
  Ref<Image> currentTierImg;
  std::vector<SpriteRef> tierIconTextures;  // bronze, silver, gold

  Ref<RecyclingList> tierList;
  SceneObject* tierHeader = nullptr;  // templates that the rows copy
  SceneObject* tierLockDivider = nullptr;

  Ref<SceneObject> showPassButton, activePassGO;
  Ref<PanelryNetworkedButton> purchasePassButton;
  Ref<Label> hintDiscountText;

  Ref<GridCoinCollectAnimationInstantiator> coinsAnimControl;
  Ref<CurrencyCollectAnimationInstantiator> gemAnimControl, goldCurrencyAnimControl,
      foodAnimControl;
  Ref<SceneObject> petCardControl;  // the pets show their cards on it

  void UICompleteLevel() { onLevelCompleted = true; }  // it comes for a tier just reached
  void OnRewardClaim(int index, bool isPassReward);

  void ShowMain() { ShowPane(mainWindow); }
  void ShowInfo() { ShowPane(infoWindow); }
  void ShowPass() { ShowPane(passWindow); }

  void OnStart() override;
  void OnDisabled() override;

 private:
  struct Claimed {
    SeasonItem item;
    int amount;
    PetCardRewards::Cards cards;
    Ref<SceneObject> from;  // its row
    Decimal credits;        // just after it; by its turn others may have come on top
  };

  SeasonPassEventHandler* eventHandler() const;
  void RefreshUI();
  void ShowPane(SceneObject* pane);
  void UpdateTimerText();
  void ScrollToTier(int tierIndex);

  void AnimateClaimedAward();
  void AnimateCoins(const Decimal& fromAmount, const Decimal& toAmount, Action actionOnComplete);
  void AnimatePetCards(const PetCardRewards::Cards& petCards, Action actionOnComplete);

  void OnConnectPurchaseClick(bool connected);
  void OnPurchasePlusPass(bool success);
  void GiveWayToMessage(const PurchaseResult& result);

  bool onLevelCompleted = false;
  std::deque<Claimed> claimedAwards;  // paid, and still to be shown
  bool animating_ = false;
};
