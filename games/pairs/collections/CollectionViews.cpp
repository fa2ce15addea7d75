#include "games/pairs/collections/CollectionViews.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"

namespace KVQ::Pairsnap {

// ---- the background ----

using Background = PSQCollectionBackground;

static const auto describedBackground =
    Describe<Background, Component>("PSQCollectionBackground")
        .Function("OnBackgroundChanged", &Background::OnBackgroundChanged);

void Background::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, PSQCollectionsManager::BACKGROUND_CHANGED);
  if (!told_) OnBackgroundChanged();
}

void Background::OnBackgroundChanged() {
  const auto* const manager = PSQCollectionsManager::Instance();
  SetBackground(manager ? manager->CurrentBckgIndex() : PSQCollectionsManager::DEFAULT_BG_INDEX);
}

void Background::SetBackground(int collectionIndex) {
  told_ = true;
  if (const SpriteRef picture = PSQCollectionsManager::GetBackground(collectionIndex))
    Get<Image>()->SetSprite(picture);
}

static void ShowItem(Image& picture, const PSQCollection& collection, size_t item, Color missing) {
  picture.SetSprite(PSQDataController::Instance()->GetSprite(collection.imageSetIndex,
                                                             collection.itemIndexes[item]));
  picture.SetColor(collection.itemProgression[item] > 0 ? Color() : missing);
}

// ---- a row ----

using Item = PSQCollectionListItem;

static const auto describedItem = Describe<Item, Component>("PSQCollectionListItem")
                                      .Required("collectionName", &Item::collectionName)
                                      .Required("progressionText", &Item::progressionText)
                                      .Field("completedObj", &Item::completedObj)
                                      .Field("bgReward", &Item::bgReward)
                                      .Field("progressFill", &Item::progressFill)
                                      .Field("samples", &Item::samples)
                                      .Field("disableColor", &Item::disableColor)
                                      .Field("isTitle", &Item::isTitle);

void Item::OnStart() {
  if (auto* const button = Get<Button>()) button->clicked.Add(this, &Item::OnClickItem);
}

void Item::OnClickItem() {
  if (collectionIndex >= 0) onClickCollectionItem(collectionIndex);
}

void Item::LoadCollection(const PSQCollection& collection, Callback<void(int)> onClick) {
  collectionIndex = collection.imageSetIndex;
  onClickCollectionItem = std::move(onClick);
  collectionName->SetText(Format(isTitle ? MetaGame().GetTitleFormat() : "{0}", collection.name));
  progressionText->SetText(collection.ProgressText());
  if (completedObj) {
    progressionText->object()->SetActive(!collection.IsCompleted());
    completedObj->SetActive(collection.IsCompleted());
  }
  if (bgReward) bgReward->SetSprite(PSQCollectionsManager::GetMaskedBackground(collectionIndex));
  if (progressFill)
    progressFill->SetFill(float(collection.CollectedItems()) / PSQCollection::CollectionSize);
  for (size_t i = 0; i < samples.size(); ++i) ShowItem(*samples[i], collection, i, disableColor);
}

// ---- a page ----

using Page = PSQCollectionScreen;

static const auto describedPage = Describe<Page, Component>("PSQCollectionScreen")
                                      .Required("progressObj", &Page::progressObj)
                                      .Required("completedObj", &Page::completedObj)
                                      .Required("itemsParent", &Page::itemsParent)
                                      .Required("backgroudReward", &Page::backgroudReward)
                                      .Required("coinRewardText", &Page::coinRewardText)
                                      .Field("disableColor", &Page::disableColor)
                                      .Required("chooseBckgdButton", &Page::chooseBckgdButton)
                                      .Required("selectedButton", &Page::selectedButton)
                                      .Required("bgImage", &Page::bgImage);

void Page::OnCreated() {
  for (Button* const button : {chooseBckgdButton.get(), selectedButton.get()})
    button->clicked.Add(this, [this] { onBackgroundClick(); });
}

void Page::LoadCollection(const PSQCollection& collection) {
  if (CompanyDevices::CompanyDevice()) Log::Info(collection.ToString());
  const bool completed = collection.IsCompleted();
  const int chosen = Collections().CurrentBckgIndex();
  progressObj->SetActive(!completed);
  completedObj->SetActive(completed);
  bgImage->SetBackground(completed ? collection.imageSetIndex : chosen);
  if (!completed) return ShowProgression(collection);
  selectedButton->object()->SetActive(chosen == collection.imageSetIndex);
  chooseBckgdButton->object()->SetActive(chosen != collection.imageSetIndex);
}

void Page::ShowProgression(const PSQCollection& collection) {
  const std::vector<Image*> pictures = itemsParent->GetAllBelow<Image>();
  if (pictures.size() != PSQCollection::CollectionSize)
    return Log::Error("PSQCollectionScreen: pictures for the collection items are missing");
  for (size_t i = 0; i < pictures.size(); ++i) ShowItem(*pictures[i], collection, i, disableColor);
  coinRewardText->SetText(ToText(collection.CoinReward()));
  backgroudReward->SetSprite(PSQCollectionsManager::GetMaskedBackground(collection.imageSetIndex));
}

}  // namespace KVQ::Pairsnap
