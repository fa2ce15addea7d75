/*
 * Asks the player whether to buy, on a sheet laid over the game. Show fills it from the listing
 * and keeps the callback; the Buy and Cancel functions and the Back key end in Close, which
 * removes the sheet and passes on the answer. While it is open, `solve` gives an error, as the
 * choice is left to whoever drives the game.
 */
#include "platform/billing/BillingSheet.h"

#include "engine/play/Driver.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"

DESCRIBE(BillingSheet, Component) {
  REQUIRED(title, game, price, terms);
  FUNCTIONS(Buy, Cancel);
}

static std::string TermsOf(const DesktopStore::Listing& listing, bool subscription) {
  if (!subscription) return "One payment";
  // This is 0 once a subscription has been paid for, so the terms then name the weekly payment
  // alone.
  const int days = DesktopStore::TrialDays(listing);
  return days > 0 ? Concat(days, " days free, then every week") : "Every week, until you cancel";
}

bool BillingSheet::Show(const DesktopStore::Listing& listing, bool subscription,
                        Callback<void(bool)> answer) {
  auto* const sheet = Resources::Make<BillingSheet>("platform/BillingSheet", nullptr);
  // `answer` has not been called here: on false the caller must settle the matter itself.
  if (!sheet) return false;
  sheet->object()->Survive();
  sheet->title->SetText(listing.title);
  sheet->game->SetText(listing.game);
  sheet->price->SetText(listing.price());
  sheet->terms->SetText(TermsOf(listing, subscription));
  sheet->answer_ = std::move(answer);
  Input::TakeKeys(sheet, {sheet, [sheet](const KeyPress& press) {
                            if (press.key == "Back") sheet->Cancel();
                            return true;
                          }});
  return true;
}

void BillingSheet::Close(bool buys) {
  // Moved to a local because it is called after Destroy and must not depend on the sheet. It runs
  // last, when the keys are already released.
  const auto answer = std::exchange(answer_, nullptr);
  Input::LeaveKeys(this);
  object()->Destroy();
  answer(buys);
}

// No touch reaches the game below.
static const DriverSolver storeQuestion(
    {.name = "the store",
     .present = [] { return Scenes::FindFirst<BillingSheet>() != nullptr; },
     .solve = [](Driver&, int) { return DriverAnswer::Error("the store waits for Buy or Cancel"); },
     .layer = 1000});
