/*
 * Runs the visible side of a whack level: it fills the holes, counts down the time and plays out
 * the result. Initialize rebuilds everything for each level. OnUpdate runs the clock until a hit
 * or zero; a hit comes back from the manager as DisplayResult, while at zero this class reports
 * the failure itself. Lives are read from the manager each time they are drawn, so the manager
 * must have updated them first.
 */
#include "minigames/whack/WhackUIController.h"

#include "app/player/CKeystash.h"
#include "common/AmountText.h"
#include "common/RandomSet.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/whack/WhackGameManager.h"
#include "minigames/whack/WhackItem.h"

namespace KVQ::Minigames::Whack {

DESCRIBE(WhackUIController, Component) {
  REQUIRED(itemMoldkit, slots, timer, timerSlider, sliderFill, lives, hammer, ftuxText, pauseMenu);
  FUNCTIONS(ResumeLevel);
  Function("OnQuit", &WhackUIController::Quit);
}

static constexpr std::string_view kHintSeen = "WhackFTUX";
static constexpr Color kStopped = Color::Hex(0xff6a5a);

void WhackUIController::InitKestrelSingleton() {
  MinigameManager::Instance()->OnPauseClicked.Add(this, &WhackUIController::PauseLevel);
  timer->SetText("N/A");
  // Kept so that ResumeLevel can undo the colour that StopTimerHack sets.
  sliderFillColor = sliderFill->color();
}

// ---- a new level ----

void WhackUIController::Initialize(const WhackLevel& level) {
  ClearUI();
  CreateEmptySlots();
  auto word = level.whackWords.begin();
  for (int slot = 0; slot < SLOTS; ++slot) {
    WhackItem* const item =
        whackItems.emplace_back(SceneObject::Copy(itemMoldkit, slots[slot])->Get<WhackItem>());
    // With empty holes 1 and 4, the five words go in order to holes 0, 2, 3, 5 and 6. If the level
    // has too few words, the remaining holes stay empty too.
    const bool empty = std::ranges::count(emptyIndices, slot) || word == level.whackWords.end();
    item->Setup(empty ? std::nullopt : std::optional(*word++));
  }
  StartTimer();
  // Lives persist between visits, so a player who comes back with none gets a full set before the
  // toggles are drawn.
  if (WhackGameManager::PlayerLife() == 0)
    WhackGameManager::SetPlayerLife(WhackGameManager::PLAYERLIFE_TOTALNUM);
  UIResetLife();
  // Must come before the paused line, because IsUntimed looks at whether this text is active.
  ftuxText->SetActive(CKeystash::GetInt(kHintSeen) == 0 &&
                      WhackGameManager::GetCurrentLevelIndex() == 0);
  paused = IsUntimed();
}

void WhackUIController::ClearUI() {
  // Comes before the melons are destroyed, because a running displayResult holds a pointer to one
  // of them. Stopping it can leave the hammer out, hence the next line.
  StopAllRoutines();
  hammer->SetActive(false);
  for (const WhackItem* const item : std::exchange(whackItems, {})) item->object()->DestroyNow();
}

void WhackUIController::CreateEmptySlots() {
  RandomSet randomSet;
  randomSet.addIntRange(0, SLOTS - 1);
  // 7 - 5 = 2 holes stay empty.
  emptyIndices = randomSet.stream(SLOTS - WhackLevel::kWords);
}

void WhackUIController::UIResetLife() const {
  // With 2 lives, toggles 0 and 1 are on and toggle 2 is off.
  for (int i = 0; i < std::ssize(lives); ++i) lives[i]->SetOn(i < WhackGameManager::PlayerLife());
}

// ---- the countdown ----

bool WhackUIController::takesHits() const {
  return WhackGameManager::Instance()->TakesMoves();
}

void WhackUIController::StartTimer() {
  remainingTime = WhackLevel::TimeRemaining();
  timer->SetColor({});
  ShowTime();
}

void WhackUIController::ShowTime() const {
  // Rounds to whole thousandths first, so the text comes from an exact decimal: 3.4567 becomes
  // 3457 and then 3.457.
  const int thousandths = int(std::lround(remainingTime * 1000));
  timerSlider->SetValue(remainingTime / WhackLevel::TimeRemaining());
  timer->SetText(AmountText(Decimal(thousandths) / Decimal(1000), "##,##0.000"));
}

void WhackUIController::OnUpdate() {
  if (paused || !takesHits()) return;
  // A long frame cannot push the time below zero: 0.01 left minus 0.03 gives 0.
  remainingTime = std::max(remainingTime - Time::delta(), 0.f);
  ShowTime();
  if (remainingTime > 0) return;
  setAllWackItemsClickable(false);
  // With no melon to show, the manager starts no result display, so the lost life is drawn here,
  // after the call that reports the loss.
  WhackGameManager::Instance()->LevelFailed(nullptr);
  UILoseLife();
}

// ---- a hit ----

void WhackUIController::DisplayResult(WhackItem* item, bool won) {
  StartRoutine(displayResult(item, won));
}

Routine WhackUIController::displayResult(WhackItem* item, bool won) {
  // The session's first level is untimed; the first hit ends that, whether right or wrong.
  firstLevelThisSession = false;
  // Blocks further clicks while the hammer is out.
  setAllWackItemsClickable(false);
  item->SetDisplayState(MelonState::hit);
  HammerHit(item);
  co_await Seconds(kHammerSeconds);
  hammer->SetActive(false);
  won ? UIWon() : UILose(item);
}

void WhackUIController::setAllWackItemsClickable(bool clickable) const {
  for (const WhackItem* const item : whackItems) item->SetInteractable(clickable);
}

void WhackUIController::HammerHit(const WhackItem* item) {
  // The melon's parent is its hole; the hammer appears 100 units above it.
  hammer->SetPosition(item->object()->parent()->position() + Vec2{0, 100});
  hammer->SetActive(true);
  Audio().PlayGameSpecificSound("Whack");
}

void WhackUIController::UIWon() {
  timer->SetColor(kStopped);
  Audio().PlayGameSpecificSound("Win");
  // Only a win retires the hint, so after a loss it can appear again at level 0.
  CKeystash::SetInt(kHintSeen, 1);
  for (WhackItem* const melon : whackItems)
    if (melon->wordDefinition)
      melon->SetDisplayState(melon->wordDefinition->incorrect ? MelonState::hitVIctorySelected
                                                              : MelonState::hitVictory);
}

// The odd melon is tested first, and the melon that was hit is told from the rest by its pointer.
void WhackUIController::UILose(const WhackItem* item) {
  UILoseLife();
  for (WhackItem* const melon : whackItems)
    if (melon->wordDefinition)
      melon->SetDisplayState(melon->wordDefinition->incorrect ? MelonState::hitLossCorrect
                             : melon == item                  ? MelonState::hitLoss
                                                              : MelonState::hitLossOther);
}

void WhackUIController::UILoseLife() const {
  UIResetLife();
  // Relies on the life being gone already: with 2 left, index 2 is the toggle that has just gone
  // off.
  Tween::PunchScale(lives[WhackGameManager::PlayerLife()]->object(), {0.5f, 0.5f}, 0.4f, 3);
  Audio().PlayGameSpecificSound("Lose");
}

// ---- pause ----

void WhackUIController::PauseLevel() {
  if (pauseMenu->active()) return;
  Audio().PlayButtonSound();
  timer->SetColor(kStopped);
  pauseMenu->SetActive(true);
}

void WhackUIController::ResumeLevel() {
  // Drops a pending automatic resume, which would otherwise fire later and undo a newer stop.
  CancelTimer("resume");
  // Not simply false: a level that is untimed must stay so after a resume.
  paused = IsUntimed();
  Audio().PlayButtonSound();
  sliderFill->SetColor(sliderFillColor);
  pauseMenu->SetActive(false);
}

void WhackUIController::Quit() {
  if (!pauseMenu->active()) return;
  pauseMenu->SetActive(false);
  MinigamesUIController::Instance()->ShowGameOver();
}

void WhackUIController::StopTimerHack() {
  if (pauseMenu->active()) return;
  CancelTimer("resume");
  paused = true;
  sliderFill->SetColor({0, 0, 1, 1});
}

void WhackUIController::PauseHack() {
  if (pauseMenu->active()) return;
  // Also cancels an earlier countdown, so pressing again gives a full 15 seconds.
  StopTimerHack();
  After(15, "resume", {this, &WhackUIController::ResumeLevel});
}

}  // namespace KVQ::Minigames::Whack
