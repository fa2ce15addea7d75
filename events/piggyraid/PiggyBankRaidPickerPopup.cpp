/*
 * Runs one raid from the opponent's card to the handover of the loot. Initialize has to come
 * before OnStart, which opens again the piggies smashed earlier and then shows the intro. Continue
 * swaps the intro for the piggies, Pick opens one at a time, and FinishRaid offers the sum once no
 * picks are left. pickAmount and stoleAmount carry the state between these steps, and Open is the
 * one place that changes them. AddToPiggy passes the sum to the event handler and closes the
 * window.
 */
#include "events/piggyraid/PiggyBankRaidPickerPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "events/piggyraid/PiggyBankRaidPopup.h"
#include "social/identity/AvatarConfig.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

DESCRIBE(PiggyBankRaidPickerPopup, Component) {
  REQUIRED(introGroup, raidGroup, addToPiggyGroup, continueButton, addToPiggyButton, profileImage,
           profileNameText, profileCoinAmountText, pickAmountText, youStoleAmountText,
           addToPiggyAmountText, coinBurstParticle, raidButtons, raidPiggyImages, raidAmountGroups,
           raidAmountTexts, raidParticles);
}

void PiggyBankRaidPickerPopup::Initialize(const PiggyBankRaidProgress& raid, Action onClose) {
  const PiggyBankRaidPlayerProfile& opponent = raid.opponent;
  const AvatarConfig& avatarConfig = AvatarConfig::OfPlayers();
  profileImage->SetSprite(avatarConfig.GetAvatarSpriteByID(opponent.avatarId));
  profileNameText->SetText(opponent.name);
  profileCoinAmountText->SetText(AmountText(opponent.coins));
  pickerCoinOptions = raid.loot;
  smashedBefore_ = raid.smashed;
  // Gives each button an amount, whatever the length of the stored loot: surplus entries are cut,
  // and missing ones are empty piggies.
  pickerCoinOptions.resize(raidButtons.size());
  for (size_t i = 0; i < raidButtons.size(); ++i) {
    raidAmountTexts[i]->SetText(AmountText(pickerCoinOptions[i]));
    if (SceneObject* const coins = raidAmountGroups[i]->Find("Coins"))
      coins->SetActive(pickerCoinOptions[i] > 0);
  }
  onCloseCallback.Add(std::move(onClose));
}

void PiggyBankRaidPickerPopup::OnStart() {
  // Without a call to Initialize the list would still be empty, and Open would read past its end.
  pickerCoinOptions.resize(raidButtons.size());
  for (size_t i = 0; i < raidButtons.size(); ++i)
    raidButtons[i]->clicked.Add(this, [this, i] { Pick(i); });
  continueButton->clicked.Add(this, &PiggyBankRaidPickerPopup::Continue);
  addToPiggyButton->clicked.Add(this, &PiggyBankRaidPickerPopup::AddToPiggy);
  // The indices come from kept progress, so their range and number are checked here. Open is used
  // instead of Pick, so nothing is noted twice and no sound plays. With loot of 50, 0, 80 and 20
  // and piggies 2 and 0 smashed, stoleAmount is 130 and one pick is left.
  for (const int piggy : smashedBefore_)
    if (piggy >= 0 && piggy < std::ssize(raidButtons) && pickAmount > 0) Open(piggy);
  ShowTexts();
  // The last pick may have been made before the window was left; then the offer to add the loot
  // has to appear without another one.
  if (pickAmount == 0) FinishRaid();

  introGroup->GetOrAdd<FadeGroup>();
  raidGroup->GetOrAdd<FadeGroup>();
  introGroup->SetActive(true);
  raidGroup->SetActive(false);
  Tween::Alpha(introGroup, 1, 0.5f).From(0);
  if (const AdsUIController* const ads = AdsUIController::Instance()) {
    // Makes room for a banner that reaches into the card. With a window 1000 high and a card of
    // 800, 100 lie below the card; a banner of 150 covers 50 of it. The group gets 50 shorter and
    // moves up by 25, so its upper edge stays.
    const float belowCard = (object()->height() - raidGroup->parent()->height()) / 2;
    const Vec2 covered{0, std::max(ads->GetBannerAdHeight() - belowCard, 0.f)};
    raidGroup->SetSizeDelta(raidGroup->sizeDelta() - covered);  // only its lower edge gives way
    raidGroup->SetAnchored(raidGroup->anchored() + covered * 0.5f);
  }
}

