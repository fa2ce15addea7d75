/*
 * Draws the forest scene and turns its buttons into calls on the manager. OnStart builds the
 * island from the saved map, sets the groups for a growing or a complete forest, decides on the
 * lesson and starts the clock. A tap on the grow button changes the record first and then plays
 * what follows from it: seeds, the progress bar and, after the last tree, a sequence that ends in
 * the prize popup. The screen keeps no totals of its own; UpdateForestInfo reads them anew from
 * the manager and the record.
 */
#include "events/forestfrenzy/ZirovoVuvovoUI.h"

#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/forestfrenzy/FrenzyWindows.h"
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "events/frame/kit/TimeLeft.h"
#include "features/forestmap/ForestEffects.h"
#include "features/forestmap/GVQForestContent.h"
#include "ui/audio/Play.h"

using namespace ForestMap;

DESCRIBE(ZirovoVuvovoUI, Component) {
  REQUIRED(titleGroup, growGroup, playGroup, congratulationsGroup, eventCountdownGroup, darkOverlay,
           bottomBackground, congratParticleLeft, congratParticleRight, forestContentParent,
           seedParticlesMoldkit, forestNameText, growthProgressText, growthCostText, growButtonText,
           playLevelText, currencyAmountText, timerText, tutorialText, growthProgress, growButton,
           playButton, forestInfoButton, button_back_home, FTUXTooltip_1, FTUXPointer,
           growButtonGlow);
}

// Bits that outlast the event. A player who has trees needs no lesson.
static constexpr std::string_view kLessonsKey = "ffet";
// The bits are 4, 8 and 32, together 44; OnStart tests the 4 alone.
static constexpr int kGrowLesson = 1 << 2, kAllLessons = kGrowLesson | 1 << 3 | 1 << 5;

static void Learn(int lessons) {
  // New bits join those already stored: 8 with a new 4 gives 12.
  Prefs::SetInt(kLessonsKey, Prefs::GetInt(kLessonsKey) | lessons);
}

void ZirovoVuvovoUI::OnStart() {
  forestManager = ZirovoVuvovoManager::Instance();
  growButton->clicked.Add(this, &ZirovoVuvovoUI::OnGrowButtonClicked);
  playButton->clicked.Add(this, &ZirovoVuvovoUI::OnPlayButtonClicked);
  forestInfoButton->clicked.Add(this, &ZirovoVuvovoUI::OnForestInfoButtonClicked);
  button_back_home->clicked.Add(this, &ZirovoVuvovoUI::OnAndroidBackButtonClicked);
  // The scene's own way back ends in the same handler as the button on the screen.
  object()->GetAbove<OverlayScene>()->onBack = {this, &ZirovoVuvovoUI::OnAndroidBackButtonClicked};

  playLevelText->SetText(FrenzyLevelText());
  InitialiseForestLayout();
  InitializeUI();
  UpdateForestInfo(false);
  // This comes before the check for the lesson, so a player with trees already has the bit set and
  // is not shown it.
  if (ZirovoVuvovoEventProgress::forestMapData.CurrentForestGrowth(true) > 0) Learn(kAllLessons);
  const bool canGrow =
      ZirovoVuvovoEventProgress::AccumulatedCurrency() >= forestManager->CurrentGrowthCost();
  // The lesson asks for a tap on the grow button, so it waits until there are enough shovels to
  // follow it.
  if (canGrow && !(Prefs::GetInt(kLessonsKey) & kGrowLesson)) StartFTUX_1();

  ZirovoVuvovoEventHandler* const event = ZirovoVuvovoEventHandler::Instance;
  const DateTime end = event ? event->GetTimeEnd() : DateTime();
  SetTimerText(end);
  // The end is copied into the callback, so the ticks compare with the time read on opening.
  Every(0.5f, "countdown", {this, [this, end] { FollowClock(end); }});
  forestManager->RewardForestComplete();  // for a record that is complete and unpaid
}

