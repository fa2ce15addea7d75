#pragma once
// The card of one bundle, in the store, in the bundles' popup or among the dice packs. In the store
// it buys through the store, elsewhere by itself. Each amount stands on an object with its icon,
// which shows when the bundle holds some.

#include "economy/purchases/PurchaseModel.h"
#include "engine/scene/Component.h"

#include <vector>

class PanelryNetworkedButton;
struct PurchaseResult;

class LimitedTimeBundlePackDisplay : public Component {
 public:
  Ref<Label> text_pack_title, text_amount_coins, text_current_price, text_price_value;
  Ref<Label> text_limited_purchase, text_percent_more;
  Ref<SceneObject> obj_percent_more;
  // A template may leave out all that follows.
  Ref<Label> text_amount_food, text_amount_card, text_gem_amount, text_goldenCurrency_amount,
      text_amount_dice;
  Ref<SceneObject> gem_group, dice_group;           // never both
  std::vector<Ref<SceneObject>> objs_tile_amounts;  // letters, by rarity
  std::vector<Ref<Label>> texts_tile_amounts;
  Ref<PanelryNetworkedButton> networked_button_purchase;
  Ref<SceneObject> obj_hot_border, obj_best_border;
  Ref<SceneObject> coinsPicture, dicePicture;

  // Of a purchase outside the store. Who hears it also tells the player why nothing came.
  Event<const PurchaseResult&> finished;

  static LimitedTimeBundlePackDisplay* Make(SceneObject* parent);
  void Setup(const PurchaseModel& purchase, const PurchaseModel& valueModel, const Json& definition,
             int timesPurchased, bool isHot, bool isBest);
  void HandleConnectionClick(bool connected);
  void ShowConnectionRequired();

  void OnCreated() override;

 private:
  void ShowGoods(const Json& definition);

  PurchaseModel purchaseModel;
};
