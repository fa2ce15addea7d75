/*
 * Runs the rounds of Word Jumble: it builds a tray for each word of the level, sells hints and
 * declares the win. Begin leads to StartGame, which replaces the trays and starts or hides the
 * tutorial. The trays handle taps and check their words themselves; OnUpdate polls them and
 * reports the win once none is open. Hints pass from BuyHint, which settles the price, through
 * Hint, which picks a tray, to that tray's own Hint.
 */
#include "minigames/jumble/WordJumbleGameplayController.h"

#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/HintPlaces.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/jumble/WordJumbleFTUX.h"
#include "minigames/jumble/WordJumbleLevel.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <algorithm>

namespace KVQ::Minigames::WordJumble {

DESCRIBE(WordJumbleController, Component) {}
DESCRIBE(WordJumbleGameplayController, Component) {
  REQUIRED(wordAreaParent, wordAreaMoldkit, answerLetterMoldkit, letterTileMoldkit, categoryText,
           hintCostText, hintButton);
  FUNCTIONS(BuyHint);
}

static const Minigame jumble(120, {.id = "WordJumble",
                                   .name = "Word Jumble",
                                   .scene = "minigame_jumble",
                                   .sprite = "Icon_WordJumble",
                                   .unlockLevel = 20,
                                   .dlcPack = "jumble",
                                   .deeplinkIndex = 15});

// Used when the scene runs outside the frame. As it is not 0, the tutorial stays off there.
static constexpr int kLevelWithoutSession = 100;

static Decimal HintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->GetCurrentHintCost() : Decimal();
}

void WordJumbleGameplayController::OnStart() {
  Play();
}

// ---- a level ----

void WordJumbleGameplayController::StartGame() {
  // The list is emptied before the old trays are destroyed, so it never holds a tray that is on
  // its way out.
  for (const WordJumbleWordArea* const area : std::exchange(wordAreas, {}))
    area->object()->Destroy();
  const int number = inMinigameFramework ? PlayerLevel() : kLevelWithoutSession;
  const WordJumbleLevel level = WordJumbleDataParser::Instance()->getLevel(number);
  categoryText->SetText(level.category);
  for (const std::string& word : level.levelWords) {
    SceneObject* const tray = SceneObject::Copy(wordAreaMoldkit, wordAreaParent);
    // The size is still the index of the new tray, which gives Word0, Word1 and so on, and start
    // delays of 0, 0.05 and 0.1 seconds. Solve finds the trays by these names.
    tray->SetName(Concat("Word", wordAreas.size()));
    Tween::Scale(tray, 1, 0.25f)
        .From(0.8f)
        .SetDelay(0.05f * float(wordAreas.size()))
        .SetEase(Ease::kOutBack);
    wordAreas.emplace_back(tray->Get<WordJumbleWordArea>())
        ->Init(word, answerLetterMoldkit, letterTileMoldkit);
  }
  WordJumbleFTUX& tutorial = *Get<WordJumbleFTUX>();
  // OnWordComplete serves here to hide the hand and the caption when there is nothing to teach.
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
  RunPurchases::ShowHintCost(*hintCostText, HintCost(), IsFound());
  if (IsHeld()) return;
  if (Input::KeyPressed("Space")) BuyHint();
  // A level without words has no open tray either, so the empty list is ruled out to keep it from
  // being won at once. decided() keeps the win from being declared again in later frames.
  if (decided() || wordAreas.empty() || !OpenAreas().empty()) return;
  Audio().PlayGameSpecificSound("Win");
  Won(kWonSeconds);
}

// ---- hints ----

void WordJumbleGameplayController::Hint() {
  const auto isFound = [](const WordJumbleWordArea* area) { return area->IsFound(); };
  if (const auto open = WorthAHint(OpenAreas(), isFound); !open.empty())
    Random().Pick(open)->Hint();
}

bool WordJumbleGameplayController::IsFound() const {
  const std::vector<WordJumbleWordArea*> open = OpenAreas();
  // all_of is true for an empty list, so a level with no open word must be excluded first.
  return !open.empty() && std::ranges::all_of(open, &WordJumbleWordArea::IsFound);
}

void WordJumbleGameplayController::BuyHint() {
  if (!IsPlaying() || Get<WordJumbleFTUX>()->enabled() || OpenAreas().empty()) return;
  // When the player has already found the letters of the open words, a hint tells nothing new, so
  // no purchase is made. Otherwise a failed purchase ends the call before a hint is given.
  if (!IsFound() &&
      !RunPurchases::BuyHint(HintCost(), TrackerPurchasePoints::MG_WordJumble_Hint_OOC))
    return;
  Hint();
}

// ---- for the driver: a move is a word ----

DriverAnswer WordJumbleGameplayController::Solve(Hands& hands, int moves) {
  for (const WordJumbleWordArea* const area : std::vector(getWordAreas())) {
    if (area->IsCompleted) continue;
    // Completed trays are skipped before this count, so they use up no move.
    if (moves-- <= 0) break;
    const auto tap = [&](const Component* part) {
      return part && hands.Tap(Concat(area->name(), "/", part->object()->parent()->name(), "/",
                                      part->name()));
    };
    for (size_t i = 0; i < area->answerLetters.size(); ++i) {
      const WordJumbleAnswerLetter* const slot = area->answerLetters[i];
      if (slot->character() == area->correctAnswer[i]) continue;
      // Taking back a wrong letter also empties the unconfirmed slots behind it. For CAT with C,
      // T, A placed, slot 1 is tapped, A and then T are put in, and C stays. Going from left to
      // right matters, because a tapped tile lands in the first empty slot.
      if (slot->IsLetterSet()) tap(slot);
      if (!tap(area->FreeTile(area->correctAnswer[i])))
        return DriverAnswer::Error("the letter was not taken");
    }
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::WordJumble
