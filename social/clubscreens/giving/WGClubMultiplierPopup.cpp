/*
 * Sells a raise of the club's multiplier for coins or gems, whichever the game's setting names.
 * Creation trims the server's options to what can be shown, then draws balance, multiplier, prices
 * and buttons in that order, since the later ones build on the multiplier read before. A tap
 * checks the connection and the funds, sends the order and locks the buttons until
 * OnAddMultiplierSuccess. The flag buying_ tells the popup's own running purchase from an order
 * left open, which hides the purpose and shows the waiting sign instead.
 */
#include "social/clubscreens/giving/WGClubMultiplierPopup.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Orders.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "net/PanelryNetworkedButton.h"
#include "social/clubs/Guild.h"
#include "social/clubs/LeaguesEconomy.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

namespace KVQ::Social::Leagues {

using enum TrackerPurchasePoints;

DESCRIBE(WGClubMultiplierPopup, Component) {
  REQUIRED(statviewText, currentMultiplierText, currentMultiplierOverlay, multiplierButtons,
           multiplierTexts, costTexts, closeButton, storeButton, purpose, orderWaits,
           trailParticles, burstParticles);
  FUNCTIONS(OnMyGuildUpdate);
  // Both names must stay the same as those OnCreated gives to the NotificationCenter. Coins and
  // gems share one handler because Balance picks the right one itself.
  Function("CoinsStatViewUpdate", &WGClubMultiplierPopup::ShowBalance);
  Function("GemStatViewUpdate", &WGClubMultiplierPopup::ShowBalance);
}

static constexpr TrackerPurchasePoints kPurchasePoints[] = {
    Leagues_Multiplier_Option_1_OOC, Leagues_Multiplier_Option_2_OOC,
    Leagues_Multiplier_Option_3_OOC, Leagues_Multiplier_Option_4_OOC};

static CurrencyType Currency() {
  return MetaGame().leaguesMultiplierCostCoins() ? CurrencyType::credits : CurrencyType::gems;
}

static Decimal Balance() {
  return Currency() == CurrencyType::credits ? App::Player()->credits() : App::Player()->gems();
}

void WGClubMultiplierPopup::OnCreated() {
  Observe(this, {LeaguesNotifyType::OnMyGuildUpdate});
  costScale = LeaguesEconomy::MultiplierCostScale;
  multiplierValues = LeaguesEconomy::MultiplierOptions;
  // An option needs a value, a button and a purchase point, so the shortest list sets the count:
  // five values with four buttons and four points leave four. Later loops run over
  // multiplierValues and may index the others by it.
  multiplierValues.resize(
      std::min({multiplierValues.size(), multiplierButtons.size(), std::size(kPurchasePoints)}));
  closeButton->clicked.Add(this, &WGClubMultiplierPopup::OnCloseClicked);
  storeButton->clicked.Add(this, &WGClubMultiplierPopup::OnStoreButtonClicked);
  for (int i = 0; i < std::ssize(multiplierButtons); ++i) {
    if (i >= std::ssize(multiplierValues)) {
      SetShown(multiplierButtons[i], false);
      continue;
    }
    multiplierTexts[i]->SetText(Format("x{0}", InPlayersLanguage(ToText(multiplierValues[i]))));
    multiplierButtons[i]->OnConnectionClick.Add(
        this, [this, i](bool connected) { ContributeMultiplier(i, connected); });
  }
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   {"CoinsStatViewUpdate", "GemStatViewUpdate"});
  ShowBalance();
  UpdateCurrentMultiplier(false);
  // Must come before the buttons are unlocked, as the limit there is tested against the multiplier
  // read here and not the initial 1.0.
  UpdateMultiplierCosts();
  ToggleButtonsInteractable(true);
}

// ---- its look ----

void WGClubMultiplierPopup::ShowBalance() {
  // While a purchase runs the balance on show stands still. OnAddMultiplierSuccess clears the flag
  // first and then calls this to catch up.
  if (!buying_) statviewText->Set(Balance());
}

void WGClubMultiplierPopup::ReadMultiplier() {
  // Without a club the last known value stays.
  if (const GuildPtr club = Clubs()->MyGuild()) currentMultiplier = club->LeaguePointsMultiplier;
}

Decimal WGClubMultiplierPopup::CalculateMultiplierCost(const Decimal& increase) const {
  // Rounded up to a whole amount. With a scale of 10, a step of 0.5 costs 0.5 * 2 * 2 * 10 = 20 at
  // a multiplier of 2, and 45 at 3, so prices must be worked out anew after each raise.
  return (increase * currentMultiplier * currentMultiplier * costScale).Ceiling();
}

