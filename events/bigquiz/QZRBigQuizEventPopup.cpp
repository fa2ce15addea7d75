#include "events/bigquiz/QZRBigQuizEventPopup.h"

#include "app/App.h"
#include "app/Games.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/data/Clock.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/Weekday.h"

using This = QZRBigQuizEventPopup;
using L = Localization;
static const auto described = Describe<This, PrizePopup>("QZRBigQuizEventPopup")
                                  .Required("descText", &This::descText)
                                  .Required("progressText", &This::progressText)
                                  .Required("rewardText", &This::rewardText)
                                  .Required("contineButtonText", &This::contineButtonText)
                                  .Required("fillBar", &This::fillBar)
                                  .Required("continueButton", &This::continueButton)
                                  .Required("gemAnim", &This::gemAnim);

void This::SetupUI() {
  QZRBigQuizEvent* const event = QZRBigQuizEvent::Instance;
  if (!event) return;
  const bool ready = event->IsRewardReadyToCollect();
  const EventProgress bar = *event->GetProgressBar();
  ShowPrizeFace(ready);
  fillBar->SetFill(bar.value);
  progressText->SetText(bar.text);
  rewardText->SetText(Concat(ready && App::Game() == GameId::Quizline ? "+" : "", event->reward));

  if (ready) {
    contineButtonText->SetText(L::Localize("collect_upper", "COLLECT"));
    continueButton->clicked.Set(this, &This::Collect);
    descText->SetText(Concat(
        Format(L::Localize("big_quiz_reward", "Congratulations! You've completed {0} levels!"),
               event->levelsNeeded),
        "\n", L::Localize("collect_your_reward_exc", "Collect your reward!")));
    return;
  }
  const DateTime end = Clock::ToLocal(event->GetTimeEnd());
  contineButtonText->SetText(L::Localize("continue_upper", "CONTINUE"));
  continueButton->clicked.Set(this, [this] { Close(); });
  descText->SetText(Format(
      L::Localize("big_quiz_popup", "Complete {0} levels by {1} at {2} to get a huge reward!"),
      event->levelsNeeded, Weekday(end), end.Format("hh:mm tt")));
}

void This::Collect() {
  QZRBigQuizEvent* const event = QZRBigQuizEvent::Instance;
  if (!event || !event->IsRewardReadyToCollect()) return Close();
  event->OnCollect();
  FlyPrize(*continueButton, *gemAnim, event->reward);
  WordGameEventsController::OnEventHandlerProgress();
}
