/*
 * Plays the opening of the next box on a small copy of the collection, then lets the player accept
 * or redraw it. SetupUI builds the board from the saved progress and starts AnimateCollecting,
 * which reveals the letters one by one and lands them in their cells. What is seen until then is a
 * preview: the progress and the bonus change in SaveBox, when the player continues. A redraw pays,
 * exchanges the letters and runs SetupUI again.
 */
#include "features/alphabet/WGAlphabetCollectionBoxPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Prices.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/meters/TweenCoinsText.h"
#include "common/resources/MoldkitLoader.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetBoxItem.h"
#include "features/alphabet/AlphabetWordRegion.h"
#include "features/alphabet/WGAlphabetCollectionPopup.h"
#include "ui/audio/Play.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/Cell.h"
#include "words/board/WordRegion.h"

DESCRIBE(WGAlphabetCollectionBoxPopup, Component) {
  REQUIRED(alphabetBoxItemMoldkit, greenTileGlowObject, boxItemsParent, wordRegion, rewardAmount,
           redrawCost, continueButton, redrawButton, skipButton, ftuxTooltip, coinsAnimControl);
}

static constexpr Color duplicateColor = Color::Hex(0xeaff00);

// Just stores the letters behind the boxes already waiting; SetupUI shows them when their turn
// comes.
void WGAlphabetCollectionBoxPopup::SetupUIForKeyToRiches(const Texts& rewardedTiles) {
  Alphabet().KeepBox(rewardedTiles);
}

void WGAlphabetCollectionBoxPopup::OnStart() {
  continueButton->clicked.Add(this, &WGAlphabetCollectionBoxPopup::onClick_ContinueButton);
  redrawButton->clicked.Add(this, &WGAlphabetCollectionBoxPopup::onClick_RedrawButton);
  skipButton->clicked.Add(this, &WGAlphabetCollectionBoxPopup::onClick_SkipButton);
  // Has to come before the price and the setup, which use the manager.
  if (!Alphabet2Manager::Instance()) return KVQWindow::CloseWindow(object());
  Prices::changed.Add(this, &WGAlphabetCollectionBoxPopup::ShowRedrawCost);
  StartRoutine(SetupUI());
}

void WGAlphabetCollectionBoxPopup::ShowRedrawCost() {
  redrawCost->SetText(AmountText(Alphabet().GetRedrawCost()));
}

// Back from the store, where another box may have been bought.
void WGAlphabetCollectionBoxPopup::OnEnabled() {
  // hasDrawn is false until the first box has been played, so this does not start a second run
  // beside the one from OnStart.
  if (hasDrawn && Alphabet().BoxToOpen() != CurrentCollectionBoxLetters) StartRoutine(SetupUI());
}

void WGAlphabetCollectionBoxPopup::ShowButtons(bool played) {
  awaitsPlayer_ = played;
  skipButton->object()->SetActive(!played);
  continueButton->object()->SetActive(played);
  // The draw here is a trial to see whether another box is possible; its letters are thrown away,
  // and RedrawBox draws its own.
  redrawButton->object()->SetActive(played && !wordRegion->IsFull() &&
                                    !Alphabet().DrawOtherBox().empty());
}

// ---- playing the box ----

Routine WGAlphabetCollectionBoxPopup::SetupUI() {
  skip = false;
  ShowButtons(false);
  // Built from saved progress, so tiles that a redrawn box had landed are gone again.
  wordRegion->Setup(Alphabet().GetCurrentCollection(), Alphabet().GetCurrentCollectionProgress());
  for (const AlphabetBoxItem* const item : std::exchange(alphabetBoxItems, {}))
    item->object()->Destroy();
  // Remembered to notice later, in OnEnabled and on a redraw, that another box has become the next
  // one.
  CurrentCollectionBoxLetters = Alphabet().BoxToOpen();
  // The same order in which the places are worked out, so that item i belongs to place i in
  // AnimateCollecting.
  for (const std::string& letter : Alphabet().SortedByRarity(CurrentCollectionBoxLetters)) {
    SceneObject* const item = SceneObject::Copy(alphabetBoxItemMoldkit, boxItemsParent);
    alphabetBoxItems.push_back(item->Get<AlphabetBoxItem>());
    alphabetBoxItems.back()->Setup(letter);
  }
  currentCollectionRewardAmount = Alphabet().GetCurrentRewardAmount();
  rewardAmount->Set(currentCollectionRewardAmount);
  ShowRedrawCost();

  // Shown for a collection without any letter yet, and not again after a redraw.
  if (Alphabet().GetCurrentCollectionProgress().empty() && !hasDrawn)
    co_await ShowTooltipBeforeAnimating();
  co_await AnimateCollecting();
}

