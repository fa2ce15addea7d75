/*
 * Shows the state of one collection as a badge and lets newly found pictures fly to it. The
 * manager has already counted a picture when its flight starts, so the badge first holds back the
 * last step and catches up by loading the collection again when the coin is deposited. Pictures
 * listed in later are taken off a copy of the collection, so that several gifts can be shown one
 * after another without giving away the rest.
 */
#include "games/pairs/collections/PSQCollectionUI.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/collections/PSQCollectionsPopup.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "ui/audio/Play.h"

namespace KVQ::Pairsnap {

DESCRIBE(PSQCollectionUI, Component) {
  REQUIRED(uiButton, collectionName, progressionText, coinPrizeText, icon, progressFill, item);
  FIELDS(itemsParent, flyToDuration);
}

void PSQCollectionUI::OnStart() {
  uiButton->clicked.Add(this, &PSQCollectionUI::OnCollectionClick);
}

void PSQCollectionUI::OnCollectionClick() {
  if (!ShowPopupOnClick) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<PSQCollectionsPopup>())
    popup->LoadCollection(collectionIndex);
}

PSQCollection PSQCollectionUI::Shown() const {
  // A copy on purpose, since TakeBack must not touch the player's real progress. With three copies
  // counted and two of them in later, the badge shows one.
  PSQCollection collection = Collections().collections.at(collectionIndex);
  for (const GiftCollection& item : later)
    if (item.imageSet == collectionIndex) collection.TakeBack(item.itemIndex);
  return collection;
}

void PSQCollectionUI::LoadCollection(int index) {
  collectionIndex = index;
  const PSQCollection collection = Shown();
  icon->SetSprite(PSQDataController::Instance()->GetSprite(index, collection.itemIndexes[0]));
  collectionName->SetText(collection.name);
  progressionText->SetText(collection.ProgressText());
  progressFill->SetFill(float(collection.CollectedItems()) / PSQCollection::CollectionSize);
  // Without a prize its whole box is hidden, not just the text.
  coinPrizeText->object()->parent()->SetActive(collection.CoinReward() > 0);
  coinPrizeText->SetText(ToText(collection.CoinReward()));
}

void PSQCollectionUI::UpdateCurrentCollection() {
  const auto* const game = PSQGameplayController::Instance();
  // Outside a level, or before collections are unlocked, the badge keeps what it shows.
  if (game && Collections().Unlocked()) LoadCollection(game->CurrentLevel.imageSetIndex);
}

void PSQCollectionUI::ShowCollectionItem(const PSQGridTile* tile) {
  const auto* const board = PSQBoardController::Instance();
  if (!board || !running()) return;  // a complete collection has no badge
  if (!itemsParent) return Log::Error("PSQCollectionUI  itemsParent should be setup in game scene");
  // The tile lies elsewhere in the scene, so its place is converted to that of itemsParent, where
  // the copy will fly, and the copy starts at the tile's size.
  ItemAnimation(itemsParent->FromWorld(board->GetWordPosition(tile)), tile->object()->size(),
                tile->tileData->SpriteIndex);
  PlaySound("PairsFound");
}

void PSQCollectionUI::ShowCollectionItem(int imageSet, int itemIndex) {
  // This must come first, as the flight reads the collection that is loaded here. There is no tile
  // to start from, so the picture starts at position zero of itemsParent.
  LoadCollection(imageSet);
  ItemAnimation({}, {DEFAULT_ITEM_SIZE, DEFAULT_ITEM_SIZE}, itemIndex);
}

void PSQCollectionUI::ItemAnimation(Vec2 from, Vec2 size, int spriteIndex) {
  const PSQCollection collection = Shown();
  const int copies = collection.GetItems(spriteIndex);
  // -1 means that the picture does not belong to the collection shown.
  if (copies < 0) {
    return Log::Error(Format("Missing tile in collection \nspriteIndex: {0}, collection: {1}",
                             spriteIndex, collection.ToString()));
  }
  SceneObject* const flying = SceneObject::Copy(item, itemsParent);
  auto* const coin = flying->Get<AnimatedCoin>();
  // Ties the coin to this badge, whose OnCoinDeposited brings the texts up to date.
  coin->Reset(this);
  flying->SetPosition(from);
  // The new copy is already counted, so exactly one means a first find. For the fifth picture the
  // text stays at "4/16" until it lands.
  if (copies == 1) {
    progressionText->SetText(collection.ProgressText(1));
    coin->image->SetSprite(PSQDataController::Instance()->GetSprite(collectionIndex, spriteIndex));
    flying->SetSize(size);
  } else {
    // A further copy flies as a coin to the prize, whose text stays one coin below the counted
    // prize until then. LoadCollection may have hidden the box, so it is switched on again.
    coinPrizeText->SetText(ToText(collection.CoinReward() - 1));
    coinPrizeText->object()->parent()->SetActive(true);
  }

  constexpr float kRest = 0.25f;
  const Vec2 target = (copies == 1 ? progressionText : coinPrizeText)->object()->worldPosition();
  // The speed is the same for all distances: two world units at 0.25 take half a second.
  const float seconds = flying->worldPosition().DistanceTo(target) / kWorldUnit * flyToDuration;
  coin->PlaySparkle(kRest);
  Tween::MoveWorld(flying, target, seconds)
      .SetDelay(kRest)
      .SetEase(Ease::kOutQuart)
      .OnComplete(coin, &AnimatedCoin::HideCoin);
  // In that example the copy is removed after 1.75 seconds: the rest, the flight and one second
  // more.
  flying->DestroyAfter(kRest + seconds + 1);  // its last sparkles have faded
}

}  // namespace KVQ::Pairsnap
