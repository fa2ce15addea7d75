/*
 * Takes a chest from closed to opened and its cards from dealt to turned over. StartMinigame
 * clears the last deal, shuffles the values and starts Deal, which waits for OpenChest, lays a
 * card for each value and sends the pictures out of the chest in turn. gameButtons ties the steps
 * together and holds the cards of the current deal. The cards can be tapped only between the end
 * of the dealing and the first pick, which goes out through the picked event. Exchange has to come
 * before animateReveal has half turned the card, because the face reads its value there.
 */
#include "features/cardpick/ChestCardGame.h"

#include "app/player/CKeystash.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/cardpick/PickerGameButton.h"
#include "ui/audio/Play.h"

#include <algorithm>

DESCRIBE(ChestCardGame, Component) {
  REQUIRED(pregameOpenButton, closedChestImage, openChestImage, preminigameTapContinueObject,
           minigameBackdrop, minigameOpenText, multiplierChestGroup, chestRewardMultiParent,
           minigameButtonMoldkit);
  FIELDS(givesWay, WoodChestIcon, WoodChestOpen, SilverChestIcon, SilverChestOpen, GoldenChestIcon,
         GoldenChestOpen);
}

static constexpr float kFade = 0.2f;

static void FadeIn(SceneObject* object, float alpha = 1) {
  // Alpha goes to 0 before the object is activated, or it would flash up in full before the tween
  // takes hold.
  object->GetOrAdd<FadeGroup>()->SetAlpha(0);
  object->SetActive(true);
  Tween::Alpha(object, alpha, kFade);
}

// ---- the chest ----

void ChestCardGame::Show(ChestType chest) {
  chest_ = chest;
  setChestSprite(*closedChestImage, true);
  setChestSprite(*openChestImage, false);
}

void ChestCardGame::setChestSprite(Image& image, bool closed) const {
  switch (chest_) {
    case ChestType::Wooden:
      return image.SetSprite(closed ? WoodChestIcon : WoodChestOpen);
    case ChestType::Silver:
      return image.SetSprite(closed ? SilverChestIcon : SilverChestOpen);
    case ChestType::Golden:
      return image.SetSprite(closed ? GoldenChestIcon : GoldenChestOpen);
  }
}

Routine ChestCardGame::OpenChest() {
  // Works on a copy, so that the object added below does not pile up in givesWay with each deal.
  std::vector<Ref<SceneObject>> leaving = givesWay;
  leaving.push_back(preminigameTapContinueObject);
  for (SceneObject* const one : leaving) {
    one->GetOrAdd<FadeGroup>();
    Tween::Alpha(one, 0, kFade);
  }
  // In a later deal the backdrop may still be up. FadeIn would first drop it to alpha 0 and make
  // it blink.
  if (!minigameBackdrop->active()) FadeIn(minigameBackdrop, 0.5f);
  co_await Seconds(kFade);
  // Switched off only after waiting as long as the fade takes; sooner, and the fade would not be
  // seen.
  for (SceneObject* const one : leaving) one->SetActive(false);

  SceneObject* const closed = closedChestImage->object();
  // The shake is not awaited. The pause of 0.15 s and the scaling of 0.15 s fill its 0.3 s, so the
  // chest swaps to its open picture as the shaking ends.
  Tween::Shake(closed, 100, 0.3f);
  co_await Seconds(0.15f);
  co_await Tween::Scale(closed, 1.2f, 0.15f);
  closed->SetActive(false);
  openChestImage->object()->SetActive(true);
  PlaySound("QZRChestOpen");
}

// ---- the cards ----

void ChestCardGame::StartMinigame(std::vector<int> values) {
  pregameOpenButton->SetInteractable(false);
  openChestImage->SetTint({1, 1, 1, 1});
  // The list is emptied before the cards are destroyed, since LayCard only appends and Deal counts
  // on finding nothing but its own cards.
  for (PickerGameButton* const card : std::exchange(gameButtons, {})) card->object()->Destroy();
  Random().Shuffle(values);
  StartRoutine(Deal(std::move(values)));
}

