/*
 * Sells hints and continues under numbered names, and remembers in one list those bought in the
 * current level. NextOf takes the next number from that list, so Due and Buy speak of the same
 * purchase. LevelEnded marks the listed ones as had, then clears the list through RunLeft, and
 * counting starts at 1 again.
 */
#include "minigames/frame/RunPurchases.h"

#include "app/App.h"
#include "app/due/Paid.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"

#include <algorithm>

namespace KVQ::Minigames {

static std::vector<std::string>& boughtInLevel = PerWorld();

// The third hint of a level is another one than the second.
static Paid NextOf(std::string_view what, std::string* name = nullptr) {
  const auto* const session = MinigameManager::Instance();
  // With the id "whack" the first hint is "whack hint 1", and once that is in the list the next is
  // "whack hint 2". The closing blank keeps a longer word from matching.
  const std::string kind = Concat(session ? session->CurrentMinigameId() : "", " ", what, " ");
  const auto before = std::ranges::count_if(
      boughtInLevel, [&kind](const std::string& one) { return one.starts_with(kind); });
  const std::string next = Concat(kind, before + 1);
  if (name) *name = next;
  return Paid(next);
}

Decimal RunPurchases::Due(std::string_view what, const Decimal& price) {
  return NextOf(what).held() ? Decimal() : price;
}

bool RunPurchases::Buy(std::string_view what, const Decimal& price) {
  std::string name;
  const std::string source =
      Format("MG {0} {1}", MinigameManager::CurrentMinigameName(), ToUpper(what));
  if (!NextOf(what, &name).Buy({price, CurrencyType::credits, source})) return false;
  // Listed only when the purchase went through, else the number would move on without one.
  boughtInLevel.push_back(name);
  return true;
}

bool RunPurchases::BuyHint(const Decimal& price, TrackerPurchasePoints outOfCoins) {
  if (!WGStoreProxy::Affords({price}, outOfCoins) || !Buy(kHint, price)) return false;
  ++App::Player()->properties->MGHintsCount;
  return true;
}

void RunPurchases::ShowHintCost(Label& label, const Decimal& cost, bool isFound) {
  const bool free = isFound || cost == 0;
  label.SetText(free ? Localization::Localize("free_upper", "FREE") : AmountText(cost));
  label.object()->parent()->FindBelow("Coin")->SetActive(!free);
}

void RunPurchases::LevelEnded() {
  for (const std::string& name : boughtInLevel) Paid(name).Had();
  RunLeft();
}

// Called by itself, it marks nothing as had, so a purchase can still be held under its number when
// a later run counts from 1.
void RunPurchases::RunLeft() {
  boughtInLevel.clear();
  Prices::changed();
}

}  // namespace KVQ::Minigames
