/*
 * Runs the forest screen: it draws the player's forest, sells growth for acorns, repairs damaged
 * trees and leads on to the next forest. OnPlayerDataUpdated rebuilds the picture, then the
 * groups, then the numbers, and is the way in for the start, for new player data and for a new
 * forest. Planting goes through BeginPlanting, a change of the model and the same change of the
 * picture, then EndPlanting, whose timer refreshes the numbers. The first lessons lie on top of
 * this, holding the buttons back until two trees are planted. Timers and tweens carry most of the
 * order, so their lengths depend on each other.
 */
#include "games/forest/screen/GVQForestUI.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/BackButtonSceneController.h"
#include "app/scenes/ButtonGotoScene.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "features/forestmap/ForestEffects.h"
#include "features/forestmap/GVQForestContent.h"
#include "features/forestmap/GVQTree.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/ForestPopups.h"
#include "games/forest/screen/GVQForestListPopup.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/audio/Play.h"
#include "words/completion/Fades.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(GVQForestUI, Component) {
  REQUIRED(titleGroup, eventButtonsGroup, growGroup, congratulationsGroup, continueGroup,
           darkOverlay, bottomBackground, congratParticleLeft, congratParticleRight,
           forestContentParent, shieldPlace, newsPlace, forestNameText, growthProgressText,
           growthCostText, currentLevelText, growButtonText, growthProgress, homeButton, playButton,
           forestNameButton, continueButton, forestChestButton, tooltipContinueButton, growButton,
           FTUXTooltip_1, FTUXTooltip_3, FTUXPointer, growButtonGlow, continueButtonGlow,
           forestChestPointerScaler, continueButtonPointerScaler, moldkitButtonFixTree);
  FIELDS(forestInfoButton);
  // OnStart gives this method to the notification center as text, so the name here and there must
  // agree.
  FUNCTIONS(OnPlayerDataUpdated);
}

static GVQForestManager& Forest() {
  return *GVQForestManager::Instance();
}

// What is not seen takes no touches.
static void Show(FadeGroup* group, bool shown) {
  // A fade still under way would go on changing the alpha after it is set here.
  Tween::KillAll(group->object());
  group->SetAlpha(shown ? 1 : 0);
  group->SetBlocksInput(shown);
}

static void PutAway(SceneObject* pointer) {
  Tween::KillAll(pointer);
  pointer->SetActive(false);
}

static void Point(SceneObject* hand) {
  Tween::KillAll(hand);
  hand->SetActive(true);
  // A loop that was cut off may have left the hand between 0.8 and 1. Each new round takes two
  // seconds, half of it at rest, and goes on until PutAway ends it.
  hand->SetScale(1);
  Sequence(hand)
      .Append(Tween::Scale(hand, 0.8f, 0.5f).SetEase(Ease::kInQuad))
      .Append(Tween::Scale(hand, 1, 0.5f))
      .Wait(1)
      .SetLoops(-1);
}

static void Glow(SceneObject* glow) {
  // A glow already running is ended first, so two loops never pull at the same alpha.
  Tween::KillAll(glow);
  glow->SetActive(true);
  Tween::Alpha(glow, 0.8f, 0.65f)
      .From(0.4f)
      .SetEase(Ease::kInOutQuad)
      .SetLoops(-1, Loop::kBackAndForth);
}

// ---- arriving ----

