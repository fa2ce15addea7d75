/*
 * Shows a level and turns taps into words. A tapped bubble leaves the field and joins
 * chosenBubbleQueue; the queue's text goes to the controller, and the row is redrawn from the
 * queue. The row's bubbles are just copies, so a change to the choice belongs in the queue,
 * followed by UpdateChosenBubblesUI. Bubbles of a found word leave the queue without reappearing,
 * which uses them up.
 */
#include "minigames/bubbles/WordBubblesUIController.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "minigames/bubbles/WordBubblesController.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

namespace KVQ::Minigames::Bubbles {

DESCRIBE(WordBubblesUIController, Component) {
  REQUIRED(container, ChosenWordContent, levelTitle, hand, checkMark, BubbleElementsContent,
           BubbleElementMoldkit, TimerSlider, advice, timeUpMark, foundWord, fizz);
  FIELDS(chosenBubbleElements, BubbleElementsPos, Lives, ElementColors);
}

static constexpr int kMostTries = 50;

static WordBubblesController& Game() {
  return *WordBubblesController::Instance();
}

void WordBubblesUIController::Initialize() {
  // The bubbles are made once and reused by later levels. Their order matches BubbleElementsPos,
  // which PlacesFor relies on.
  if (std::exchange(initialized, true)) return;
  for (const Vec2 place : BubbleElementsPos) {
    SceneObject* const bubble = SceneObject::Copy(BubbleElementMoldkit, BubbleElementsContent);
    bubble->SetName(Concat("Bubble", BubbleElements.size()));
    bubble->SetAnchored(place);
    BubbleElements.push_back(bubble->Get<WordBubblesBubble>());
    // The picture floats, not the bubble, so the world position used for the hand and the fizz
    // stays put. The random duration keeps the bubbles out of step.
    Tween::MoveY(BubbleElements.back()->image->object(), 8, Random().FloatFromTo(1.1f, 2))
        .From(-8.f)
        .SetEase(Ease::kInOutSine)
        .SetLoops(-1, Loop::kBackAndForth);
  }
}

// ---- a level ----

void WordBubblesUIController::ResetUI() {
  const auto hide = [](WordBubblesBubble* bubble) {
    bubble->object()->SetActive(false);
    // Undoes the locks that the tutorial has set.
    bubble->SetTappable(true);
  };
  std::ranges::for_each(BubbleElements, hide);
  for (WordBubblesBubble* const place : chosenBubbleElements) hide(place);
  checkMark->SetActive(false);
  timeUpMark->SetActive(false);
  BubbleElementsContent->SetActive(true);
  ChosenWordContent->SetActive(true);
  chosenBubbleQueue.clear();
  SetTimerSlider(0);
}

// By chance, but so that no row of the field reads as something ugly.
std::vector<WordBubblesBubble*> WordBubblesUIController::PlacesFor(
    const std::vector<std::string>& fragments) const {
  std::vector<WordBubblesBubble*> bubbles = BubbleElements;
  // If none of the tries passes, the last order is used.
  for (int tries = 0; tries < kMostTries; ++tries) {
    Random().Shuffle(bubbles);
    std::string field;
    for (size_t i = 0; i < BubbleElements.size(); ++i) {
      // A place further left than the one before starts a new row, so the places must be listed
      // row by row from the left: x of 100, 200, 300, 100 breaks before the fourth.
      const bool newRow = i > 0 && BubbleElementsPos[i].x < BubbleElementsPos[i - 1].x;
      // A bubble's position in the shuffled list is the index of the fragment it will get. With 5
      // fragments, a bubble at position 7 stays empty and reads as a space.
      const size_t place = std::ranges::find(bubbles, BubbleElements[i]) - bubbles.begin();
      field += Concat(newRow ? " " : "", place < fragments.size() ? fragments[place] : " ");
    }
    if (!Vocabulary::Of("en").LineOffends(field)) break;
  }
  return bubbles;
}

void WordBubblesUIController::StartLevel(const WordBubblesLevel& level) {
  // The bubbles must exist before ResetUI hides them and PlacesFor shuffles them.
  Initialize();
  ToggleUI(true);
  ResetUI();
  UpdateLives(Game().remainLives);
  hand->SetActive(Game().toturalLevel);
  advice->SetActive(Game().toturalLevel);
  levelTitle->SetText(ToUpper(level.Category));
  const std::vector<WordBubblesBubble*> bubbles = PlacesFor(level.Elements);
  for (int i = 0; i < std::ssize(level.Elements); ++i) {
    // The index ties the bubble to its fragment for PointTo and for taking it back. at() throws if
    // there are more fragments than places, which the cap in DrawLevel prevents.
    bubbles.at(i)->Setup(level.Elements[i], Random().Pick(ElementColors), i);
    bubbles[i]->Appear(0.025f * float(i));
  }
  Audio().PlayGameSpecificSound("Rise");
}

void WordBubblesUIController::LevelComplete(bool victory) {
  for (SceneObject* const part : {BubbleElementsContent, ChosenWordContent, hand, advice})
    part->SetActive(false);
  SceneObject* const mark = victory ? checkMark : timeUpMark;
  mark->SetActive(true);
  Tween::Scale(mark, 1, 0.35f).From(Vec2{}).SetEase(Ease::kOutBack);
  Audio().PlayGameSpecificSound(victory ? "Win" : "Lose");
}

void WordBubblesUIController::ToggleUI(bool state) const {
  ShowField(container, state);
}

void WordBubblesUIController::UpdateLives(int count) const {
  constexpr Color kLeft{1, 0, 0, 1}, kSpent{0.5f, 0.5f, 0.5f, 1};
  for (int i = 0; i < std::ssize(Lives); ++i) {
    // The old colour serves as memory and must be read before it is overwritten. With three hearts
    // and a count of 1, the second and third turn grey, but just the one that was still red gets
    // the punch.
    const bool justLost = i >= count && Lives[i]->color() == kLeft;
    Lives[i]->SetColor(i < count ? kLeft : kSpent);
    if (justLost) Tween::PunchScale(Lives[i]->object()->parent(), {0.4f, 0.4f}, 0.35f, 3);
  }
}

void WordBubblesUIController::SetTimerSlider(float value) const {
  TimerSlider->SetValue(value);
}

// ---- choosing ----

void WordBubblesUIController::ChooseWordElement(WordBubblesBubble* bubble) {
  // A full row is given back to the field first, and the new bubble starts the next try. This also
  // keeps the slot index below in range.
  if (chosenBubbleQueue.size() >= chosenBubbleElements.size())
    for (const WordBubblesBubble* chosen : std::exchange(chosenBubbleQueue, {})) chosen->Appear();
  Audio().PlayGameSpecificSound("Choose", int(chosenBubbleQueue.size()));
  // The size before push_back is the slot the bubble will take. Its text follows in
  // UpdateChosenBubblesUI.
  chosenBubbleElements[chosenBubbleQueue.size()]->Appear();
  chosenBubbleQueue.push_back(bubble);
  bubble->object()->SetActive(false);
  fizz->object()->SetWorldPosition(bubble->object()->worldPosition());
  fizz->Burst(8);
  // The word is checked before the tutorial moves on: a win clears toturalLevel, so the hand is
  // not sent to a fragment beyond the last. The row is drawn last, when the queue may have been
  // emptied.
  ValidWord();
  Game().CheckTotural();
  UpdateChosenBubblesUI();
}

void WordBubblesUIController::TurnBackWordElement(const WordBubblesBubbleSelect* select) {
  // The row's bubble is a copy, so the original is looked up by Index, which is unique within a
  // level.
  const auto chosen =
      std::ranges::find(chosenBubbleQueue, select->Index, &WordBubblesBubble::Index);
  if (chosen == chosenBubbleQueue.end()) return;
  (*chosen)->Appear();
  chosenBubbleQueue.erase(chosen);
  Audio().PlayGameSpecificSound("TurnBack");
  // A bubble can be taken from the middle, and what closes up may spell a word.
  ValidWord();
  UpdateChosenBubblesUI();
}

// Runs after each change of the queue, without a button to submit. A word is therefore taken as
// soon as it is complete: if TEA and TEAM are both open, TEA goes first.
void WordBubblesUIController::ValidWord() {
  std::string word;
  for (const WordBubblesBubble* const bubble : chosenBubbleQueue) word += bubble->Text;
  if (!Game().SubmitWords(word)) return;
  chosenBubbleQueue.clear();
  Celebrate(word);
}

void WordBubblesUIController::Celebrate(const std::string& word) const {
  SceneObject* const shown = foundWord->object();
  foundWord->SetText(word);
  // A word found during the last one's fade would otherwise have two sets of tweens on the same
  // label. The fade ends at 0, so nothing has to hide the label.
  Tween::KillAll(shown);
  Tween::Scale(shown, 1, 0.3f).From(Vec2{0.5f, 0.5f}).SetEase(Ease::kOutBack);
  Tween::Alpha(shown, 0, 1.1f).From(1.f).SetEase(Ease::kInQuart);
  fizz->object()->SetWorldPosition(shown->worldPosition());
  fizz->Burst(24);
  Audio().PlayGameSpecificSound("Word");
}

void WordBubblesUIController::UpdateChosenBubblesUI() const {
  for (size_t i = 0; i < chosenBubbleElements.size(); ++i) {
    const WordBubblesBubble* chosen = i < chosenBubbleQueue.size() ? chosenBubbleQueue[i] : nullptr;
    chosenBubbleElements[i]->object()->SetActive(chosen != nullptr);
    // Passing the index on is what lets a tap on the row find its original.
    if (chosen) chosenBubbleElements[i]->Setup(chosen->Text, chosen->color, chosen->Index);
  }
}

// ---- the tutorial ----

void WordBubblesUIController::PointTo(int bubbleIndex) {
  // Nothing can be taken back during the tutorial, as its index only moves forward.
  for (WordBubblesBubble* const place : chosenBubbleElements) place->SetTappable(false);
  StartRoutine(ActuralPoint(bubbleIndex));
}

Routine WordBubblesUIController::ActuralPoint(int index) {
  // By the end of the frame the tap that led here has finished, and the row is up to date.
  co_await EndOfFrame();
  for (WordBubblesBubble* const bubble : BubbleElements) {
    // Bubbles without a fragment keep Index 0 or one from an earlier level, so they must not be
    // compared.
    if (!bubble->object()->active()) continue;
    // The others are locked, which forces the order that the tutorial counts on.
    bubble->SetTappable(bubble->Index == index);
    if (bubble->Index == index) hand->SetWorldPosition(bubble->object()->worldPosition());
  }
}

}  // namespace KVQ::Minigames::Bubbles
