/*
 * Shows collections to the player: a row of the list, the page of one collection and the picture
 * behind it. Rows and pages are handed a PSQCollection and copy its state into their labels and
 * pictures, so a later change shows only after another LoadCollection. The background instead
 * listens for BACKGROUND_CHANGED and then asks the manager for the current choice. Rows and pages
 * share ShowItem, which tells found pictures from missing ones.
 */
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

DESCRIBE(PSQCollectionBackground, Component) {
  FUNCTIONS(OnBackgroundChanged);
}

void PSQCollectionBackground::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, PSQCollectionsManager::BACKGROUND_CHANGED);
  // SetBackground may have been called before this object was created, as a page does for its own
  // picture; told_ keeps that picture from being replaced by the player's choice here.
  if (!told_) OnBackgroundChanged();
}

void PSQCollectionBackground::OnBackgroundChanged() {
  const auto* const manager = PSQCollectionsManager::Instance();
  // Without a manager, as when the view stands alone, the default background is shown.
  SetBackground(manager ? manager->CurrentBckgIndex() : PSQCollectionsManager::DEFAULT_BG_INDEX);
}

void PSQCollectionBackground::SetBackground(int collectionIndex) {
  told_ = true;
  // If there is no such picture, the one shown before stays.
  if (const SpriteRef picture = PSQCollectionsManager::GetBackground(collectionIndex))
    Get<Image>()->SetSprite(picture);
}

// Where a picture is missing, its place is without a tile.
static void ShowItem(Image& picture, const PSQCollection& collection, size_t item, Color missing) {
  // One copy is enough; further copies change the prize, not the look.
  const bool found = collection.itemProgression[item] > 0;
  picture.SetSprite(PSQDataController::Instance()->GetSprite(collection.imageSetIndex,
                                                             collection.itemIndexes[item]));
  picture.SetColor(found ? Color() : missing);
  picture.object()->parent()->FindBelow("Tile")->SetActive(found);
}

// ---- a row ----

DESCRIBE(PSQCollectionListItem, Component) {
  REQUIRED(collectionName, progressionText);
  FIELDS(completedObj, bgReward, progressFill, samples, disableColor, isTitle);
}

void PSQCollectionListItem::OnStart() {
  // The button is optional, so a row without one, such as a plain title, simply cannot be tapped.
  if (auto* const button = Get<Button>())
    button->clicked.Add(this, &PSQCollectionListItem::OnClickItem);
}

void PSQCollectionListItem::LoadCollection(const PSQCollection& collection,
                                           Callback<void(int)> onClick) {
  // Until this is set it is -1, and OnClickItem then does not touch the still empty callback.
  collectionIndex = collection.imageSetIndex;
  onClickCollectionItem = std::move(onClick);
  collectionName->SetText(Format(isTitle ? MetaGame().GetTitleFormat() : "{0}", collection.name));
  progressionText->SetText(collection.ProgressText());
  if (completedObj) {
    progressionText->object()->SetActive(!collection.IsCompleted());
    completedObj->SetActive(collection.IsCompleted());
  }
  if (bgReward) bgReward->SetSprite(PSQCollectionsManager::GetMaskedBackground(collectionIndex));
  // The cast matters: 5 of 16 gives 0.3125, while whole numbers would give 0 until the collection
  // is full.
  if (progressFill)
    progressFill->SetFill(float(collection.CollectedItems()) / PSQCollection::CollectionSize);
  // Sample i shows item i, so there must be no more than sixteen samples.
  for (size_t i = 0; i < samples.size(); ++i) ShowItem(*samples[i], collection, i, disableColor);
}

// ---- a page ----

DESCRIBE(PSQCollectionScreen, Component) {
  REQUIRED(progressObj, completedObj, itemsParent, backgroudReward, coinRewardText,
           chooseBckgdButton, selectedButton, bgImage);
  FIELDS(disableColor);
}

void PSQCollectionScreen::OnCreated() {
  for (Button* const button : {chooseBckgdButton.get(), selectedButton.get()})
    button->clicked.Add(this, [this] { onBackgroundClick(); });
}

void PSQCollectionScreen::LoadCollection(const PSQCollection& collection) {
  if (CompanyDevices::CompanyDevice()) Log::Info(collection.ToString());
  const bool completed = collection.IsCompleted();
  const int chosen = Collections().CurrentBckgIndex();
  progressObj->SetActive(!completed);
  completedObj->SetActive(completed);
  // A complete collection shows its own background as a preview, chosen or not; an unfinished one
  // keeps the player's choice behind it.
  bgImage->SetBackground(completed ? collection.imageSetIndex : chosen);
  if (!completed) return ShowProgression(collection);
  // Just one of the two buttons is visible, and both raise the same event.
  selectedButton->object()->SetActive(chosen == collection.imageSetIndex);
  chooseBckgdButton->object()->SetActive(chosen != collection.imageSetIndex);
}

void PSQCollectionScreen::ShowProgression(const PSQCollection& collection) {
  const std::vector<Image*> pictures = itemsParent->GetAllBelow<Image>();
  // The pictures are matched to the items by position, so another number would leave places
  // unfilled or read past the sixteen items.
  if (pictures.size() != PSQCollection::CollectionSize)
    return Log::Error("PSQCollectionScreen: pictures for the collection items are missing");
  for (size_t i = 0; i < pictures.size(); ++i) ShowItem(*pictures[i], collection, i, disableColor);
  coinRewardText->SetText(ToText(collection.CoinReward()));
  backgroudReward->SetSprite(PSQCollectionsManager::GetMaskedBackground(collection.imageSetIndex));
}

}  // namespace KVQ::Pairsnap
