/*
 * Writes the current consonant and vowel costs into two labels once, when the component starts; it
 * does not listen for price changes, so an open window keeps the numbers it began with.
 */
#include "games/phrases/screen/SWQHowToPlayPopup.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/level/SWQEcon.h"

DESCRIBE(SWQHowToPlayPopup, Component) {
  REQUIRED(constantCostText, vowelCostText);
}

void SWQHowToPlayPopup::OnStart() {
  const SWQEcon& econ = SWQEcon::Get();
  constantCostText->SetText(
      Format(Localization::Localize("swq_how_to_play_3", "Consonants cost {0} tokens"),
             econ.consonantCost));
  vowelCostText->SetText(Format(
      Localization::Localize("swq_how_to_play_4", "Vowels cost {0} tokens"), econ.VowelCost()));
}
