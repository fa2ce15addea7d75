#include "features/daily/level/WGDailyChallengeWordRegion.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/level/WGDailyChallengeMainController.h"
#include "features/daily/level/WGDailyChallengeParticles.h"
#include "features/daily/tutorial/DailyChallengeTutorialManager.h"
#include "words/board/Cell.h"
#include "words/board/KestrelUtils.h"
#include "words/board/LineWord.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

using This = WGDailyChallengeWordRegion;
using Manager = WGDailyChallengeManager;
using Controller = WGDailyChallengeMainController;

static SceneObject* Make(std::string_view morning, std::string_view evening, SceneObject* parent) {
  const std::string_view name = Manager::Instance()->PlayingMorning ? morning : evening;
  return SceneObject::Copy(MoldkitLoader::LoadMoldkit("DailyChallengeGameplay", name), parent);
}

DailyChallengeGameLevel& This::currentLevel() {
  return Manager::Instance()->CurrentLevel();
}

void This::OnStart() {
  sunMoonParticles = Make("DailyChallengeSunParticles", "DailyChallengeMoonParticles",
                          KestrelUtils::instance()->object())
                         ->Get<WGDailyChallengeParticles>();
}

std::vector<int> This::OpenLines() const {
  std::vector<int> open;
  for (int i = 0; i < std::ssize(lines); ++i)
    if (!lines[i]->isShown) open.push_back(i);
  return open;
}

// ---- after each word and hint ----

void This::UpdateOverlayUI(LineWord* word, bool hintUsed) {
  DailyChallengeGameLevel& level = currentLevel();
  if (level.pointerGone || !Manager::PlayingChallenge()) return;
  if (!word && level.hasStartedPreviously)
    return LoadPointer(level.pointerWordIndex, level.pointerLetterIndex);
  if (word && word->isShown && pointer) ScoreWord(*word);
  ResetPointer(hintUsed);
  level.hasStartedPreviously = level.persistent;
  level.Save();
}

void This::ScoreWord(const LineWord& word) {
  if (&word == currentWord.get())
    Manager::Instance()->OnPointsGained(word.answer);
  else if (currentWord->HiddenCellsCount() == 1 ||
           currentLevel().pointerLetterIndex == currentWord->numLetters - 1)
    Manager::Instance()->OnMissedPoint();
}

void This::UpdateProgressBar() {
  if (Controller* const controller = Controller::SpecificInstance())
    controller->UpdateProgressBar(WGDailyChallengeParticles::kFlight);
}

// ---- the pointer ----

// -1 when there is none from there on.
static int HiddenCellFrom(const LineWord& line, int first) {
  for (int i = first; i < std::ssize(line.cells); ++i)
    if (!line.cells[i]->isShown) return i;
  return -1;
}

void This::ResetPointer(bool hintUsed) {
  DailyChallengeGameLevel& level = currentLevel();
  const std::vector<int> open = OpenLines();
  const bool marked = pointer && !currentWord->isShown;
  const bool onLastLetter = marked && level.pointerLetterIndex == currentWord->numLetters - 1;

  if (open.empty() || (open.size() == 1 && onLastLetter)) {
    PlaySunMoonParticles();
    if (pointer) pointer->Destroy();
    level.pointerGone = !open.empty();
    return;
  }
  if (!marked) {
    PlaySunMoonParticles();
    return MarkAnotherWord(open, true);
  }
  if (hintUsed && !currentWord->cells[level.pointerLetterIndex]->isShown) return;
  const int next = HiddenCellFrom(*currentWord, level.pointerLetterIndex + 1);
  if (next < 0) return MarkAnotherWord(open, !onLastLetter);
  level.pointerLetterIndex = next;
  PlacePointer();
}

void This::MarkAnotherWord(std::vector<int> open, bool mayStay) {
  DailyChallengeGameLevel& level = currentLevel();
  const auto* const tutorial = DailyChallengeTutorialManager::Instance();
  if (tutorial && tutorial->GameplayTutorialActive && Holds(open, tutorial->GetSunMoonWordIndex()))
    open = {tutorial->GetSunMoonWordIndex()};
  else if (!mayStay)
    std::erase(open, level.pointerWordIndex);
  level.pointerWordIndex = Random().Pick(open);
  level.pointerLetterIndex = std::max(HiddenCellFrom(*lines[level.pointerWordIndex], 0), 0);
  PlacePointer();
}

