/*
 * Offers either coins or gems for a video in one window, and picks sprites, banner and texts to
 * match. For coins, the steps from offer to collecting are handed to the base class; for gems,
 * SetUpGems works out the amount, Payment turns it into a grant, and OnCollectClicked plays the
 * gain and comes back to SetUp for the next offer. The currency type and isLowGems steer all this,
 * so both must be set before SetUp runs, as InitAsLowGems does.
 */
#include "economy/ads/popups/WGRewardedVideoPopup.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsHooks.h"
#include "economy/counters/GemCounter.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(WGRewardedVideoPopup, WGFreeHintPopup) {
  REQUIRED(freeCurrencyImage, collectCurrencyImage, bannerText, lowGemPopup, regularPromptPopup,
           lowGemWatchButton, lowGemCloseButton);
  FIELDS(myCollect, freeCoinSprite, freeGemSprite, collectCoinIcon, collectGemIcon);
}

// ---- the offer ----

void WGRewardedVideoPopup::InitAsLowGems(bool lowGems) {
  curRewType = CurrencyRewardType::Gems;
  isLowGems = lowGems;
  SetUp();
}

void WGRewardedVideoPopup::SetUp() {
  // The low-gems layout needs both the flag and the gem currency, so a leftover flag cannot bring
  // it up in a coin offer.
  const bool coins = givesCoins(), low = !coins && isLowGems;
  lowGemPopup->SetActive(low);
  regularPromptPopup->SetActive(!low);
  freeCurrencyImage->SetSprite(coins ? freeCoinSprite : freeGemSprite);
  collectCurrencyImage->SetSprite(coins ? collectCoinIcon : collectGemIcon);
  bannerText->SetText(coins ? Localization::Localize("earn_free_coins_upper", "EARN FREE COINS")
                            : Localization::Localize("earn_free_gems_upper", "EARN FREE GEMS"));
  if (coinsAnim) coinsAnim->object()->SetActive(coins);
  if (coins)
    WGFreeHintPopup::SetUp();
  else
    SetUpGems();
}

void WGRewardedVideoPopup::SetUpGems() {
  ShowOffer();
  if (pet_icon) pet_icon->SetActive(false);
  if (isLowGems) {
    lowGemWatchButton->OnConnectionClick.Set(this, &WGRewardedVideoPopup::OnFreeHintClick);
    lowGemWatchButton->SetInteractable(true);
    // This runs again for each low-gems offer. Without the Remove, handlers would pile up and one
    // click would call Close several times.
    lowGemCloseButton->clicked.Remove(this);
    lowGemCloseButton->clicked.Add(this, [this] { Close(false); });
    // Payment takes its source from this tag, so gems earned here are booked under the low-balance
    // name.
    initTag = HeyZapAdTag::ad_seen_low_gem_balance;
  }
  const int usual = MetaGame().RewardedVideoGemReward();
  // With a usual reward of 5, a daily offer makes this 10, and Explain gets 5 and 10 and strikes
  // out the 5. Without one, both are 5 and nothing is struck out.
  reward = TakeDailyOffer(true) ? 2 * usual : usual;
  const std::string text = Localization::Localize("free_gems_exclamation",
                                                  "Watch a quick video to receive {0} FREE GEMS!");
  Explain(Replace(text, "15", "{0}"), usual, reward);  // some translations spell the amount out
}

void WGRewardedVideoPopup::UpdateLogic() {
  ShowButtonText(givesCoins() ? Localization::Localize("get_free_coins_upper", "GET FREE COINS")
                              : Localization::Localize("get_free_gems_upper", "GET FREE GEMS"),
                 "Ad Available in");
}

// ---- the reward ----

Action WGRewardedVideoPopup::Payment() {
  if (givesCoins()) return WGFreeHintPopup::Payment();
  // Amount and source are captured by value when the payment is made up, so a later SetUp that
  // changes the reward does not alter what this video pays.
  return [gems = reward.ToInt(), source = NameOf(initTag), quiz = AdsHooks::Get().gemsSubSource()] {
    Rewards::Give("gems_won", gems, {source, quiz});
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, GemsStatView::GEM_STAT_UPDATE,
                                                          Json().Set("animate", false));
  };
}

// The flag has to be cleared before the base handles the outcome, so that a SetUp that follows
// picks the regular layout.
void WGRewardedVideoPopup::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::CapReached) isLowGems = false;  // the usual button tells how long
  WGFreeHintPopup::OnVideoResponse(outcome);
}

void WGRewardedVideoPopup::OnCollectClicked() {
  if (givesCoins()) return WGFreeHintPopup::OnCollectClicked();
  isLowGems = false;
  // Disabled first, so that a second click cannot start the gain animation again.
  Button_CollectHint->SetInteractable(false);
  if (!myCollect) return Close(false);
  // The callback is SetUp, so the window stays open and makes a new offer once the gain has
  // played.
  myCollect->PlayGain(reward, {this, &WGRewardedVideoPopup::SetUp}, collectCurrencyImage->object());
}

void WGRewardedVideoPopup::OnDisabled() {
  WGFreeHintPopup::OnDisabled();
  // Otherwise the next opening for gems could start in the low-gems layout without having asked
  // for it.
  isLowGems = false;
}
