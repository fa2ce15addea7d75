/*
 * Sells the hidden tiles of a vowel from a window with five buttons. SetupButtons looks up the
 * hidden places of each vowel, prices them and sets up its button; a click comes back to
 * OnVowelClicked, which prices again, charges, reveals the tiles and sets all buttons up anew. The
 * sign of a cost carries the state throughout: above 0 is a price in coins, below 0 is free, and 0
 * means that the vowel cannot be had. While the window is up, an overlay is held, and OnDisabled
 * gives it back.
 */
#include "events/wordhunt/WGBuyAVowelEventPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/wordhunt/BuyAVowelEventHandler.h"
#include "ui/audio/Play.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/LevelCounters.h"
#include "words/flow/MainController.h"
#include "words/levels/GameLevel.h"

#include <algorithm>

DESCRIBE(WGBuyAVowelEventVowelButton, Component) {
  REQUIRED(button, costText, coinIcon);
}
DESCRIBE(WGBuyAVowelEventPopup, EventPopup) {
  REQUIRED(aButton, eButton, iButton, oButton, uButton);
}
DESCRIBE(WGBuyAVowelInfoPopup, EventPopup) {
  REQUIRED(timerText);
}

static constexpr std::string_view kVowels = "AEIOU";

// ---- one vowel ----

void WGBuyAVowelEventVowelButton::OnCreated() {
  button->clicked.Add(this, [this] {
    // Without the copy, Setup would move a new callback into callback_ while the old one is still
    // running.
    const auto chosen = callback_;  // which sets this button up anew
    chosen(letter_);
  });
}

void WGBuyAVowelEventVowelButton::Setup(char letter, const Decimal& cost,
                                        Callback<void(char)> callback) {
  letter_ = letter;
  callback_ = std::move(callback);
  costText->SetText(cost > 0 ? AmountText(cost) : Localization::Localize("free_upper", "FREE"));
  coinIcon->SetActive(cost > 0);
  // A cost of 0 also gets the text FREE above, so the whole price tag has to be hidden here.
  costText->object()->parent()->SetActive(cost != 0);
  button->SetInteractable(cost != 0);
}

// ---- the five ----

// In board order. A cell in which two words cross comes once.
static WGBuyAVowelEventPopup::Places HiddenPlacesOf(char vowel) {
  // Keeps the line with the cell because DoFreeHint takes both. A crossing cell stays with the
  // first line that has it.
  WGBuyAVowelEventPopup::Places places;
  const WordRegion* const board = WordRegion::instance();
  if (!board) return places;
  for (LineWord* const line : board->lines)
    for (Cell* const cell : line->HiddenCells())
      if (cell->letter == ToText(vowel) &&
          std::ranges::none_of(places, [cell](const auto& place) { return place.second == cell; }))
        places.emplace_back(line, cell);
  return places;
}

Decimal WGBuyAVowelEventPopup::GetCostForVowel(char vowel, const Places& cells) {
  const WordRegion* const board = WordRegion::instance();
  // With no hidden place, no board or no running event the cost is 0, which disables the button.
  if (cells.empty() || !board || !BuyAVowelEventHandler::Instance) return 0;
  // The price counts the vowel in the level's word, not its tiles on the board. At 350, a vowel
  // that stands twice in the word costs 700 even with five tiles hidden. While free, -1 times 2
  // gives -2, which still reads as free.
  const int onWheel = static_cast<int>(std::ranges::count(board->gameLevel->word, vowel));
  return BuyAVowelEventHandler::Instance->GetVowelPrice() * onWheel;
}

WGBuyAVowelEventVowelButton& WGBuyAVowelEventPopup::ButtonOf(char vowel) const {
  // Must stand in the order of kVowels, whose position picks the button: 'I' is at 2 and gets
  // iButton. A letter outside kVowels has no place here.
  WGBuyAVowelEventVowelButton* const buttons[] = {aButton, eButton, iButton, oButton, uButton};
  return *buttons[kVowels.find(vowel)];
}

