#include "minigames/jumble/WordJumbleGameplayController.h"

#include "app/App.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "common/AmountText.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/jumble/WordJumbleFTUX.h"
#include "minigames/jumble/WordJumbleLevel.h"
#include "net/tracking/TrackerPurchasePoints.h"

namespace KVQ::Minigames::WordJumble {

DESCRIBE(WordJumbleController, Component) {}
DESCRIBE(WordJumbleGameplayController, Component) {
  REQUIRED(wordAreaParent, wordAreaMoldkit, answerLetterMoldkit, letterTileMoldkit, categoryText,
           hintCostText, hintButton, pauseMenu, mainCanvasGroup);
  FUNCTIONS(BuyHint, Resume, Quit);
}

static const Minigame jumble(120, {.id = "WordJumble",
                                   .name = "Word Jumble",
                                   .scene = "minigame_jumble",
                                   .sprite = "Icon_WordJumble",
                                   .unlockLevel = 20,
                                   .dlcPack = "jumble",
                                   .deeplinkIndex = 15});

static constexpr int kLevelWithoutSession = 100;

static MinigameAudioController& Audio() {
  return *MinigameAudioController::Instance();
}

static Decimal HintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->GetCurrentHintCost() : Decimal();
}

void WordJumbleGameplayController::OnStart() {
  if (MinigameManager* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &WordJumbleGameplayController::OnRestartFromCheckpoint);
    session->OnContinueMinigame.Add(this, &WordJumbleGameplayController::OnContinue);
    session->OnCheckpointRankUpContinue.Add(this, &WordJumbleGameplayController::OnRankUpContinue);
    session->OnPauseClicked.Add(this, &WordJumbleGameplayController::TogglePause);
    session->TogglePopupWindow.Add(this, &WordJumbleGameplayController::HideForPopup);
  }
  StartGame();
  Audio().StartMusic();
}

// ---- a level ----

void WordJumbleGameplayController::StartGame() {
  for (const WordJumbleWordArea* const area : std::exchange(wordAreas, {}))
    area->object()->Destroy();
  const MinigameManager* const session = MinigameManager::Instance();
  const int number = session ? session->currentPlayerLevel : kLevelWithoutSession;
  if (session) MinigamesCheckpointSlider::Instance()->UpdateUI();

  const WordJumbleLevel level = WordJumbleDataParser::Instance()->getLevel(number);
  categoryText->SetText(level.category);
  hintCostText->SetText(AmountText(HintCost()));
  for (const std::string& word : level.levelWords) {
    SceneObject* const tray = SceneObject::Copy(wordAreaMoldkit, wordAreaParent);
    tray->SetName(Concat("Word", wordAreas.size()));
    Tween::Scale(tray, 1, 0.25f)
        .From(0.8f)
        .SetDelay(0.05f * float(wordAreas.size()))
        .SetEase(Ease::kOutBack);
    wordAreas.emplace_back(tray->Get<WordJumbleWordArea>())
        ->Init(word, answerLetterMoldkit, letterTileMoldkit);
  }
  state_ = wordAreas.empty() ? State::reported : State::playing;
  wonFor_ = 0;

  WordJumbleFTUX& tutorial = *Get<WordJumbleFTUX>();
  number == 0 && !wordAreas.empty() ? tutorial.Init(*this) : tutorial.OnWordComplete();
}

std::vector<WordJumbleWordArea*> WordJumbleGameplayController::OpenAreas() const {
  std::vector<WordJumbleWordArea*> open;
  for (WordJumbleWordArea* const area : wordAreas)
    if (!area->IsCompleted) open.push_back(area);
  return open;
}

void WordJumbleGameplayController::OnUpdate() {
  hintButton->SetActive(!Get<WordJumbleFTUX>()->enabled());
  if (IsHeld()) return;
  if (Input::KeyPressed("Space")) BuyHint();
  if (state_ == State::playing && OpenAreas().empty()) {
    state_ = State::won;
    Audio().PlayGameSpecificSound("Win");
  }
  if (state_ == State::won && (wonFor_ += Time::delta()) >= kWonSeconds) HandleComplete();
}

void WordJumbleGameplayController::HandleComplete() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session || state_ == State::reported) return;
  state_ = State::reported;
  if (!session->HandleLevelComplete()) StartGame();
}

void WordJumbleGameplayController::HandleFailed() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return StartGame();
  state_ = State::reported;
  session->HandleLevelFailed();
}

// ---- hints ----

void WordJumbleGameplayController::Hint() {
  if (const auto open = OpenAreas(); !open.empty()) Random().Pick(open)->Hint();
}

void WordJumbleGameplayController::BuyHint() {
  if (!IsPlaying() || Get<WordJumbleFTUX>()->enabled() || OpenAreas().empty()) return;
  if (CurrencyController::GetBalance() < HintCost())
    return WGStoreProxy::Open(TrackerPurchasePoints::MG_WordJumble_Hint_OOC,
                              {.outOfCoins = true, .showNext = true});
  ++App::Player()->properties->MGHintsCount;
  CurrencyController::DebitBalance(HintCost(),
                                   Format("MG {0} HINT", MinigameManager::CurrentMinigameName()));
  Hint();
}

// ---- pause and windows ----

// Not while a win is on its way: quitting then would lose it.
void WordJumbleGameplayController::TogglePause() {
  if (state_ == State::won) return;
  pauseMenu->SetActive(!pauseMenu->active());
  Audio().PlayButtonSound();
}

void WordJumbleGameplayController::Resume() {
  if (pauseMenu->active()) TogglePause();
}

void WordJumbleGameplayController::Quit() {
  if (!pauseMenu->active()) return;
  pauseMenu->SetActive(false);
  MinigamesUIController::Instance()->ShowGameOver();
}

void WordJumbleGameplayController::HideForPopup(bool showing) {
  mainCanvasGroup->SetAlpha(showing ? 0 : 1);
}

// ---- for the driver ----

// A move is a word. Ends when the level has been reported, so that the next `solve` meets the next.
static DriverAnswer Solve(Driver& driver, int moves) {
  const WordJumbleGameplayController& game = *WordJumbleGameplayController::Instance();
  if (!game.IsPlaying()) return DriverAnswer::Error("no word can be spelled now");
  for (const WordJumbleWordArea* const area : std::vector(game.getWordAreas())) {
    if (area->IsCompleted) continue;
    if (moves-- <= 0) return DriverAnswer::Ok();
    const auto tap = [&](const Component* part) {
      return part && driver
                         .Run(Concat("tap ", area->name(), "/", part->object()->parent()->name(),
                                     "/", part->name()))
                         .ok;
    };
    for (size_t i = 0; i < area->answerLetters.size(); ++i) {
      const WordJumbleAnswerLetter* const slot = area->answerLetters[i];
      if (slot->character() == area->correctAnswer[i]) continue;
      if (slot->IsLetterSet()) tap(slot);
      if (!tap(area->FreeTile(area->correctAnswer[i])))
        return DriverAnswer::Error("the letter was not taken");
    }
  }
  driver.Wait(WordJumbleGameplayController::kWonSeconds + 0.1);
  return DriverAnswer::Ok();
}

static const DriverSolver solver(
    {.name = "WordJumble",
     .present = [] { return WordJumbleGameplayController::Instance() != nullptr; },
     .solve = Solve});

}  // namespace KVQ::Minigames::WordJumble
