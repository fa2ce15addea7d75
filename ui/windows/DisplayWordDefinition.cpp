/*
 * Fills the card in two steps: OpenButLoad shows the word and marks the card as loading, then Init
 * or OnFailure ends that state and puts text in place of the dots. The dots are a routine that
 * OnEnabled starts, so OpenButLoad has to come before the card is enabled. A card that is disabled
 * while it still loads runs LeftWhileLoading.
 */
#include "ui/windows/DisplayWordDefinition.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"

#include <utility>

DESCRIBE(DisplayWordDefinition, Component) {
  REQUIRED(wordText, wordTypeText, definitionText, closeButton);
}

void DisplayWordDefinition::OpenButLoad(std::string_view word) {
  wordText->SetText(word);
  wordTypeText->SetText("");
  definitionText->SetText("");
  loading_ = true;
}

void DisplayWordDefinition::Init(const Json& record) {
  StopLoading();
  wordText->SetText(record[lookup].Text());
  wordTypeText->SetText(ToLower(record[category].Text()));
  definitionText->SetText(record[definition].Text());
}

void DisplayWordDefinition::OnFailure() {
  StopLoading();
  wordTypeText->SetText("ERROR");
  definitionText->SetText(failureMessage);
}

void DisplayWordDefinition::StopLoading() {
  loading_ = false;
  StopRoutine(dots_);
}

void DisplayWordDefinition::OnEnabled() {
  if (loading_) dots_ = StartRoutine(AppendDots());
}

Routine DisplayWordDefinition::AppendDots() {
  constexpr double kStep = 0.3;
  constexpr std::string_view kDot = " . ", kAll = " .  .  . ";
  // The length goes through 0, 3, 6 and 9 characters; then (9 + 3) % 12 gives 0 again.
  for (size_t length = 0;; length = (length + kDot.size()) % (kAll.size() + kDot.size())) {
    definitionText->SetText(kAll.substr(0, length));
    co_await Seconds(kStep);
  }
}

void DisplayWordDefinition::OnStart() {
  if (auto* const button = closeButton->Get<Button>())
    button->clicked.Add(this, [this] { DisableMe(); });
}

void DisplayWordDefinition::OnUpdate() {
  if (!checkTouchedMe()) return;
  // Stops the updates first, as an override of DisableMe may take a while to end the card.
  SetEnabled(false);
  DisableMe();
}

bool DisplayWordDefinition::checkTouchedMe() const {
  if (!Input::pressed()) return false;
  const Graphic* const hit = Screen::Hit(Input::position());
  return !hit || (hit->object() != object() && !hit->object()->IsBelow(object()));
}

void DisplayWordDefinition::OnDisabled() {
  // The flag is cleared before the listeners run, so they hear of it once for each loading.
  if (std::exchange(loading_, false)) LeftWhileLoading().Run();
}
