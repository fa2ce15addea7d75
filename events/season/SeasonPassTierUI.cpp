/*
 * Draws one row of the tier list and is reused for other tiers as the list scrolls.
 * ScrollCellIndex first undoes what the last use left behind, then shows either the header or the
 * data that the handler gives for a tier. Both rewards of a tier go through ShowSide, with SideOf
 * picking the controls of the free or the pass side. A claim is drawn as collected here and then
 * passed up to the popup, which has it paid and animated.
 */
#include "events/season/SeasonPassTierUI.h"

#include "common/AmountText.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/season/SeasonPassEventHandler.h"
#include "events/season/SeasonPassEventPopup.h"

DESCRIBE(SeasonPassTierUI, Component) {
  REQUIRED(tierIcon, tierText, freeTierGO, reachedRail, tierIconTextures, rewardSprites,
           chestTooltip, passClaimBtn, freeClaimBtn, passIcon, freeIcon, passAmountTxt,
           freeAmountTxt, passCollectedIcon, freeCollectedIcon, lockIcon);
}

// The upper bounds for coins are exclusive: 99 give coin_1, 100 give coin_2 and 225 give coin_4.
// Two cards give petCard_2 on the pass side but petCard_1 on the free side. For a chest the amount
// is its kind, 3 for gold and 2 for silver, not a quantity.
SeasonPassTierUI::RewardIcons SeasonPassTierUI::GetTierIcon(SeasonItem item, int amount,
                                                            bool isPass) {
  switch (item) {
    case SeasonItem::Coins:
      return amount < 100 ? coin_1 : amount < 200 ? coin_2 : amount < 225 ? coin_3 : coin_4;
    case SeasonItem::Cards:
      if (amount > 3) return petCard_3;
      return amount == 3 || (amount == 2 && isPass) ? petCard_2 : petCard_1;
    case SeasonItem::Food:
      return petFood;
    case SeasonItem::Gems:
      return amount < 2 ? gem_1 : gem_2;
    case SeasonItem::GoldenCurrency:
      return amount <= 125 ? apple_1 : apple_2;
    case SeasonItem::TreasureChest:
      return amount == 3 ? chest_gold : amount == 2 ? chest_silver : chest_bronze;
  }
  return coin_1;
}

SeasonPassTierUI::Side SeasonPassTierUI::SideOf(bool isPass) const {
  if (isPass) return {passClaimBtn, passIcon, passAmountTxt, passCollectedIcon};
  return {freeClaimBtn, freeIcon, freeAmountTxt, freeCollectedIcon};
}

SeasonPassEventPopup* SeasonPassTierUI::SeasonPopupParent() const {
  return object()->GetAbove<SeasonPassEventPopup>();
}

// The taps are subscribed here and not in ScrollCellIndex, which runs again whenever the row is
// reused and would subscribe each time.
void SeasonPassTierUI::OnCreated() {
  freeClaimBtn->clicked.Add(this, &SeasonPassTierUI::OnClickFreeClaimBtn);
  passClaimBtn->clicked.Add(this, &SeasonPassTierUI::OnClickPassClaimBtn);
  for (const bool isPass : {false, true}) {
    SideOf(isPass).icon->GetOrAdd<Button>()->clicked.Add(this,
                                                         [this, isPass] { onClickImage(isPass); });
  }
}

// ---- what it shows ----

void SeasonPassTierUI::ScrollCellIndex(int index) {
  if (!SeasonPassEventHandler::Instance || !SeasonPopupParent()) return;
  Clear();
  // Index 0 is the header, so index 1 shows tier 0.
  index == 0 ? SetHeaderTier()
             : SetupTierAward(SeasonPassEventHandler::Instance->GetTierData(index - 1));
}

void SeasonPassTierUI::Clear() {
  // SetHeaderTier hides the first child, and a row that was the header needs it back.
  object()->children().front()->SetActive(true);
  DestroyTooltip();
  if (tierHeader) tierHeader->SetActive(false);
  if (tierDivider) tierDivider->SetActive(false);
}

void SeasonPassTierUI::SetHeaderTier() {
  object()->SetName("Header");
  object()->children().front()->SetActive(false);
  // Copied on first use and afterwards only switched on and off, since the same row may become the
  // header again.
  if (!tierHeader) tierHeader = SceneObject::Copy(SeasonPopupParent()->tierHeader, object());
  tierHeader->SetActive(true);
}

