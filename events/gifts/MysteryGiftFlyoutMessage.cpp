/*
 * Drops a line of text into view, holds it briefly and takes it away again. ShowMessage claims
 * isMessageShowing and starts the routine, which takes its turn among other things on the screen
 * through OneAtATime and frees the flag as its last step.
 */
#include "events/gifts/MysteryGiftFlyoutMessage.h"

#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/OneAtATime.h"

DESCRIBE(MysteryGiftFlyoutMessage, Component) {
  REQUIRED(message_group, message_text);
}
static const StagePart part(kWordGames, StagePart::Flying, 20, "events/gifts/Promise");

void MysteryGiftFlyoutMessage::OnStart() {
  message_group->SetActive(isMessageShowing);  // the board may have loaded before this start
}

bool MysteryGiftFlyoutMessage::ShowMessage(std::string_view text) {
  // The flag is set in the same step as it is read, so a second call during the routine changes
  // neither text nor movement.
  if (std::exchange(isMessageShowing, true)) return false;
  message_text->SetText(text);
  message_group->SetActive(true);
  StartRoutine(FlyInAndOut());
  return true;
}

Routine MysteryGiftFlyoutMessage::FlyInAndOut() {
  constexpr float kInSight = 110, kAway = 450;
  co_await Seconds(0.5);
  co_await While([] { return OneAtATime::MustWait(); });
  OneAtATime::Begin(*message_group);
  PlaySound("MysteryGiftPromise");
  Tween::AnchoredY(message_group, kInSight, 0.25f);
  const double end = Time::now() + 2.5;
  // Leaves after 2.5 seconds, or sooner if something covers it.
  co_await Until([end] { return Time::now() > end || OneAtATime::IsCovered(); });
  co_await Tween::AnchoredY(message_group, kAway, 0.25f);
  // The turn is given back only when the line is out of sight.
  OneAtATime::End(*message_group);
  message_group->SetActive(false);
  isMessageShowing = false;
}
