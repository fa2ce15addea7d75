/*
 * Opens the debug panel on a double tap, flashes the tab after an error, and switches the tab's
 * look on and off. The tab's alpha is set at each update from its own visible_, which
 * ToggleHideButton changes along with the shared flag.
 */
#include "debug/panel/DebugTab.h"

#include "app/support/KVQDebug.h"
#include "debug/panel/DebugPanel.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"

#include <cmath>

DESCRIBE(DebugTab, Component) {
  REQUIRED(look);
  FUNCTIONS(OnTap);
}
DESCRIBE(HideKVQDebug, Component) {
  REQUIRED(strikeThrough);
}

void DebugTab::OnTap() {
  constexpr double kDoubleTap = 0.5;
  // Taps at 10.0 and 10.3 open the panel. The reset to -1 makes a third at 10.5 count as a first
  // one again.
  const double before = std::exchange(lastTap_, Time::realNow());
  if (lastTap_ - before > kDoubleTap) return;
  lastTap_ = -1;
  DebugPanel::Show();
}

void DebugTab::OnUpdate() {
  // Once set this stays set, so later errors do not make the tab flash again.
  errorSeen_ |= KVQDebug::errorOccurred() && DebugPanel::IsVisible();
  const bool flashes = KVQDebug::errorOccurred() && !errorSeen_;
  const bool dim = flashes && std::fmod(Time::realNow(), 0.6) < 0.3;
  look->Get<FadeGroup>()->SetAlpha(!visible_ ? 0 : dim ? 0.3f : 1);
}

// ---- the button that hides it ----

bool& HideKVQDebug::hidden = PerWorld(false);

void HideKVQDebug::OnCreated() {
  Get<Button>()->clicked.Add(this, &HideKVQDebug::OnClick);
  strikeThrough->Get<FadeGroup>()->SetAlpha(0);
}

void HideKVQDebug::OnClick() {
  Tween::Alpha(strikeThrough, hidden ? 1 : 0, 0.2f).InRealTime();
  ToggleHideButton({});
}

void HideKVQDebug::ToggleHideButton(std::string_view overrideMessage) {
  hidden = !hidden;
  // Without a tab in the scenes the flag still changes and the messages still appear.
  if (SceneObject* const tab = Scenes::FindTagged(DebugTab::kTag))
    tab->Get<DebugTab>()->SetVisible(!hidden);
  if (!overrideMessage.empty()) DebugMessageDisplay::DisplayMessage(overrideMessage, 1);
  DebugMessageDisplay::DisplayMessage(
      hidden ? "The Quorvale debug tab will now be <b>hidden</b>.\n"
               "(You can still double-tap the area to open the debug panel)"
             : "The Quorvale debug tab will be <b>visible</b>",
      3);
}
