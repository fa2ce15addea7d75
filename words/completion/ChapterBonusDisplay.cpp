/*
 * Reveals a chapter's bonus piece by piece. Setup fills in the amount, hides the elements and
 * switches the shaking off, and Reveal then brings them back in order. Show touches only the
 * amount and the overlay, so it can refresh a display that is already revealed.
 */
#include "words/completion/ChapterBonusDisplay.h"

#include "common/AmountText.h"
#include "common/effects/shake.h"
#include "engine/data/Decimal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "words/completion/Fades.h"

DESCRIBE(ChapterBonusDisplay, Component) {
  REQUIRED(appearingOrder, coinAmount);
  FIELDS(highlight, overlay, button);
}

void ChapterBonusDisplay::Show(const Decimal& coins, bool joined) {
  coinAmount->SetText(Concat("+", AmountText(coins)));
  if (overlay) overlay->SetActive(!joined);
}

void ChapterBonusDisplay::Setup(const Decimal& coins, bool joined) {
  Show(coins, joined);
  if (highlight) highlight->SetEnabled(false);
  for (const Ref<FadeGroup>& element : appearingOrder) Hide(element);
}

Routine ChapterBonusDisplay::Reveal() {
  // Each element takes 0.5 s, and the highlighted one holds up the next by 1 s more: three
  // elements with the highlight on the second take 2.5 s.
  for (size_t i = 0; i < appearingOrder.size(); ++i) {
    FadeIn(appearingOrder[i], 0.5f);
    co_await Seconds(0.5);
    if (!highlight || highlight->object() != appearingOrder[i]->object()) continue;
    highlight->SetEnabled(true);
    co_await Seconds(1);
  }
}