void GVQForestUI::OnStart() {
  ButtonGotoScene::DailyChallengeAborted().Run();  // from here the way leads to the player's level
  if (CurrentMusic() != MusicType::Menu) PlayMusic(MusicType::Menu);

  // This button alone is listed as a field and not as required, so a layout may lack it.
  if (forestInfoButton)
    forestInfoButton->clicked.Add(this, &GVQForestUI::OnForestInfoButtonClicked);
  homeButton->clicked.Add(this, [] { MetaGame().LoadScene(SceneType::Lobby, false); });
  playButton->clicked.Add(this, [] { MetaGame().PlayGame(); });
  growButton->clicked.Add(this, &GVQForestUI::OnGrowButtonClicked);
  forestNameButton->clicked.Add(this, &GVQForestUI::OnForestNameClicked);
  continueButton->clicked.Add(this, &GVQForestUI::OnContinueButtonClicked);
  forestChestButton->clicked.Add(this, &GVQForestUI::OnChestButtonClicked);
  tooltipContinueButton->clicked.Add(this, &GVQForestUI::OnTooltipContinueButtonClicked);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPlayerDataUpdated");
  ForestHooks::Get().shieldPlace.Run(*shieldPlace);
  ForestHooks::Get().newsPlace.Run(*newsPlace);
  ForestHooks::Get().eventButtonsPlace.Run(*eventButtonsGroup->object());

  currentLevelText->SetText(LevelText(Me().level()));
  // Comes before the tutorial, because it sets the grow button by the growth alone, and a lesson
  // has to have the last word on it.
  OnPlayerDataUpdated();
  if (!Forest().IsForestChestCollected()) CueForestChestPointerAnim(3);
  // A forest that was finished on an earlier visit goes straight on to the list, unless it is the
  // last one.
  if (Forest().IsAtMaxGrowth()) OnContinueButtonClicked();
  StartTutorial();
}

void GVQForestUI::OnEnabled() {
  Input::TakeKeys(this, {this, &GVQForestUI::OnAndroidBackButtonClicked});
}

void GVQForestUI::OnDisabled() {
  Input::LeaveKeys(this);
}

bool GVQForestUI::OnAndroidBackButtonClicked(const KeyPress& press) {
  // With a window open, the key is left for that window to take.
  if (press.key != "Back" || BackButtonSceneController::HasWindows()()) return false;
  MetaGame().LoadScene(SceneType::Lobby, false);
  return true;
}

// ---- what is shown ----

void GVQForestUI::OnPlayerDataUpdated() {
  // The picture comes first: UpdateForestInfo ends in UpdateFixButton, which reads the trees of
  // forestContent.
  InitialiseForestLayout();
  InitializeUI();
  UpdateForestInfo(false, false);
  if (!FTUXTooltip_1->active() || !Forest().HasEverPlanted()) return;
  // The server has brought an older forest to this device: its owner needs no first lesson.
  FTUXTooltip_1->SetActive(false);
  StopGrowButtonPointerAnim();
  // The first lesson had locked the ways out. StartTutorial then finds a forest that has been
  // planted, marks the early lessons as learned and goes on to the third if it is due.
  AllowLeaving(true);
  StartTutorial();
}

void GVQForestUI::InitialiseForestLayout() {
  // The whole picture is made anew from the player's map; nothing of the old one is kept.
  if (forestContent) forestContent->object()->Destroy();
  forestContent =
      SceneObject::Copy(Forest().GetCurrentForestLayout()->object(), forestContentParent)
          ->Get<GVQForestContent>();
  forestContent->Initialize(Me().forestMapData);
}

void GVQForestUI::InitializeUI() {
  // A waiting chest hides the grow button and its background, so it has to be opened before the
  // first tree. A finished forest hides them too and brings up the congratulations.
  const bool finished = Forest().IsAtMaxGrowth(), chestWaits = !Forest().IsForestChestCollected();
  Show(congratulationsGroup, finished);
  Show(darkOverlay, finished);
  // Nothing follows the last one, so it is there to be looked at.
  if (finished && Forest().IsAtLastForest())
    After(2, "look", {this, [this] { FadeOut(darkOverlay, 0.5f); }});
  Show(continueGroup, finished && !Forest().IsAtLastForest());
  Show(titleGroup, !finished);
  Show(eventButtonsGroup, !finished);
  Show(growGroup, !finished && !chestWaits);
  Show(bottomBackground, !finished && !chestWaits);
  forestChestButton->object()->SetActive(chestWaits);
  // Only the end of the completing sequence brings these two back, so a forest that is already
  // finished shows the button without them.
  PutAway(continueButtonGlow);
  PutAway(continueButtonPointerScaler);
}

