#include "events/bundles/LimitedTimeBundlePackDisplay.h"

#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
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

using This = LimitedTimeBundlePackDisplay;
using Bundles = LimitedTimeBundlesManager;
static const auto described =
    Describe<This, Component>("LimitedTimeBundlePackDisplay")
        .Required("text_pack_title", &This::text_pack_title)
        .Required("text_amount_coins", &This::text_amount_coins)
        .Required("text_current_price", &This::text_current_price)
        .Required("text_price_value", &This::text_price_value)
        .Required("text_limited_purchase", &This::text_limited_purchase)
        .Required("text_percent_more", &This::text_percent_more)
        .Required("obj_percent_more", &This::obj_percent_more)
        .Field("text_amount_food", &This::text_amount_food)
        .Field("text_amount_card", &This::text_amount_card)
        .Field("text_gem_amount", &This::text_gem_amount)
        .Field("text_goldenCurrency_amount", &This::text_goldenCurrency_amount)
        .Field("text_amount_dice", &This::text_amount_dice)
        .Field("gem_group", &This::gem_group)
        .Field("dice_group", &This::dice_group)
        .Field("objs_tile_amounts", &This::objs_tile_amounts)
        .Field("texts_tile_amounts", &This::texts_tile_amounts)
        .Field("networked_button_purchase", &This::networked_button_purchase)
        .Field("obj_hot_border", &This::obj_hot_border)
        .Field("obj_best_border", &This::obj_best_border)
        .Field("coinsPicture", &This::coinsPicture)
        .Field("dicePicture", &This::dicePicture)
        .Function("ShowConnectionRequired", &This::ShowConnectionRequired);

This* This::Make(SceneObject* parent) {
  return SceneObject::Copy(MoldkitLoader::LoadMoldkit("Store", TypeName<This>()), parent)
      ->Get<This>();
}

// ---- what it shows ----

static void Show(SceneObject* part, bool shown) {
  if (part) part->SetActive(shown);
}

static void ShowAmount(Label* label, const Decimal& amount) {
  if (!label) return;
  label->SetText(AmountText(amount));
  label->object()->parent()->SetActive(amount > 0);
}

void This::Setup(const PurchaseModel& purchase, const PurchaseModel& valueModel,
                 const Json& definition, int timesPurchased, bool isHot, bool isBest) {
  purchaseModel = purchase;
  text_pack_title->SetText(Bundles::TitleOf(purchase.id));
  text_current_price->SetText(purchase.LocalPrice());
  text_price_value->SetText(valueModel.LocalPrice());
  ShowGoods(definition);

  const int cap = definition[Bundles::CAP].Int(INT_MAX);
  const std::string limited = Localization::Localize("limited_purchase", "Limited Purchase");
  text_limited_purchase->SetText(
      cap == INT_MAX ? "" : Format("{0} {1}/{2}", limited, timesPurchased, cap));
  text_limited_purchase->object()->SetActive(cap != INT_MAX);
  text_percent_more->SetText(definition[Bundles::DISPLAY_EXTRA].Text() + "%");
  Show(obj_percent_more, isHot || isBest);
  Show(obj_hot_border, isHot);
  Show(obj_best_border, isBest);
}

void This::ShowGoods(const Json& definition) {
  const PurchaseModel& goods = purchaseModel;
  ShowAmount(text_amount_coins, goods.Credits());
  ShowAmount(text_amount_food, goods.PetsFood());
  ShowAmount(text_amount_card, goods.PetCards());
  ShowAmount(text_gem_amount, goods.Gems());
  ShowAmount(text_amount_dice, goods.DiceRolls());
  ShowAmount(text_goldenCurrency_amount, goods.GoldenCurrency());
  const bool dice = goods.DiceRolls() > 0;
  Show(gem_group, goods.Gems() > 0 && !dice);
  Show(dice_group, dice);
  Show(coinsPicture, !dice);
  Show(dicePicture, dice);

  const size_t rarities = std::min(
      {objs_tile_amounts.size(), texts_tile_amounts.size(), std::size(Bundles::kRarities)});
  for (size_t i = 0; i < rarities; ++i) {
    Show(objs_tile_amounts[i], definition.Has(Bundles::kRarities[i]));
    texts_tile_amounts[i]->SetText(definition[Bundles::kRarities[i]].Text());
  }
}

// ---- buying ----

void This::OnCreated() {
  if (networked_button_purchase)
    networked_button_purchase->OnConnectionClick.Add(this, &This::HandleConnectionClick);
}

void This::HandleConnectionClick(bool connected) {
  GameStoreUI* const store = GameStoreUI::Instance();
  // Its time, or the board event, may have ended since it was filled.
  if (!Bundles::GetCurrentLimitedTimeframe() ||
      !Bundles::GetAvailableBundles().Has(purchaseModel.id)) {
    if (store) return store->RefreshPackItemDisplays();
    if (auto* const window = object()->GetAbove<KVQWindow>()) window->CloseWindow();
    return;
  }
  if (store)
    return connected ? store->PurchaseItemModel(purchaseModel) : store->ShowConnectionRequired();
  if (!connected) return ShowConnectionRequired();
  if (networked_button_purchase) networked_button_purchase->WaitingStatus(true);
  Checkout::Buy(
      this, purchaseModel, [this](const PurchaseResult& result) { OnPurchaseFinished(result); },
      Checkout::kSilent);
}

void This::OnPurchaseFinished(const PurchaseResult& result) {
  if (networked_button_purchase) networked_button_purchase->WaitingStatus(false);
  result.outcome == PurchaseResult::kOffline ? ShowConnectionRequired() : finished(result);
}

void This::ShowConnectionRequired() {
  if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
    message->SetupInternetRequired();
}
