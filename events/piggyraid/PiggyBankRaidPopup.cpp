/*
 * Shows the player's bank, either filling or full, and sells its opening. RefreshState picks the
 * view from the handler's state and runs at the start, whenever the window is refreshed, and after
 * a payout. Coins just added are counted up by a tween, and meanwhile RefreshState leaves the bar
 * alone. A purchase goes from Open through the handler to OnPurchaseAttempt, which lets the coins
 * fly and then refreshes. The flags buying_ and payingOut_ block a second purchase, and the window
 * is held while either step runs.
 */
#include "events/piggyraid/PiggyBankRaidPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/store/StoreMessages.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "social/identity/AvatarConfig.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <cmath>

DESCRIBE(PiggyBankRaidHistoryItem, Component) {
  REQUIRED(profileImage, messageText);
}
DESCRIBE(PiggyBankRaidPopup, EventPopup) {
  REQUIRED(piggyImageTransform, piggyImageInProgress, piggyImageFull, piggyImageOverflow,
           progressBar, progressBarText, ProgressBarCoinIcon, coinAnimation, pouringCoins,
           inProgressGroup, piggyLevelText, raidHistoryParent, raidHistoryItemMoldkit,
           noHistoryNote, fullGroup, infoTextFull, openButtonFull, openButtonFullText,
           discardButton);
  FIELDS(piggyImagePositionInProgress, piggyImagePositionFull, progressBarPositionInProgress,
         progressBarPositionFull, discardButtonText, discardButtonTextAmountOnly);
}

// RefreshState looks for the tween by this name, and CountUp gives it; both need the same one.
static constexpr std::string_view kCounting = "counting";  // a tween

void PiggyBankRaidHistoryItem::InitialiseMessage(std::string_view senderName, const Decimal& amount,
                                                 SpriteRef avatar) {
  profileImage->SetSprite(avatar);
  messageText->SetText(
      Format(Localization::Localize("piggy_raid_news", "{0} stole {1} coins from you!"), senderName,
             AmountText(amount)));
}

PiggyBankRaidEventHandler* PiggyBankRaidPopup::eventHandler() const {
  return window().handler<PiggyBankRaidEventHandler>();
}

void PiggyBankRaidPopup::OnStart() {
  PiggyBankRaidEventHandler* const bank = eventHandler();
  if (!bank) return;  // the window closes by itself
  started_ = true;
  bank->OnPurchaseAttempt.Add(this, &PiggyBankRaidPopup::OnPurchaseAttempt);
  openButtonFull->clicked.Add(this, &PiggyBankRaidPopup::Open);
  discardButton->clicked.Add(&window(), &EventWindow::Close);
  window().refreshed.Add(this, &PiggyBankRaidPopup::RefreshState);
  RefreshState();
  // Comes after RefreshState, which would otherwise put the full amount on the bar before the
  // count begins. An amount passed in before the start has waited in toCount_ until now.
  CountUp();
}

// ---- what it shows ----

void PiggyBankRaidPopup::RefreshState() {
  const PiggyBankRaidEventHandler* const bank = eventHandler();
  // While the coins fly, the view stays as OnPurchaseAttempt has set it; its end calls this method
  // again.
  if (!bank || payingOut_) return;
  if (bank->IsEventCompleted()) return window().Close();

  const bool full = bank->IsPiggyBankFull(), overflows = bank->GetPiggyBankOverflowAmount() > 0;
  inProgressGroup->SetActive(!full);
  fullGroup->SetActive(full);
  piggyImageInProgress->SetActive(!full);
  // Of the three pictures one shows: filling, exactly full, or overflowing. Overflow goes with a
  // full bank.
  piggyImageFull->SetActive(full && !overflows);
  piggyImageOverflow->SetActive(overflows);
  piggyImageTransform->SetAnchored(full ? piggyImagePositionFull : piggyImagePositionInProgress);
  progressBar->object()->SetAnchored(full ? progressBarPositionFull
                                          : progressBarPositionInProgress);
  ProgressBarCoinIcon->SetActive(full);
  // A running count writes the bar itself, and a refresh in the middle would make it jump to the
  // end.
  if (!Tween::IsTweening(this, kCounting)) ShowCoins(bank->PiggyBankCoins(), bank->Capacity());
  full ? ShowFull(*bank) : ShowInProgress(*bank);
}

void PiggyBankRaidPopup::ShowInProgress(const PiggyBankRaidEventHandler& bank) {
  window().ShowTitle(Localization::Localize("piggy_bank_upper", "PIGGY BANK"));
  piggyLevelText->SetText(Format(Localization::Localize("piggy_raid_level", "Piggy level {0}/{1}"),
                                 bank.PiggyBankLevel(), PiggyBankRaidEcon::MAX_BANK_LEVEL));
  ShowHistory(bank);
}

void PiggyBankRaidPopup::ShowHistory(const PiggyBankRaidEventHandler& bank) {
  const AvatarConfig& avatarConfig = AvatarConfig::OfPlayers();
  const auto& news = bank.GetRaidNews();
  noHistoryNote->SetActive(news.empty());
  // Adds just the rows that are not there yet: with 2 rows and 5 articles, it copies for articles
  // 2 to 4. The children of raidHistoryParent are counted as rows, so nothing else may be placed
  // under it.
  for (size_t i = raidHistoryParent->children().size(); i < news.size(); ++i)
    SceneObject::Copy(raidHistoryItemMoldkit, raidHistoryParent)
        ->Get<PiggyBankRaidHistoryItem>()
        ->InitialiseMessage(news[i].senderName, news[i].coins,
                            avatarConfig.GetAvatarSpriteByID(news[i].senderAvatarId));
}

