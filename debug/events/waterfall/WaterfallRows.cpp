// The waterfall sale on the store's page, with a report of where on its ladder the player stands.

#include "app/App.h"
#include "app/player/Player.h"
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "net/ServerHandler.h"

namespace {

// Builds the text afresh at each call from the sale, the server's clock and the player's last
// purchase. It changes nothing in the sale.
std::string Report() {
  const WGWaterfallSaleManager* const sale = WGWaterfallSaleManager::Instance();
  // Must come before the first use of `sale`, since everything below reads through the pointer.
  if (!sale) return "Waterfall Manager Not Present";
  // The clock is read once, so that "time now", "since start" and "since popup" agree with each
  // other.
  const DateTime now = ServerHandler::ServerTime(), bought = App::Player()->last_purchase;
  const DateTime started = sale->StartedAt(), seen = sale->LastSeenAt();

  std::string text;
  // Appends to `text` by reference. The value is generic because flags, numbers, times and time
  // spans all pass through here.
  const auto line = [&](std::string_view label, std::string_view color, const auto& value) {
    text += DebugText::Coloured(label, color, value);
  };
  line("Enabled: ", "#AAFFBB", sale->QAHACK_Enabled());
  line("OOC Enabled: ", "#AAFFBB", sale->QAHACK_OOC_Enabled());
  line("Level: ", "#AAFFBB", sale->QAHACK_LevelReq());
  line("Using Minutes Hack: ", "#AAFFBB", sale->qahack_useMinutes);
  line("Interval: ", "#AAFFBB", sale->QAHACK_Interval());
  line("time now: ", "#f4f141", now);
  line("waterfall started: ", "#f4f141", started);
  line("since start: ", "#77BB66", now - started);
  line("last purchase: ", "#f4f141", bought);
  // True only if the purchase came after the start: a start at 10:00 and a purchase at 12:00 give
  // true, equal times give false.
  line("reset waterfall: ", "#AAFFBB", started < bought);
  line("Current Package 7-6-5-0-1-2-3-4: ", "#f44242", sale->QAHACK_CurrentInterval());
  line("last popup: ", "#f4f141", seen);
  line("since popup: ", "#77BB66", now - seen);
  line("seen in session: ", "#f44242", sale->QAHACK_SeenThisSession());
  line("current logic:\n ", "#f4f141", sale->QAHACK_CurrentShowLogic());
  return text;
}

const DebugText text("GetWaterfallSaleInfo", Report);

const DebugPage::More onStore(kAllGames, "DebugOptions_Store", [](DebugRows& rows) {
  rows.In("Waterfall Sale");
  rows.Edits("WaterFallUseMinutes", "WaterFallUseMinutes", 10,
             &WGWaterfallSaleManager::qahack_useMinutes);
  // The last argument must match the name under which Report is registered above, as that is the
  // only link between the two.
  rows.Hud("WaterfallSaleHUD", "Waterfall HUD", 202, "Waterfall HUD", "GetWaterfallSaleInfo")
      .HidesPanel();
});

}  // namespace
