/*
 * Answers both review calls through a tween with no delay, with an error that can be set
 * beforehand, and opens a notice instead of the sheet.
 */
#include "platform/outside/InAppReview.h"

#include "engine/play/Options.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "platform/outside/Outside.h"

using Error = InAppReview::Error;

Error& InAppReview::nextError = PerWorld(Error::NoError);

static void Answer(InAppReview::Done done) {
  // Taking the error resets it, so it spoils one answer.
  const Error error = std::exchange(InAppReview::nextError, Error::NoError);
  Tween::Delay(nullptr, 0, [done, error] { done(error); });
}

void InAppReview::RequestReviewFlow(Done done) {
  Answer(done);
}

void InAppReview::LaunchReviewFlow(Done done) {
  // Checked before Answer, which clears it.
  if (nextError == Error::NoError)
    Outside::Open("review", Json().Set("text", Options::current().game));
  Answer(done);
}
