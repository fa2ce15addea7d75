#include "ui/windows/DisplayWordDefinition.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"

#include <utility>

static const auto described =
    Describe<DisplayWordDefinition, Component>("DisplayWordDefinition")
        .Required("wordText", &DisplayWordDefinition::wordText)
        .Required("wordTypeText", &DisplayWordDefinition::wordTypeText)
        .Required("definitionText", &DisplayWordDefinition::definitionText)
        .Required("closeButton", &DisplayWordDefinition::closeButton);

Steps<>& DisplayWordDefinition::LeftWhileLoading() {
  static auto& steps = *new Steps<>;
  return steps;
}

void DisplayWordDefinition::OpenButLoad(std::string_view word) {
  wordText->SetText(word);
  wordTypeText->SetText("");
  definitionText->SetText("");
  showLoading_ = true;
}

void DisplayWordDefinition::Init(const Json& record) {
  showLoading_ = false;
  StopRoutine(dots_);
  wordText->SetText(record[lookup].Text());
  wordTypeText->SetText(Lower(record[category].Text()));
  definitionText->SetText(record[definition].Text());
}

void DisplayWordDefinition::OnEnabled() {
  if (std::exchange(showLoading_, false)) dots_ = StartRoutine(AppendDots());
}

Routine DisplayWordDefinition::AppendDots() {
  constexpr double kStep = 0.3;
  for (int dots = 0;; dots = (dots + 1) % 4) {
    definitionText->SetText(Repeat(" . ", dots));
    co_await Seconds(kStep);
  }
}

void DisplayWordDefinition::OnStart() {
  if (auto* const button = closeButton->Get<Button>())
    button->clicked.Add(this, [this] { DisableMe(); });
}

void DisplayWordDefinition::OnUpdate() {
  if (!checkTouchedMe()) return;
  SetEnabled(false);
  DisableMe();
}

bool DisplayWordDefinition::checkTouchedMe() const {
  if (!Input::pressed()) return false;
  const Graphic* const hit = Screen::Hit(Input::position());
  return !hit || (hit->object() != object() && !hit->object()->IsBelow(object()));
}

void DisplayWordDefinition::DisableMe() {
  object()->SetActive(false);
}

void DisplayWordDefinition::OnDisabled() {
  if (!object()->activeInTree() && wordTypeText->text().empty()) LeftWhileLoading().Run();
}
