/*
 * Shows a message in a bar for a few seconds. ShowMessage fills the parts and starts Stay, which
 * fades the bar in, waits, fades it out and calls Hide; isMessageShowing_ turns other messages
 * away until then. Apart from that, OnUpdate fades the whole component against the traced word.
 */
#include "words/board/WGGameplayMessage.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/OneAtATime.h"
#include "words/hints/HintFeatureManager.h"
#include "words/input/TextPreview.h"

DESCRIBE(WGGameplayMessage, Component) {
  REQUIRED(message_group, message_canvas_group, message_text);
  FIELDS(letterNoObj, letterNoText);
}

static constexpr float kGameplayMessageFade = 0.3f, kUp = 3.5f;  // seconds

void WGGameplayMessage::OnUpdate() {
  const TextPreview* const word = TextPreview::instance();
  // The two alphas add up to 1: with the word at 0.25 the bar is at 0.75.
  if (word) Get<FadeGroup>()->SetAlpha(1 - word->content->Get<FadeGroup>()->alpha());
}

bool WGGameplayMessage::ShowMessage(std::string_view message, bool showLetterNo, int letterCount) {
  if (isMessageShowing_ || !running()) return false;
  isMessageShowing_ = true;
  message_text->SetText(message);
  if (letterNoObj) letterNoObj->SetActive(showLetterNo);
  if (letterNoText) letterNoText->SetText(ToText(letterCount));
  message_group->SetActive(true);
  StartRoutine(Stay());
  return true;
}

Routine WGGameplayMessage::Stay() {
  co_await Tween::Alpha(message_canvas_group->object(), 1, kGameplayMessageFade);
  // The time counts from the end of the fade-in.
  const double end = Time::realNow() + kUp;
  co_await Until([this, end] {
    return Time::realNow() > end || OneAtATime::IsCovered(object()) || HintFeatureManager::Speaks();
  });
  co_await Tween::Alpha(message_canvas_group->object(), 0, kGameplayMessageFade);
  Hide();
}

void WGGameplayMessage::Hide() {
  // OnEnabled comes here too, which clears away a message that was cut short when the component
  // was disabled.
  message_canvas_group->SetAlpha(0);
  message_group->SetActive(false);
  isMessageShowing_ = false;
}