Routine ChestCardGame::Deal(std::vector<int> values) {
  co_await OpenChest();
  // Six cards are still drawn at 1.25 and anchored at 270; a seventh brings the scale down to 1
  // and the anchor to 200.
  const bool threeRows = values.size() > 6;
  chestRewardMultiParent->SetAnchored({0, threeRows ? 200.f : 270.f});
  chestRewardMultiParent->SetScale(threeRows ? 1 : 1.25f);
  for (const int value : values) LayCard(value);
  AllowPicking(false);
  co_await EndOfFrame();  // they have their places now

  for (size_t i = 0; i < gameButtons.size(); ++i) {
    // The closed chest is inactive by now but still gives the starting place. Cards start 0.1 s
    // apart and fly for 0.15 s, so each sets off while the one before is in its last 0.05 s. Those
    // still waiting are invisible since OnCreated.
    gameButtons[i]->SetImageLocation(closedChestImage->object());
    co_await Seconds(0.1f);
    gameButtons[i]->TweenImageHome(0.15f);
    PlaySound("CardDealt");
  }
  FadeIn(minigameOpenText);
  FadeIn(multiplierChestGroup);
  AllowPicking(true);
}

static void BetrayValue(const PickerGameButton& card) {
  SceneObject* const hack = SceneObject::Make("multiHack", card.object());
  hack->Stretch();
  Label& label = *hack->Add<Label>();
  label.SetText(AmountText(card.value));
  label.SetSize(160);
  label.SetOutline(4);
}

void ChestCardGame::LayCard(int value) {
  SceneObject* const copy = SceneObject::Copy(minigameButtonMoldkit, chestRewardMultiParent);
  copy->SetName(Concat("Card ", value));
  auto* const card = copy->Get<PickerGameButton>();
  card->value = value;
  // The bare pointer is good as long as the action is, because the card itself holds the action.
  card->onClickAction = {this, [this, card] { Pick(*card); }};
  gameButtons.push_back(card);
  if (CompanyDevices::CompanyDevice() && CKeystash::GetBool("DisplayCardValue")) BetrayValue(*card);
}

void ChestCardGame::AllowPicking(bool allowed) {
  for (PickerGameButton* const card : gameButtons) card->myButton()->SetInteractable(allowed);
}

void ChestCardGame::Pick(PickerGameButton& card) {
  // Locks all the cards before the event goes out, so that a quick second tap cannot pick twice in
  // one deal.
  AllowPicking(false);
  Tween::Alpha(minigameOpenText, 0, kFade);
  picked(card.value, card);
}

void ChestCardGame::Exchange(PickerGameButton& selected, int value) {
  // Swapping keeps the set of dealt values intact. If the picked card holds 2 and `value` is 10,
  // it becomes 10 and the first card with 10 becomes 2. If no card holds `value`, nothing changes
  // and the picked card keeps its own.
  const auto holder =
      std::ranges::find_if(gameButtons, [=](auto& card) { return card->value == value; });
  if (holder != gameButtons.end()) std::swap(selected.value, (*holder)->value);
}

Routine ChestCardGame::animateReveal(Ref<PickerGameButton> selected) {
  selected->RevealMe(true);
  PlaySound("CardTurned");
  co_await Seconds(0.5f);
  // RevealMe does not wait, so the turns overlap. The picked card's place in the row costs its 0.1
  // s too: with six cards the routine lasts 0.5 + 6 × 0.1 = 1.1 s, and the last turn is still
  // running when it ends.
  for (size_t i = 0; i < gameButtons.size(); ++i) {
    if (gameButtons[i].get() != selected.get()) gameButtons[i]->RevealMe(false);
    co_await Seconds(0.1f);
  }
}