void GVQForestUI::UpdateForestInfo(bool animated, bool skipButtonStates) {
  const int growth = Forest().CurrentForestGrowth(), stages = Forest().CurrentMaxGrowth();
  // In a lesson the button keeps its state, since the lesson's own timer frees it half a second
  // after this update. Otherwise it is open as long as stages are left.
  const bool grows = skipButtonStates ? growButton->interactable() : growth < stages;
  growButton->WaitingStatus(false);
  growButton->SetInteractable(grows);
  if (!skipButtonStates) continueButton->SetInteractable(growth >= stages);

  forestNameText->SetText(TitleOf(Forest().CurrentForestData()));
  growthProgressText->SetText(
      Format(Localization::Localize("gvq_growth", "GROWTH {0}/{1}"), growth, stages));
  growthCostText->SetText(AmountText(Forest().CurrentGrowthCost()));
  growButtonText->SetText(Forest().CurrentForestContainsDamagedTrees()
                              ? Localization::Localize("gvq_fix", "FIX")
                              : Localization::Localize("gvq_grow", "GROW"));

  // 3 of 12 stages give 0.25; without the casts the division would give 0. The forest must have at
  // least one stage.
  const float share = static_cast<float>(growth) / static_cast<float>(stages);
  // An older animation of the bar would overwrite the new value.
  Tween::KillAll(growthProgress);
  if (animated)
    Tween::Number(growthProgress, growthProgress->value(), share, 0.3f,
                  [this](float value) { growthProgress->SetValue(value); });
  else
    growthProgress->SetValue(share);
  UpdateFixButton();
}

// Finds the first damaged tree and puts a button below it. Its place in the list is kept as the
// id, so damage at the third tree gives 2, and -1 means that nothing needs fixing.
void GVQForestUI::UpdateFixButton() {
  const auto& trees = forestContent->trees;
  const auto damaged = std::ranges::find_if(
      trees, [](const GVQTree* tree) { return tree->GrowthState() == MapItem::kDamaged; });
  // The old button goes each time, even if the same tree is still damaged, and the reference is
  // emptied before the object is destroyed.
  if (buttonFixTree) std::exchange(buttonFixTree, {})->object()->Destroy();
  currentHighlightedFixTreeId =
      damaged == trees.end() ? -1 : static_cast<int>(damaged - trees.begin());
  if (damaged == trees.end()) return;

  SceneObject* const button = SceneObject::Copy(moldkitButtonFixTree, forestContentParent);
  buttonFixTree = button->Get<PanelryNetworkedButton>();
  buttonFixTree->clicked.Add(this, &GVQForestUI::OnFixTreeButtonClicked);
  button->SetWorldPosition((*damaged)->object()->ToWorld({0, -55}));
  // In a parent 1000 wide the reach is 360, so a button at 420 is moved in to 360. The parent has
  // to be at least 280 wide, or the clamp's lower bound would lie above its upper one.
  const float reach = forestContentParent->width() / 2 - 140;  // whole, also at the edge
  button->SetPosition({std::clamp(button->position().x, -reach, reach), button->position().y});
  Tween::Scale(button, 0.5f, 0.3f).From(0.f).SetEase(Ease::kOutBack);
}

// ---- growing ----

// False, after telling why, when no tree can come now. Else the button waits until it stands.
bool GVQForestUI::BeginPlanting() {
  // Asked before the price, so a finished forest leads on whatever the player owns.
  if (Forest().IsAtMaxGrowth()) {
    OnContinueButtonClicked();
    return false;
  }
  if (Me().acorns() < Forest().CurrentGrowthCost()) {
    MetaGame().ShowPanelryMonolith<GVQNotEnoughAcornsPopup>();
    return false;
  }
  FTUXTooltip_3->SetActive(false);
  growButton->WaitingStatus(true);
  // Closed until the refresh in EndPlanting, so one tap cannot buy two trees.
  growButton->SetInteractable(false);
  return true;
}

