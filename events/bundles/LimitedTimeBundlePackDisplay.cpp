/*
 * Fills the card of one bundle from its definition and starts the purchase when its button is
 * clicked. Setup keeps the purchase model, which ShowGoods then reads for the amounts and the
 * click handler later buys, so it has to run before a click can mean anything. A click first
 * checks that the offer still stands, then goes to the store if there is one and to the checkout
 * otherwise. Parts that a template may leave out are tested for null or handed to helpers.
 */
#include "events/bundles/LimitedTimeBundlePackDisplay.h"

#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/GameStoreUI.h"
#include "engine/ui/graphics/Label.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>
#include <climits>

DESCRIBE(LimitedTimeBundlePackDisplay, Component) {
  // Setup writes to the labels listed here without testing them, so a template has to hold them
  // all. A label moved to the optional fields below needs a null test first.
  REQUIRED(text_pack_title, text_amount_coins, text_current_price, text_price_value,
           text_limited_purchase, text_percent_more, obj_percent_more);
  FIELDS(text_amount_food, text_amount_card, text_gem_amount, text_goldenCurrency_amount,
         text_amount_dice, gem_group, dice_group, objs_tile_amounts, texts_tile_amounts,
         networked_button_purchase, obj_hot_border, obj_best_border, coinsPicture, dicePicture);
  FUNCTIONS(ShowConnectionRequired);
}

// The template is loaded under the name of the class itself, so renaming the class means renaming
// the template too.
LimitedTimeBundlePackDisplay* LimitedTimeBundlePackDisplay::Make(SceneObject* parent) {
  return SceneObject::Copy(
             MoldkitLoader::LoadMoldkit("Store", TypeName<LimitedTimeBundlePackDisplay>()), parent)
      ->Get<LimitedTimeBundlePackDisplay>();
}

// ---- what it shows ----

static void ShowAmount(Label* label, const Decimal& amount) {
  if (!label) return;
  label->SetText(AmountText(amount));
  // The parent is switched and not the label, so that the icon beside the number goes with it when
  // the amount is 0.
  label->object()->parent()->SetActive(amount > 0);
}

void LimitedTimeBundlePackDisplay::Setup(const PurchaseModel& purchase,
                                         const PurchaseModel& valueModel, const Json& definition,
                                         int timesPurchased, bool isHot, bool isBest) {
  // Kept before ShowGoods runs, which reads the amounts from this member and not from a parameter.
  purchaseModel = purchase;
  text_pack_title->SetText(LimitedTimeBundlesManager::TitleOf(purchase.id));
  text_current_price->SetText(purchase.LocalPrice());
  text_price_value->SetText(valueModel.LocalPrice());
  ShowGoods(definition);

  // A definition without a cap reads as INT_MAX, which stands for "no limit" and hides the line.
  // With a cap of 5 and 2 bought it ends in "2/5".
  const int cap = definition[LimitedTimeBundlesManager::CAP].Int(INT_MAX);
  const std::string limited = Localization::Localize("limited_purchase", "Limited Purchase");
  text_limited_purchase->SetText(
      cap == INT_MAX ? "" : Format("{0} {1}/{2}", limited, timesPurchased, cap));
  text_limited_purchase->object()->SetActive(cap != INT_MAX);
  text_percent_more->SetText(definition[LimitedTimeBundlesManager::DISPLAY_EXTRA].Text() + "%");
  SetShown(obj_percent_more, isHot || isBest);
  SetShown(obj_hot_border, isHot);
  SetShown(obj_best_border, isBest);
}

void LimitedTimeBundlePackDisplay::ShowGoods(const Json& definition) {
  const PurchaseModel& goods = purchaseModel;
  ShowAmount(text_amount_coins, goods.Credits());
  ShowAmount(text_amount_food, goods.PetsFood());
  ShowAmount(text_amount_card, goods.PetCards());
  ShowAmount(text_gem_amount, goods.Gems());
  ShowAmount(text_amount_dice, goods.DiceRolls());
  ShowAmount(text_goldenCurrency_amount, goods.GoldenCurrency());
  // Dice take precedence over gems: a bundle with 100 gems and 10 dice shows the dice group and
  // the dice picture, and the gem group stays hidden.
  const bool dice = goods.DiceRolls() > 0;
  SetShown(gem_group, goods.Gems() > 0 && !dice);
  SetShown(dice_group, dice);
  SetShown(coinsPicture, !dice);
  SetShown(dicePicture, dice);

  // Objects, labels and rarities are paired by index, so the shortest list sets the limit. A
  // template with three objects but two labels gets only COMMON and UNCOMMON filled.
  const size_t rarities = std::min({objs_tile_amounts.size(), texts_tile_amounts.size(),
                                    std::size(LimitedTimeBundlesManager::kRarities)});
  for (size_t i = 0; i < rarities; ++i) {
    SetShown(objs_tile_amounts[i], definition.Has(LimitedTimeBundlesManager::kRarities[i]));
    texts_tile_amounts[i]->SetText(definition[LimitedTimeBundlesManager::kRarities[i]].Text());
  }
}

// ---- buying ----

void LimitedTimeBundlePackDisplay::OnCreated() {
  if (networked_button_purchase)
    networked_button_purchase->OnConnectionClick.Add(
        this, &LimitedTimeBundlePackDisplay::HandleConnectionClick);
}

// An offer that is over is never bought: the store is refreshed, or the window around the card
// closed. Being offline is dealt with only after that, so a stale card goes away without a
// connection too.
void LimitedTimeBundlePackDisplay::HandleConnectionClick(bool connected) {
  GameStoreUI* const store = GameStoreUI::Instance();
  // Its time, or the board event, may have ended since it was filled.
  if (!LimitedTimeBundlesManager::GetCurrentLimitedTimeframe() ||
      !LimitedTimeBundlesManager::GetAvailableBundles().Has(purchaseModel.id)) {
    if (store) return store->RefreshPackItemDisplays();
    if (auto* const window = object()->GetAbove<KVQWindow>()) window->CloseWindow();
    return;
  }
  // With a store present both outcomes are left to it, and `finished` is not raised from here.
  if (store)
    return connected ? store->PurchaseItemModel(purchaseModel) : store->ShowConnectionRequired();
  if (!connected) return ShowConnectionRequired();
  // A listener on `finished` tells the player about failures itself, so the checkout keeps silent
  // then; without one it shows its own messages, or the player would hear nothing.
  Checkout::Buy(
      this, purchaseModel, [this](const PurchaseResult& result) { finished(result); },
      finished.empty() ? Checkout::kShowsMessages : Checkout::kSilent);
}

void LimitedTimeBundlePackDisplay::ShowConnectionRequired() {
  WGMessagePopup::TellOffline();
}
