// What the floors below ask about category packs, and what tracking is told of them.

#include "app/App.h"
#include "app/Features.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/levels/LevelHooks.h"

namespace {

// Waits frame by frame until the scene change is over, so that the list opens in the scene that
// arrives and not in the one being left.
Routine ShowListOnArrival() {
  while (MetaGame().IsLoadingScene()) co_await NextFrame();
  CategoryPacksMenuUI::ShowMainScreen();
}

struct ForLevels : LevelHooks::CategoryPacks {
  // Dereferences the instance unchecked. That holds because the answer below hands out forLevels
  // only when there is an instance.
  static CategoryPacksManager& packs() { return *CategoryPacksManager::Instance(); }

  // -1 stands for no pack being played.
  int current() const override {
    return packs().CurrentCategoryPackInfo ? packs().CurrentCategoryPackInfo->packId : -1;
  }
  int progress(int pack) const override { return packs().GetPackProgress(pack); }
  std::string nextWord(int pack) const override { return packs().GetWordFromPack(pack); }
  void play(int pack) const override { packs().OpenAndPlayPack(pack); }
  void completeLevel() const override { packs().OnLevelComplete(); }
  bool chapterComplete() const override { return packs().LevelEndsChapter(); }
  bool packComplete() const override { return packs().LevelEndsPack(); }
  void skipToLastOfChapter() const override { packs().HACKSetPackLastLevelOfChapterProgress(); }
  // The routine is started on the manager, not on whoever asks, since it has to outlast a scene
  // change.
  void showMainScreen() const override { packs().StartRoutine(ShowListOnArrival()); }
};

const ForLevels forLevels;
const Answer levels(kPackGames, LevelHooks::Get().categoryPacks,
                    []() -> const LevelHooks::CategoryPacks* {
                      // Worked out whenever it is asked, so a change of language or of the
                      // server's switch counts from the next question on. Null tells the levels
                      // that there are no category packs.
                      const bool areThere = CategoryPacksManager::Instance() &&
                                            CategoryPacksManager::FeatureAvailable();
                      return areThere ? &forLevels : nullptr;
                    });
// The unlock level comes from the economy, or is -1 while the menu isn't offered.
const Feature categories(
    kPackGames, "categories",
    [] { return CategoryPacksMenuUI::IsOffered() ? App::getGameEcon()->categoryUnlockLevel : -1; },
    {.order = 70,
     .name = LocalizedText("categories", "Categories"),
     .soon = {"feat_unlk5_pnl",
              LocalizedText(
                  "notif_teaser_5",
                  "Categories mode is almost unlocked! Find themed words and earn MORE COINS!")}});
const Answer playing(kPackGames, BehaviorHooks::Get().playingCategoryPack,
                     CategoryPacksManager::IsPlaying);

const Step spent(kPackGames, BehaviorHooks::Get().coinsSpent, 0, [](Json& facts) {
  const CategoryPacksManager* const packs = CategoryPacksManager::Instance();
  if (!packs) return;
  facts.Set("Categories", CategoryPacksManager::IsPlaying() ? "True" : "False");
  // Facts with a "Sink" are looked up by that, others by their "Source". The pack's id is added
  // just where this names a category pack; PurchasePack sets PackNewlyPurchased before it charges,
  // so the id is there in time.
  if (facts[facts.Has("Sink") ? "Sink" : "Source"].Text() ==
      CategoryPacksManager::EVENT_PROPERTY_CATEGORY_PACK)
    facts.Set("Category Level Pack Purchased", packs->PackNewlyPurchased);
});

// Both totals are counted from the packs in the player's record at the time of asking. A free pack
// or one given by the server counts as purchased as well, since owning it is what is tested.
const Step totals(kPackGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  const CategoryPacksManager* const packs = CategoryPacksManager::Instance();
  if (!packs) return;
  facts.Set("Total Categories Complete", packs->TotalCompletedPacks());
  facts.Set("Total Categories Purchased", packs->TotalPurchasedPacks());
});

}  // namespace
