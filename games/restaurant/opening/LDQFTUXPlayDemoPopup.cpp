/*
 * Presents the manager's current step and reports back how it ended. OnStart lets SetupButton find
 * the step's message, control, anchor and arrow on the screen it belongs to, and only then shades
 * the game. OnLateUpdate keeps these in place and gives the step up once its screen is gone.
 * Buttons and swipes end it through the manager, which closes this popup in turn. The current step
 * is read from the manager, so it must be set before the popup starts.
 */
#include "games/restaurant/opening/LDQFTUXPlayDemoPopup.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Trail.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/building/LDQShortTermRestaurantProgress.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/opening/LDQFTUXManager.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinButtonController.h"
#include "games/restaurant/slot/LDQSpinInfoController.h"
#include "ui/audio/Play.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace Larderlux {

using enum LDQFTUXType;
DESCRIBE(LDQFTUXPlayDemoPopup, Popup) {
  REQUIRED(RestaurantWelcomeMessage, StarInfoMessage, NameAvatarMessage, FinalRestaurantStepMessage,
           SlotSpinMessage, AttackMessage, ShieldMessage, RaidMessage, AutoSpinMessage,
           WatchAdMessage, BetMultiplierMessage, ExtraShieldMessage,
           IncreaseRechargeableSpinMessage, RevengeMessage, KeepBuildingMessage, OutOfSpinsMessage,
           starArrow, WatchAdMessageArrow, extraShieldArrow, revengeArrow, extraShieldTxt,
           revengeText, raidPopup, headChefPopup, raidOkBtn, swipePromptHand, swipePromptTrail,
           restaurantSwiperFTUX, gameSceneSwiperFTUX, targetButtonObjectHolder);
  // The template reaches these by name, so a renamed method also needs a change there.
  FUNCTIONS(OnSequencyFTUXUsed, OnNonSequencyFTUXUsed);
}
DESCRIBE(LDQFTUXNextStep, Component) {
  FIELDS(step);
  FUNCTIONS(Go);
}

// A step without an entry here finds no message, so SetupButton fails and the step is dropped.
static constexpr std::pair<LDQFTUXType, Ref<SceneObject> LDQFTUXPlayDemoPopup::*> kMessages[] = {
    {RestaurantWelcome_1, &LDQFTUXPlayDemoPopup::RestaurantWelcomeMessage},
    {StarInfo_2, &LDQFTUXPlayDemoPopup::StarInfoMessage},
    {NameAvatar_3, &LDQFTUXPlayDemoPopup::NameAvatarMessage},
    {FinalRestaurantStep_4, &LDQFTUXPlayDemoPopup::FinalRestaurantStepMessage},
    {SlotSpin_5, &LDQFTUXPlayDemoPopup::SlotSpinMessage},
    {Attack_6, &LDQFTUXPlayDemoPopup::AttackMessage},
    {Shield_7, &LDQFTUXPlayDemoPopup::ShieldMessage},
    {Raid_8, &LDQFTUXPlayDemoPopup::RaidMessage},
    {AutoSpin, &LDQFTUXPlayDemoPopup::AutoSpinMessage},
    {WatchAd, &LDQFTUXPlayDemoPopup::WatchAdMessage},
    {BetMultiplier, &LDQFTUXPlayDemoPopup::BetMultiplierMessage},
    {ExtraShield, &LDQFTUXPlayDemoPopup::ExtraShieldMessage},
    {IncreaseRechargeable, &LDQFTUXPlayDemoPopup::IncreaseRechargeableSpinMessage},
    {Revenge, &LDQFTUXPlayDemoPopup::RevengeMessage},
    {KeepBuilding_17, &LDQFTUXPlayDemoPopup::KeepBuildingMessage},
    {OutOfSpins_18, &LDQFTUXPlayDemoPopup::OutOfSpinsMessage},
};

static LDQFTUXManager& Tutorial() {
  return *LDQFTUXManager::Instance();
}

static LDQFTUXType CurrentStep() {
  return Tutorial().CurrentSlotPlayFTUXType;
}

// ---- opening ----

void LDQFTUXPlayDemoPopup::OnCreated() {
  restaurantSwiperFTUX->swipeAction =
      gameSceneSwiperFTUX->swipeAction = {this, &LDQFTUXPlayDemoPopup::SwipeAway};
  // SwipePrompt moves the hand, and each round has to start from this place again.
  swipePromptHandLocalPos = swipePromptHand->position();
  // Hides all messages, whatever the template has switched on; OnStart shows the one that is
  // needed.
  for (const auto& [step, message] : kMessages) (this->*message)->SetActive(false);
  // The raid message has two pages, and this button turns from the first to the second.
  raidOkBtn->clicked.Add(this, [this] {
    raidPopup->SetActive(false);
    headChefPopup->SetActive(true);
  });
}

