#include "games/restaurant/rivals/LDQRaidAttackFlyout.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

using This = LDQRaidAttackFlyout;
static const auto described = Describe<This, NewsView>("LDQRaidAttackFlyout")
                                  .Required("windowRT", &This::windowRT)
                                  .Required("tapArea", &This::tapArea)
                                  .Field("slideInDuration", &This::slideInDuration)
                                  .Field("stayDuration", &This::stayDuration)
                                  .Field("slideOutDuration", &This::slideOutDuration)
                                  .Field("slideInEase", &This::slideInEase)
                                  .Field("slideOutEase", &This::slideOutEase)
                                  .Field("anchorYMax", &This::anchorYMax)
                                  .Field("anchorYMin", &This::anchorYMin);

static Ref<This> showing;

bool This::IsShowing() {
  return static_cast<bool>(showing);
}

void This::Setup(const NewsArticle& article) {
  ShowIcons(article);
  const std::string& name = article.sender.name;
  if (article.action == NewsArticle::kStole) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> stole <color=#FFB631>{1}</color> from you",
                             name, article.amount));
  } else if (article.action == NewsArticle::kAttack) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> attacked your Restaurant", name));
  } else if (article.action == NewsArticle::kTried) {
    bodyText->SetText(Format("<color=#FFF770>{0}</color> tried to attack your Restaurant", name));
    for (LDQShieldsTopUI* const row : Scenes::FindAll<LDQShieldsTopUI>())
      row->UpdateShieldsIcon(LDQPlayer::Instance()->shields, false);
  }
}

void This::OnCreated() {
  tapArea->clicked.Add(this, &This::OnClickFlyout);
}

void This::OnEnabled() {
  showing = this;
  windowRT->SetAnchored({0, anchorYMin});
  StartRoutine(SlideInAndOut());
}

Routine This::SlideInAndOut() {
  co_await SlideIn();
  co_await SlideOut();
}

Routine This::SlideIn() {
  leaving_ = false;
  PlaySound("RivalStrikes");
  if (auto* const slot = LDQSlotUIManager::Instance()) slot->ShakeScreen();
  co_await Tween::AnchoredY(windowRT, anchorYMax, slideInDuration).SetEase(slideInEase);
  co_await Seconds(stayDuration);
}

Routine This::SlideOut() {
  leaving_ = true;
  co_await Tween::AnchoredY(windowRT, anchorYMin, slideOutDuration).SetEase(slideOutEase);
  co_await Seconds(0.5);
  ShowNextOrClose();
}

void This::OnClickFlyout() {
  if (leaving_) return;
  StopAllRoutines();
  Tween::KillAll(windowRT.get());
  StartRoutine(SlideOut());
}

void This::ShowNextOrClose() {
  const auto article = LDQRaidAttackManager::Instance()->ScheduleAPI->GetNextArticle();
  if (!article) return KVQWindow::CloseWindow(object());
  Setup(*article);
  StartRoutine(SlideInAndOut());
}

}  // namespace Larderlux
