// The Word IQ: its score by steps or by number, and the reports of how it comes about.

#include "debug/panel/DebugPage.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "features/wordiq/WordIQManager.h"

#include <cmath>

namespace {

// The sign decides the direction, so the same action serves the plus and the minus buttons.
auto AddIQPoints(float points) {
  return [points](WordIQManager& iq) { iq.Hack_AddIQ(points); };
}

std::string Score(WordIQManager& iq) {
  return ToText(iq.PlayerIQ());
}

void SetScore(WordIQManager& iq, const std::string& text) {
  float score = 0;
  // Infinity and NaN can come out of text as valid floats, so they are turned away separately. An
  // unchanged score is ignored too, without a message.
  if (!FromText(text, score) || !std::isfinite(score) || score == iq.PlayerIQ()) return;
  iq.Hack_SetIQ(score);
  DebugMessageDisplay::DisplayMessage(Concat("Set Player IQ to ", score), 3);
}

class DebugOptions_WordIQ : public BrannochDebugOptionsParent<DebugOptions_WordIQ> {
  void List(DebugRows& rows) override {
    rows.Back("IQ Hacks");

    rows.In("Gameplay");
    rows.Hud("IQGameplayHUD", "Gameplay HUD", 201, "IQ Gameplay HUD", "GetIQGameplayInfo")
        .HidesPanel();

    rows.In("Logic");
    rows.Hud("IQLogicHUD", "Maths HUD", 202, "IQ Maths HUD", "GetIQMathsInfo").HidesPanel();
    rows.Hud("PopulatedHistoryHUD", "Populated History HUD", 203, "Populated History",
             "GetIQPopulatedWordHistory")
        .HidesPanel();
    rows.Hud("ActualHistoryHUD", "Actual History HUD", 204, "Actual History",
             "GetIQActualWordHistory")
        .HidesPanel();

    rows.In("IQ Points");
    rows.Shows("Level", "current:", -1, Score);
    // Each step gives two buttons. `sort` goes up only after the second, so the plus buttons take
    // 1 to 5 and the minus buttons 6 to 10: for 0.005 that is 1 and 6, for 10 it is 5 and 10. "Set
    // Level" follows with 11, so a sixth step would need new numbers.
    for (int sort = 1; const float step : {0.005f, 0.01f, 0.1f, 1.f, 10.f}) {
      // The row's name leaves out the decimal point: "0.01" becomes "001" and "0.1" becomes "01",
      // which still differ.
      const std::string amount = ToText(step), digits = Replace(amount, ".", "");
      rows.Button("AddPlayerIQ_" + digits, "+" + amount, sort, AddIQPoints(step));
      rows.Button("AddPlayerIQ_n" + digits, "-" + amount, 5 + sort++, AddIQPoints(-step));
    }
    rows.Edits("SetLevel", "Set Level", 11, Score, SetScore);
  }
};

const DebugPage::Entry<DebugOptions_WordIQ> page(kAllGames);

}  // namespace
