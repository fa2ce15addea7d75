/*
 * Shows the total multiplier and opens the purchase popup on a tap. The start and each
 * MULTI_UPDATED notification run the same refresh, which asks the manager for the value again and
 * keeps no copy here.
 */
#include "words/streak/GoldenApplesMultiplierStatView.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/stage/StagePart.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/WGGoldenMultiplierPopup.h"

#include <cmath>

DESCRIBE(GoldenApplesMultiplierStatView, Component) {
  REQUIRED(multiplierButton, multiplierText);
  Function(GoldenMultiplierManager::MULTI_UPDATED,
           &GoldenApplesMultiplierStatView::OnGoldenMultiplierUpdate);
}

static const StagePart goldenApplesMultiplierStatViewPart(kWordGames, StagePart::Counters, 10,
                                                          "words/streak/Multiplier",
                                                          &GoldenMultiplierManager::InThisGame);

void GoldenApplesMultiplierStatView::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, GoldenMultiplierManager::MULTI_UPDATED);
  multiplierButton->clicked.Add(this, [] { MetaGame().ShowNext<WGGoldenMultiplierPopup>(); });
}

SceneObject* GoldenApplesMultiplierStatView::GetButtonTransform() const {
  return multiplierButton->object();
}

void GoldenApplesMultiplierStatView::OnGoldenMultiplierUpdate() {
  // Without a manager the label keeps the text it has.
  if (const auto* const manager = GoldenMultiplierManager::Instance())
    multiplierText->SetText(Text(manager->GetTotalMultipliers()));
}

std::string GoldenApplesMultiplierStatView::Text(float multiplier) {
  // Rounding to whole tenths first makes the test for a whole number exact: 1.5 becomes 15 and
  // keeps its decimal place, while 2.04 becomes 20 and is written without one.
  const long tenths = std::lround(multiplier * 10);
  return AmountText(Decimal(tenths) / 10, tenths % 10 == 0 ? "0" : "0.0") + "X";
}
