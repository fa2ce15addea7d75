/*
 * Fills the list of packs and its meter, and plays the counting of packs that were finished since
 * the last visit. Initialize sorts the packs, sets the texts and sizes the list; a moment later
 * ResolveQueuedActions takes one finished pack from the manager, credits any goal reward and
 * starts the animation. At its end the scene is put back in order, the meter is read from the
 * manager again and the next pack is resolved, until none is left.
 */
#include "features/packs/screen/CategoryPacksScreenMain.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/RecyclingList.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPackButton.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "ui/audio/Play.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(CategoryPacksScreenMain, Component) {
  REQUIRED(completionMeter, rewardIcon, meterSlider, goalLabel, meterLabel, subtitleLabel,
           rewardParticles, list);
  FUNCTIONS(CloseWindow);
}

void CategoryPacksScreenMain::OnStart() {
  Initialize();
  // An owned pack is listed whether or not it is still available, so sorting again brings back one
  // that has dropped out. If a button for it exists, the list stays as it is.
  CategoryPacksManager::Instance()->OnPackPurchaseComplete.Add(this, [this](bool bought, int pack) {
    // Its season has ended while the player made up his mind.
    if (bought && !GetPackButtonFromId(pack)) Initialize();
  });
  After(0.1f, "resolve",
        {this, &CategoryPacksScreenMain::ResolveQueuedActions});  // once the list has its cells
}

void CategoryPacksScreenMain::Initialize() {
  sortedPackData = SortPacks();
  subtitleLabel->SetText(
      Format(Localization::Localize("category_list_pack", "{0} Levels in each Pack"),
             App::getGameEcon()->categoryShowLevelsDisplay));
  ShowMeter();
  // Pack 0 sits in cell 2, so five packs make seven cells. The count comes from sortedPackData,
  // which must be renewed first.
  list->SetCount(kFirstPackCell + static_cast<int>(sortedPackData.size()));
}

void CategoryPacksScreenMain::ShowMeter() {
  const CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  // With nothing left to finish there is no next goal, so the total serves as its own target: 12
  // finished packs read "12/12" and fill the slider.
  const bool allDone = packs.PacksToFinish() == 0;
  const int count = allDone ? packs.TotalCompletedPacks() : packs.RewardCurrentPacks(),
            target = allDone ? count : packs.RewardTargetPacks();
  goalLabel->SetText(
      allDone ? Localization::Localize("category_all_done", "You have completed every pack!")
              : Localization::Localize("category_goal", "Complete packs to open the chest!"));
  meterLabel->SetText(Format("{0}/{1}", count, target));
  meterSlider->SetValue(float(count) / float(target));
}

void CategoryPacksScreenMain::CloseWindow() {
  CategoryPacksMenuUI::Exit();
}

// ---- the list ----

std::vector<const CategoryPackInfo*> CategoryPacksScreenMain::SortPacks() {
  const CategoryPacksManager& packs = *CategoryPacksManager::Instance();
  const std::vector<int> uncounted = CategoryPacksManager::PacksNewlyCompleted();
  // The place in the queue of packs that wait to be counted. Those outside it all get its length:
  // with a queue of {7, 3}, pack 7 gives 0, pack 3 gives 1 and the others give 2.
  const auto turnOf = [&](const CategoryPackInfo& pack) {
    return std::ranges::find(uncounted, pack.packId) - uncounted.begin();
  };
  // A finished pack stays listed while it waits to be counted, because ResolveQueuedActions needs
  // its button for the animation.
  const auto isListed = [&](const CategoryPackInfo& pack) {
    if (packs.GetPackSize(pack.packId) == 0) return false;
    if (packs.IsPackCompleted(pack.packId)) return turnOf(pack) < std::ssize(uncounted);
    return packs.IsPackOwned(pack.packId) || pack.IsAvailable();
  };
  constexpr int kOwned = 0;
  // Not owned: 1 is new and seasonal, 2 new, 3 seen and seasonal, 4 seen. The negated flag adds
  // the one that puts seasonal packs ahead within each pair.
  const auto groupOf = [&](const CategoryPackInfo& pack) {
    if (packs.IsPackOwned(pack.packId)) return kOwned;
    return (packs.IsPackNewlyDiscovered(pack.packId) ? 1 : 3) + !pack.IsTimeLimited();
  };

  std::vector<const CategoryPackInfo*> sorted;
  for (const CategoryPackInfo& pack : CategoryPackData::packList())
    if (isListed(pack)) sorted.push_back(&pack);
  // Only a list that would be empty is filled with finished packs; those without levels stay out
  // here too.
  if (sorted.empty())
    for (const CategoryPackInfo& pack : CategoryPackData::packList())
      if (packs.GetPackSize(pack.packId) > 0 && packs.IsPackCompleted(pack.packId))
        sorted.push_back(&pack);
  std::ranges::sort(sorted, [&](const CategoryPackInfo* a, const CategoryPackInfo* b) {
    if (groupOf(*a) != groupOf(*b)) return groupOf(*a) < groupOf(*b);
    if (groupOf(*a) != kOwned) return LockedCategoryPacksComparer::Compare(*a, *b) < 0;
    // Packs still to be counted lead. Progress is negated so that more comes first, 8 sorting as
    // -8 before -3, and the title settles ties.
    return std::tuple(turnOf(*a), -packs.GetPackProgress(a->packId), a->FullTitle()) <
           std::tuple(turnOf(*b), -packs.GetPackProgress(b->packId), b->FullTitle());
  });
  return sorted;
}

// Looks through the buttons that exist now, not the sorted data, so a listed pack may still give
// null; callers have to test for it.
CategoryPackButton* CategoryPacksScreenMain::GetPackButtonFromId(int packIdToFind) const {
  for (CategoryPackButton* const button : object()->GetAllBelow<CategoryPackButton>())
    if (button->PackId() == packIdToFind) return button;
  return nullptr;
}