void WGBuyAVowelEventPopup::OnStart() {
  const WordRegion* const board = WordRegion::instance();
  const MainController* const level = MainController::instance();
  const auto* const coins = level ? level->coinStatViewAnim() : nullptr;
  if ((overlay_ = GameMaskOverlay::Instance())) {
    overlay_->SetBlockRaycasts(true);
    overlay_->SetInteractable(true);
    overlay_->SetOptions(Color{0, 0, 0, 0}, 0.25f, 0.15f);
    overlay_->ShowOverlay(
        {object(), board ? board->object() : nullptr, coins ? coins->object() : nullptr});
  }
  SetupButtons();
}

void WGBuyAVowelEventPopup::SetupButtons() {
  bool anyLeft = false;
  for (const char vowel : kVowels) {
    const Places places = HiddenPlacesOf(vowel);
    // Any vowel with a hidden tile keeps the window open. Without a board no places are found, so
    // it closes as well.
    anyLeft |= !places.empty();
    ButtonOf(vowel).Setup(vowel, GetCostForVowel(vowel, places),
                          {this, &WGBuyAVowelEventPopup::OnVowelClicked});
  }
  if (!anyLeft) AutoClose();
}

static void ComeBack() {
  // The event may have ended while the player was in the store, and then the window stays away.
  if (BuyAVowelEventHandler::Instance) MetaGame().ShowNext<WGBuyAVowelEventPopup>();
}

void WGBuyAVowelEventPopup::OnVowelClicked(char vowel) {
  // Looked up afresh and not kept from SetupButtons, so that the charge and the reveal fit the
  // board as it is at the click.
  const Places places = HiddenPlacesOf(vowel);
  const Decimal cost = GetCostForVowel(vowel, places);  // below 0 while it is free
  if (cost == 0 || closing_) return;
  const Price price{.amount = cost,
                    .source = Format("Vowel - {0}", vowel),
                    .animated = true,
                    .helpsIn = LevelCounters::Key()};
  // A free vowel skips the charge, as its amount is below 0. When the charge does not go through,
  // nothing is revealed and the window makes room, with ComeBack to bring it up again later.
  if (cost > 0 &&
      !WGStoreProxy::Charge(price, TrackerPurchasePoints::buy_vowel_ooc, {.onClose = &ComeBack}))
    return StepAside();

  PlaySound("VowelBought");
  for (const auto& [line, cell] : places)
    WordRegion::instance()->DoFreeHint(line, cell, ButtonOf(vowel).object());
  // Has to precede SetupButtons: it stores the key that ends the free offer, and without it the
  // other vowels would still be shown as FREE.
  BuyAVowelEventHandler::TrackBuyVowelOnLevel(Player::GetLevelForTracking());
  SetupButtons();
}

void WGBuyAVowelEventPopup::StepAside() {
  // Set first, so that a click arriving while the window leaves buys nothing.
  closing_ = true;
  window().StepAside();
}

void WGBuyAVowelEventPopup::AutoClose() {
  // During these two seconds the buttons are already disabled, since without hidden places their
  // costs are 0.
  After(2, "close", {this, &WGBuyAVowelEventPopup::Close});
}

void WGBuyAVowelEventPopup::Close() {
  closing_ = true;
  window().Close();
}

// However it closes, the board goes back to its place.
void WGBuyAVowelEventPopup::OnDisabled() {
  // Clearing overlay_ as it is taken means that a second call closes nothing, and neither does one
  // after OnStart found no overlay.
  if (GameMaskOverlay* const overlay = std::exchange(overlay_, nullptr)) overlay->CloseOverlay();
}

// ---- the explanation ----

void WGBuyAVowelInfoPopup::OnCreated() {
  // Tied to the refresh of the window, so the time left is renewed while it stays open.
  window().refreshed.Add(this, &WGBuyAVowelInfoPopup::UpdateEventTimer);
}

void WGBuyAVowelInfoPopup::UpdateEventTimer() {
  timerText->SetText(BuyAVowelEventHandler::Instance->GetEventRemainingTime());
}
