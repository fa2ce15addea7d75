#include "words/board/WGGameplayMessage.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"

static const auto described =
    Describe<WGGameplayMessage, Component>("WGGameplayMessage")
        .Required("message_group", &WGGameplayMessage::message_group)
        .Required("message_canvas_group", &WGGameplayMessage::message_canvas_group)
        .Required("message_text", &WGGameplayMessage::message_text)
        .Field("letterNoObj", &WGGameplayMessage::letterNoObj)
        .Field("letterNoText", &WGGameplayMessage::letterNoText);

static constexpr float kFade = 0.3f, kUp = 3.5f;  // seconds

void WGGameplayMessage::OnCreated() {
  if (!isMessageShowing_) Hide();
}

bool WGGameplayMessage::ShowMessage(std::string_view message, bool showLetterNo, int letterCount) {
  if (isMessageShowing_) return false;
  isMessageShowing_ = true;
  message_text->SetText(message);
  if (letterNoObj) letterNoObj->SetActive(showLetterNo);
  if (letterNoText) letterNoText->SetText(ToText(letterCount));
  message_group->SetActive(true);
  Tween::Alpha(message_canvas_group->object(), 1, kFade).SetOwner(this).OnComplete(this, [this] {
    Tween::Delay(this, kUp, {this, &WGGameplayMessage::FadeOut}).InRealTime();
  });
  return true;
}

void WGGameplayMessage::FadeOut() {
  Tween::Alpha(message_canvas_group->object(), 0, kFade)
      .SetOwner(this)
      .OnComplete(this, &WGGameplayMessage::Hide);
}

void WGGameplayMessage::Hide() {
  message_canvas_group->SetAlpha(0);
  message_group->SetActive(false);
  isMessageShowing_ = false;
}