void SeasonPassTierUI::SetupTierAward(const TierData& data) {
  tierIndex = data.tierIndex;
  tier = data.tier;
  object()->SetName(Concat("Tier", tierIndex));
  tierIcon->SetSprite(tierIconTextures.at(SeasonPassEcon::BandOf(tierIndex)));
  tierText->SetText(ToText(tierIndex));
  SetFreeTier(tierIndex == 0);
  reachedRail->SetActive(data.lvlUnlocked);
  lockIcon->SetActive(!data.passActive);
  ShowSide(false, data.lvlUnlocked, data.freeCollected);
  // The pass side needs both the tier reached and the pass active; the free side needs only the
  // tier.
  ShowSide(true, data.lvlUnlocked && data.passActive, data.passCollected);
  // The divider marks where the reached part of the ladder ends; after the last tier there is
  // nothing left to divide.
  if (data.currentTier && tierIndex < SeasonPassEcon::TOTAL_AWARDS) AddTierDivider();
}

// Beside a button to claim it, the reward moves up and its amount below it.
void SeasonPassTierUI::ShowSide(bool isPass, bool claimable, bool collected) {
  const Side side = SideOf(isPass);
  const bool due = claimable && !collected;
  side.claim->object()->SetActive(due);
  side.collected->SetActive(collected);

  // The apple sprites in rewardSprites fit only while the golden currency has the apple icon. With
  // another icon, that one is shown whatever the amount.
  const bool otherFruit = tier.item(isPass) == SeasonItem::GoldenCurrency &&
                          GoldenCurrencyIcon::OfThisGame() != Sprites::Get("ui/currencies/apple");
  side.icon->SetSprite(
      otherFruit ? GoldenCurrencyIcon::OfThisGame()
                 : rewardSprites.at(GetTierIcon(tier.item(isPass), tier.amount(isPass), isPass)));
  // Relies on the Button that OnCreated put on the icon. Only a chest reacts to taps, as its
  // content is what the tooltip lists.
  side.icon->Get<Button>()->SetInteractable(tier.IsTierChest(isPass));
  side.icon->object()->SetAnchored(due ? Vec2{-112, 20} : Vec2{-90, 0});
  side.icon->object()->SetScale(due ? 0.78f : 1);

  side.amount->SetText(AmountText(tier.amount(isPass)));
  side.amount->object()->SetActive(!collected);
  side.amount->object()->SetAnchored(due ? Vec2{-112, -52} : Vec2{80, 0});
  side.amount->object()->SetScale(due ? 0.66f : 1);
}

void SeasonPassTierUI::SetFreeTier(bool isFirst) {
  tierText->object()->SetActive(!isFirst);
  freeTierGO->SetActive(isFirst);
}

void SeasonPassTierUI::AddTierDivider() {
  if (!tierDivider) tierDivider = SceneObject::Copy(SeasonPopupParent()->tierLockDivider, object());
  tierDivider->SetActive(true);
}

// ---- taps ----

void SeasonPassTierUI::OnClickClaim(bool isPass) {
  // With collected set, due is false and the claim button disappears before the payment is asked
  // for, so a second tap finds no button.
  ShowSide(isPass, true, true);
  Tween::Scale(SideOf(isPass).collected, 1, 0.25f).From(0).SetEase(Ease::kOutBack);
  SeasonPopupParent()->OnRewardClaim(tierIndex, isPass);
}

void SeasonPassTierUI::onClickImage(bool isPass) {
  if (!SeasonPassEventHandler::Instance) return;
  // Removes the tooltip of an earlier tap, so that the row shows one at a time, whichever side was
  // tapped.
  DestroyTooltip();
  tooltip = SceneObject::Copy(chestTooltip, SideOf(isPass).icon->object()->parent());
  tooltip->GetBelow<Label>()->SetText(
      SeasonPassEventHandler::Instance->GetChestContent(tier.amount(isPass)));
  After(5, "tooltip", {this, &SeasonPassTierUI::DestroyTooltip});
}

void SeasonPassTierUI::DestroyTooltip() {
  if (tooltip) tooltip->Destroy();
}
