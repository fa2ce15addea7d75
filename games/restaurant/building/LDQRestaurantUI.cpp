/*
 * Runs the screen on which a restaurant is built, repaired, celebrated and left for the next one.
 * A data update rebuilds the layout, then the panels, then the buttons, in that order, because the
 * later steps read restaurantContent. A purchase changes the manager first and the layout second,
 * and then Spent locks the buttons until a timer started by UpdateForestInfo wakes them. The flags
 * movingOn_ and celebrating_ tell a data update that arrives midway what it must not reset. The
 * lessons and the swipe prompt run beside this and are ended by the player's own taps.
 */
#include "games/restaurant/building/LDQRestaurantUI.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/scenes/BackButtonSceneController.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/graphics/Trail.h"
#include "engine/ui/touch/Input.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/building/LDQMapListPopup.h"
#include "games/restaurant/building/LDQRestaurantContent.h"
#include "games/restaurant/building/LDQRestaurantObject.h"
#include "games/restaurant/building/LDQSeedParticles.h"
#include "games/restaurant/building/LDQShortTermRestaurantProgress.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/building/RestaurantPopups.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"
#include "games/restaurant/slot/LDQReelsController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "games/restaurant/store/LDQFreeCoinSpinPopup.h"
#include "games/restaurant/store/SpinOffers.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StageScenes.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>
#include <numbers>