// ---- counting a finished pack ----

void CategoryPacksScreenMain::ResolveQueuedActions() {
  if (!CategoryPacksManager::IsPackNewlyCompleted()) return;
  const CategoryPackButton* const button =
      GetPackButtonFromId(CategoryPacksManager::PackNewlyCompleted());
  // Nothing has been resolved yet, so a pack without a button keeps its place in the queue.
  if (!button) return;

  // The target has to be read before the pack is resolved, as that may move the goal on. Without a
  // reward the count is read afterwards: the third of five runs the meter to 3/5, while the fifth
  // brings a reward and runs it to 5/5.
  const int target = CategoryPacksManager::RewardTargetPacks();
  const CategoryCompletionReward* const reward =
      CategoryPacksManager::Instance()->ResolveNewlyCompletedPack();
  if (reward) CategoryPacksManager::Instance()->CreditGoalReward(*reward);
  DoPackCompleteAnimation(button, reward ? target : CategoryPacksManager::RewardCurrentPacks(),
                          target, reward);
}

// Under the same parent the copy can move, grow and fade while the original stays untouched.
static SceneObject* Twin(SceneObject* original) {
  SceneObject* const twin = SceneObject::Copy(original, original->parent());
  twin->SetName("Twin");
  return twin;
}

// The chest comes to the middle, rattles and bursts.
static void AppendOpening(Sequence& show, SceneObject* chest, Vec2 middle) {
  show.Append(Tween::MoveWorld(chest, middle, 0.85f).SetEase(Ease::kLinear))
      .Join(Tween::Scale(chest, 3.5f, 0.85f).SetEase(Ease::kLinear))
      .Wait(0.1f)
      .Call([] { PlaySound("PackChestRattle"); })
      .Append(Tween::ShakeRotation(chest, 10, 1, 40, Shaking::kSteady))
      .Append(Tween::Scale(chest, 4.5f, 0.1f).SetEase(Ease::kOutQuint))
      .Append(Tween::Alpha(chest, 0, 0.1f));
}

void CategoryPacksScreenMain::DoPackCompleteAnimation(
    const CategoryPackButton* packButton, int counted, int target,
    const CategoryCompletionReward* goalRewardData) {
  // packButton is not used after this line, so the animation does not depend on a cell that the
  // list may need for another pack.
  const Ref<SceneObject> badge = Twin(packButton->BadgeCompleted.get());
  const Ref<SceneObject> popping = Twin(meterLabel->object());
  const Vec2 iconPlace = rewardIcon->position();
  GameMaskOverlay& overlay = *GameMaskOverlay::Instance();
  // Transparent at first: it blocks taps during the short wait, before the shade comes and lifts
  // meter and badge.
  overlay.SetOptions(Color{0, 0, 0, 0}, 0.15f, 0.15f);
  overlay.SetBlockRaycasts(true);
  overlay.ShowOverlay({});

  Sequence show(this);
  show.Wait(0.3f)
      .Call([this, badge] {
        GameMaskOverlay::Instance()->SetOptions(Color{0, 0, 0, 0.65f}, 0.25f, 0.15f);
        GameMaskOverlay::Instance()->ShowOverlay({completionMeter.get(), badge.get()});
      })
      .Wait(1)
      .Append(Tween::MoveWorld(badge.get(), rewardIcon->worldPosition(), 0.5f))
      .Join(Tween::Scale(badge.get(), 0.2f, 0.5f).SetEase(Ease::kLinear))
      .Join(Tween::Alpha(badge.get(), 0, 0.2f).SetDelay(0.3f))
      .Call([this] {
        rewardParticles->Play();
        PlaySound("PackCounted");
      })
      .Append(Tween::PunchScale(rewardIcon.get(), {0.25f, 0.25f}, 0.35f, 1))
      .Append(Tween::Number(this, meterSlider->value(), float(counted) / float(target), 0.5f,
                            [this](float value) { meterSlider->SetValue(value); }))
      .Append(Tween::Scale(popping.get(), 2, 0.25f).SetEase(Ease::kLinear))
      .Join(Tween::Alpha(popping.get(), 0, 0.15f).SetDelay(0.075f))
      .Join(Tween::Delay(this, 0.1f, [this, counted, target] {
        // The label takes the new count while its twin, still with the old one, grows and fades
        // above it.
        meterLabel->SetText(Format("{0}/{1}", counted, target));
      }));
  if (goalRewardData) AppendOpening(show, rewardIcon.get(), list->object()->worldPosition());

  // AppendOpening leaves the chest moved, enlarged and invisible, so place, scale and alpha are
  // all restored. ShowMeter then shows the state after the count, which may belong to the next
  // goal.
  show.OnComplete([=, this] {
    for (const Ref<SceneObject>& twin : {badge, popping})
      if (twin) twin->Destroy();
    rewardIcon->SetPosition(iconPlace);
    rewardIcon->SetScale(1);
    Tween::Alpha(rewardIcon.get(), 1, 0);
    ShowMeter();
    const Action next{this, &CategoryPacksScreenMain::ResolveQueuedActions};
    if (!goalRewardData) return GameMaskOverlay::Instance()->CloseOverlay(next);
    GameMaskOverlay::Instance()->CloseOverlay();  // as the window's own shade comes
    // The popup carries on the queue when it closes, except after a bonus game reward, which gets
    // an empty action; packs still waiting then keep their place.
    CategoryPacksMenuUI::ShowPopupReward(*goalRewardData, target,
                                         goalRewardData->isBonusGame() ? Action() : next);
  });
}