void GVQForestUI::EndPlanting(bool tutorial) {
  // The model must have grown before this call, since it decides here whether that was the last
  // stage.
  if (Forest().IsAtMaxGrowth()) {
    forestContent->AddAnimationSequence(DoCompleteForestSequence());
    FadeOut(growGroup, 0.5f);
  }
  // The numbers wait two seconds, so the seeds and the tree are seen before the bar moves. The
  // same refresh takes the waiting sign off the button.
  After(2, "grown", {this, [this, tutorial] { UpdateForestInfo(true, tutorial); }});
}

void GVQForestUI::OnGrowButtonClicked() {
  // Damage comes first: while a tree is marked, the big button repairs it, and its text reads
  // "FIX" for a forest with damaged trees.
  if (currentHighlightedFixTreeId >= 0) return OnFixTreeButtonClicked();
  if (!BeginPlanting()) return;
  // No particular tree is meant by -1, while a repair passes the tree's place. The model changes
  // first, then the picture takes the same step and returns the trees that get seeds.
  Forest().AddGrowth(-1);
  for (const SceneObject* const tree : forestContent->AddGrowth(1)) PlayPlantingAnimation(tree);
  // Read before the lesson ends below, because EndFTUX_2 marks it as learned.
  const bool tutorial = !Me().HasLearned(FtuxId::ForestUI_2);
  EndPlanting(tutorial);
  // The first tree ends the first lesson and the second tree the second.
  if (tutorial) Me().HasLearned(FtuxId::ForestUI_1) ? EndFTUX_2() : EndFTUX_1();
}

void GVQForestUI::OnFixTreeButtonClicked() {
  if (!BeginPlanting()) return;
  buttonFixTree->WaitingStatus(true);
  buttonFixTree->SetInteractable(false);
  // 1.6 and 0.3 seconds end at 1.9, just before the refresh at 2 seconds destroys this button and
  // looks for the next damaged tree.
  Tween::Scale(buttonFixTree->object(), 0, 0.3f).SetDelay(1.6f).SetEase(Ease::kInBack);
  // Model and picture get the same index, so the trees of the picture must stand in the order of
  // the map.
  Forest().AddGrowth(currentHighlightedFixTreeId);
  PlayPlantingAnimation(forestContent->FixTree(currentHighlightedFixTreeId));
  EndPlanting(false);
}

void GVQForestUI::PlayPlantingAnimation(const SceneObject* tree) {
  auto* const seeds = Resources::Make<GVQSeedParticles>(GVQSeedParticles::kMoldkit, object());
  // The seeds fly out of the grow button even when the button at the tree was tapped.
  seeds->object()->SetWorldPosition(growButton->object()->worldPosition());
  seeds->PlayParticles(tree->worldPosition(), 3);
}

bool GVQForestUI::IsGrowing() const {
  // With both buttons closed, a tree has been bought and the refresh is still to come. Once it has
  // run, one of them is open: grow below the last stage, continue at it.
  const bool buttonsWait = !growButton->interactable() && !continueButton->interactable();
  return buttonsWait || Tween::IsTweening(growthProgress) ||
         (forestContent && forestContent->animating()) || !Me().HasLearned(FtuxId::ForestUI_2);
}