namespace Larderlux {

DESCRIBE(LDQRestaurantUI, Component) {
  REQUIRED(buyBtn, buyBtnSmall, titleGB, bottomUI, buyHand, titleObject, frontUI, playerAvatar,
           playerName, ShortTermProgress, forestContentParent, buyButtonSmall, fixButtonSmall,
           buyButton, fixButton, buildCostText, fixCostText, buyNotification, fixNotification,
           buyNotificationNumberTxt, fixNotificationNumberTxt, continueButton, freeCoinButton,
           freeCoinAmountTxt, titleGroup, growGroup, congratulationsGroup, continueGroup,
           darkOverlay, bottomBackground, congratParticleLeft, congratParticleRight,
           swipePromptHand, swipePromptTrail, swipePromptMessage, seedParticlesMoldkit);
  FUNCTIONS(OnChestButtonClicked, TrackAmplitudeInitialForestEntry, OnPlayerDataUpdated, OnLevelUp,
            OnVideoResponse, OnSwipeStart);
  // The notification has another name than the method. A change in coins thus refreshes only the
  // count of affordable items, not the layout.
  Function("CoinsStatViewUpdate", &LDQRestaurantUI::CountAffordable);
}

static const GameScene restaurantUIScene(kRestaurantGame, kRestaurantScene,
                                         [] { BuildStage(SceneType::Special, "Restaurant"); });
// Does nothing while the screen is not open.
static const Step byHand(kRestaurantGame, RestaurantHooks::Get().restaurantCompletedByHand, 10, [] {
  if (LDQRestaurantUI* const screen = LDQRestaurantUI::Instance())
    screen->Hack_CompleteRestaurant();
});

static constexpr float kBottomAway = -400;
static constexpr float kIdleSeconds = 2;

static LDQRestaurantManager& Restaurant() {
  return *LDQRestaurantManager::Instance();
}

static bool Learned(LDQFTUXType step) {
  return Me().IsCompleteFTUX(step);
}

static LDQFTUXType CurrentLesson() {
  return RestaurantHooks::Get().currentFTUX();
}

static void ShowLesson(LDQFTUXType step) {
  RestaurantHooks::Get().showFTUX(step, {});
}

static std::string CostText() {
  return LDQGameEconHelper::FormatNumberWithLimit(Restaurant().CurrentGrowthCost(), 999'999'999);
}

// What is not seen takes no touches.
static void ShowGroup(FadeGroup* group, bool shown) {
  group->SetAlpha(shown ? 1 : 0);
  group->SetBlocksInput(shown);
}

static void PopIn(SceneObject* what, float scale, float seconds) {
  // An earlier pop on the same object is stopped first, or the two would fight over its scale. A
  // scale of 0 makes this a way to hide things too.
  Tween::KillAll(what, "pop");
  Tween::Scale(what, scale, seconds).SetEase(Ease::kOutBack).SetName("pop");
}

// The tip of a marker points from its middle to there.
static void PointTo(SceneObject* marker, Vec2 place) {
  // Half the length of the marker's straight middle part. The marker must be at least as wide as
  // it is high, because clamp needs its lower bound not to exceed the upper.
  const float ends = (marker->width() - marker->height()) / 2;
  // For a marker of 200 by 60 and a place of (100, -80), ends is 70, end is (70, 0) and beyond is
  // (30, -80). The tip then sits 26 units from end in that direction.
  const Vec2 end{std::clamp(place.x, -ends, ends), 0}, beyond = place - end;
  // Closer than one unit there is no direction worth using, so the tip points straight up.
  const Vec2 way = beyond.Length() > 1 ? beyond.Normalised() : Vec2{0, 1};
  SceneObject* const tip = marker->Find("Tip");
  tip->SetPosition(end + way * (marker->height() / 2 - 4));
  // A tip that points right is turned by 45 degrees, one that points up by 135.
  tip->SetRotation(45 + std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

// So far below what it is for, or as near to it as covers no face.
void LDQRestaurantUI::FloatOver(SceneObject* marker, Vec2 place, float below) const {
  const SceneObject *const area = marker->parent(), *const room = restaurantContent->room;
  // Both points are in the coordinates of the marker's parent. Subtracting middle turns such a
  // point into one relative to the room, which is what FreePlaces is given.
  const Vec2 target = area->FromWorld(place), middle = area->FromWorld(room->worldPosition());
  const Vec2 reach = area->size() * 0.5f;
  // Keeps the point within the parent, then shifts it. With a reach of (500, 300) and a middle of
  // (0, 40), a wanted (480, -345) is clamped to (480, -300) and becomes (480, -340).
  const auto inReach = [=](Vec2 wanted) {
    return Vec2{std::clamp(wanted.x, -reach.x, reach.x), std::clamp(wanted.y, -reach.y, reach.y)} -
           middle;
  };
  FreePlaces places(room, marker->size());
  Vec2 found = inReach(target - Vec2{0, below});
  if (!places.IsFree(found))
    found = places.Take(inReach(target),
                        {-reach.x - middle.x, -reach.y - middle.y, 2 * reach.x, 2 * reach.y});
  // Adding middle undoes the shift made by inReach. The tip comes after this, because it is aimed
  // from the marker's final position.
  marker->SetPosition(found + middle);
  PointTo(marker, target - marker->position());
}

LDQFrontUIController* LDQRestaurantUI::FrontUI() const {
  return frontUI.get();
}

// ---- arriving and leaving ----

void LDQRestaurantUI::OnStart() {
  LDQReelsController::spinStatus = LDQReelsController::NON;
  // Asking first keeps music that already plays from being started again.
  if (CurrentMusic() != MusicType::Gameplay) PlayMusic(MusicType::Gameplay);

  buyButton->clicked.Add(this, &LDQRestaurantUI::OnBuyButtonClicked);
  buyButtonSmall->clicked.Add(this, &LDQRestaurantUI::OnBuyButtonClicked);
  fixButton->clicked.Add(this, &LDQRestaurantUI::OnFixButtonClicked);
  fixButtonSmall->clicked.Add(this, &LDQRestaurantUI::OnFixButtonClicked);
  continueButton->clicked.Add(this, &LDQRestaurantUI::OnContinueButtonClicked);
  freeCoinButton->clicked.Add(this, &LDQRestaurantUI::OnFreeCoinButtonClick);
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnPlayerDataUpdated", "OnLevelUp", "OnVideoResponse", "OnSwipeStart",
             "CoinsStatViewUpdate"});
  Input::TakeKeys(this, {this, &LDQRestaurantUI::OnKey});

  OnPlayerDataUpdated();
  // Remembers that the screen was opened during the opening, so that a later OnPlayerDataUpdated
  // which finds the opening finished goes to EndOpening.
  inOpening_ = !LDQManager::IsGameStartFtuxFinished();
  UpdateFreeCoinUI();
  FinishSwipePrompt();
  // Both panels start at nothing, so that the pops half a second later have something to grow
  // from.
  titleGB->SetScale(0);
  ShortTermProgress->object()->SetScale(0);
  Sequence(this)
      .Wait(0.5f)
      .Call(this, &LDQRestaurantUI::ShowNamePopup)
      .Call(this, &LDQRestaurantUI::ShowshortTermProgressPopup);

  buyHand->SetActive(false);
  // A restaurant that is already complete goes straight on to the next one. On the last level that
  // call returns at once and the finished restaurant stays in view.
  if (Restaurant().IsAtMaxGrowth()) return OnContinueButtonClicked();
  // The bar waits below its place. Either lesson raises it through PointAtBuyButton, and without a
  // lesson it slides up right away.
  bottomUI->SetAnchored({0, kBottomAway});
  if (!LDQManager::IsGameStartFtuxFinished())
    StartRoutine(ShowWelcomeFTUXPopup());
  else if (!Learned(LDQFTUXType::KeepBuilding_17))
    StartRoutine(ShowKeepBuildingFTUXPopup());
  else
    SlideBottom(0, 0.3f);
}

void LDQRestaurantUI::OnDisabled() {
  Input::LeaveKeys(this);
}

bool LDQRestaurantUI::OnKey(const KeyPress& press) {
  // While a window is open the Back key is declined here, so it does not also leave the screen.
  if (press.key != "Back" || BackButtonSceneController::HasWindows()()) return false;
  OnAndroidBackButtonClicked();
  return true;
}

void LDQRestaurantUI::OnAndroidBackButtonClicked() {
  if (!InGuidedOpening()) MetaGame().LoadScene(SceneType::Game, false);
}

void LDQRestaurantUI::OnSwipeStart() {
  SlideBottom(kBottomAway, 0.3f);
}

Tween LDQRestaurantUI::SlideBottom(float y, float seconds) {
  // Two slides at once would pull the bar to different heights. The tween is returned so that
  // OnContinueButtonClicked can wait for its end.
  Tween::KillAll(bottomUI);
  return Tween::AnchoredY(bottomUI, y, seconds);
}

// ---- what is shown ----

void LDQRestaurantUI::OnPlayerDataUpdated() {
  if (inOpening_ && LDQManager::IsGameStartFtuxFinished()) return EndOpening();
  InitializeRestaurantLayout();
  InitializeUI();
  UpdateForestInfo(false, false);
}

void LDQRestaurantUI::InitializeRestaurantLayout() {
  // The old layout goes first, and with it the sequences it owns, such as a celebration in
  // progress.
  if (restaurantContent) restaurantContent->object()->Destroy();
  // Until the KeepBuilding_17 lesson is learned, damage is mended in the player's map data before
  // the layout is made from it.
  if (!Learned(LDQFTUXType::KeepBuilding_17)) Me().restaurantMapData.HackToFixAllBrokenItems();
  restaurantContent = Restaurant().ShowRestaurant(Restaurant().CurrentRestaurantLevel(),
                                                  Me().restaurantMapData, forestContentParent);
  for (const LDQRestaurantObject* const item : restaurantContent->objects)
    if (item->GrowthState() == LDQRestaurantObject::kDamaged)
      restaurantContent->StartlePeople(item);
  // The progress panel has to be given the new layout, as the one it had before is destroyed.
  ShortTermProgress->SetProgress(restaurantContent);
}

// The server has brought back a player who needs no welcome.
void LDQRestaurantUI::EndOpening() {
  // Cleared first, so that another data update does not end the opening twice.
  inOpening_ = false;
  RestaurantHooks::Get().ftuxUsed.Run(false);
  MetaGame().LoadScene(SceneType::Game, true);
}

void LDQRestaurantUI::ResetUIPositions() {
  Tween::KillAll(congratulationsGroup->object());
  congratulationsGroup->object()->SetAnchored({0, -231.3f});
  Tween::KillAll(bottomUI);
  bottomUI->SetAnchored({0, 0});
}

void LDQRestaurantUI::InitializeUI() {
  // Three cases follow. While building, title, progress and buy controls show; with a chest
  // waiting, the buy controls and the bottom background hide; at full growth the congratulations
  // and the dark overlay take over.
  const bool building = !Restaurant().IsAtMaxGrowth();
  const bool chestWaits = building && Restaurant().CanCollectForestChest();
  // Resetting while the player moves on would stop the slide whose end opens the map list.
  if (!movingOn_) ResetUIPositions();
  // An attack may have ended the celebration. The list brings the bar back by itself.
  if (building && std::exchange(celebrating_, false) && !LDQMapListPopup::Instance())
    frontUI->Show();
  // News may have come before it could begin.
  if (!building && celebrating_) frontUI->Hide();
  ShowGroup(congratulationsGroup, !building);
  ShowGroup(darkOverlay, !building);
  darkOverlay->object()->SetActive(!building);
  // The last level offers no way on, so its continue button stays hidden.
  ShowGroup(continueGroup, !building && !Restaurant().IsAtLastLevel());
  // Nothing follows the last one, so it is there to be looked at.
  if (!building && Restaurant().IsAtLastLevel())
    Tween::Alpha(darkOverlay->object(), 0, 0.5f).SetDelay(2);
  ShowGroup(titleGroup, building);
  ShowGroup(ShortTermProgress->Get<FadeGroup>(), building);
  ShowGroup(growGroup, building && !chestWaits);
  ShowGroup(bottomBackground, building && !chestWaits);

  titleObject->SetActive(Learned(LDQFTUXType::NameAvatar_3));
  if (titleObject->active()) {
    playerAvatar->SetSprite(RaidAvatars::Config().GetAvatarSpriteByID(Me().avatarId));
    playerName->SetText(Me().playerName);
  }
  // Data updates come through here repeatedly, and the kept popup stops a second one from being
  // opened.
  if (chestWaits && !chestPopup_)
    chestPopup_ = MetaGame().ShowPanelryMonolith<LDQForestChestButtonPopup>();
}

void LDQRestaurantUI::UpdateForestInfo(bool, bool skipButtonStates) {
  if (!skipButtonStates) {
    const bool building = !Restaurant().IsAtMaxGrowth();
    // Each refresh restarts the wait. With refreshes at 0 and 1 second, the buttons wake at 3.5
    // seconds and not at 2.5.
    Tween::KillAll(this, "buttons");
    // The value of building is the one at the time of the refresh, not at the time of waking. A
    // change in between has to bring its own refresh.
    const auto wake = [this, building] {
      if (building) PointAtNext();  // the tutorial has put the button back where it was
      AllowBuying(building);
      continueButton->SetInteractable(!building);
    };
    Tween::Delay(this, 2.5f, {this, wake}).InRealTime().SetName("buttons");
  }
  const bool damaged = Restaurant().CurrentForestContainsDamagedTrees();
  // Damage goes before everything else: nothing can be bought until it is repaired, nor while a
  // forest chest is still to be collected.
  const bool buys =
      !damaged && !Restaurant().IsAtMaxGrowth() && Restaurant().IsForestChestCollected();
  restaurantContent->ToggleNextItemSilhouette(!damaged);
  for (SceneObject* const part : {fixButton->object(), fixButtonSmall->object()})
    part->SetActive(damaged);
  for (SceneObject* const part : {buyButton->object(), buyButtonSmall->object()})
    part->SetActive(buys);
  fixNotification->SetActive(damaged);
  // Has to follow the switching of the buttons above, because the badge shows only if buyButton is
  // active.
  CountAffordable();
  // Set before OfferFixing, which uses it as an index. OnFixButtonClicked takes a negative value
  // to mean that nothing is left to repair.
  currentHighlightedFixTreeId = Restaurant().FirstDamagedItemId();
  if (damaged) OfferFixing();
  if (buys) OfferBuying();
}

void LDQRestaurantUI::OfferFixing() {
  fixCostText->SetText(CostText());
  fixNotificationNumberTxt->SetText(Concat(Restaurant().GetCurrentNumOfDamagedRestaurantItems()));
  // The index comes from the manager and the objects from the layout, so it is checked against the
  // layout's size before use.
  if (currentHighlightedFixTreeId >= std::ssize(restaurantContent->objects)) return;
  const auto* const broken = restaurantContent->objects[currentHighlightedFixTreeId].get();
  FloatOver(fixButtonSmall->object(), broken->AttackTransform()->worldPosition(), 65);
}

void LDQRestaurantUI::OfferBuying() {
  buildCostText->SetText(CostText());
  PointAtNext();
}

void LDQRestaurantUI::CountAffordable() {
  const int count = Restaurant().GetNumOfCanBuyRestaurantItems();
  buyNotification->SetActive(buyButton->object()->active() && count > 0);
  buyNotificationNumberTxt->SetText(Concat(count));
}

void LDQRestaurantUI::PointAtNext() {
  // The stage is also the index of the next item to build. Once it reaches the number of objects
  // there is nothing to point at.
  const int next = Restaurant().CurrentRestaurantStage();
  if (next >= std::ssize(restaurantContent->objects)) return;
  FloatOver(buyButtonSmall->object(), restaurantContent->objects[next]->object()->worldPosition(),
            65);
}

// While it waits, the small button is out of the way of what is being built.
void LDQRestaurantUI::AllowBuying(bool allowed) {
  // Compared before the button is changed below, so the pop plays only on a real change. The scale
  // starts from 0 both ways: the button grows when allowed and vanishes at once when not.
  if (buyButtonSmall->interactable() != allowed) {
    buyBtnSmall->SetScale(0);
    PopIn(buyBtnSmall, allowed ? 1 : 0, 0.25f);
  }
  buyButton->SetInteractable(allowed);
  buyButtonSmall->SetInteractable(allowed);
}

void LDQRestaurantUI::UpdateFreeCoinUI() {
  constexpr std::string_view kKey = LDQRestaurantManager::kLastLevelDateKey;
  DateTime movedOn = Prefs::GetTime(kKey);
  // A time that had to be mended is stored again, so the next visit starts from the corrected
  // value.
  if (TrueTime::MendKept(movedOn)) Prefs::SetTime(kKey, movedOn);
  // Having moved on at 08:00, the player is offered the coins just after 20:00. At exactly twelve
  // hours the comparison still fails.
  const bool available = LDQFreeCoinSpinPopup::GivesCoins() &&
                         movedOn + TimeSpan::FromHours(12) < DateTimeCheat::UtcNow();
  freeCoinButton->object()->SetActive(available);
  freeCoinAmountTxt->SetText(LDQGameEconHelper::FormatNumberWithLimit(
      Restaurant().CurrentRestaurantData().incentVideoCoins, 999));
}

void LDQRestaurantUI::OnFreeCoinButtonClick() {
  LDQFreeCoinSpinPopup::Open(HeyZapAdTag::unknown, Events::AD_SEEN_REW_VID_BUTTON,
                             CurrencyRewardType::Coins);
}

void LDQRestaurantUI::ShowNamePopup() {
  PopIn(titleGB, 1, 0.5f);
}

void LDQRestaurantUI::HideNamePopup() {
  PopIn(titleGB, 0, 0.3f);
}

void LDQRestaurantUI::ShowshortTermProgressPopup() {
  PopIn(ShortTermProgress->object(), 1, 0.5f);
}

// ---- building ----

void LDQRestaurantUI::OnBuyButtonClicked() {
  EndBuyingLesson();
  OnGameAction();
  // Checked before anything is paid, because an attack may have come since the buttons were last
  // refreshed.
  if (Restaurant().CurrentForestContainsDamagedTrees()) return TellOfDamage();
  if (Restaurant().IsAtMaxGrowth()) return UpdateForestInfo(false, true);
  if (!CanPay()) return;
  // The value -1 stands where a repair passes the index of its item. The manager comes before the
  // layout, so the refresh in Spent reads the new stage and cost.
  Restaurant().AddGrowth(-1);
  for (const SceneObject* const place : restaurantContent->AddGrowth(1))
    PlayPlantingAnimation(place);
  ShortTermProgress->HoldStars();
  Spent();
}

void LDQRestaurantUI::OnFixButtonClicked() {
  if (currentHighlightedFixTreeId < 0) return UpdateForestInfo(false, false);
  // If the manager counts two damaged items and the layout shows one, another attack has come. The
  // player is told, and sees it, before paying.
  if (DamageShown() < Restaurant().GetCurrentNumOfDamagedRestaurantItems()) return TellOfDamage();
  if (!CanPay()) return;
  Restaurant().AddGrowth(currentHighlightedFixTreeId);
  // The index must be used before Spent, whose refresh moves it on to the next damaged item.
  PlayPlantingAnimation(restaurantContent->FixTree(currentHighlightedFixTreeId));
  Spent();
}

// Also after a repair the buy button waits: it may just have taken the place of the fix button.
void LDQRestaurantUI::Spent() {
  // The refresh at the end starts the timer that allows buying again after 2.5 seconds. Without
  // this lock a quick second tap would buy during the animation.
  AllowBuying(false);
  if (Restaurant().IsAtMaxGrowth()) {
    restaurantContent->AddAnimationSequence(DoCompleteReataurantSequence());
    FinishSwipePrompt();
  }
  UpdateForestInfo(false, false);
}

// Tells the player if not.
bool LDQRestaurantUI::CanPay() const {
  if (Me().credits() >= Restaurant().CurrentGrowthCost()) return true;
  MetaGame().ShowPanelryMonolith<LDQNotEnoughCoinsPopup>();
  return false;
}

int LDQRestaurantUI::DamageShown() const {
  // Counts what the layout shows, which can lag behind the manager until the layout is rebuilt.
  return static_cast<int>(std::ranges::count_if(restaurantContent->objects, [](const auto& item) {
    return item->GrowthState() == LDQRestaurantObject::kDamaged;
  }));
}

// An attack has come while the screen was open.
void LDQRestaurantUI::TellOfDamage() {
  auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  if (!message) return;
  // The popup may outlast the screen, so the callback holds a Ref and checks it. The layout is
  // rebuilt only when the callback runs, after the player has read the message.
  const auto showDamage = [screen = Ref<LDQRestaurantUI>(this)] {
    if (!screen) return true;
    screen->InitializeRestaurantLayout();
    screen->InitializeUI();
    screen->UpdateForestInfo(false, true);
    return true;
  };
  message->SetupMessage(
      "Yikes!",
      "Someone has just destroyed your Restaurant! Fix the damages before buying a new item!",
      {true, false}, {"Urghhhh…OK", "NULL"}, false, {showDamage, {}}, -1, "credits");
}

// The buy button may go in this very frame, so the effect stands beside it.
void LDQRestaurantUI::PlayPlantingAnimation(const SceneObject* treeTransform) {
  PlaySound("Hammering");
  SceneObject* const effect = SceneObject::Copy(seedParticlesMoldkit, bottomUI);
  // Repairs start their particles from here as well, since both kinds of purchase use this method.
  effect->SetWorldPosition(buyBtn->worldPosition());
  effect->Get<LDQSeedParticles>()->PlayParticles(treeTransform->worldPosition(), 3);
}

// ---- moving on ----

bool LDQRestaurantUI::IsBuilding() const {
  // Normally one of the two is usable: buying before completion, continuing after it. Both are off
  // only in the wait between Spent and the timer of UpdateForestInfo.
  const bool buttonsWait = !buyButton->interactable() && !continueButton->interactable();
  return buttonsWait || movingOn_ || (restaurantContent && restaurantContent->animating());
}

// It belongs to the layout, and so leaves the screen of the next restaurant alone.
Sequence LDQRestaurantUI::DoCompleteReataurantSequence() {
  // Lets InitializeUI hide the front controls if a data update arrives during the celebration, and
  // show them again if an attack ends it.
  celebrating_ = true;
  // What is being built comes first. No window opens meanwhile, to hide the celebration.
  for (FadeGroup* const buttons : {frontUI->top->Get<FadeGroup>(), growGroup.get()})
    buttons->SetBlocksInput(false);
  const auto dim = [this] {
    darkOverlay->object()->SetActive(true);
    frontUI->Hide();
  };
  const auto cheer = [this] {
    PlaySound("RestaurantComplete");
    congratParticleLeft->Play();
    congratParticleRight->Play();
  };
  Sequence celebration(restaurantContent);
  // Counted from its start, the screen darkens from 1.2 seconds, the cheer comes at 1.7, and the
  // continue group takes touches from 2.2.
  celebration
      .Wait(1.2f)  // to look at it
      .Call(this, dim)
      .Append(Tween::Alpha(titleGroup->object(), 0, 0.5f))
      .Join(Tween::Alpha(ShortTermProgress->object(), 0, 0.5f))
      .Join(Tween::Alpha(darkOverlay->object(), 1, 0.5f))
      .Join(Tween::Alpha(growGroup->object(), 0, 0.5f))
      .Join(Tween::Alpha(congratulationsGroup->object(), 1, 0.5f))
      .Call(this, cheer);
  if (Restaurant().IsAtLastLevel()) {
    MetaGame().ShowPanelryMonolith<LDQNoMoreRestaurantPopup>();
    // Without a continue group the overlay simply clears after three more seconds, to leave the
    // last restaurant in view.
    return celebration.Wait(3).Append(Tween::Alpha(darkOverlay->object(), 0, 0.5f));
  }
  return celebration.Append(Tween::Alpha(continueGroup->object(), 1, 0.5f))
      .Call(this, [this] { continueGroup->SetBlocksInput(true); })
      .Wait(3)
      .Append(Tween::Alpha(darkOverlay->object(), 0, 0.5f))
      .Wait(1.5f)
      .Call(this, [this] { darkOverlay->object()->SetActive(false); });
}

void LDQRestaurantUI::OnContinueButtonClicked() {
  // The exchange makes a second tap do nothing while the first is under way. On the last level it
  // is not reached, so movingOn_ stays as it was.
  if (Restaurant().IsAtLastLevel() || std::exchange(movingOn_, true)) return;
  Tween::AnchoredY(congratulationsGroup->object(), 300, 0.5f);
  SlideBottom(kBottomAway, 0.5f).OnComplete(this, [this] {
    auto* const list = MetaGame().ShowPanelryMonolith<LDQMapListPopup>();
    // If the list could not be opened, its callback would not come, so the next restaurant is
    // unlocked directly.
    if (!list) return UnlockNewRestaurant();
    list->SetUnlockNewRestaurant();
    list->SetOnTweenInCompleteCallback({this, &LDQRestaurantUI::UnlockNewRestaurant});
  });
}

void LDQRestaurantUI::UnlockNewRestaurant() {
  // Must be cleared before OnPlayerDataUpdated, or InitializeUI would skip ResetUIPositions and
  // leave the bar down at kBottomAway.
  movingOn_ = false;
  // Goes before the update, which builds its layout from the manager's current level.
  Restaurant().ContinueNextRestaurant();
  OnPlayerDataUpdated();
}

void LDQRestaurantUI::Hack_CompleteRestaurant() {
  // The celebration belongs to a layout, so a fresh one is made before the sequence is added to
  // it.
  InitializeRestaurantLayout();
  restaurantContent->AddAnimationSequence(DoCompleteReataurantSequence());
  UpdateForestInfo(false, false);
}

// ---- lessons ----

Routine LDQRestaurantUI::ShowWelcomeFTUXPopup() {
  // The items stay hidden until half a second after the lesson has been asked for, and then appear
  // together with the small buy button.
  restaurantContent->ShowItems(false);
  buyBtnSmall->SetActive(false);
  co_await Seconds(0.5);
  ShowLesson(LDQFTUXType::RestaurantWelcome_1);
  buyBtnSmall->SetActive(false);
  co_await Seconds(0.5);
  restaurantContent->ShowItems(true);
  buyBtnSmall->SetActive(true);
  co_await PointAtBuyButton();
}

Routine LDQRestaurantUI::ShowKeepBuildingFTUXPopup() {
  co_await Seconds(0.5);
  ShowLesson(LDQFTUXType::KeepBuilding_17);
  co_await Seconds(0.5);
  co_await PointAtBuyButton();
}

// The lesson lifts the button, perhaps only after another window.
Routine LDQRestaurantUI::PointAtBuyButton() {
  SlideBottom(0, 0.3f);
  co_await Seconds(0.3);
  const auto isLifted = [this] {
    const GameMaskOverlay* const overlay = GameMaskOverlay::Instance();
    return overlay && overlay->GetStandInTransformForObject(buyBtn);
  };
  while (CurrentLesson() != LDQFTUXType::None && !isLifted()) co_await NextFrame();
  // EndBuyingLesson does nothing once the lesson is over, so a hand shown now would stay on the
  // screen.
  if (CurrentLesson() == LDQFTUXType::None) co_return;  // a quick finger has ended it
  buyHand->SetActive(true);
  // The pulse has no end of its own; EndBuyingLesson stops it.
  Tween::Scale(buyHand, 1.2f, 1).SetLoops(-1, Loop::kBackAndForth);
}

void LDQRestaurantUI::EndBuyingLesson() {
  // Kept in a variable because ftuxUsed below may change the current lesson, while the last test
  // still needs the one that was ended.
  const LDQFTUXType lesson = CurrentLesson();
  if (lesson != LDQFTUXType::RestaurantWelcome_1 && lesson != LDQFTUXType::KeepBuilding_17) return;
  Tween::KillAll(buyHand);
  buyHand->SetActive(false);
  RestaurantHooks::Get().ftuxUsed.Run(true);
  if (lesson == LDQFTUXType::RestaurantWelcome_1)
    After(2, "stars", {this, &LDQRestaurantUI::ShowStarInfoFTUX});
}

void LDQRestaurantUI::ShowStarInfoFTUX() {
  ShowLesson(LDQFTUXType::StarInfo_2);
}

void LDQRestaurantUI::TrackAmplitudeInitialForestEntry() {
  using Points = AmplitudePluginHelper::FeatureAccessPoints;
  const bool fromLevel =
      AmplitudePluginHelper::lastFeatureAccessPoint == Points::gvq_level_clear_forest_button;
  App::Tracker()->track(Events::GVQ_INITIAL_FOREST_ENTRY,
                        Json().Set("Forest FTUX Clickthrough", fromLevel));
}

// ---- the way back to the slot ----

void LDQRestaurantUI::OnUpdate() {
  // The prompt is for players at level 1 who have finished the restaurant lessons. For others the
  // idle time is not even counted.
  if (Me().level() > 1 || !Learned(LDQFTUXType::FinalRestaurantStep_4)) return;
  noActionTimer += Time::delta();
  if (!CanSwipeUp()) return;
  // Set before the call, because SwipePrompt returns at once without it. It also keeps CanSwipeUp
  // from starting a second prompt in the next frame.
  isOnSwipePrompt = true;
  SwipePrompt();
}

bool LDQRestaurantUI::CanSwipeUp() const {
  // Needs more than two idle seconds. The remaining conditions make sure that a spin is there to
  // go back for and that nothing on this screen still wants attention.
  if (isOnSwipePrompt || noActionTimer <= kIdleSeconds) return false;
  if (LDQManager::Instance()->Spins() < 1 || CurrentLesson() != LDQFTUXType::None) return false;
  const bool pending = RestaurantTodoCount() > 0 || LDQNewsPopup::UnseenNewsCount() > 0;
  return !pending && !Restaurant().IsAtMaxGrowth();
}

void LDQRestaurantUI::SwipePrompt() {
  // The sequence calls this method again when it completes, so one round follows another, each
  // about four seconds long, until the flag is cleared.
  if (!isOnSwipePrompt) return;
  swipePromptHand->SetPosition({});
  swipePromptHand->SetActive(true);
  swipePromptMessage->SetAlpha(0);
  const auto lift = [this] {
    // The next round puts the hand back at its start, and an uncleared trail could draw that jump.
    swipePromptTrail->Clear();
    swipePromptHand->SetActive(false);
  };
  SwipePromptTweener = Sequence(this)
                           .Append(Tween::MoveY(swipePromptHand, -500, 1))
                           .Call(this, lift)
                           .Append(Tween::Alpha(swipePromptMessage->object(), 1, 0.5f))
                           .Wait(1)
                           .Append(Tween::Alpha(swipePromptMessage->object(), 0, 0.5f))
                           .Wait(1)
                           .OnComplete(this, &LDQRestaurantUI::SwipePrompt);
}

void LDQRestaurantUI::FinishSwipePrompt() {
  // The sequence is killed first, or it would go on changing the message and the hand that are
  // hidden below.
  SwipePromptTweener.Kill();
  isOnSwipePrompt = false;
  // The idle time starts anew, so the prompt can return after another two quiet seconds.
  noActionTimer = 0;
  swipePromptMessage->SetAlpha(0);
  swipePromptHand->SetActive(false);
}

void LDQRestaurantUI::OnGameAction() {
  if (Me().level() <= 1) FinishSwipePrompt();
}

}  // namespace Larderlux
