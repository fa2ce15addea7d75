#include "games/restaurant/opening/LDQFTUXPlayDemoPopup.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Trail.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/opening/LDQFTUXManager.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/screens/LDQAttackScreenMain.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/slot/LDQSpinButtonController.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace Larderlux {

using This = LDQFTUXPlayDemoPopup;
using enum LDQFTUXType;
static const auto described =
    Describe<This, Component>("LDQFTUXPlayDemoPopup")
        .Required("RestaurantWelcomeMessage", &This::RestaurantWelcomeMessage)
        .Required("StarInfoMessage", &This::StarInfoMessage)
        .Required("NameAvatarMessage", &This::NameAvatarMessage)
        .Required("FinalRestaurantStepMessage", &This::FinalRestaurantStepMessage)
        .Required("SlotSpinMessage", &This::SlotSpinMessage)
        .Required("AttackMessage", &This::AttackMessage)
        .Required("ShieldMessage", &This::ShieldMessage)
        .Required("RaidMessage", &This::RaidMessage)
        .Required("AutoSpinMessage", &This::AutoSpinMessage)
        .Required("WatchAdMessage", &This::WatchAdMessage)
        .Required("BetMultiplierMessage", &This::BetMultiplierMessage)
        .Required("ExtraShieldMessage", &This::ExtraShieldMessage)
        .Required("IncreaseRechargeableSpinMessage", &This::IncreaseRechargeableSpinMessage)
        .Required("RevengeMessage", &This::RevengeMessage)
        .Required("KeepBuildingMessage", &This::KeepBuildingMessage)
        .Required("OutOfSpinsMessage", &This::OutOfSpinsMessage)
        .Required("starArrow", &This::starArrow)
        .Required("WatchAdMessageArrow", &This::WatchAdMessageArrow)
        .Required("extraShieldArrow", &This::extraShieldArrow)
        .Required("revengeArrow", &This::revengeArrow)
        .Required("extraShieldTxt", &This::extraShieldTxt)
        .Required("revengeText", &This::revengeText)
        .Required("raidPopup", &This::raidPopup)
        .Required("headChefPopup", &This::headChefPopup)
        .Required("raidOkBtn", &This::raidOkBtn)
        .Required("swipePromptHand", &This::swipePromptHand)
        .Required("swipePromptTrail", &This::swipePromptTrail)
        .Required("restaurantSwiperFTUX", &This::restaurantSwiperFTUX)
        .Required("gameSceneSwiperFTUX", &This::gameSceneSwiperFTUX)
        .Required("targetButtonObjectHolder", &This::targetButtonObjectHolder)
        .Function("OnSequencyFTUXUsed", &This::OnSequencyFTUXUsed)
        .Function("OnNonSequencyFTUXUsed", &This::OnNonSequencyFTUXUsed);
static const auto describedNext = Describe<LDQFTUXNextStep, Component>("LDQFTUXNextStep")
                                      .Field("step", &LDQFTUXNextStep::step)
                                      .Function("Go", &LDQFTUXNextStep::Go);

static constexpr std::pair<LDQFTUXType, Ref<SceneObject> This::*> kMessages[] = {
    {RestaurantWelcome_1, &This::RestaurantWelcomeMessage},
    {StarInfo_2, &This::StarInfoMessage},
    {NameAvatar_3, &This::NameAvatarMessage},
    {FinalRestaurantStep_4, &This::FinalRestaurantStepMessage},
    {SlotSpin_5, &This::SlotSpinMessage},
    {Attack_6, &This::AttackMessage},
    {Shield_7, &This::ShieldMessage},
    {Raid_8, &This::RaidMessage},
    {AutoSpin, &This::AutoSpinMessage},
    {WatchAd, &This::WatchAdMessage},
    {BetMultiplier, &This::BetMultiplierMessage},
    {ExtraShield, &This::ExtraShieldMessage},
    {IncreaseRechargeable, &This::IncreaseRechargeableSpinMessage},
    {Revenge, &This::RevengeMessage},
    {KeepBuilding_17, &This::KeepBuildingMessage},
    {OutOfSpins_18, &This::OutOfSpinsMessage},
};

static LDQFTUXManager& Tutorial() {
  return *LDQFTUXManager::Instance();
}

static LDQFTUXType CurrentStep() {
  return Tutorial().CurrentSlotPlayFTUXType;
}

// ---- opening ----

void This::OnCreated() {
  restaurantSwiperFTUX->swipeAction = gameSceneSwiperFTUX->swipeAction = {this, &This::SwipeAway};
  swipePromptHandLocalPos = swipePromptHand->position();
  for (const auto& [step, message] : kMessages) (this->*message)->SetActive(false);
  raidOkBtn->clicked.Add(this, [this] {
    raidPopup->SetActive(false);
    headChefPopup->SetActive(true);
  });
}