// Where the level's counters say.
void This::PlacePointer() {
  DailyChallengeGameLevel& level = currentLevel();
  currentWord = lines[level.pointerWordIndex];
  level.currentSunMoonWord = currentWord->answer;
  SceneObject* const cell = currentWord->cells[level.pointerLetterIndex]->object();
  if (!pointer) pointer = Make("Sun", "Moon", cell);
  pointer->SetParent(cell, false);
  Tween::Scale(pointer, 1, 0.25f).From(0.f).SetEase(Ease::kOutBack);
}

void This::LoadPointer(int wordIndex, int letterIndex) {
  if (wordIndex < 0 || wordIndex >= std::ssize(lines))
    return Log::Warning("trying to get a child that is out of bounds, not loading the DC pointer");
  if (letterIndex < 0 || letterIndex >= std::ssize(lines[wordIndex]->cells))
    return Log::Error(
        "trying to get a grandchild that is out of bounds, not loading the DC pointer");
  if (!OpenLines().empty()) PlacePointer();
}

void This::PlaySunMoonParticles() {
  const Controller* const controller = Controller::SpecificInstance();
  SceneObject* const star = controller ? controller->NextStar() : nullptr;
  if (!sunMoonParticles || !pointer || !star) return;
  sunMoonParticles->object()->SetWorldPosition(pointer->worldPosition());
  sunMoonParticles->PlayParticles(star->worldPosition());
  Tween::PunchScale(star, {0.15f, 0.15f}, 0.35f, 1, 0).SetDelay(WGDailyChallengeParticles::kFlight);
}

// ---- hints ----

// A mega hint can finish the marked word and leave the pointer on it.
LineWord* This::LineForHints() const {
  return pointer && !currentWord->isShown ? currentWord.get() : nullptr;
}

void This::HintClick(bool free, LineWord* line, Cell* cell, bool isPickerHint) {
  if (LineWord* const marked = LineForHints(); marked && !isPickerHint) {
    line = marked;
    if (!marked->Has(cell)) cell = nullptr;
  }
  ++App::Player()->properties->LifetimeDCHints;
  WordRegion::HintClick(free, line, cell, isPickerHint);
}

void This::DoFreeHint(LineWord* line, Cell* cell, SceneObject* hintAnimStartTransform) {
  if (LineWord* const marked = LineForHints(); marked && cell) {
    line = marked;
    if (!marked->Has(cell)) cell = marked->HiddenCells().front();
  }
  WordRegion::DoFreeHint(line, cell, hintAnimStartTransform);
}

void This::HintReward() {
  const std::vector<int> open = OpenLines();
  if (!open.empty() && !std::exchange(granting_hint, true))
    StartRoutine(GrantHint(lines[open.front()]));
}

Routine This::GrantHint(Ref<LineWord> line) {
  constexpr float anim_delay = 0.1f;
  if (!line->object()->active()) {
    line->object()->SetActive(true);
    line->MakeVisible(true);
    StartRoutine(ScaleToPositionAndFitLate());
  }
  co_await RealSeconds(anim_delay);
  granting_hint = false;
  if (!line->isShown) WordRegion::DoFreeHint(line, line->HiddenCells().front(), nullptr);
}

// ---- saving ----

static constexpr std::string_view kOldProgress = "challenge_lvl_prog";

void This::SaveLevelProgress() {
  if (!currentLevel().persistent || PlayingLevel::GetCurrentDailyChallengeLevel() != gameLevel)
    return;
  gameLevel->levelProgress = {gameLevel->answers};
  for (const LineWord* const line : lines) gameLevel->levelProgress.push_back(line->GetProgress());
  PlayingLevel::Save();
}

std::string This::SerializeAnswer(std::string_view answer, int revealed) {
  std::string flags(LetterCount(answer), '0');
  std::fill_n(flags.begin(), std::clamp<int>(revealed, 0, std::ssize(flags)), '1');
  return flags;
}

Json This::LoadLevelProgress() {
  const Json stored = KeptProgress::ReadKey(kOldProgress);
  return stored.IsObject() ? stored : Json::EmptyObject();
}

void This::ClearLevelProgress() {
  KeptProgress::DeleteKey(kOldProgress);
}

// ---- for the debug page ----

void This::Hack_GrantWord() {
  if (const std::vector<int> open = OpenLines(); !open.empty())
    CheckAnswer(lines[Random().Pick(open)]->answer);
}

void This::Hack_GrantSunMoonWord() {
  if (currentWord) CheckAnswer(currentWord->answer);
}

void This::Hack_CompleteLevel(bool) {
  for (size_t i = 0; i < lines.size(); ++i) Hack_GrantWord();
}