// It belongs to the picture of the forest, and ends with it when the player hurries on.
Tween GVQForestUI::DoCompleteForestSequence() {
  // From its start, the titles and event buttons go within the first second, the cheer comes at 1
  // and the particles at 1.5.
  Sequence cheer(forestContent);
  cheer.Call(this, [this] { FadeOut(titleGroup, 0.5f); })
      .Wait(0.5f)
      .Call(this, [this] { FadeOut(eventButtonsGroup, 0.5f); })
      .Wait(0.5f)
      .Call(this,
            [this] {
              PlayAnySound("ForestComplete");
              FadeIn(darkOverlay, 0.5f);
              FadeIn(congratulationsGroup, 0.5f);
            })
      .Wait(0.5f)
      .Call(this, [this] {
        congratParticleLeft->Play();
        congratParticleRight->Play();
      });
  // The popup opens while the sequence is being built, not when it plays. The darkness lifts three
  // seconds after the particles, so the last forest can be looked at.
  if (Forest().IsAtLastForest()) {
    MetaGame().ShowPanelryMonolith<GVQNoMoreForestPopup>();
    return cheer.Wait(3).Call(this, [this] { FadeOut(darkOverlay, 0.5f); });
  }
  // The continue button is visible at 2 seconds and takes touches only then. The overlay begins to
  // lift at 5, and at 7 the glow and the hand urge the player on.
  return cheer.Append(Tween::Alpha(continueGroup->object(), 1, 0.5f))
      .Call(this, [this] { continueGroup->SetBlocksInput(true); })
      .Wait(3)
      .Call(this, [this] { FadeOut(darkOverlay, 0.5f); })
      .Wait(2)
      .Call(this, [this] {
        Glow(continueButtonGlow);
        Point(continueButtonPointerScaler);
      });
}

// ---- from forest to forest ----

void GVQForestUI::OnContinueButtonClicked() {
  // One list at a time, whether it was opened to continue or to browse.
  if (list_ || Forest().IsAtLastForest()) return;
  list_ = MetaGame().ShowPanelryMonolith<GVQForestListPopup>();
  if (!list_) return;
  // Must be set before the list has slid in, as that is when it reads the flag.
  list_->SetUnlockNewForest();
  // The forest behind is exchanged only when the list covers it, so the player does not see the
  // change.
  list_->TweenInCompleteCallback.Add(this, &GVQForestUI::UnlockNewForest);
  // The longer wait leaves room for the list to show its unlocking and close before the hand
  // points at the new chest.
  CueForestChestPointerAnim(8);
}

void GVQForestUI::UnlockNewForest() {
  // The model moves on first, because the redraw below asks it for the layout, the chest and the
  // price.
  Forest().ContinueNextForest();
  FTUXTooltip_3->SetActive(false);
  OnPlayerDataUpdated();
}

void GVQForestUI::OnForestNameClicked() {
  if (list_) return;
  list_ = MetaGame().ShowPanelryMonolith<GVQForestListPopup>();
  if (!list_) return;
  // The screen sleeps while the list hides it, which also gives up its hold on the keys, and wakes
  // when the list begins to leave. It depends on the list raising the second callback after the
  // first, or it would stay off.
  list_->TweenInCompleteCallback.Add(this, [this] { object()->SetActive(false); });
  list_->TweenOutBeginCallback.Add(this, [this] { object()->SetActive(true); });
}

void GVQForestUI::OnForestInfoButtonClicked() {
  MetaGame().ShowPanelryMonolith<GVQForestInfoPopup>();
}

void GVQForestUI::OnChestButtonClicked() {
  StopForestChestPointerAnim();
  auto* const chest = MetaGame().ShowPanelryMonolith<GVQForestRewardChestPopup>();
  if (!chest) return;
  // Runs when the chest's window closes after a successful collection, not at the tap.
  chest->OnCollectCallback.Add(this, [this] {
    NotificationCenter::DefaultCenter()->PostNotification(this, "OnStarsUpdated");
    // The hook is handed InitializeUI to run when it is done. If it declines with false, the
    // refresh happens here, and either way the chest gives place to the grow button.
    if (!ForestHooks::Get().forestChestCollected({this, &GVQForestUI::InitializeUI}))
      InitializeUI();
  });
}

void GVQForestUI::CueForestChestPointerAnim(float delay) {
  After(delay, "chest", {this, [this] { Point(forestChestPointerScaler); }});
}

void GVQForestUI::StopForestChestPointerAnim() {
  // The hand may still be waiting for its delay, and without this it would appear after the chest
  // was opened.
  CancelTimer("chest");
  PutAway(forestChestPointerScaler);
}

