/*
 * Runs the window of a goal by switching one set of parts between two faces, which a subclass
 * picks by ShowInfoView or ShowCollectView. The window's refreshed event keeps the time left
 * current. A press on the collect button goes through OnClick_CollectButton to Collect, which lets
 * the given action pay and learns what came in by comparing the player's balances before and
 * after.
 */
#include "events/frame/goal/GoalPopup.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/goal/Prize.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"

DESCRIBE(GoalWindow, Component) {
  REQUIRED(description, progressText, progressBar, prize, collectButton, timerGroup, victorySystem,
           buyButton);
}
DESCRIBE(GoalPopup, EventPopup) {}

static constexpr float kPraiseSize = 58;

GoalWindow& GoalPopup::parts() const {
  return *Get<GoalWindow>();
}

void GoalPopup::OnCreated() {
  window().refreshed.Add(this, &GoalPopup::UpdateEventTimer);
  window().playButton->clicked.Add(this, &GoalPopup::OnClick_PlayButton);
  PanelryNetworkedButton& collect = *parts().collectButton;
  // A normal button has no connection to report, so it passes true. Otherwise the handler waits
  // for OnConnectionClick, which brings the answer itself.
  if (collect.behaveAsNormalButton)
    collect.clicked.Add(this, [this] { OnClick_CollectButton(true); });
  else
    collect.OnConnectionClick.Add(this, &GoalPopup::OnClick_CollectButton);
}

// ---- its faces ----

void GoalPopup::ShowInfoView(std::string_view description, const EventReward& prize) {
  ShowView(false, description, prize);
}

void GoalPopup::ShowCollectView(std::string_view description, const EventReward& prize) {
  ShowView(true, description, prize);
  PlaySound("GoalReached");
}

void GoalPopup::ShowView(bool collects, std::string_view description, const EventReward& prize) {
  parts().description->SetText(description);
  // Only the prize's face changes the text size and buyButton; the other leaves both as they were
  // set elsewhere.
  if (collects) {
    parts().description->SetSize(kPraiseSize);
    parts().buyButton->SetActive(false);
  }
  parts().prize->Show(prize);
  parts().collectButton->object()->SetActive(collects);
  parts().victorySystem->SetActive(collects);
  parts().timerGroup->SetActive(!collects);
  window().playButton->object()->SetActive(!collects);
  window().closeButton->object()->SetActive(!collects);
}

void GoalPopup::ShowBar(const EventProgress& progress) {
  Slider& bar = *parts().progressBar;
  // Neither face turns the bar on, so a subclass that wants it calls this besides.
  bar.object()->SetActive(true);
  bar.SetValue(progress.value);
  bar.fill->SetActive(progress.value > 0);
  parts().progressText->SetText(progress.text);
}

std::string GoalPopup::GetEventEndsText() {
  return Localization::Localize("event_ends_in_upper", "EVENT ENDS IN");
}

std::string GoalPopup::GetEventRemainingTime() {
  return TimeLeft::Ticking(window().handler()->GetTimeLeft());
}

void GoalPopup::UpdateEventTimer() {
  window().timeLeft->SetText(
      Concat(Localization::WithColon(GetEventEndsText()), " ", GetEventRemainingTime()));
}

// ---- collecting ----

void GoalPopup::OnClick_CollectButton(bool) {
  Collect([this] { window().handler()->PayWhatItOwes(); });
}

void GoalPopup::Collect(const Action& grant) {
  // The button stays disabled from here on, so a second press while the coins fly cannot pay
  // again.
  if (!parts().collectButton->interactable()) return;
  parts().collectButton->SetInteractable(false);
  WGEventHandler* const handler = window().handler();
  if (!handler || !handler->IsRewardReadyToCollect()) return Close();

  // A reference, so the same object gives the new balances after grant(). With 120 coins before
  // and 145 after, 25 fly.
  const Player& player = *App::Player();
  const Decimal coinsBefore = player.credits();
  const int goldenBefore = player.stars();
  grant();
  const Decimal coins = player.credits() - coinsBefore;
  const int golden = player.stars() - goldenBefore;
  // Nothing came into either balance, so there is nothing to fly.
  if (coins <= Decimal() && golden <= 0) return Close();
  if (golden > 0) parts().prize->Show({GameEventRewardType::GoldenCurrency, golden});
  // Close is handed on, so the window stays until the collector calls it.
  window().collector->Show(coins, golden, {this, &GoalPopup::Close});
}
