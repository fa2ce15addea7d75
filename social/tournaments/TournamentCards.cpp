/*
 * Supplies the default prize cards of tournaments, drawn as collectable cards from the gift
 * manager, and registers them as the usual answer to Provider.
 */
#include "social/tournaments/TournamentCards.h"

#include "app/behavior/MetaGameBehavior.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/gifts/WGGiftRewardPopup.h"

namespace {

struct PetCards : TournamentCards {
  Gift Give(int cards) const override {
    // Without pets the gift is empty and nothing is collected.
    if (!GiftHooks::Get().pets()) return {};
    const LXQGiftRewardManager& gifts = LXQGiftRewardManager::Instance();
    const Gift gift = gifts.MakeRewards(GiftRewardType::COLLECTABLE_CARD, cards);
    // The gift is collected here already; Show merely displays the one that Give returned.
    gifts.CollectRewards(gift, GiftRewardSource::Tournaments);
    return gift;
  }
  void Show(const Gift& given) const override {
    if (auto* const popup = MetaGame().ShowNext<WGGiftRewardPopup>())
      popup->Setup(given, GiftRewardSource::Tournaments);
  }
} const petCards;

// The pointer stays valid for the whole run, because petCards is a static object.
const Answer usual(kAllGames, TournamentCards::Provider(),
                   []() -> const TournamentCards* { return &petCards; });

}  // namespace