void ZirovoVuvovoUI::InitialiseForestLayout() {
  // A second call replaces the island instead of laying another over it.
  if (forestContent) forestContent->object()->Destroy();
  forestContent =
      SceneObject::Copy(forestManager->GetCurrentForestLayout()->object(), forestContentParent)
          ->Get<GVQForestContent>();
  forestContent->Initialize(ZirovoVuvovoEventProgress::forestMapData);
}

void ZirovoVuvovoUI::InitializeUI() {
  const bool complete = forestManager->IsAtMaxGrowth();
  // The flag serves as the alpha, 1 or 0, so these two groups show exactly when the three below
  // are hidden.
  for (FadeGroup* const group : {congratulationsGroup, darkOverlay}) group->SetAlpha(complete);
  for (FadeGroup* const group : {titleGroup, growGroup, bottomBackground})
    group->SetAlpha(!complete);
  // A group at alpha 0 could still catch touches, so its blocking is switched along with it.
  growGroup->SetBlocksInput(!complete);
}

void ZirovoVuvovoUI::UpdateForestInfo(bool animated) {
  const int growth = forestManager->CurrentForestGrowth(),
            stages = forestManager->CurrentMaxGrowth();
  growButton->SetInteractable(growth < stages);
  currencyAmountText->SetText(AmountText(ZirovoVuvovoEventProgress::AccumulatedCurrency()));
  forestNameText->SetText(forestManager->CurrentForestName());
  growthProgressText->SetText(
      Format("{0} {1}/{2}", Localization::Localize("build_upper", "BUILD"), growth, stages));
  // For a complete forest this is still the last price, 88.
  growthCostText->SetText(ToText(forestManager->CurrentGrowthCost()));
  growButtonText->SetText(forestManager->CurrentForestContainsDamagedTrees()
                              ? Localization::Localize("frenzy_fix_upper", "FIX")
                              : Localization::Localize("grow_upper", "GROW"));
  // Without the casts this would divide ints, and 5 of 20 would give 0 instead of 0.25.
  const float share = static_cast<float>(growth) / static_cast<float>(stages);
  if (!animated) return growthProgress->SetValue(share);
  // After a quick second tap two tweens would pull at the bar. The new one goes on from where the
  // bar stands at that moment.
  Tween::KillAll(growthProgress);
  Tween::Number(growthProgress, growthProgress->value(), share, 0.3f,
                {this, [this](float value) { growthProgress->SetValue(value); }});
}

void ZirovoVuvovoUI::SetTimerText(DateTime end) {
  // The latest possible time would give a meaningless count of days, so a dash takes its place.
  if (end == DateTime::Latest()) return timerText->SetText("-");
  timerText->SetText(ClockText::Days(TimeLeft::Until(end)));
}

// The island goes with its event, as windows do; one that is complete counts no time.
void ZirovoVuvovoUI::FollowClock(DateTime end) {
  SetTimerText(end);
  if (TimeLeft::Until(end) == TimeSpan() && !forestManager->IsAtMaxGrowth())
    forestManager->CloseForestScene(false);
}

// ---- growing ----

void ZirovoVuvovoUI::OnGrowButtonClicked() {
  if (forestManager->IsAtMaxGrowth()) return;
  // The popup opens before anything is spent or planted.
  if (ZirovoVuvovoEventProgress::AccumulatedCurrency() < forestManager->CurrentGrowthCost()) {
    ZirovoVuvovoWindowManager::Instance()->ShowPanelryMonolith<ZirovoVuvovoOutOfShovelsPopup>();
    return;
  }
  // The record goes first: this takes the shovels and, for the last tree, pays the prize, and the
  // checks and texts below read the new state.
  forestManager->AddGrowth(-1);
  for (const SceneObject* const tree : forestContent->AddGrowth(1))
    PlayPlantingAnimation(tree->worldPosition());
  if (forestManager->IsAtMaxGrowth())
    forestContent->AddAnimationSequence(DoCompleteForestSequence());
  UpdateForestInfo(true);
  // Runs after every growth, lesson or not; without one it hides what is hidden already and stores
  // the bit all the same.
  EndFTUX_1();
}

