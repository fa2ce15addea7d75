/*
 * Counts used hints up to kFull and then reveals letters on the board for free. OnHintUsed raises
 * the count, notes the letters due under a key and starts DoFreeHints a moment later; the display
 * follows through hintMeterUpdate.
 */
#include "words/hints/HintMeterHandler.h"

#include "app/player/CKeystash.h"
#include "app/player/JoinedMeter.h"
#include "common/Localization.h"
#include "engine/data/Random.h"
#include "engine/scene/Type.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/hints/FreeHintEcon.h"
#include "words/hints/HintFeatureManager.h"
#include "words/hints/WGHintButton.h"

DESCRIBE(HintMeterHandler, Component) {}

static constexpr std::string_view kProgress = "hintMeterProgress";
static constexpr std::string_view kLettersDue = "hintMeterHints";
static constexpr std::string_view kExplained = "superHintFtux";
static constexpr int kFull = 4;
static const JoinedMeter meter(kProgress);

// The handler is found on the manager's object, so there is none while no manager stands.
HintMeterHandler* HintMeterHandler::Instance() {
  const auto* const features = HintFeatureManager::Instance();
  return features ? features->Get<HintMeterHandler>() : nullptr;
}

int HintMeterHandler::progressTowardsFreeHint() {
  return meter.Count(kFull);
}

static void Say(std::string_view key, std::string_view english) {
  const auto* const features = HintFeatureManager::Instance();
  if (features && features->wgHbutton)
    features->wgHbutton->SetPopup(Localization::Localize(key, english));
}

void HintMeterHandler::OnHintUsed(bool) {
  // A missing key marks the first hint ever counted, so this is asked before meter.Set below.
  if (!CKeystash::HasKey(kProgress)) Say("hintmeter_tooltip", "Every 4th hint is a SUPER HINT!!");
  const int progress = progressTowardsFreeHint() + 1;
  // The third hint brings progress to 3 and announces that the next one fills the meter.
  // kExplained keeps this to a single time.
  if (progress == kFull - 1 && !CKeystash::GetBool(kExplained)) {
    Say("hintmeterfull_tooltip", "SUPER HINT Ready!");
    CKeystash::SetBool(kExplained, true);
  }
  if (meter.Set(progress, kFull)) {
    // Noted before the wait, because DoFreeHints reads the number from the key.
    CKeystash::SetInt(kLettersDue, FreeHintEcon::Get().hintMeterFreeHints);
    After(0.1f, "super hint", {this, &HintMeterHandler::DoFreeHints});
  }
  // Read back from the meter, as Set may have left another count than progress.
  hintMeterUpdate(progressTowardsFreeHint());
}

// Picks a random open line and a random hidden cell in it. False means that nothing was revealed:
// no board, no open line, or no hidden cell in the line picked.
static bool RevealLetter() {
  WordRegion* const board = WordRegion::instance();
  std::vector<LineWord*> open;
  if (board)
    for (LineWord* const line : board->lines)
      if (!line->isShown) open.push_back(line);
  if (open.empty()) return false;
  LineWord* const line = Random().Pick(open);
  const std::vector<Cell*> hidden = line->HiddenCells();
  if (hidden.empty()) return false;
  board->DoFreeHint(line, Random().Pick(hidden), nullptr);
  return true;
}

// The number is lowered only after a letter was revealed. With 2 due and room for one, 1 is stored
// and the loop ends at the failed try, so the rest stays due.
void HintMeterHandler::DoFreeHints() {
  for (int due = CKeystash::GetInt(kLettersDue); due > 0 && RevealLetter();)
    CKeystash::SetInt(kLettersDue, --due);
}