void This::OnStart() {
  GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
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

bool This::SetupButton() {
  for (const auto& [step, message] : kMessages)
    if (step == CurrentStep()) message_ = this->*message;
  if (!message_) return false;
  targetButtonObject = targetButtonObjectHolder;
  if (CurrentStep() == Revenge) return SetupInAttack();
  if (CurrentStep() <= FinalRestaurantStep_4 || CurrentStep() == KeepBuilding_17)
    return SetupInRestaurant();
  return SetupAtSlot();
}

bool This::SetupInRestaurant() {
  LDQRestaurantUI* const restaurant = LDQRestaurantUI::Instance();
  if (!restaurant) return false;
  screen_ = restaurant;
  anchor_ = restaurant->object();
  switch (CurrentStep()) {
    case StarInfo_2:
      aim_ = targetButtonObject = restaurant->FrontUI()->StarCurrency->object();
      arrow_ = starArrow;
      return true;
    case NameAvatar_3:
      return true;
    case FinalRestaurantStep_4:
      targetButtonObject = restaurant->titleGB;
      After(0.2f, "swipe", {this, &This::SwipePrompt});
      return true;
    default:  // only a purchase ends these two
      targetButtonObject = restaurant->buyBtn;
      targetExtraButtonTransform = restaurant->buyBtnSmall;
      return targetButtonObject->active();
  }
}

bool This::SetupAtSlot() {
  LDQSlotUIManager* const slot = LDQSlotUIManager::Instance();
  if (!slot) return false;
  screen_ = slot;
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
    case ExtraShield: {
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
    default:
      break;
  }
  return true;
}

bool This::SetupInAttack() {
  LDQAttackScreenMain* const attack = LDQAttackScreenMain::Instance();
  if (!attack || !attack->buttonRevenge->interactable()) return false;  // a quick finger has struck
  screen_ = attack;
  targetButtonObject = attack->topUI;
  aim_ = anchor_ = attack->RevengeBtnGo;
  arrow_ = revengeArrow;
  LDQRaidAttackManager::Instance()->GetRevengeOpponentPool(
      [this](const std::vector<UserRestaurantProfile>& rivals) {
        if (!rivals.empty())
          revengeText->SetText(Format("Revenge {0}! It's payback time!", rivals.front().name));
      });
  return true;
}

// ---- while it shows ----

void This::OnLateUpdate() {
  if (!shaded_) return;
  screen_ ? SetPosition() : Tutorial().DropStep();
}

// What is lifted stays where it would be without the tutorial: bars slide, and banners come.
void This::SetPosition() {
  const GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
  for (SceneObject* const lifted : {targetButtonObject, targetExtraButtonTransform}) {
    const SceneObject* const home =
        overlay && lifted ? overlay->GetStandInTransformForObject(lifted) : nullptr;
    if (home) lifted->SetWorldPosition(home->worldPosition());
  }
  if (anchor_)
    message_->SetWorldPosition({object()->worldPosition().x, anchor_->worldPosition().y});
  if (arrow_ && aim_) arrow_->SetWorldPosition(aim_->worldPosition());
}

void This::SwipePrompt() {
  swipePromptHand->SetPosition(swipePromptHandLocalPos);
  swipePromptHand->SetActive(true);
  Tween::MoveY(swipePromptHand, swipePromptHandLocalPos.y - 260, 0.8f).OnComplete(this, [this] {
    swipePromptTrail->Clear();
    swipePromptHand->SetActive(false);
    After(0.2f, "swipe", {this, &This::SwipePrompt});
  });
}

// ---- ending ----

void This::SwipeAway() {
  if (auto* const swiper = LDQGamePlaySceneSwiper::Instance())
    swiper->StartRoutine(swiper->MoveAndLoadScene({this, &This::OnSequencyFTUXUsed}));
}

void This::OnSequencyFTUXUsed() {
  Tutorial().EndStep(true);
}

void This::OnNonSequencyFTUXUsed() {
  Tutorial().EndStep(false);
}

void This::OnclickShowMessage(const std::string& name) {
  LDQFTUXType next;
  if (!FromText(name, next) || ToText(next) != name) return;
  Tutorial().ShowMessageByName(next);
  OnSequencyFTUXUsed();
}

void LDQFTUXNextStep::Go() {
  if (const auto popup = Tutorial().slotPlayDemoPopup) popup->OnclickShowMessage(step);
}

void This::OnClick_UseHint() {
  KVQWindow::CloseWindow(object());
}

void This::OnDisabled() {
  if (!std::exchange(shaded_, false)) return;
  if (auto* const overlay = GameMaskOverlay::Instance()) overlay->CloseOverlay();
}

}  // namespace Larderlux
