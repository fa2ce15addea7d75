#include "events/bigquiz/QZRBigQuizEventPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/Weekday.h"

DESCRIBE(QZRBigQuizEventPopup, PrizePopup) {
  REQUIRED(descText, progressText, rewardText, contineButtonText, fillBar, continueButton, gemAnim);
  FIELDS(prizeSign);
}

void QZRBigQuizEventPopup::SetupUI() {
  QZRBigQuizEvent* const event = QZRBigQuizEvent::Instance;
  if (!event) return;
  const bool ready = event->IsRewardReadyToCollect();
  const EventProgress bar = *event->GetProgressBar();
  ShowPrizeFace(ready);
  fillBar->SetFill(bar.value);
  progressText->SetText(bar.text);
  rewardText->SetText(Concat(ready ? prizeSign : "", AmountText(event->reward)));

  if (ready) {
    contineButtonText->SetText(Localization::Localize("collect_upper", "COLLECT"));
    continueButton->clicked.Set(this, &QZRBigQuizEventPopup::Collect);
    descText->SetText(
        Concat(Format(Localization::Localize(
                          "big_quiz_reward", "Congratulations! You've completed {0} levels!",
                          "Congratulations! You've completed {0} level!", event->levelsNeeded),
                      event->levelsNeeded),
               "\n", Localization::Localize("collect_your_reward_exc", "Collect your reward!")));
    return;
  }
  const DateTime end = LocalDeadline(event->GetTimeEnd());
  contineButtonText->SetText(Localization::Localize("continue_upper", "CONTINUE"));
  continueButton->clicked.Set(this, [this] { Close(); });
  descText->SetText(
      Format(Localization::Localize(
                 "big_quiz_popup", "Complete {0} levels by {1} at {2} to get a huge reward!",
                 "Complete {0} level by {1} at {2} to get a huge reward!", event->levelsNeeded),
             event->levelsNeeded, Weekday(end),
             end.Format(Localization::Localize("event_clock_pattern", "hh:mm tt"))));
}

void QZRBigQuizEventPopup::Collect() {
  QZRBigQuizEvent* const event = QZRBigQuizEvent::Instance;
  if (!event || !event->IsRewardReadyToCollect()) return Close();
  event->OnCollect();
  FlyPrize(*continueButton, *gemAnim, event->reward);
  WordGameEventsController::OnEventHandlerProgress();
}