void LDQFTUXPlayDemoPopup::OnStart() {
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  // Dropping the step closes this popup too. shaded_ is still false then, so OnDisabled leaves the
  // overlay alone.
  if (!overlay || !SetupButton()) return Tutorial().DropStep();
  shaded_ = true;
  overlay->SetBlockRaycasts(true);
  overlay->SetInteractable(true);
  overlay->SetOptions(Color{0, 0, 0, 0.42f}, 0.25f, 0.15f);
  overlay->ShowOverlay({targetButtonObject, targetExtraButtonTransform});
  message_->SetActive(true);
  SetPosition();
  PlaySound("ChefSpeaks");
}

bool LDQFTUXPlayDemoPopup::SetupButton() {
  for (const auto& [step, message] : kMessages)
    if (step == CurrentStep()) message_ = this->*message;
  if (!message_) return false;
  // A default, so that steps which name no control still give the overlay something to lift.
  targetButtonObject = targetButtonObjectHolder;
  if (CurrentStep() == Revenge) return SetupInAttack();
  // The comparison rests on the order of the enum: a step placed before FinalRestaurantStep_4 is
  // looked for in the restaurant.
  if (CurrentStep() <= FinalRestaurantStep_4 || CurrentStep() == KeepBuilding_17)
    return SetupInRestaurant();
  return SetupAtSlot();
}

bool LDQFTUXPlayDemoPopup::SetupInRestaurant() {
  LDQRestaurantUI* const restaurant = LDQRestaurantUI::Instance();
  if (!restaurant) return false;
  screen_ = restaurant;
  anchor_ = restaurant->object();
  switch (CurrentStep()) {
    case StarInfo_2:
      // The arrow is to point at the lifted control itself, so both fields get the same object.
      aim_ = targetButtonObject = restaurant->ShortTermProgress->object();  // holds it for now
      arrow_ = starArrow;
      return true;
    // The form stands inside the message, so no control of the restaurant is lifted.
    case NameAvatar_3:
      return true;
    case FinalRestaurantStep_4:
      targetButtonObject = restaurant->titleGB;
      After(0.2f, "swipe", {this, &LDQFTUXPlayDemoPopup::SwipePrompt});
      return true;
    default:  // only a purchase ends these two
      targetButtonObject = restaurant->buyBtn;
      // Being set also marks the step as one that needs a purchase, which OnLateUpdate goes by.
      targetExtraButtonTransform = restaurant->buyBtnSmall;
      // With the button hidden the player could not finish the step, so it is not shown at all.
      return targetButtonObject->active();
  }
}

bool LDQFTUXPlayDemoPopup::SetupAtSlot() {
  LDQSlotUIManager* const slot = LDQSlotUIManager::Instance();
  if (!slot) return false;
  screen_ = slot;
  // Up to Raid_8 the message stands level with the reels. Of the later steps here, only
  // IncreaseRechargeable sets an anchor; the others keep the height of the layout.
  if (CurrentStep() <= Raid_8) anchor_ = slot->reelsController->reelsRoot;
  switch (CurrentStep()) {
    case SlotSpin_5:
      targetButtonObject = slot->spinButtonController->SpinButtonGroup;
      slot->spinButtonController->ShowFTUXHand(true, true);
      break;
    case WatchAd:
      aim_ = targetButtonObject = slot->FreeSpinButtonGroup;
      arrow_ = WatchAdMessageArrow;
      break;
    case BetMultiplier:
      targetButtonObject = slot->spinInfoController->betButton->object();
      break;
    case ExtraShield: {
      // Icons count from 0, so with room for 4 shields the arrow points at icon 3, the last one.
      const int shields = LDQManager::Instance()->MaxShieldCount();
      // With its empty place: the new shield is still to be won.
      aim_ = targetButtonObject =
          slot->topUIController->ShieldsTopUI->GetShieldIcon(shields - 1)->parent();
      arrow_ = extraShieldArrow;
      extraShieldTxt->SetText(Format("You can now have {0} Shields at a time", shields));
      break;
    }
    case IncreaseRechargeable:
      anchor_ = targetButtonObject = slot->RechargeableSpinSliderGroup;
      break;
    // Steps that end up here, such as Attack_6 or AutoSpin, keep the holder as their target and
    // have no arrow.
    default:
      break;
  }
  return true;
}