Routine WGAlphabetCollectionBoxPopup::ShowTooltipBeforeAnimating() {
  ftuxTooltip->SetActive(true);
  co_await Seconds(3);
  ftuxTooltip->SetActive(false);
}

// Reads skip when the pause begins: a pause already running ends as planned, and those after it
// take no time.
Wait WGAlphabetCollectionBoxPopup::Pause(double seconds) const {
  return Seconds(skip ? 0 : seconds);
}

Routine WGAlphabetCollectionBoxPopup::AnimateCollecting() {
  co_await Seconds(0.25);
  // Worked out from the same letters that SaveBox will use, so the tiles land where they will be
  // stored.
  const auto places = Alphabet().GetRandomSeededPositionsForCollection(CurrentCollectionBoxLetters);
  for (size_t i = 0; i < places.size(); ++i) {
    AlphabetBoxItem* const item = alphabetBoxItems[i];
    if (!skip) Tween::Shake(item->cell->object(), 8, 0.5f, 50, Shaking::kSteady).Snapped();
    co_await Pause(0.5);
    PlaySound(GeneralClip::ExtraWordFound);
    item->Reveal();
    co_await Pause(0.25);
    co_await Land(item, places[i]);
    co_await Pause(0.25);
  }
  hasDrawn = true;
  ShowButtons(true);
}

Routine WGAlphabetCollectionBoxPopup::Land(AlphabetBoxItem* item, Word_Index place) {
  Cell* const target = wordRegion->CellAt(place);
  // Asks the cell and not the saved progress, so a second tile for the same place within this box
  // counts as a double too.
  const bool duplicate = std::exchange(target->isShown, true);
  if (duplicate) {  // the tile that lies there stays, while its double flies in
    Tween::CompleteAll(target);
    SceneObject::Copy(target->getLetter(), target->object());
  }
  target->Animate(item->cell->object(), object());
  item->Hide();
  co_await Pause(0.1);
  PlaySound(GeneralClip::UseHint);
  if (duplicate) co_await PayDuplicate(target);
  co_await Pause(0.1);

  SceneObject* const glow = SceneObject::Copy(greenTileGlowObject, target->object());
  glow->MoveToBack();
  glow->Get<Image>()->SetColor(Alphabet().HasCollectedWordAtIndex(place.word, place.index)
                                   ? duplicateColor
                                   : AlphabetBoxItem::ColorOf(item->myRarity));
}

// Adds the coins to the amount on screen alone. CollectTileFromBox later adds the same
// GetRewardForLetter to the saved bonus, so the two agree: a RARE double takes 1000 to 1005.
Routine WGAlphabetCollectionBoxPopup::PayDuplicate(Cell* target) {
  const Decimal reward = Alphabet().GetRewardForLetter(target->letter);
  currentCollectionRewardAmount += reward;
  if (const SceneObject* const burst =
          MoldkitLoader::LoadMoldkit("CoinParticles", "coin_explosion"))
    SceneObject::Copy(burst, target->object())->Get<Particles>()->Burst(reward.ToInt());
  co_await Pause(0.1);
  PlaySound(GeneralClip::CoinCollect);
  rewardAmount->CountUp(currentCollectionRewardAmount, 0.25f);
  co_await Pause(0.1);
}

// ---- the player's choice ----

void WGAlphabetCollectionBoxPopup::onClick_RedrawButton() {
  if (!awaitsPlayer_ || GetOrAdd<KVQWindow>()->leaving()) return;
  // A box that came meanwhile is shown before anything is paid for it.
  if (Alphabet().BoxToOpen() == CurrentCollectionBoxLetters) {
    if (!WGStoreProxy::Affords({Alphabet().GetRedrawCost()},
                               TrackerPurchasePoints::Alphabet_Redraw_OOC,
                               {.onClose = WayBack(this)}))
      return KVQWindow::CloseWindow(object(), true, true);  // kept, as the tiles lie there
    // If this fails the box is unchanged, and SetupUI plays the same letters again.
    Alphabet().RedrawBox();
  }
  coinsAnimControl->Set(CurrencyController::GetBalance());
  StartRoutine(SetupUI());
}

void WGAlphabetCollectionBoxPopup::onClick_ContinueButton() {
  // Clearing the flag makes a second tap do nothing; otherwise SaveBox would go on to open the
  // next box unseen.
  if (!std::exchange(awaitsPlayer_, false)) return;
  // Before the collection popup is asked for, so that the new letters are in the progress by then.
  Alphabet().SaveBox();
  MetaGame().ShowNext<WGAlphabetCollectionPopup>();
  KVQWindow::CloseWindow(object(), true, false);
}
