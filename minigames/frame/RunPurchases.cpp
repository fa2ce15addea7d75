#include "minigames/frame/RunPurchases.h"

#include "app/due/Paid.h"
#include "engine/scene/World.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/Round.h"

#include <algorithm>

namespace KVQ::Minigames {

static std::vector<std::string>& BoughtInLevel() {
  static auto& bought = *new std::vector<std::string>;
  return bought;
}
static const ResetWith resetRunPurchases([] { BoughtInLevel().clear(); });

// The third hint of a level is another one than the second.
static Paid NextOf(std::string_view what, std::string* name = nullptr) {
  const auto* const session = MinigameManager::Instance();
  const std::string kind = Concat(session ? session->CurrentMinigameId() : "", " ", what, " ");
  const auto before = std::ranges::count_if(
      BoughtInLevel(), [&kind](const std::string& one) { return one.starts_with(kind); });
  const std::string next = Concat(kind, before + 1);
  if (name) *name = next;
  return Paid(next);
}

Decimal RunPurchases::Due(std::string_view what, const Decimal& price) {
  return NextOf(what).held() ? Decimal() : price;
}

void RunPurchases::Buy(std::string_view what, const Decimal& price, std::string_view source) {
  std::string name;
  if (NextOf(what, &name).Buy({price, CurrencyType::credits, std::string(source)}))
    BoughtInLevel().push_back(name);
  // A hint may have given the last letter.
  const Round* const round = Round::Current();
  if (what == kHint && round && round->decided()) LevelEnded();
}

void RunPurchases::LevelEnded() {
  for (const std::string& name : BoughtInLevel()) Paid(name).Had();
  RunLeft();
}

void RunPurchases::RunLeft() {
  BoughtInLevel().clear();
}

}  // namespace KVQ::Minigames