void WGClubMultiplierPopup::UpdateCurrentMultiplier(bool animate) {
  if (!animate) ReadMultiplier();  // else the prices beside it have done so
  currentMultiplierText->SetText(Format("x{0}", InPlayersLanguage(ToText(currentMultiplier))));
  if (!animate) return;
  // Ends a punch still running, so that the new one starts from the resting scale.
  Tween::CompleteAll(currentMultiplierText->object());
  Tween::PunchScale(currentMultiplierText->object(), {0.3f, 0.3f}, 0.45f, 1, 0.5f);
  Sequence(this)
      .Append(Tween::Alpha(currentMultiplierOverlay, 0.15f, 0.15f))
      .Append(Tween::Alpha(currentMultiplierOverlay, 0, 0.3f));
}

void WGClubMultiplierPopup::UpdateMultiplierCosts() {
  ReadMultiplier();
  for (size_t i = 0; i < multiplierValues.size(); ++i)
    costTexts[i]->SetText(AmountText(CalculateMultiplierCost(multiplierValues[i])));
}

// Until it is known what an order has done, nobody knows the price of the next.
void WGClubMultiplierPopup::ToggleButtonsInteractable(bool interactable) {
  const bool ordered = Orders::IsOpen(LeaguesServerController::multiplier_index);
  // An order opened by this popup's running purchase does not bring up the waiting sign; the
  // tapped button shows its own waiting state.
  purpose->SetActive(!ordered || buying_);
  orderWaits->SetActive(ordered && !buying_);
  // The limit itself may be reached: at 998.5 a step of 0.5 makes 999 and is allowed, while a step
  // of 1 would make 999.5 and stays locked.
  for (size_t i = 0; i < multiplierValues.size(); ++i)
    multiplierButtons[i]->SetInteractable(interactable && !ordered &&
                                          currentMultiplier + multiplierValues[i] <= maxMultiplier);
  storeButton->SetInteractable(interactable);
}

void WGClubMultiplierPopup::OnMyGuildUpdate() {
  // Updates matter here only while an order left open is being waited for. In a running purchase
  // the sign is hidden, so an update cannot unlock the buttons early.
  if (!orderWaits->active()) return;
  UpdateCurrentMultiplier(false);
  UpdateMultiplierCosts();
  ToggleButtonsInteractable(true);
}

// ---- a purchase ----

void WGClubMultiplierPopup::ContributeMultiplier(int index, bool connected) {
  if (buying_) return ToggleButtonsInteractable(false);
  if (!connected) {
    WGMessagePopup::TellOffline([] { MetaGame().ShowPanelryMonolith<WGClubMultiplierPopup>(); });
    return OnCloseClicked();
  }
  currentIndex = index;
  // Worked out from the multiplier last read, the same one the price labels were drawn with, so
  // the player is charged what the button says.
  const Decimal price = CalculateMultiplierCost(multiplierValues[index]);
  if (!WGStoreProxy::Affords({price, Currency()}, kPurchasePoints[index], {.from = this})) return;
  // Set before the buttons are redrawn, which depends on it, and before the request goes out, so
  // that the answer finds it set.
  buying_ = true;
  ToggleButtonsInteractable(false);
  multiplierButtons[index]->WaitingStatus(true);
  // The option is passed counted from one, the button index from zero.
  Clubs()->ContributeMultiplier(index + 1, multiplierValues[index], price,
                                {this, &WGClubMultiplierPopup::OnAddMultiplierSuccess});
}

void WGClubMultiplierPopup::OnAddMultiplierSuccess(bool success) {
  buying_ = false;
  multiplierButtons[currentIndex]->WaitingStatus(false);
  UpdateMultiplierCosts();
  // The second tap of a double one would pay the new price unseen.
  ToggleButtonsInteractable(false);
  After(0.5f, "new prices", [this] { ToggleButtonsInteractable(true); });
  ShowBalance();
  if (!success) {
    // With the order still open the outcome is not known, so no failure is reported; the waiting
    // sign is already up and OnMyGuildUpdate takes over from there.
    if (!Orders::IsOpen(LeaguesServerController::multiplier_index)) TellOfFailure();
    return UpdateCurrentMultiplier(false);
  }
  PlaySound("ClubGift");
  trailParticles->object()->SetWorldPosition(
      multiplierButtons[currentIndex]->object()->worldPosition());
  // Ten particles for each whole point of the step: 0.5 sends 5, 2 sends 20.
  trailParticles->Burst((multiplierValues[currentIndex] * 10).ToInt());
  burstParticles->Play();
  // The prices are new at once, but the multiplier keeps its old text until this delay ends,
  // leaving the trail time to fly.
  Tween::Delay(this, 0.75f, {this, [this] { UpdateCurrentMultiplier(true); }}).InRealTime();
}

void WGClubMultiplierPopup::OnCloseClicked() {
  KVQWindow::CloseWindow(object());
}

void WGClubMultiplierPopup::OnStoreButtonClicked() {
  WGStoreProxy::Open(Leagues_Multiplier_Store_Button, {.outOf = Currency(), .from = this});
}

}  // namespace KVQ::Social::Leagues