void ZirovoVuvovoUI::PlayPlantingAnimation(Vec2 tree) {
  SceneObject* const seeds = SceneObject::Copy(seedParticlesMoldkit, object());
  // The seeds start at the grow button and are given the tree's place as their target.
  seeds->SetWorldPosition(growButton->object()->worldPosition());
  seeds->Get<GVQSeedParticles>()->PlayParticles(tree, 3);
}

Tween ZirovoVuvovoUI::DoCompleteForestSequence() {
  constexpr float kCheer = 1.6f;  // before the prize covers the island
  Sequence cheer(this);
  // Inserting at 0 lets the fades of both loops run together, so they take half a second in all,
  // not half a second each.
  for (FadeGroup* const group : {titleGroup, growGroup, eventCountdownGroup, bottomBackground})
    cheer.Insert(0, Tween::Alpha(group->object(), 0, 0.5f));
  for (FadeGroup* const group : {darkOverlay, congratulationsGroup})
    cheer.Insert(0, Tween::Alpha(group->object(), 1, 0.5f));
  // The prize was paid in AddGrowth, and the last step here shows it, so closing the scene during
  // the cheer costs the player no coins.
  return cheer
      .Call(this,
            [this] {
              // The faded group must stop catching touches, as InitializeUI arranges for a forest
              // that is complete on opening.
              growGroup->SetBlocksInput(false);
              congratParticleLeft->Play();
              congratParticleRight->Play();
              PlayAnySound("FrenzyComplete");
            })
      .Wait(kCheer)
      .Call(forestManager.get(), &ZirovoVuvovoManager::RewardForestComplete);
}

// ---- the first visit ----

void ZirovoVuvovoUI::StartFTUX_1() {
  for (SceneObject* const part : {FTUXTooltip_1, FTUXPointer, growButtonGlow})
    part->SetActive(true);
  tutorialText->SetText(
      Format(Localization::Localize("forest_frenzy_ftux",
                                    "Welcome to {0}!\nHit the GROW Button to plant a tree!"),
             forestManager->CurrentForestName()));
  // The glow swings between 0.4 and 0.8, 0.65 seconds each way, until EndFTUX_1 kills it.
  Tween::Alpha(growButtonGlow, 0.8f, 0.65f)
      .From(0.4f)
      .SetEase(Ease::kInOutQuad)
      .SetLoops(-1, Loop::kBackAndForth);
  // One round takes two seconds: half a second to shrink to 0.8, half to grow back, and one of
  // rest.
  Sequence(FTUXPointer)
      .Append(Tween::Scale(FTUXPointer, 0.8f, 0.5f).SetEase(Ease::kInQuad))
      .Append(Tween::Scale(FTUXPointer, 1, 0.5f).SetEase(Ease::kInQuad))
      .Wait(1)
      .SetLoops(-1);
}

void ZirovoVuvovoUI::EndFTUX_1() {
  for (SceneObject* const part : {FTUXTooltip_1, FTUXPointer, growButtonGlow}) {
    // The loops of the lesson have no end of their own, so they are killed before the parts are
    // hidden.
    Tween::KillAll(part);
    part->SetActive(false);
  }
  // The lesson is marked here and not at its start, so a player who leaves without growing a tree
  // can see it again.
  Learn(kGrowLesson);
}

// ---- the other buttons ----

void ZirovoVuvovoUI::OnPlayButtonClicked() {
  forestManager->OnPlayLevelButtonClicked();
}

void ZirovoVuvovoUI::OnForestInfoButtonClicked() {
  ZirovoVuvovoWindowManager::Instance()->ShowPanelryMonolith<ZirovoVuvovoInfoPopup>();
}

void ZirovoVuvovoUI::OnAndroidBackButtonClicked() {
  // False, as no level was asked for; the manager then tells the handler that its popup has
  // closed.
  forestManager->CloseForestScene(false);
}
