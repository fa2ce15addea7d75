/*
 * Runs the window after a finished level: it counts up the acorns, lets events play, moves the
 * chapter bar and then offers the ways on. UpdateUI sets the state from before the level's gains,
 * with parts hidden or scaled to 0, and the routine Play leads from there to the final state step
 * by step. Each step is a tween kept in step_, so that Hurry can finish it early. Leaving stores
 * the wanted scene in the owning window; after the last level of a chapter, the first closing
 * brings up the chapter panel instead.
 */
#include "games/forest/completion/GVQLevelClearPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/ads/AdsUIController.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/screen/ForestPopups.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "social/clubscreens/entry/LeaguesEntryButton.h"
#include "ui/audio/Play.h"
#include "words/completion/Fades.h"
#include "words/completion/WGChapterClearPopup.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/ChapterBookLogic.h"

#include <algorithm>

namespace Groveline {

DESCRIBE(GVQLevelCompletePopup, LevelCompletePopup) {}
DESCRIBE(GVQLevelClearPopup, WGLevelClearPopup) {
  REQUIRED(topBarCanvasGroup, secondaryBarAcornsCanvasGroup, bottomRowCanvasGroup,
           progressBarRootCanvasGroup, progressBarCanvasGroup, levelClearText,
           secondaryBarAcornsLabel, secondaryBarAcornMultiplierLabel, labelTotalAcornsEarned,
           buttonForestsText, badgeLabelForests, buttonContinueText, text_progress, titleTopper,
           titleFrame, containerTotalAcornsEarned, badgeForests, imageTreesLeft, imageTreesRight,
           progressBarRays, progressBarGiftBox, statViewShield, buttonStore, buttonForests,
           buttonCollect, forestTooltip, progress, eventProgressPanel, eventButtonPanel,
           acornFlyParticles, comingContinue, comingForests);
  FIELDS(buttonLeagues);
}

static const Answer shown(kForestGame, FlowHooks::Get().showLevelComplete, [] {
  auto* const popup = MetaGame().ShowPanelryMonolith<GVQLevelCompletePopup>();
  if (popup) popup->ShowWithEffects();
  // False if no window could be made, so the answer tells whether one was really shown.
  return popup != nullptr;
});

static bool IsDaily() {
  return PlayerHooks::Get().playingDailyChallenge();
}

static int CompletedLevel() {
  // The player's level has already moved on: at level 12 the completed one is 11. Level 1 would
  // give 0, so 1 is the least.
  return std::max(MetaGame().PlayerLevel() - 1, 1);
}

static bool EndedChapter() {
  return !IsDaily() && ChapterBookLogic::ShowChapterComplete();
}

// ---- the window ----

void GVQLevelCompletePopup::ShowWithEffects() {
  LevelCompletePopup::ShowWithEffects();
  // Kept from here on, so that HandleWindowClose decides by the state at opening.
  isChapterCleared = EndedChapter();
  chapterClearPopup->Setup(false, false);
  levelClearPopup->Setup(true);
}

void GVQLevelCompletePopup::HandleWindowClose(bool isChapterClearWindowClosed) {
  // In a cleared chapter the first closing just swaps the panels; the one that comes from the
  // chapter panel really closes the window.
  if (!isChapterCleared || isChapterClearWindowClosed)
    return LevelCompletePopup::HandleWindowClose(isChapterClearWindowClosed);
  // CloseAndGoToScene has turned input off, and the chapter panel needs it back.
  rootCanvasGroup->SetTakesInput(true);
  levelClearPopup->Setup(false);
  chapterClearPopup->Setup(true, true);
  chapterClearPopup->PlayStartAnims();
}

void GVQLevelCompletePopup::HandBack(MainController& flow) {
  // No scene chosen means going on with the game, which the base class handles. Others, such as
  // the lobby after a daily, are loaded here.
  const SceneType scene = sceneToLoadOnClosed.value_or(SceneType::Game);
  if (scene == SceneType::Game) return LevelCompletePopup::HandBack(flow);
  MetaGame().LoadScene(scene, false);
  AdsUIController::ShowBetweenLevels();
  PlayerHooks::Get().profileChanged.Run(false);
}

// ---- the panel ----

bool GVQLevelClearPopup::IsAcornSufficientToGrowForest() {
  return GVQPlayer::Instance()->acorns() >= GVQForestManager::Instance()->CurrentGrowthCost();
}

void GVQLevelClearPopup::OnStart() {
  WGLevelClearPopup::OnStart();
  buttonForests->clicked.Add(this, &GVQLevelClearPopup::OnClickForests);
  buttonForests->costly = true;
  buttonCollect->clicked.Add(this, [this] { CloseAndGoToScene(SceneType::Lobby); });
  // The one button listed as optional, so it may be null. The window is hidden and not destroyed
  // while the leagues are open, so it can be restored on the way back.
  if (buttonLeagues) {
    LevelCompletePopup* const owner = levelCompletePopup;
    buttonLeagues->onLeaguesEntryAction.Add(owner, &LevelCompletePopup::HideSelfAndDontDestroy);
    buttonLeagues->onExitLeaguesAction = {owner, &LevelCompletePopup::RestoreHiddenSelf};
  }
  buttonStore->clicked.Add(this, [this] {
    levelCompletePopup->HideSelfAndDontDestroy();
    WGStoreProxy::Open(
        PurchasePoint::current,
        {.onClose = {levelCompletePopup.get(), &LevelCompletePopup::RestoreHiddenSelf}});
  });
  ForestHooks::Get().shieldPlace.Run(*statViewShield);
}

void GVQLevelClearPopup::UpdateUI() {
  // Not the window's group, which its entrance opens. A tap that hid the window would end the
  // count.
  Get<FadeGroup>()->SetTakesInput(false);
  const bool unlocked = GVQForestManager::IsFeatureUnlocked();
  // Decided once for the whole run, so the badge, the button and the tip agree even if the acorns
  // change meanwhile.
  maySeeForest_ =
      unlocked && IsAcornSufficientToGrowForest() && GVQForestManager::Instance()->WantsAVisit();
  buttonForests->SetInteractable(false);  // a tap only shortens the count
  buttonForestsText->SetText(
      unlocked ? Localization::Localize("gvq_grow_forest", "GROW FOREST")
               : Format(Localization::Localize("gvq_forest_locked", "Forest unlocks at level {0}"),
                        GVQGameEcon::Instance()->grovelineUnlockLevel));
  badgeForests->SetActive(false);
  // EventProgress makes the panel visible again, after it has hidden the single buttons.
  eventButtonPanel->rootCanvasGroup->SetAlpha(0);

  buttonCollect->object()->SetActive(IsDaily());
  buttonForests->object()->SetActive(!IsDaily());
  buttonContinue->object()->SetActive(!IsDaily());
  buttonContinue->SetInteractable(false);  // for the back key: events may still have to pay
  // Its counter would tell what is in the gift that he has yet to open.
  buttonStore->object()->parent()->SetActive(!EndedChapter());
  buttonContinueText->SetText(EndedChapter() ? Localization::Localize("collect_upper", "COLLECT")
                                             : LevelText(MetaGame().PlayerLevel()));
  levelClearText->SetText(Format(
      Localization::Localize("gvq_level_complete", "LEVEL {0} COMPLETE!"), CompletedLevel()));

  // At least 1, because ShowLevels divides by it.
  levelsInChapter_ = std::max(ChapterBookLogic::GetLevelsPerChapter(CompletedLevel()), 1);
  // The bar starts where it stood before this level: for the seventh of 20 it shows 6/20, and
  // ChapterProgress moves it to 7/20.
  const int before = ChapterBookLogic::GetLevelWithinChapter(CompletedLevel()) - 1;
  ShowLevels(static_cast<float>(before), before);

  // The factor that was really applied, so that the sum on the screen is right.
  const GVQManagerGameplay& level = *GVQManagerGameplay::Instance();
  secondaryBarAcornsLabel->SetText(AmountText(level.lastCompletedAcornsBase));
  // A streak of 0 counts as 1: with other multipliers of 2 it shows x3, and a streak of 3 shows
  // x5.
  secondaryBarAcornMultiplierLabel->SetText(Format(
      "x{0}", std::max(level.lastCompletedWordStreak, 1) + level.lastCompletedOtherMultipliers));

  // Play leaves out the acorn count for a daily, so the sum has to be there from the start.
  if (IsDaily()) labelTotalAcornsEarned->SetText(AmountText(level.lastCompletedAcornsTotal));

  WGLevelClearPopup::UpdateUI();  // the offer
  // Must follow the base call, since it looks at which offer buttons are active.
  FitButtonsToOffer();
  // Entrance scales these up again; a part added here needs a tween there, or it stays invisible.
  for (const Ref<SceneObject>& part :
       {titleTopper, titleFrame, containerTotalAcornsEarned, imageTreesLeft, imageTreesRight})
    part->SetScale(0);
  buttonForests->object()->SetScale(0);
}

// Alone, the way on is the large button; beside an offer the two are of one size.
void GVQLevelClearPopup::FitButtonsToOffer() {
  const auto isOffered = [](const Button* offer) { return offer && offer->object()->active(); };
  const bool offered = isOffered(postLevelRewardedButton) || isOffered(postLevelAdControlButton);
  const Vec2 size = offered ? Vec2{510, 150} : Vec2{600, 200};
  postLevelButtonsCanvasGroup->object()->SetActive(offered);
  comingContinue->SetSize(IsDaily() ? buttonCollect->object()->size() : size);
  comingForests->SetActive(!IsDaily());
  // Beside an offer the scale is 150 / 130, about 1.15, so the button is laid out at about 442 by
  // 130 and drawn at 510 by 150. Alone, 200 / 130 gives 390 by 130, drawn at 600 by 200.
  const float scale = size.y / 130;  // the height at which the ends of a button are round
  const Button* const buttons[] = {buttonContinue, postLevelRewardedButton,
                                   postLevelAdControlButton};
  for (const Button* const button : buttons) {
    if (!button) continue;
    button->object()->SetSize(size / scale);
    button->object()->SetScale(scale);
  }
}

// Meant so: 0 counts for levels without ads, which have one chance more than their weight, and one
// also at 0. To offer none, set `plop.ac.lvl` to -1.
OfferButton GVQLevelClearPopup::GetOfferButtonToShow() const {
  const GameEcon& econ = *GVQGameEcon::Instance();
  // Weights are cut to whole tenths, so 0.25 counts as 2. With 0.5 for both, the draw is from 0 to
  // 9 and 0 to 5 choose the ads control: six chances in ten.
  const int adsControl = static_cast<int>(econ.postLevelAdsControl_freq * 10);
  const int video = static_cast<int>(econ.postLevelRewardedVideo_freq * 10);
  return Random().Below(adsControl + video) <= adsControl ? OfferButton::AdsControl
                                                          : OfferButton::RewardedVideo;
}

void GVQLevelClearPopup::ShowLevels(float filled, int done) {
  // The bar takes fractions while the text takes whole levels: 6.5 of 20 fills 0.325 beside a text
  // of 7/20.
  progress->SetValue(filled / static_cast<float>(levelsInChapter_));
  text_progress->SetText(Format(Localization::Localize("gvq_chapter_levels", "{0}/{1} LEVELS"),
                                done, levelsInChapter_));
}

void GVQLevelClearPopup::CloseAndGoToScene(SceneType scene) {
  // Throws if the owner is of another class, so this panel works just inside a
  // GVQLevelCompletePopup.
  auto& owner = dynamic_cast<GVQLevelCompletePopup&>(*levelCompletePopup);
  // Off first, so a second tap cannot start another closing. The scene is set before the closing,
  // as HandBack reads it, and it is kept while the chapter panel is up.
  owner.rootCanvasGroup->SetTakesInput(false);
  owner.sceneToLoadOnClosed = scene;
  owner.HandleWindowClose(false);
}

void GVQLevelClearPopup::OnClickForests() {
  CloseAndGoToScene(SceneType::Special);
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::gvq_level_clear_forest_button;
}

// ---- one thing after another ----

void GVQLevelClearPopup::PlayStartAnims() {
  // The flag is set by the first call, so later ones do not start the routine again.
  if (!std::exchange(startAnimsPlayed, true)) StartRoutine(Play());
}

// What an event has to show keeps its time, as it may pay.
void GVQLevelClearPopup::Hurry() {
  // Ends the running step and makes Next end the later ones as soon as they are created.
  hurried_ = true;
  step_.Complete();
}

const Tween& GVQLevelClearPopup::Next(Tween step) {
  // Kept in a member so that Hurry can reach the running tween. The returned reference is to that
  // member, and the next call replaces what it refers to.
  step_ = std::move(step);
  if (hurried_) step_.Complete();
  return step_;
}

Routine GVQLevelClearPopup::Play() {
  co_await Next(Entrance());
  if (IsDaily()) {
    FadeIn(tapToContinueCanvasGroup, 0.5f);
    FadeIn(postLevelButtonsCanvasGroup, 0.5f);
  } else {
    if (!hurried_) co_await Seconds(0.25);
    co_await Next(AcornCredit());
    co_await EventProgress();
    // A copy, because Next(Closing()) overwrites step_ while this tween may still be running.
    const Tween chapter = Next(ChapterProgress());
    if (EndedChapter()) co_await chapter;  // else the way on comes beside it
    co_await Next(Closing());
    Tween::PunchScale(tapToContinueCanvasGroup->object(), {0.18f, 0.18f}, 0.9f, 5);
    // The tip is for a player who can pay for growth and has never planted.
    if (maySeeForest_ && !GVQForestManager::Instance()->HasEverPlanted()) {
      FadeOut(progressBarRootCanvasGroup, 0.2f);  // the tip takes its place
      forestTooltip->SetActive(true);
      Tween::Scale(forestTooltip, 1, 0.3f).From(0.f).SetEase(Ease::kOutBack);
    }
  }
  // UpdateUI closed this group; opening it last keeps the panel's buttons from taking taps until
  // the steps are through.
  Get<FadeGroup>()->SetTakesInput(true);
}

Tween GVQLevelClearPopup::Entrance() {
  Sequence all(this);
  // The first argument is the start within the sequence, so these overlap; the last part, the
  // right trees, starts at 1.5 and is done at 1.75.
  all.Insert(0.4f, Tween::Scale(titleTopper, 1, 0.4f))
      .Insert(0.4f, Tween::Scale(titleFrame, 1, 0.6f).SetEase(Ease::kOutBack))
      .Insert(1, Tween::Scale(containerTotalAcornsEarned, 1, 0.4f))
      .Insert(1.1f, Tween::Scale(buttonForests->object(), 1, 0.4f));
  for (const auto& [at, trees] : {std::pair{1.3f, imageTreesLeft}, {1.5f, imageTreesRight}})
    all.Insert(at, Tween::ScaleY(trees, 1, 0.25f).SetEase(Ease::kOutBack))
        .Insert(at, Tween::ScaleX(trees, 1, 0.2f).SetEase(Ease::kLinear));
  return all;
}

Tween GVQLevelClearPopup::AcornCredit() {
  const int total = GVQManagerGameplay::Instance()->lastCompletedAcornsTotal;
  SceneObject* const bar = secondaryBarAcornsCanvasGroup->object();
  // At most 30 acorns fly, however large the total. Their flight takes 0.9, which is when the
  // label starts to count.
  acornFlyParticles->FlyTo(containerTotalAcornsEarned, std::min(total, 30), 0.9f);
  // Rounds a share of the total: half of 45 is 22.5 and shows 23. The product is taken as a double
  // because a float cannot hold every whole number above 16,777,216.
  const auto count = [this, total](float share) {
    labelTotalAcornsEarned->SetText(
        AmountText(static_cast<int>(std::lround(static_cast<double>(share) * total))));
  };
  Sequence all(this);
  all.Insert(0, Tween::Scale(bar, 0.85f, 0.1f))
      .Insert(0.4f, Tween::Scale(bar, 1, 0.1f).SetEase(Ease::kOutCirc))
      .Insert(0.9f,
              Tween::Number(this, 0, 1, 0.5f, count).OnStart([] { PlayAnySound("AcornsCounted"); }))
      .Insert(0.9f, Tween::Scale(containerTotalAcornsEarned, 1.15f, 0.2f))
      .Insert(1.2f, Tween::Scale(containerTotalAcornsEarned, 1, 0.2f).SetEase(Ease::kOutCirc))
      .Insert(1.5f, Tween::Alpha(bar, 0, 0.3f));

  const int stages = GVQForestManager::Instance()->AffordableGrowthStages();
  // The badge needs both an affordable stage and a forest that may be visited, so it does not
  // point at a button that stays off.
  if (stages < 1 || !maySeeForest_) return all;
  badgeLabelForests->SetText(ToText(stages));
  badgeForests->SetActive(true);
  badgeForests->Get<FadeGroup>()->SetAlpha(0);
  // Not part of the sequence, so finishing that early does not finish this bounce.
  Tween::PunchScale(badgeForests, {0.65f, 0.65f}, 1.2f, 5, 0.5f).SetDelay(1.5f);
  return all.Insert(1.5f, Tween::Alpha(badgeForests, 1, 0.3f));
}

Routine GVQLevelClearPopup::EventProgress() {
  // Hidden one by one before the whole panel is shown, so no button flashes up ahead of its turn.
  for (WGEventButtonV2* const button : eventButtonPanel->ButtonList())
    if (button) button->canvasGroup->SetAlpha(0);
  eventButtonPanel->rootCanvasGroup->SetAlpha(1);
  for (int slot = 0; slot < EventButtonPanel::MAX_EVENT_DISPLAY; ++slot) {
    const Ref<WGEventButtonV2> button = eventButtonPanel->GetEventButton(slot);
    WGEventButtonV2* const entry = eventProgressPanel->GetEventButton(slot);
    // A slot may have a button, a progress entry or both; the event is taken from whichever is
    // there, and a slot without one is skipped.
    const WGEventButtonV2* const either = button ? button.get() : entry;
    WGEventHandler* const event = either ? either->eventHandler.get() : nullptr;
    if (!event) continue;
    if (Routine own = event->DoLevelCompleteEventProgressAnimation(button, entry, this)) {
      // The routine runs on its event, and waiting for it here keeps two events from playing at
      // once. An event that returns none just has its button faded in, without a wait.
      const RoutineHandle playing = event->StartRoutine(std::move(own));
      co_await playing;
    } else if (button) {
      Tween::Alpha(button->canvasGroup->object(), 1, 0.5f);
    }
  }
}

Tween GVQLevelClearPopup::ChapterProgress() {
  const int done = ChapterBookLogic::GetLevelWithinChapter(CompletedLevel());
  const auto full = static_cast<float>(done);
  const auto move = [this, done](float filled) {  // the number first: he may go on at once
    // The first call changes the text, say from 6/20 to 7/20, and plays the sound. The following
    // ones move just the bar and find the text unchanged, so the sound comes once.
    const std::string before = text_progress->text();
    ShowLevels(filled, done);
    if (text_progress->text() != before) PlayAnySound("Progress Update");
  };
  Sequence all(this);
  all.Append(Tween::Alpha(progressBarRootCanvasGroup->object(), 1, 0.25f))
      .Wait(EndedChapter() ? 0.5f : 0)
      .Append(Tween::Number(this, full - 1, full, 1, move).SetEase(Ease::kLinear));
  // The rest is for the end of a chapter: the bar fades while the gift box moves to its anchor,
  // then both box and rays grow.
  if (!EndedChapter()) return all;
  // Scaled to 0 before it is switched on, so the rays are not seen at full size for a moment.
  progressBarRays->SetScale(0);
  progressBarRays->SetActive(true);
  return all.Append(Tween::Alpha(progressBarCanvasGroup->object(), 0, 0.15f))
      .Join(Tween::MoveAnchored(progressBarGiftBox, {}, 1).SetEase(Ease::kInOutQuad))
      .Append(Tween::Scale(progressBarRays, 1, 0.1f).SetEase(Ease::kOutBack))
      .Join(Tween::Scale(progressBarGiftBox, 1.2f, 0.15f).SetEase(Ease::kInOutBack));
}

Tween GVQLevelClearPopup::Closing() {
  // Takes effect when the step is created, not when the fade ends. Play gets here after
  // EventProgress, so the events have had their turn.
  buttonContinue->SetInteractable(true);
  buttonForests->SetInteractable(maySeeForest_);
  Sequence all(this);
  // The counter comes where the level's own stands below it.
  for (const FadeGroup* const group : {tapToContinueCanvasGroup, topBarCanvasGroup,
                                       postLevelButtonsCanvasGroup, bottomRowCanvasGroup})
    all.Insert(0, Tween::Alpha(group->object(), 1, 0.2f));
  return all;
}

}  // namespace Groveline