void PiggyBankRaidPopup::ShowFull(const PiggyBankRaidEventHandler& bank) {
  window().ShowTitle(Localization::Localize("piggy_raid_full_upper", "FULL PIGGY!"));
  openButtonFullText->SetText(Format("{0}\n{1}",
                                     Localization::Localize("piggy_raid_open", "OPEN PIGGY"),
                                     bank.GetPiggyPurchaseModel().LocalPrice()));
  const Decimal overflow = bank.GetPiggyBankOverflowAmount();
  // OnPurchaseAttempt hides this button and does not bring it back; it returns here when there is
  // something to discard.
  discardButton->object()->SetActive(overflow > 0);
  // An exactly full bank loses nothing on closing, so the text just urges the player to open it,
  // and the discard labels are left alone.
  if (overflow == 0)
    return infoTextFull->SetText(Localization::Localize(
        "piggy_raid_full_body", "Open your piggy bank to claim the coins before you get raided!"));

  infoTextFull->SetText(Localization::Localize(
      "piggy_raid_overflow_body",
      "Piggy Bank is too full! Purchase now to keep the overflowing coins."));
  if (discardButtonText)
    discardButtonText->SetText(Format("{0} {1}", Localization::Localize("discard_upper", "DISCARD"),
                                      AmountText(overflow)));
  if (discardButtonTextAmountOnly) discardButtonTextAmountOnly->SetText(AmountText(overflow));
}

// For a capacity of 500, 300 coins give "300/500", 500 give "500", and 620 give "500 + 120", apart
// from how AmountText writes the numbers.
static std::string BarText(const Decimal& coins, const Decimal& capacity) {
  if (coins < capacity) return Format("{0}/{1}", AmountText(coins), AmountText(capacity));
  if (coins == capacity) return AmountText(capacity);
  return Format("{0} + {1}", AmountText(capacity), AmountText(coins - capacity));
}

void PiggyBankRaidPopup::ShowCoins(const Decimal& coins, const Decimal& capacity) {
  progressBarText->SetText(BarText(coins, capacity));
  // The capacity must not be zero. An overflowing bank gives a share above 1: 620 of 500 is 1.24.
  progressBar->SetValue(static_cast<float>((coins / capacity).ToDouble()));
  progressBar->fill->SetActive(coins > 0);
}

// Before OnStart the amount is just kept, and a later call replaces it. Afterwards the count
// begins at once.
void PiggyBankRaidPopup::PlayAddCoinAnimation(const Decimal& amount) {
  toCount_ = amount;
  if (started_) CountUp();
}

void PiggyBankRaidPopup::CountUp() {
  const PiggyBankRaidEventHandler* const bank = eventHandler();
  // Taking the amount out makes each one play once.
  const Decimal added = std::exchange(toCount_, 0);
  if (!bank || added <= 0) return;
  // The coins are in the bank already, so the count starts below the balance. With 500 in the bank
  // and 120 added, it runs from 380 over 440 at half time to 500.
  const Decimal from = bank->PiggyBankCoins() - added, capacity = bank->Capacity();
  // The numbers are captured by value because the tween goes on calling this after CountUp has
  // returned.
  const auto show = [=, this](float part) {
    ShowCoins(from + (added * Decimal(double{part})).Round(), capacity);
  };
  // Sets the bar back at once, or the final amount would stand there during the delay of the
  // tween.
  show(0);
  // Once the window has come in.
  Tween::Number(this, 0, 1, 1, show).SetName(kCounting).SetDelay(0.4f).OnStart(this, [this] {
    pouringCoins->Play();
    Tween::PunchScale(piggyImageTransform, {0.08f, 0.08f}, 1, 6);
    PlaySound("RaidStash");
  });
}

// ---- opening it ----

// Checkout looks for the network, and tells the player why nothing came.
void PiggyBankRaidPopup::Open() {
  PiggyBankRaidEventHandler* const bank = eventHandler();
  // Stops a second purchase while one is under way or its coins still fly, and any purchase from a
  // window that is closing.
  if (!bank || buying_ || payingOut_ || Get<KVQWindow>()->leaving()) return;
  buying_ = bank->DoPurchasePiggyBank(this, [this](const PurchaseResult&) {
    buying_ = false;
    // If the payout has begun by now, the hold has to last until the coins have landed; otherwise
    // the window is let go here.
    window().Hold(payingOut_);
  });
  window().Hold(buying_);
}

void PiggyBankRaidPopup::OnPurchaseAttempt(bool success, const Decimal& credits) {
  if (!success) return;
  // Set before anything is shown, so that a refresh during the payout does not change the view.
  payingOut_ = true;
  window().Hold(true);
  const Ref thanks = ShowThanks(openButtonFull->object());
  discardButton->object()->SetActive(false);
  infoTextFull->object()->SetActive(false);
  Tween::PunchRotation(piggyImageTransform, 10, 0.8f);
  PlaySound("RaidSmash");
  const auto landed = [this, thanks] {
    // Has to be cleared before RefreshState below, which returns at once while it is set.
    payingOut_ = false;
    thanks->Destroy();
    openButtonFull->object()->SetActive(true);
    infoTextFull->object()->SetActive(true);
    window().Hold(false);
    RefreshState();
  };
  coinAnimation->PlayGain(credits, {this, landed});
}