void PiggyBankRaidPickerPopup::Continue() {
  // A second press during the fade would start it all over.
  if (raidGroup->active()) return;
  // The fade in may still be running, and would pull at the same alpha as the fade out.
  Tween::KillAll(introGroup);
  Tween::Alpha(introGroup, 0, 0.3f).OnComplete(this, [this] { introGroup->SetActive(false); });
  raidGroup->SetActive(true);
  Tween::Alpha(raidGroup, 1, 0.5f).From(0).SetDelay(0.3f);
}

// Shared by a fresh pick and the replay in OnStart. Disabling the button keeps a piggy from being
// counted twice. The amount grows after 0.2 seconds, when the piggy has shrunk away.
void PiggyBankRaidPickerPopup::Open(size_t piggy) {
  --pickAmount;
  stoleAmount += pickerCoinOptions[piggy];
  raidButtons[piggy]->SetInteractable(false);
  Tween::Scale(raidPiggyImages[piggy], 0, 0.2f);
  Tween::Scale(raidAmountGroups[piggy], 1, 0.3f).SetDelay(0.2f).SetEase(Ease::kOutBack);
}

void PiggyBankRaidPickerPopup::Pick(size_t piggy) {
  if (pickAmount == 0) return;
  // The event hears of the pick before anything is shown, since a raid that is left goes on from
  // the smashed piggies in its progress.
  if (PiggyBankRaidEventHandler* const event = PiggyBankRaidEventHandler::Instance)
    event->NoteSmashed(static_cast<int>(piggy));
  Open(piggy);
  const Decimal& coins = pickerCoinOptions[piggy];
  PlaySound(coins > 0 ? "RaidSmash" : "RaidEmpty");
  if (coins > 0) {
    raidParticles[piggy]->Play();
    coinBurstParticle->object()->SetWorldPosition(raidButtons[piggy]->object()->worldPosition());
    coinBurstParticle->Play();
  }
  ShowTexts();
  if (pickAmount == 0) FinishRaid();
}

void PiggyBankRaidPickerPopup::ShowTexts() {
  pickAmountText->SetText(
      Format("{0} {1}", Localization::Localize("pick_upper", "PICK"), pickAmount));
  youStoleAmountText->SetText(Format(Localization::Localize("piggy_raid_banner", "You stole: {0}"),
                                     AmountText(stoleAmount)));
}

void PiggyBankRaidPickerPopup::FinishRaid() {
  // The piggies that were not picked are still enabled at this point.
  for (Button* const button : raidButtons) button->SetInteractable(false);
  pickAmountText->object()->SetActive(false);
  addToPiggyAmountText->SetText(
      Format(Localization::Localize("piggy_raid_steal", "You stole {0} coins from {1}"),
             AmountText(stoleAmount), profileNameText->text()));
  addToPiggyGroup->SetActive(true);
  Tween::Scale(addToPiggyGroup, 1, 0.25f).From(0).SetEase(Ease::kOutBack);
}

void PiggyBankRaidPickerPopup::AddToPiggy() {
  // A second press before the window is gone would hand over the loot again.
  if (std::exchange(added_, true)) return;
  // Not when the run has ended meanwhile.
  if (PiggyBankRaidEventHandler* const handler = PiggyBankRaidEventHandler::Instance;
      handler && handler->ProgressData().raidDue) {
    // The animation gets what CompleteRaid returns, not stoleAmount. The loot is handed over even
    // if the bank window does not open.
    const Decimal added = handler->CompleteRaid(stoleAmount);
    if (auto* const bank = MetaGame().ShowPanelryMonolith<PiggyBankRaidPopup>())
      bank->PlayAddCoinAnimation(added);
  }
  KVQWindow::CloseWindow(object());
}
