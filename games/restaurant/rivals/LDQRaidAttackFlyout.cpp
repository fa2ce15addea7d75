/*
 * Slides a banner with one article in, lets it stay, slides it out, and then goes on with the
 * waiting article or closes its window. Enabling it starts the movement but fills in nothing, so
 * whoever opens it must call Setup too.
 */
#include "games/restaurant/rivals/LDQRaidAttackFlyout.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQRaidAttackFlyout, NewsView) {
  REQUIRED(windowRT, tapArea);
  FIELDS(slideInDuration, stayDuration, slideOutDuration, slideInEase, slideOutEase, anchorYMax,
         anchorYMin);
}

// The schedule asks for this through IsShowing, so that a second blow waits instead of opening
// another banner.
static Ref<LDQRaidAttackFlyout> showing;

bool LDQRaidAttackFlyout::IsShowing() {
  return static_cast<bool>(showing);
}

void LDQRaidAttackFlyout::Setup(const NewsArticle& article) {
  ShowIcons(article);
  const std::string& name = article.sender.name;
  if (article.action == NewsArticle::kStole) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> stole <color=#FFB631>{1}</color> from you",
                             name, Stolen(article)));
  } else if (article.action == NewsArticle::kAttack) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> attacked your Restaurant", name));
  } else if (article.action == NewsArticle::kTried) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> tried to attack your Restaurant", name));
    // A blocked attack during play leaves the shield icons to the banner; the schedule refreshes
    // the screens itself only for blows of an absence.
    for (LDQShieldsTopUI* const row : Scenes::FindAll<LDQShieldsTopUI>())
      row->UpdateShieldsIcon(LDQPlayer::Instance()->shields, false);
  }
}

void LDQRaidAttackFlyout::OnCreated() {
  tapArea->clicked.Add(this, &LDQRaidAttackFlyout::OnClickFlyout);
}

void LDQRaidAttackFlyout::OnEnabled() {
  showing = this;
  windowRT->SetAnchored({0, anchorYMin});
  StartRoutine(SlideInAndOut());
}

// With the default durations one article takes 0.5 + 2 + 0.5 seconds and a pause of 0.5, so 3.5 in
// all.
Routine LDQRaidAttackFlyout::SlideInAndOut() {
  co_await SlideIn();
  co_await SlideOut();
}

// On its way it crosses buttons, which keep the taps that are meant for them.
void LDQRaidAttackFlyout::TakeTaps(bool takes) {
  windowRT->Get<FadeGroup>()->SetBlocksInput(takes);
}

Routine LDQRaidAttackFlyout::SlideIn() {
  PlaySound("RivalStrikes");
  if (auto* const slot = LDQSlotUIManager::Instance()) slot->ShakeScreen();
  co_await Tween::AnchoredY(windowRT, anchorYMax, slideInDuration).SetEase(slideInEase);
  TakeTaps(true);
  co_await Seconds(stayDuration);
}

Routine LDQRaidAttackFlyout::SlideOut() {
  // Comes first, so that a second tap can't start the slide out anew.
  TakeTaps(false);
  co_await Tween::AnchoredY(windowRT, anchorYMin, slideOutDuration).SetEase(slideOutEase);
  co_await Seconds(0.5);
  ShowNextOrClose();
}

void LDQRaidAttackFlyout::OnClickFlyout() {
  // The stopped routine would otherwise finish its stay and slide out a second time, and a tween
  // still running would pull at the same position.
  StopAllRoutines();
  Tween::KillAll(windowRT.get());
  StartRoutine(SlideOut());
}

// The banner is reused without being enabled again: SlideOut has left it at anchorYMin, where
// SlideIn expects it.
void LDQRaidAttackFlyout::ShowNextOrClose() {
  const auto article = LDQRaidAttackManager::Instance()->ScheduleAPI->GetNextArticle();
  if (!article) return KVQWindow::CloseWindow(object());
  Setup(*article);
  StartRoutine(SlideInAndOut());
}

}  // namespace Larderlux
