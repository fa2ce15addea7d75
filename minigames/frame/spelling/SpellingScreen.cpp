/*
 * Plays one hidden word: BuildTiles lays out shuffled keys and an empty place for each letter, a
 * tapped key sends its letter to the next open place, and a tapped place sends letters back.
 * Progress, hint order and the right letters live in rules(), which must hold the word before the
 * tiles are built. Each new letter or hint passes the whole row to CheckAnswerCorrect, and GuideOn
 * keeps the first level's guide in step with the row.
 */
#include "minigames/frame/spelling/SpellingScreen.h"

#include "engine/play/Driver.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/HintPlaces.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/spelling/Keys.h"
#include "minigames/frame/spelling/SpellingGuide.h"

#include <algorithm>

namespace KVQ::Minigames {

DESCRIBE(SpellingScreen, Component) {
  REQUIRED(letterTileMoldkit, checkMarkCorrect, checkMarkWrong, answerGroup, tutorialText,
           keyboardArea, FTUXHand, hintBtn, hintCostText, pauseCanvas);
  FIELDS(FTUXHandOffset);
  FUNCTIONS(OnClickResume, OnClickQuit);
}

constexpr int kTapSound = 0, kTakeBackSound = 1;

static void PlayButtonSound(int clip) {
  Audio().PlayButtonSound(clip);
}

void SpellingScreen::OnEnabled() {
  hintBtn->clicked.AddOnce(this, &SpellingScreen::OnClickHintBtn);
}

void SpellingScreen::OnStart() {
  if (auto* const session = MinigameManager::Instance())
    session->OnPauseClicked.Add(this, &SpellingScreen::OnClickPause);
}

// ---- building a level ----

int SpellingScreen::GetKeyboardAreaCol(int keyboardLetterNumber) {
  // 12 keys stand in two rows of 6 and 18 in three; a number not listed, such as 14, gets 7
  // columns.
  constexpr std::pair<int, int> kColumns[] = {{8, 8}, {10, 5}, {12, 6}, {16, 8}, {18, 6}};
  for (const auto& [keys, columns] : kColumns)
    if (keys == keyboardLetterNumber) return columns;
  return 7;
}

void SpellingScreen::ClearUI() {
  // Both lists are emptied here, and without places TakesLetters() refuses input until the next
  // build.
  for (auto* const tiles : {&keyboardTiles, &answerTiles})
    for (const SpellingTile* const tile : std::exchange(*tiles, {})) tile->object()->Destroy();
  tutorialText->SetActive(false);
  checkMarkCorrect->SetActive(false);
  checkMarkWrong->SetActive(false);
  HideFTUXHand();
}

void SpellingScreen::LayOutKeyboard(int keys, int columns) {
  // Rounds up, so that a part row counts: 15 keys in 7 columns give (15 + 6) / 7 = 3 rows. The
  // side is then the smaller of the cap and the height left for each row.
  const float rows = float((keys + columns - 1) / columns);
  const float room = keyboardArea->object()->height() - keyboardArea->spacing().y * (rows - 1) -
                     keyboardArea->padding().top - keyboardArea->padding().bottom;
  const float side = std::min(columns < 8 ? 133.f : 115.f, room / rows);
  keyboardArea->SetColumns(columns);
  keyboardArea->SetCell({side, side});
}

SpellingTile* SpellingScreen::MakeTile(SceneObject* parent, const std::string& name) const {
  SceneObject* const made = SceneObject::Copy(letterTileMoldkit, parent);
  // Solve() taps tiles by name, so the names must tell them apart.
  made->SetName(name);
  return made->Get<SpellingTile>();
}

void SpellingScreen::BuildTiles(std::vector<std::string> letters, int keyboardLetterNum) {
  ClearUI();
  letters = Letters(ShuffleKeys(Join(letters, "")));
  LayOutKeyboard(int(letters.size()), GetKeyboardAreaCol(keyboardLetterNum));
  for (int i = 0; i < std::ssize(letters); ++i) {
    SpellingTile* const key = MakeTile(keyboardArea->object(), Concat("Key", i));
    key->letter->SetText(letters[i]);
    key->keyboardIndex = i;
    key->btn->clicked.Add(this, [this, key] { OnTileSelected(key); });
    key->Pop(0.015f * float(i));
    keyboardTiles.emplace_back(key);
  }
  for (size_t i = 0; i < rules().answerLetters().size(); ++i) {
    SpellingTile* const place = MakeTile(answerGroup, Concat("Place", i));
    place->btn->clicked.Add(this, [this, place] { OnAnswerTileTapped(place); });
    place->btn->SetInteractable(false);
    place->SetHiddenState(true);
    answerTiles.emplace_back(place);
  }

  const bool guided = rules().ShouldShowFTUX();
  tutorialText->SetActive(guided);
  hintBtn->object()->SetActive(!guided);
  GuideOn();
}

// ---- spelling ----

std::string SpellingScreen::CurrentAnswer() const {
  // Empty places add nothing: C, a gap and T give "CT". A text shorter than the row therefore
  // means that letters are missing.
  std::string answer;
  for (const SpellingTile* const place : answerTiles) answer += place->letter->text();
  return answer;
}

void SpellingScreen::OnTileSelected(SpellingTile* tile) {
  if (!TakesLetters() || tile->submitted) return;
  // A reference, so moving it moves the progress in the rules. Locked places are stepped over:
  // with place 1 hinted and progress at 1, the letter goes to place 2 and progress becomes 3.
  int& next = rules().answerProgress;
  while (next < std::ssize(answerTiles) && answerTiles[next]->locked) ++next;
  if (next == std::ssize(answerTiles)) return;

  SpellingTile& place = *answerTiles[next];
  place.answerIndex = next++;
  place.keyboardIndex = tile->keyboardIndex;
  place.letter->SetText(tile->letter->text());
  // OnTileDeselected leaves this mark alone, so a place remembers whether its last letter was
  // right; IsFound() counts on that.
  place.found = tile->letter->text() == rules().answerLetters()[place.answerIndex];
  place.btn->SetInteractable(true);
  // Must come before FlyFrom, as it puts the face at rest and would stop the flight.
  place.SetHiddenState(false);
  place.FlyFrom(*tile);
  tile->SetSubmitted(true);

  // The place must hold its text by now. The guide follows afterwards, so that it sees whether the
  // level is decided.
  rules().CheckAnswerCorrect(CurrentAnswer());
  GuideOn();
  PlayButtonSound(kTapSound);
}

void SpellingScreen::OnAnswerTileTapped(SpellingTile* tile) {
  if (TakesLetters()) OnTileDeselected(tile);
}

void SpellingScreen::OnTileDeselected(SpellingTile* tile, bool fromHint) {
  int& next = rules().answerProgress;
  // From the tapped place up to the progress each place is either filled or locked, so
  // keyboardIndex is valid once the locked are skipped. Tapping place 1 of C A R empties 1 and 2
  // and sets progress to 1.
  for (int i = tile->answerIndex; i < next; ++i) {
    SpellingTile& place = *answerTiles[i];
    if (place.locked) continue;
    place.letter->SetText("");
    place.btn->SetInteractable(false);
    place.SetHiddenState(true);
    keyboardTiles[place.keyboardIndex]->SetSubmitted(false);
    keyboardTiles[place.keyboardIndex]->FlyFrom(place);
  }
  next = tile->answerIndex;
  GuideOn();
  if (!fromHint) PlayButtonSound(kTakeBackSound);
}

// ---- hints ----

bool SpellingScreen::IsFound() const {
  // Found marks outlive their letters. In CAT, say C and A are set right and a hint then shows T:
  // C and A go back, yet each place is found or locked, so the next hint costs nothing.
  return CurrentAnswer().size() < answerTiles.size() &&
         std::ranges::all_of(
             answerTiles, [](const SpellingTile* place) { return place->locked || place->found; });
}

void SpellingScreen::ShowHint() {
  std::vector<int>& order = rules().hintOrder;
  // The first place has answerIndex 0, so all letters but the hinted go back. That frees their
  // keys for the search below and turns off the button of the place about to be locked.
  OnTileDeselected(answerTiles.front(), true);
  if (order.empty()) return;
  const int index = WorthAHint(order, [this](int i) { return answerTiles[i]->found; }).front();
  std::erase(order, index);

  SpellingTile& place = *answerTiles[index];
  place.locked = true;
  place.letter->SetText(rules().answerLetters()[index]);
  place.SetHiddenState(false);
  place.SetHinted();
  place.Pop();
  // The hint uses up a key with its letter, so that the letter cannot be spelled once more with
  // it.
  if (SpellingTile* const key = GetNextLetterInFTUX(index)) key->SetSubmitted(true);
}

void SpellingScreen::ShowWholeAnswer() {
  // With 2 of 5 places hinted, three rounds show a letter and the other two find hintOrder empty.
  for (size_t i = 0; i < answerTiles.size(); ++i) ShowHint();
}

void SpellingScreen::OnUpdate() {
  RunPurchases::ShowHintCost(*hintCostText, rules().hintCost(), IsFound());
}

void SpellingScreen::OnClickHintBtn() {
  if (!TakesLetters()) return;
  if (!IsFound() && !RunPurchases::BuyHint(rules().hintCost(), hintPurchasePoint())) return;
  ShowHint();
  // The row now holds hinted letters alone, so it is complete just when this hint filled the last
  // open place.
  rules().CheckAnswerCorrect(CurrentAnswer());
  PlayButtonSound(kTapSound);
}

// ---- results ----

static void Stamp(SceneObject* mark) {
  mark->SetActive(true);
  Tween::Scale(mark, 1, 0.25f).From(Vec2{}).SetEase(Ease::kOutBack);
}

void SpellingScreen::UpdateSuccessLevelUI() {
  Stamp(checkMarkCorrect);
  for (size_t i = 0; i < answerTiles.size(); ++i) answerTiles[i]->Hop(0.03f * float(i));
}

void SpellingScreen::UpdateFailedLevelUI(bool on) {
  if (!on) return checkMarkWrong->SetActive(false);
  Stamp(checkMarkWrong);
  Tween::Shake(answerGroup, Vec2{18, 0}, 0.4f);
}

// ---- pause ----

void SpellingScreen::OnClickPause() {
  if (pauseCanvas->active()) return OnClickResume();  // by the back key
  pauseCanvas->SetActive(true);
  PlayButtonSound(kTapSound);
}

void SpellingScreen::OnClickResume() {
  pauseCanvas->SetActive(false);
  PlayButtonSound(kTapSound);
}

void SpellingScreen::OnClickQuit() {
  if (!pauseCanvas->active()) return;
  OnClickResume();
  rules().QuitGame();
}

// ---- the first level ----

void SpellingScreen::GuideOn() {
  if (rules().ShouldShowFTUX() && !rules().decided()) return guide().ShowFTUX();
  guide().Stop();
  HideFTUXHand();
}

SpellingTile* SpellingScreen::GetNextLetterInFTUX(int index) const {
  const std::vector<std::string>& answer = rules().answerLetters();
  if (index >= std::ssize(answer)) return nullptr;
  // Keys in use are skipped, so a double letter gets its second key. Hints and Solve() search here
  // too, on any level.
  for (SpellingTile* const key : keyboardTiles)
    if (!key->submitted && key->letter->text() == answer[index]) return key;
  return nullptr;
}

void SpellingScreen::DisableOtherLetterTiles(const SpellingTile* currentFTUXLetterTile) {
  for (const SpellingTile* const key : keyboardTiles)
    key->btn->SetInteractable(key == currentFTUXLetterTile);
}

void SpellingScreen::ShowFTUXHand(const SpellingTile* tile) {
  FTUXHand->SetWorldPosition(tile->object()->worldPosition() + FTUXHandOffset);
  FTUXHand->SetActive(true);
}

// ---- for the driver ----

DriverAnswer SpellingScreen::Solve(Hands& hands, int moves) {
  for (size_t i = 0; i < answerTiles.size() && moves > 0; ++i) {
    // Read afresh for each place, since tapping a wrong letter also empties the later ones. For
    // CART with C X R in the row, place 1 is tapped, then A, R and T: three moves, as taking back
    // costs none.
    const std::string placed = answerTiles[i]->letter->text();
    if (placed == rules().answerLetters()[i]) continue;
    if (!placed.empty() && !hands.Tap(answerTiles[i]->name()))
      return DriverAnswer::Error("a letter stays");
    const SpellingTile* const key = GetNextLetterInFTUX(int(i));
    if (!key || !hands.Tap(key->name())) return DriverAnswer::Error("the key was not taken");
    --moves;
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames
