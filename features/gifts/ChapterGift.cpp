// The reward for a chapter is a gift: paid with the level that ends the chapter, and opened when
// the player collects it.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/World.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "words/completion/CompletionHooks.h"

namespace {

constexpr GiftRewardSource kSource = GiftRewardSource::ChapterReward;

Gift& paid = PerWorld();

const struct : CompletionHooks::Gifts {
  void grant() const override {
    paid = LXQGiftRewardManager::Instance().GetRewards(kSource);
    LXQGiftRewardManager::Instance().CollectRewards(paid, kSource);
  }
  void open(Action closed) const override {
    if (paid.empty()) return closed();
    auto* const popup = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>();
    if (!popup) return closed();
    popup->Setup(std::exchange(paid, {}), kSource);
    popup->WhenClosed(std::move(closed));
  }
} chapterGift;

const Answer gifts(kWordGames, CompletionHooks::Get().gifts,
                   []() -> const CompletionHooks::Gifts* { return &chapterGift; });

}  // namespace
