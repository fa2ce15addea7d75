/*
 * Opens mystery chests one after another and deals the cards in each. Setup gathers the rewards
 * and must come before OnStart, which shows the counters and starts the first chest, or closes if
 * there is none. A tap starts the dealing routine, further taps call for further cards, and the
 * routine moves on to the next chest or offers the close button. A raid or attack card pauses all
 * cards while its screen is up, and the notice of its result fills in the acorns earned.
 */
#include "games/forest/chests/GVQMysteryChestDisplay.h"

#include "app/NotificationCenter.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/data/Log.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "events/points/GoalsManager.h"
#include "games/forest/chests/ChestHooks.h"
#include "games/forest/chests/MysteryChestStatView.h"
#include "games/forest/level/GVQManagerGameplay.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/GVQShieldStatView.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RaidAttackScreenUI.h"
#include "ui/audio/Play.h"
#include "ui/tutorials/FtuxTooltip.h"
#include "ui/windows/KVQWindow.h"
#include "words/board/WordRegion.h"
#include "words/streak/WordStreak.h"

#include <algorithm>

namespace Groveline {

using enum GVQRewardType;

DESCRIBE(GVQMysteryChestDisplay, Component) {
  REQUIRED(chestRoot, questionChest, pointer, ftuxRoot, closedChest, openedChest, chestBase,
           chestLower, chestUpper, chestUpperClosed, openRay, chestButton, closeButton,
           tapToOpenLabel, multiplierLabel, statViewAcorns, statViewCoins, statViewShields,
           statViewChests, eventButtonPanel, ftuxTooltip, moldkitCard, moldkitTrail);
  // These are reached by name: the strings given to AddObserver must match them.
  FUNCTIONS(OnRaidSent, OnAttackSent);
}

static bool Learned(FtuxId lesson) {
  return GVQPlayer::Instance()->HasLearned(lesson);
}

// Called when the rewards are set up and again on closing, so that rivals have been asked for
// before the next raid or attack card needs them.
static void AskForRivals() {
  RaidAttackManager* const raids = RaidAttackManager::Instance();
  if (!raids) return;
  raids->GetRaidOpponentPool();
  raids->GetAttackOpponentPool();
}

// ---- opening ----

void GVQMysteryChestDisplay::InitKestrelSingleton() {
  chestButton->clicked.Add(this, &GVQMysteryChestDisplay::OnChestClicked);
  closeButton->clicked.Add(this, &GVQMysteryChestDisplay::OnCloseClicked);
  // This is what sets the cards going again after a raid or an attack. Without it they would stay
  // paused once that scene has gone.
  SceneDictator::Instance()->OnSceneUnloaded.Add(this, &GVQMysteryChestDisplay::OnSceneUnloaded);
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnRaidSent", "OnAttackSent"});
}

void GVQMysteryChestDisplay::Setup(GVQWordChestType rarityType, ChestRewards itemData,
                                   int collectedChestCount, int totalChestCount,
                                   Action onComplete) {
  onOpenChestAnimationComplete = std::move(onComplete);
  statViewTotalChests = totalChestCount;
  // With both a type and rewards, the chest is shown just as it was handed in. Otherwise the
  // manager opens the collected chests. Either way chestTypeSet and rewardItemsSet must match
  // entry for entry, because TakeNextChestData takes the front of both.
  const bool paid = rarityType != GVQWordChestType::None && !itemData.empty();
  GVQPlayer& player = *GVQPlayer::Instance();
  // The balance already includes itemData, so it is taken off again for the counters to start
  // lower: 120 acorns with 20 in the cards start at 100. Read before OpenMysteryChest, so nothing
  // that call does to the balance shows here.
  statViewCurrentValueAcorns = player.starsLevelBalance() - AmountIn(itemData, Acorn);
  statViewCurrentValueCoins = player.credits() - AmountIn(itemData, Coin);
  // The player may hold fewer shields than the cards name: 2 less 3 starts at 0, not at -1.
  statViewCurrentValueShields = std::max(player.shields - AmountIn(itemData, Shield), 0);
  if (paid) {
    chestTypeSet.push_back(rarityType);
    rewardItemsSet.push_back(std::move(itemData));
  } else {
    rewardItemsSet =
        GVQMysteryChestManager::Instance()->OpenMysteryChest(collectedChestCount, chestTypeSet);
    // Rewards handed in without a type become the first cards of the first chest. They are still
    // whole here, as only the other branch moves them away.
    if (!rewardItemsSet.empty())
      rewardItemsSet[0].insert(rewardItemsSet[0].begin(), itemData.begin(), itemData.end());
  }
  // Closing the usual way still runs onComplete and lifts the hold on the end of the level.
  if (rewardItemsSet.empty()) return OnCloseClicked();

  TakeNextChestData();
  ResetChestVisualState();
  AskForRivals();
}

void GVQMysteryChestDisplay::OnStart() {
  // Setup may have found no rewards, or may not have been called.
  if (rewardItems.empty()) return OnCloseClicked();
  PlaySound("ChestOpen");
  InitTopUI();
  After(0.4f, "first chest", {this, &GVQMysteryChestDisplay::BeginChestReadyFlow});
}

void GVQMysteryChestDisplay::InitTopUI() {
  statViewAcorns->SetBalanceNow(statViewCurrentValueAcorns);
  statViewCoins->SetBalanceNow(statViewCurrentValueCoins);
  // A streak of 0 counts as 1 before the extra multipliers are added: 0 with 2 extra shows x3.
  multiplierLabel->SetText(Format("x{0}", std::max(WordStreak::CurrentStreak(), 1) +
                                              GVQManagerGameplay::TotalAdditionalMultipliers()));
  // Setup has already taken the first chest off the list, so 1 puts it back into the count: of
  // three chests two are left in the list, and 2 + 1 = 3.
  statViewChests->SetBalanceNow(static_cast<int>(chestTypeSet.size()) + 1, statViewTotalChests);
  statViewShields->SetTargetBalance(statViewCurrentValueShields);
  statViewShields->UpdateUI(true);
  statViewShields->SetInteractable(false);  // its window would wait behind this one
}

// ---- chest by chest ----

void GVQMysteryChestDisplay::TakeNextChestData() {
  if (!IsNextChestAvailable()) return;
  currentChestType = chestTypeSet.front();
  // Two copies with different uses: rewardItems stays as it was dealt, while rewardItemModified
  // takes the acorns that raids and attacks bring in.
  rewardItems = rewardItemModified = rewardItemsSet.front();
  chestTypeSet.erase(chestTypeSet.begin());
  rewardItemsSet.erase(rewardItemsSet.begin());
}

void GVQMysteryChestDisplay::ResetChestVisualState() {
  // The cards of the previous chest go with their table; at the first chest there is none yet.
  if (tableObj) tableObj->Destroy();
  closedChest->SetAlpha(1);
  openedChest->SetAlpha(0);
  openRay->SetFill(0);
  // Stopped before the label is made opaque again, or a fade still running would overwrite that.
  tapToOpenTween.Kill();
  tapToOpenLabel->object()->Get<FadeGroup>()->SetAlpha(1);
  tapToOpenLabel->object()->SetActive(false);
  chestButton->object()->SetActive(false);

  // Indexed by the number of the chest type, of which 0 and 1 share the bronze pictures. A new
  // type needs an entry here, or the lookup would read past the end.
  static constexpr std::string_view kGrades[] = {"bronze", "bronze", "silver", "gold"};
  const auto picture = [this](std::string_view piece) {
    return Concat("games/forest/chests/", piece, "-", kGrades[static_cast<int>(currentChestType)]);
  };
  chestBase->SetSprite(picture("base"));
  chestUpperClosed->SetSprite(picture("lid"));
  chestLower->SetSprite(picture("full"));
  chestUpper->SetSprite(picture("raised"));
}

void GVQMysteryChestDisplay::SetTapsLeft(int taps) {
  tapToOpenLabel->SetText(
      Format(Localization::Localize("gvq_tap_to_open", "Tap to Open ({0})"), taps));
}

Routine GVQMysteryChestDisplay::BeginChestReadyFlowStepline() {
  // The flying chest starts with the place and size of its icon in the row, and the icon is hidden
  // in the same step, so that only one of them is seen.
  const SceneObject* const slot = statViewChests->GetTileIcon(chestIndex);
  questionChest->SetActive(true);
  questionChest->SetWorldPosition(slot->worldPosition());
  questionChest->SetSize(slot->size());
  // Moves on to the next icon as well, so this must run exactly once for each chest.
  statViewChests->HideIcon(chestIndex++);
  const Tween flight =
      Sequence(questionChest)
          .Append(Tween::Size(questionChest, {700, 700}, 1).SetEase(Ease::kInOutQuad))
          .Join(Tween::Move(questionChest, {}, 1).SetEase(Ease::kInOutQuad))
          .Append(Tween::Size(questionChest, {200, 200}, 0.4f).SetEase(Ease::kOutSine));
  // The flight lasts 1 + 0.4 = 1.4 seconds, as the move is joined to the first growth. A touch
  // ends the wait early, and the tweens are then killed so that they don't run on behind the
  // scenes.
  co_await SecondsOrTouch(flight.duration());
  Tween::KillAll(questionChest);

  questionChest->SetActive(false);
  // Visible but not yet clickable: a tap during the pop of 0.2 seconds must not start the opening.
  chestButton->SetInteractable(false);
  chestButton->object()->SetActive(true);
  SetTapsLeft(static_cast<int>(rewardItems.size()));
  tapToOpenLabel->object()->SetActive(true);
  co_await Tween::Scale(chestButton->object(), 2.5f, 0.2f).From(1.2f).SetEase(Ease::kOutBack);
  chestButton->SetInteractable(true);
  DoAnimatedPointer(chestRoot, true);
}

// One button with two meanings. While no chest is being opened a tap starts the routine; after
// that it only clears the flag on which the routine waits before dealing the next card.
void GVQMysteryChestDisplay::OnChestClicked() {
  if (!chestButton->interactable()) return;
  if (!isAnimationActive) {
    StartRoutine(DoOpenChestAnimationSequence());
    return;
  }
  isAwaitingPlayerInputForItems = false;
  StopAnimatedPointer();
}

Routine GVQMysteryChestDisplay::DoOpenChestAnimationSequence() {
  // Set before the first wait, so that a second tap can't start another routine for the same
  // chest.
  isAnimationActive = true;
  co_await NextFrame();
  DoRevealChestAnimation();
  // Covers the reveal, which is not awaited: 0.1 seconds of delay and a bounce of 0.08 + 0.15 +
  // 0.08 make 0.41.
  co_await Seconds(0.45);

  const int count = static_cast<int>(rewardItems.size());
  InitItemCardPlacementCoords(count);
  RaidAttackManager* const raids = RaidAttackManager::Instance();
  // Asked once for each chest, before its first card, so all its cards are judged by the same
  // answer.
  const bool canRaid = raids && raids->CanRaid(), canAttack = raids && raids->CanAttack();
  itemDisplaySeqList.clear();
  completedCards = 0;
  for (int i = 0; i < count; ++i) {
    const GVQRewardType type = rewardItems[i].rewardType;
    if ((type == Attack && !canAttack) || (type == Raid && !canRaid)) {
      // A card that can't be played is counted as done without being shown. Otherwise the wait for
      // all cards would never end: of 4 cards with one skipped, 1 is counted here and 3 by their
      // own sequences.
      ++completedCards;
      continue;
    }
    // No tap may call the next card while this one leads to another screen;
    // ResumeAllOpenChestSequences gives the button back.
    if (type == Raid || type == Attack) chestButton->SetInteractable(false);
    PlaySound("ChestClick");
    // The first card needs no bounce here, since the reveal has just made one.
    if (i > 0) {
      DoChestSquashStretchBounce();
      co_await Seconds(0.3);
    }
    // Counts the cards after this one: of 4, the first leaves 3 and the last hides the label.
    i + 1 < count ? SetTapsLeft(count - 1 - i) : ToggleTapToOpenLabel(false);
    DealCard(i);
    // DealCard raises the flag for each card but the last, and a tap lowers it. After the last
    // card the routine passes straight through.
    co_await While([this] { return isAwaitingPlayerInputForItems; });
  }
  // Taps can deal cards faster than they finish, and a raid can hold them up, so the routine waits
  // for the whole count and not just for the last card.
  co_await Until([this, count] { return completedCards >= count; });

  chestButton->SetInteractable(false);
  ToggleTapToOpenLabel(false);
  co_await Seconds(0.25);
  if (!IsNextChestAvailable()) {
    OfferClosing();
    co_return;
  }
  co_await SecondsOrTouch(1.5);
  // Must be false before the next chest is ready, or its first tap would be taken as a call for a
  // card and never open it.
  isAnimationActive = false;
  TakeNextChestData();
  ResetChestVisualState();
  BeginChestReadyFlow();
}

// Returns at once and leaves the swap of pictures to a delayed call; the caller allows the time
// for it.
void GVQMysteryChestDisplay::DoRevealChestAnimation() {
  ToggleTapToOpenLabel(false);
  Tween::Delay(this, 0.1f, {this, [this] {
                              closedChest->SetAlpha(0);
                              openedChest->SetAlpha(1);
                              Tween::Fill(openRay->object(), 1, 0.1f);
                              DoChestSquashStretchBounce();
                            }});
}

void GVQMysteryChestDisplay::DoChestSquashStretchBounce() {
  SceneObject* const chest = openedChest->object();
  Sequence(this)
      .Append(Tween::Scale(chest, {1.22f, 0.83f}, 0.08f))
      .Append(Tween::Scale(chest, {0.9f, 1.22f}, 0.15f))
      .Append(Tween::Scale(chest, 1, 0.08f));
}

// ---- a card, and what it leads to ----

void GVQMysteryChestDisplay::DealCard(int i) {
  // Builds the card's whole course as one sequence with HandOver in the middle, so that a pause
  // made there holds back the outtro and the count of finished cards until the screen or lesson is
  // over.
  const GVQRewardType type = rewardItems[i].rewardType;
  // The lesson on shields comes with this card, and no tap should deal another one over it.
  if (type == Shield && !Learned(FtuxId::Shield)) chestButton->SetInteractable(false);
  Sequence card(this);
  card.Append(CreateMiniSeqSegmentShowItemIntro(i))
      .Wait(0.5f)
      .Call(this, [this, i] { HandOver(i); })
      .Wait(0.5f);
  if (type != IslandParadiseSymbol) card.Append(CreateMiniSeqSegmentShowItemOuttro(i));
  // Set now and not within the sequence, because the routine tests it as soon as this method
  // returns.
  isAwaitingPlayerInputForItems = i + 1 < std::ssize(rewardItems);
  // The flag is read again when the call runs: if a tap has come meanwhile, the label stays away.
  if (isAwaitingPlayerInputForItems)
    card.Call(this, [this] { ToggleTapToOpenLabel(isAwaitingPlayerInputForItems); });
  card.Wait(0.3f).OnComplete(this, [this] { ++completedCards; });
  // Kept so that pausing and resuming reach cards dealt earlier that are still moving.
  itemDisplaySeqList.push_back(card);
}

static FtuxId LessonDueWith(GVQRewardType type) {
  static constexpr std::pair<GVQRewardType, FtuxId> kLessons[] = {{Shield, FtuxId::Shield},
                                                                  {Raid, FtuxId::Raid},
                                                                  {Attack, FtuxId::Attack},
                                                                  {Attack, FtuxId::AttackBlocked}};
  // The first unlearned lesson in the order of the table wins. Attack has two, so the one on
  // blocked attacks comes only after the first is learned.
  for (const auto& [card, lesson] : kLessons)
    if (card == type && !Learned(lesson)) return lesson;
  return FtuxId::None;
}

// A card with neither a lesson nor a screen of its own runs on untouched. Otherwise the cards
// stop, and a lesson that is due comes before the screen.
void GVQMysteryChestDisplay::HandOver(int i) {
  const GVQRewardType type = rewardItems[i].rewardType;
  const FtuxId lesson = LessonDueWith(type);
  if (lesson == FtuxId::None && type != Raid && type != Attack) return;
  // Pauses before the screen is asked for, because OpenScreenOf resumes at once if none comes. The
  // other way round, the cards would stay paused.
  PauseAllOpenChestSequences(i);
  if (lesson == FtuxId::None) return OpenScreenOf(type);
  if (type != Raid) ToggleTapToOpenLabel(false);
  ShowFtux(lesson);
}

// The cards go on when its scene is unloaded, or does not come at all.
void GVQMysteryChestDisplay::OpenScreenOf(GVQRewardType type) {
  awaitsRaidScene_ =
      type == Raid ? RaidAttackScreenUI::ShowRaidScreen() : RaidAttackScreenUI::ShowAttackScreen();
  if (!awaitsRaidScene_) ResumeAllOpenChestSequences();
}

void GVQMysteryChestDisplay::OnSceneUnloaded(SceneType scene) {
  // Clears the mark while testing it, so one unloading resumes the cards once, and a raid scene
  // that was not opened from here does nothing.
  if (scene == SceneType::RaidAttack && std::exchange(awaitsRaidScene_, false))
    ResumeAllOpenChestSequences();
}

void GVQMysteryChestDisplay::PauseAllOpenChestSequences(int i) {
  // TakeResult reads this to find the card to which the result belongs.
  rewardItemIdThatTriggeredPause = i;
  chestButton->SetInteractable(false);
  for (Tween& card : itemDisplaySeqList) card.Pause();
}

void GVQMysteryChestDisplay::ResumeAllOpenChestSequences() {
  chestButton->SetInteractable(true);
  for (Tween& card : itemDisplaySeqList) card.Play();
}

// In the frame in which the card is gone, so that neither counts without the other.
static void TellGoals(GVQRewardType played) {
  // Anything but Attack is told as a raid, so only these two types may be passed. The results are
  // read from the raid manager, which must have stored them by now.
  GoalsManager* const goals = GoalsManager::Instance();
  if (!goals) return;
  played == Attack ? goals->NotifyAttackCompleted(RaidAttackManager::lastAttackResult)
                   : goals->NotifyRaidCompleted(RaidAttackManager::lastRaidPerfect);
}

void GVQMysteryChestDisplay::TakeResult(const Notification& notice, GVQRewardType type,
                                        std::string_view complaint) {
  // A notice without this entry carries no result and is passed over without complaint.
  if (!notice.data.Has("acornsEarned")) return;
  // A negative number becomes a huge one in this cast, so a single comparison catches both ends.
  const auto card = static_cast<size_t>(rewardItemIdThatTriggeredPause);
  if (card >= rewardItemModified.size() || rewardItemModified[card].rewardType != type)
    return Log::Error(complaint);
  // If the raid card at position 2 paused the chest and 350 acorns were earned, entry 2 becomes a
  // raid worth 350. The type is kept, and rewardItems is not touched.
  rewardItemModified[card] = {type, notice.data["acornsEarned"].Int()};
  // The goals hear of it only if the manager accepts the card as played.
  if (GVQMysteryChestManager::CardPlayed(type)) TellGoals(type);
}

void GVQMysteryChestDisplay::OnRaidSent(Notification& notice) {
  TakeResult(notice, Raid,
             "GVQMysteryChestDisplay.OnRaidSent: the raid reward item type was modified and we "
             "can't apply earned acorns here.");
}

void GVQMysteryChestDisplay::OnAttackSent(Notification& notice) {
  TakeResult(notice, Attack,
             "GVQMysteryChestDisplay.OnAttackSent: the attack reward item type was modified and we "
             "can't apply earned acorns here.");
}

// ---- closing ----

void GVQMysteryChestDisplay::OfferClosing() {
  closeButton->object()->SetActive(true);
  Tween::Scale(closeButton->object(), 1, 0.1f).From(0.f).SetEase(Ease::kOutBack);
  // The event's button fades only when the level brought the event nothing, and the panel may have
  // no such button.
  if (!ChestHooks::Get().islandCameUpEmpty()) return;
  if (const WGEventButtonV2* const island =
          eventButtonPanel->GetEventButton("IslandParadiseSymbol"))
    Tween::Alpha(island->object(), 0, 0.5f);
}

// Ends the display both after the last chest and when there was nothing to open, so it must not
// rely on a chest having been shown.
void GVQMysteryChestDisplay::OnCloseClicked() {
  isAnimationActive = false;
  // Taken out of the member before the window closes, so the caller's action is run no more than
  // once and no longer depends on this object.
  const Action then = std::exchange(onOpenChestAnimationComplete, {});
  KVQWindow::CloseWindow(object());
  AskForRivals();
  then();
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, GVQMysteryChestManager::ON_MYSTERY_CHEST_COLLECTED);
  // Lifted last, after the caller's action and the notice, so that both have run before this stops
  // holding back the end of the level.
  if (WordRegion* const board = WordRegion::instance())
    board->RemoveLevelCompleteBlocker(LevelCompleteBlockerType::MYSTERY_CHEST);
}

}  // namespace Groveline
