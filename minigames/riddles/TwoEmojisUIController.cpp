/*
 * Builds the board of a riddle and moves letters between tiles and answer blocks. StartLevel lays
 * out blocks and tiles; after that the manager decides on each tap and calls back here to fill,
 * empty or mark. Blocks are numbered across both lines without the spaces, and that number also
 * indexes the answer and the manager's cells. While DelayedReturn sends letters back,
 * shouldDisable keeps new input out.
 */
#include "minigames/riddles/TwoEmojisUIController.h"

#include "engine/data/Random.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/RunPurchases.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/spelling/Keys.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/riddles/TwoEmojisFTUXManager.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <algorithm>

namespace KVQ::Minigames::TwoEmojis {

DESCRIBE(TwoEmojisUIController, Component) {
  REQUIRED(canvas, pauseCanvas, markRight, markWrong, answerLayout1, answerLayout2, emojiDisplay_1,
           emojiDisplay_2, answerLetterBlock, blankSpace, letterLayouts, hintButton,
           hintButton_hintCostText);
  FIELDS(answerEmptySprite, answerFilledSprite);
  FUNCTIONS(OnClick_Hint, OnClick_Resume, OnClick_Quit);
}

static constexpr float kBlockSpacing = 10, kLargestBlock = 124;

static TwoEmojisManager& Rules() {
  return *TwoEmojisManager::Instance();
}

void TwoEmojisUIController::InitKestrelSingleton() {
  if (auto* const session = MinigameManager::Instance())
    session->OnPauseClicked.Add(this, &TwoEmojisUIController::OnClick_Pause);
}

void TwoEmojisUIController::Initialize() {
  // Runs once, at the first level.
  if (std::exchange(init, true)) return;
  EmojiManagerMinigames::Instance()->BuildEmojiLookup();
  // Layouts are found by their number of tiles, so there has to be one for each count that
  // GetNumberOfTilesForLetters can return.
  for (SceneObject* const layout : letterLayouts->children())
    layoutDictionary[int(layout->children().size())] = layout;
  // Has to be read before the first answer is built, since SetUpAnswerDisplay resizes the line to
  // fit its text.
  answerLayoutStartWidth = answerLayout1->width();
}

// ---- a new level ----

void TwoEmojisUIController::StartLevel(const J2ELevel& level) {
  Initialize();
  StopAllRoutines();
  // StopAllRoutines may have cut DelayedReturn short before it cleared this flag, and input would
  // stay blocked.
  shouldDisable = false;
  pauseCanvas->SetActive(false);
  markRight->SetActive(false);
  markWrong->SetActive(false);
  answer = level.StrippedAnswer();
  BuildAnswer(level.Lines());
  DealTiles(level);

  int shown = 0;
  for (EmojiDisplay* const display : {&*emojiDisplay_1, &*emojiDisplay_2}) {
    // A riddle needs at least two pictures: at throws when one is missing.
    display->DisplayEmoji(level.Emojis().at(shown).Name());
    // Finished before the scale is set to 0, so that an old tween can't write over it.
    Tween::CompleteAll(display->object());
    display->object()->SetScale(0);
    Tween::Scale(display->object(), 1, 0.3f).SetDelay(0.15f * shown++).SetEase(Ease::kOutBack);
  }

  // Once the tutorial is over, checkedFTUX keeps it from starting again, even if the player's
  // level is still 0.
  if (!Tutorial().checkedFTUX) Tutorial().ftux = Rules().GetPlayerCurrentLevel() == 0;
  if (Tutorial().ftux) return Tutorial().StartFTUX();
  hintButton->object()->SetActive(true);
  SetLettersInteractable(true);
}

// The longer line decides the size of all blocks.
void TwoEmojisUIController::BuildAnswer(const std::vector<std::string>& lines) {
  answerBlocks.clear();
  // The size of the blocks may change with each riddle, so the font is measured anew at the first
  // Fill.
  answerLetterFontSize = 0;
  const bool two = lines.size() > 1;
  const float longest = float(std::max(lines.front().size(), lines.back().size()));
  const float blockSize =
      std::min(kLargestBlock, (answerLayoutStartWidth - (longest - 1) * kBlockSpacing) / longest);
  answerLayout2->SetActive(two);
  SetUpAnswerDisplay(lines[0], answerLayout1, blockSize);
  SetUpAnswerDisplay(two ? lines[1] : "", answerLayout2, blockSize);
}

void TwoEmojisUIController::SetUpAnswerDisplay(std::string_view text, SceneObject* line,
                                               float blockSize) {
  // Goes through a copy of the list, because destroying a child changes the original. An empty
  // text still gets this far, which clears the second line of the riddle before.
  for (SceneObject* const old : std::vector(line->children())) old->DestroyNow();
  if (text.empty()) return;
  // One gap fewer than cells: five blocks of 91 take 5 * 101 - 10 = 495.
  line->SetSize({float(text.size()) * (blockSize + kBlockSpacing) - kBlockSpacing, blockSize});
  for (const char letter : text) {
    SceneObject* const cell =
        SceneObject::Copy(letter == ' ' ? blankSpace : answerLetterBlock, line);
    cell->SetSize({blockSize, blockSize});
    auto* const block = cell->Get<TwoEmojisAnswer>();
    // A blank has no answer component and gets no number, so in ICE CREAM the second C is block 3.
    if (!block) continue;
    block->index = int(answerBlocks.size());
    cell->SetName(Format("Place{0}", block->index));
    answerBlocks.emplace_back(block);
  }
}

void TwoEmojisUIController::DealTiles(const J2ELevel& level) {
  const int tiles = J2ELevel::GetNumberOfTilesForLetters(level.LetterCount());
  for (const auto& [count, layout] : layoutDictionary) layout->SetActive(count == tiles);
  const std::string dealt = ShuffleKeys(FillKeys(level.LettersSet(), tiles, GetLetter));
  letters.clear();
  for (TwoEmojisItem* const tile : layoutDictionary.at(tiles)->GetAllBelow<TwoEmojisItem>()) {
    // The list grows by one with each tile, so its size is the place of the next letter.
    tile->SetUp(dealt[letters.size()]);
    letters.emplace_back(tile);
  }
}

char TwoEmojisUIController::GetLetter() {
  return char('A' + Random().Below(26));
}

// Measured with the widest letter, so that all blocks can share it.
float TwoEmojisUIController::FindBestAnswerFontSize() {
  // Kept for the whole riddle. Callers need at least one block to be there, as the first one is
  // measured.
  if (answerLetterFontSize > 0) return answerLetterFontSize;
  Label& label = *answerBlocks.front()->myText;
  const std::string text = label.text();
  label.SetText("W");
  answerLetterFontSize = 0.85f * label.layout().fontSize();
  // The first block may already show a letter, which the W has replaced for the measure.
  label.SetText(text);
  return answerLetterFontSize;
}

void TwoEmojisUIController::ToggleUI(bool on) {
  ShowField(canvas->object(), on);
}

void TwoEmojisUIController::SetLettersInteractable(bool on) {
  hintButton->SetInteractable(on);
  for (const TwoEmojisItem* const tile : letters) tile->myButton->SetInteractable(on);
  SetAnswersInteractable(on);
}

// Apart from SetLettersInteractable so that the tutorial can lock the answer while the tiles stay
// open.
void TwoEmojisUIController::SetAnswersInteractable(bool on) {
  for (const TwoEmojisAnswer* const block : answerBlocks) block->myButton->SetInteractable(on);
}

// ---- letters ----

TwoEmojisItem* TwoEmojisUIController::FreeTile(char letter) const {
  for (TwoEmojisItem* const tile : letters)
    if (!tile->isHidden && tile->letter == letter) return tile;
  return nullptr;
}

void TwoEmojisUIController::OnLetterBlockClicked(char letter, int index, TwoEmojisItem* tile) {
  Audio().PlayButtonSound();
  answerBlocks[index]->Fill(letter);
  // Judged anew at every placing: a wrong letter put here later takes the mark away again.
  answerBlocks[index]->found = letter == answer[index];
  answerBlocks[index]->myImage->SetSprite(answerFilledSprite);
  // Hidden before the next letter is highlighted. In BOOK the second O would otherwise light up
  // the tile just used.
  tile->Hide();
  if (!Tutorial().ftux) return;
  ++Rules().ftuxIndex;
  FTUXHighlight();
  Tutorial().ResetFTUXTimer();
}

void TwoEmojisUIController::AnswerClicked(const TwoEmojisAnswer* block) {
  Audio().PlayButtonSound();
  Rules().AnswerClick(block, answerBlocks);
}

void TwoEmojisUIController::OnAnswerBlockClicked(int index) {
  StartRoutine(DelayedReturn(index));
}

bool TwoEmojisUIController::TakeBack(TwoEmojisAnswer& block) {
  // Read before Empty sets it to 0, as the search below needs it.
  const char letter = block.letter;
  block.Empty();
  block.myImage->SetSprite(answerEmptySprite);
  Rules().ClearCurrentAnswerChar(block.index);
  // Looks for any used tile with this letter, not the one that was tapped. An empty block finds
  // none, so the result is false.
  const auto tile = std::ranges::find_if(letters, [letter](const TwoEmojisItem* used) {
    return used->letter == letter && used->isHidden && !used->isHinted;
  });
  if (tile == letters.end()) return false;
  (*tile)->Show();
  Audio().PlayButtonSound();
  return true;
}

Routine TwoEmojisUIController::DelayedReturn(int index) {
  shouldDisable = true;
  // From the last block back to the given one. Only a letter that really returns costs 0.05
  // seconds, so four take 0.2 and empty blocks nothing.
  for (int i = int(answerBlocks.size()) - 1; i >= index; --i)
    if (!answerBlocks[i]->isHinted && TakeBack(*answerBlocks[i])) co_await Seconds(0.05);
  shouldDisable = false;
}

// ---- hints ----

Decimal TwoEmojisUIController::hintCost() {
  const MinigameManager* const session = MinigameManager::Instance();
  return session ? session->GetCurrentHintCost() : Decimal();
}

void TwoEmojisUIController::OnUpdate() {
  RunPurchases::ShowHintCost(*hintButton_hintCostText, hintCost(), IsFound());
}

// True when each place is hinted or was right when last filled, and yet some are empty, as happens
// when a hint sends typed letters back. The player knows the whole answer by then, so the hint
// costs nothing.
bool TwoEmojisUIController::IsFound() const {
  return std::ranges::any_of(answerBlocks, [](const auto& block) { return block->letter == 0; }) &&
         std::ranges::all_of(answerBlocks,
                             [](const auto& block) { return block->isHinted || block->found; });
}

void TwoEmojisUIController::OnClick_Hint() {
  // Asked before BuyHint, so that a tap while letters are returning buys nothing.
  if (!Rules().TakesInput()) return;
  Audio().PlayButtonSound();
  if (!IsFound() &&
      !RunPurchases::BuyHint(hintCost(), TrackerPurchasePoints::MG_TwoEmojis_Hint_OOC))
    return;
  Rules().Hint();
}

void TwoEmojisUIController::Hinted(int index) {
  TwoEmojisAnswer& block = *answerBlocks[index];
  // Frees the tile of a letter typed here; filling the block over it would leave that tile hidden.
  TakeBack(block);
  block.Fill(answer[index]);
  // Set before DelayedReturn starts, which would otherwise take the hint back along with the typed
  // letters.
  block.isHinted = true;
  block.myText->SetColor({0, 0, 0, 1});
  block.myImage->SetColor({1, 1, 1, 0});
  block.hintPlate->SetActive(true);
  // This may be a tile that another block is using. With two O tiles, one placed and one free, the
  // placed one can be marked; its block is emptied below without showing it, and one O is still
  // free.
  const auto tile = std::ranges::find_if(letters, [&block](const TwoEmojisItem* candidate) {
    return !candidate->isHinted && candidate->letter == block.letter;
  });
  if (tile != letters.end()) (*tile)->Hinted();
  // Sends back all typed letters, right ones too; their found marks stay.
  StartRoutine(DelayedReturn(0));
}

// ---- results ----

void TwoEmojisUIController::MarkCorrectAnswer() {
  markRight->SetActive(true);
  SetLettersInteractable(false);
  Audio().PlayGameSpecificSound("Win");
  for (const EmojiDisplay* const display : {&*emojiDisplay_1, &*emojiDisplay_2}) {
    // Without this a punch could start from a picture still growing in, and settle at the wrong
    // size.
    Tween::CompleteAll(display->object());
    Tween::PunchScale(display->object(), {0.3f, 0.3f}, 0.4f, 2);
  }
}

void TwoEmojisUIController::MarkWrongAnswer() {
  markWrong->SetActive(true);
  SetLettersInteractable(false);
  Audio().PlayGameSpecificSound("Lose");
}

void TwoEmojisUIController::DisplayAnswer() {
  markWrong->SetActive(false);
  // Changes only what is shown; the manager's cells keep the wrong answer.
  for (TwoEmojisAnswer* const block : answerBlocks) block->Fill(answer[block->index]);
}

// ---- pause ----

void TwoEmojisUIController::OnClick_Pause() {
  Audio().PlayButtonSound();
  pauseCanvas->SetActive(true);
}

void TwoEmojisUIController::OnClick_Resume() {
  Audio().PlayButtonSound();
  pauseCanvas->SetActive(false);
}

void TwoEmojisUIController::OnClick_Quit() {
  // The first tap hides the window, so a second one can't open the game over again.
  if (!pauseCanvas->active()) return;
  pauseCanvas->SetActive(false);
  if (auto* const windows = MinigamesUIController::Instance()) windows->ShowGameOver();
}

// ---- the first level ----

void TwoEmojisUIController::FTUXHighlight() {
  // Also starts the countdown to the hand's return, so each right letter gives the player the full
  // wait again.
  Tutorial().HideHand();
  FTUXUnhighlight();
  if (TwoEmojisItem* const tile = FreeTile(Rules().GetAnswerNextLetter().value_or(0)))
    tile->FTUXHighlight();
}

void TwoEmojisUIController::FTUXUnhighlight() {
  for (TwoEmojisItem* const tile : letters) tile->Unhighlight();
}

// Null when no free tile has the letter or the answer is complete; ShowHand logs that and shows
// nothing.
const SceneObject* TwoEmojisUIController::FTUXNewLetterPosition() const {
  const TwoEmojisItem* const tile = FreeTile(Rules().GetAnswerNextLetter().value_or(0));
  return tile ? tile->object() : nullptr;
}

}  // namespace KVQ::Minigames::TwoEmojis