bool LDQFTUXPlayDemoPopup::SetupInAttack() {
  LDQAttackScreenMain* const attack = LDQAttackScreenMain::Instance();
  if (!attack || !attack->buttonRevenge->interactable()) return false;  // a quick finger has struck
  screen_ = attack;
  targetButtonObject = attack->topUI;
  aim_ = anchor_ = attack->RevengeBtnGo;
  arrow_ = revengeArrow;
  LDQRaidAttackManager::Instance()->GetRevengeOpponentPool(
      [this](const std::vector<UserRestaurantProfile>& rivals) {
        // With no rival the text of the template stays, and the step shows all the same.
        if (!rivals.empty())
          revengeText->SetText(Format("Revenge {0}! It's payback time!", rivals.front().name));
      });
  return true;
}

// ---- while it shows ----

void LDQFTUXPlayDemoPopup::OnLateUpdate() {
  // False when the setup failed and once the popup is disabled; there is nothing to place then.
  if (!shaded_) return;
  // What the server brings back may hold a chest, which is opened before anything can be bought.
  const bool hasToBuy = bool(targetExtraButtonTransform);
  // Losing the screen ends any step, while a hidden buy button ends only those that need a
  // purchase.
  const bool canEnd = screen_ && (!hasToBuy || targetButtonObject->active());
  canEnd ? SetPosition() : Tutorial().DropStep();
}

// What is lifted stays where it would be without the tutorial: bars slide, and banners come.
void LDQFTUXPlayDemoPopup::SetPosition() {
  const GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  for (SceneObject* const lifted : {targetButtonObject, targetExtraButtonTransform}) {
    const SceneObject* const home =
        overlay && lifted ? overlay->GetStandInTransformForObject(lifted) : nullptr;
    if (home) lifted->SetWorldPosition(home->worldPosition());
  }
  // Takes only the height from the anchor; sideways the message keeps to the popup.
  if (anchor_)
    message_->SetWorldPosition({object()->worldPosition().x, anchor_->worldPosition().y});
  if (arrow_ && aim_) arrow_->SetWorldPosition(aim_->worldPosition());
}

void LDQFTUXPlayDemoPopup::SwipePrompt() {
  swipePromptHand->SetPosition(swipePromptHandLocalPos);
  swipePromptHand->SetActive(true);
  Tween::MoveY(swipePromptHand, swipePromptHandLocalPos.y - 260, 0.8f).OnComplete(this, [this] {
    // Without this the trail could draw a streak when the hand jumps back to its start. The move
    // of 0.8 seconds and the pause of 0.2 make a round of about one second, and each round
    // schedules the next.
    swipePromptTrail->Clear();
    swipePromptHand->SetActive(false);
    After(0.2f, "swipe", {this, &LDQFTUXPlayDemoPopup::SwipePrompt});
  });
}

// ---- ending ----

void LDQFTUXPlayDemoPopup::SwipeAway() {
  // The swiper runs the routine, not this popup, and the step counts as done only when the routine
  // calls back. Without a swiper the step just stays.
  if (auto* const swiper = LDQGamePlaySceneSwiper::Instance())
    swiper->StartRoutine(
        swiper->MoveAndLoadScene({this, &LDQFTUXPlayDemoPopup::OnSequencyFTUXUsed}));
}

void LDQFTUXPlayDemoPopup::OnSequencyFTUXUsed() {
  Tutorial().EndStep(true);
}

void LDQFTUXPlayDemoPopup::OnNonSequencyFTUXUsed() {
  Tutorial().EndStep(false);
}

void LDQFTUXPlayDemoPopup::OnclickShowMessage(const std::string& name) {
  LDQFTUXType next;
  // The text must be the exact name of a step. One that is read as a step but written differently
  // is refused as well, and the current step then goes on.
  if (!FromText(name, next) || ToText(next) != name) return;
  // The order is harmless: the next step waits two frames before it opens, and by then the line
  // below has ended this one.
  Tutorial().ShowMessageByName(next);
  OnSequencyFTUXUsed();
}

void LDQFTUXNextStep::Go() {
  // Finds the popup through the manager, so the button needs no link to it and does nothing when
  // no popup shows.
  if (const auto popup = Tutorial().slotPlayDemoPopup) popup->OnclickShowMessage(step);
}

void LDQFTUXPlayDemoPopup::OnDisabled() {
  // Closes the overlay only if this popup has opened it, and only once.
  if (!std::exchange(shaded_, false)) return;
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay();
}

}  // namespace Larderlux