// ---- the first visits ----

void GVQForestUI::StartTutorial() {
  using enum FtuxId;
  GVQPlayer& player = Me();
  // Trees without finished lessons mean that the player has planted before, perhaps on another
  // device, or left after the first tree. All three early lessons then count as learned.
  if (Forest().HasEverPlanted() &&
      !(player.HasLearned(ForestUI_1) && player.HasLearned(ForestUI_2)))
    for (const FtuxId lesson : {InitialAcorn, ForestUI_1, ForestUI_2}) player.SetLearned(lesson);

  // At most one lesson starts per call. The third waits for a visit on which the player can pay
  // for a tree.
  if (!player.HasLearned(ForestUI_1)) return StartFTUX_1();
  if (!player.HasLearned(ForestUI_2)) return StartFTUX_2();
  if (!player.HasLearned(ForestUI_3) && player.acorns() >= Forest().CurrentGrowthCost())
    StartFTUX_3();
}

void GVQForestUI::StartFTUX_1() {
  // This mark is set before the event is sent, so a player who leaves without planting is not
  // counted again on the next visit.
  if (!Me().HasLearned(FtuxId::InitialAcorn)) {
    Me().SetLearned(FtuxId::InitialAcorn);
    TrackAmplitudeInitialForestEntry();
  }
  FTUXTooltip_1->SetActive(true);
  // Both lessons share the hand and the locked exits; the first only adds its tooltip.
  StartFTUX_2();
}

void GVQForestUI::EndFTUX_1() {
  FTUXTooltip_1->SetActive(false);
  StopGrowButtonPointerAnim();
  Me().SetLearned(FtuxId::ForestUI_1);
  // The refresh after planting comes at 2 seconds and leaves the button closed, so the second
  // lesson opens it at 2.5, when the first tree is done.
  After(2.5f, "lesson", {this, &GVQForestUI::StartFTUX_2});
}

void GVQForestUI::StartFTUX_2() {
  // Opened whatever the growth and the balance say; BeginPlanting still checks both at the tap.
  growButton->SetInteractable(true);
  AllowLeaving(false);
  StartGrowButtonPointerAnim();
}

void GVQForestUI::EndFTUX_2() {
  StopGrowButtonPointerAnim();
  // Learned at once, but the ways out open only 2.5 seconds later, after the refresh. If the
  // screen is left in between, the lesson does not come again.
  Me().SetLearned(FtuxId::ForestUI_2);
  const auto release = [this] {
    growButton->SetInteractable(true);
    AllowLeaving(true);
  };
  After(2.5f, "lesson", {this, release});
}

void GVQForestUI::StartFTUX_3() {
  FTUXTooltip_3->SetActive(true);
  // Counts as learned once it is shown, so it appears a single time. The next planting takes the
  // tooltip away.
  Me().SetLearned(FtuxId::ForestUI_3);
}

void GVQForestUI::StartGrowButtonPointerAnim() {
  Glow(growButtonGlow);
  Point(FTUXPointer);
}

void GVQForestUI::StopGrowButtonPointerAnim() {
  PutAway(growButtonGlow);
  PutAway(FTUXPointer);
}

void GVQForestUI::TrackAmplitudeInitialForestEntry() {
  using Points = AmplitudePluginHelper::FeatureAccessPoints;
  const bool fromLevel =
      AmplitudePluginHelper::lastFeatureAccessPoint == Points::gvq_level_clear_forest_button;
  App::Tracker()->track(Events::GVQ_INITIAL_FOREST_ENTRY,
                        Json().Set("Forest FTUX Clickthrough", fromLevel));
}

void GVQForestUI::AllowLeaving(bool allowed) {
  // The info button may be missing from the layout, which is why each pointer is checked.
  for (Button* const button :
       {homeButton.get(), forestInfoButton.get(), forestNameButton.get(), playButton.get()})
    if (button) button->SetInteractable(allowed);
}

}  // namespace Groveline
