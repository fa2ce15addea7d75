/*
 * Picks the theme at the start and changes it on request. Both ways end in Wear, which keeps the
 * theme and its published name in step.
 */
#include "ui/themes/ThemesHandler.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "engine/data/Log.h"

DESCRIBE(ThemesHandler, Component) {}

static const Step add(kAllGames, App::Modules(), 0, [](App& app) {
  if (App::Configuration()->gameConfig->themesEnabled) app.GetOrAdd<ThemesHandler>();
});

void ThemesHandler::InitKestrelSingleton() {
  App::SetThemesHandler(this);
  UITheme* chosen = nullptr;
  if (const auto& configured = App::Configuration()->Themes) {
    const auto stored = ValueOf<Themes>(Prefs::GetString(pref_theme_key));
    // An unknown stored name, or a theme that this game lacks, leads to the first configured
    // theme, and without any to plain_.
    if (stored) chosen = configured->Find(*stored);
    if (!chosen && !configured->themes.empty()) chosen = configured->themes.front();
  }
  Wear(chosen ? chosen : &plain_);
}

void ThemesHandler::OnDestroyed() {
  if (App::ThemesHandler() == this) App::SetThemesHandler(nullptr);
}

void ThemesHandler::Wear(UITheme* chosen) {
  // Must not be null, as CurrentThemeName reads through it right away.
  theme = chosen;
  App::SetCurrentThemeName(CurrentThemeName());
}

std::string ThemesHandler::CurrentThemeName() const {
  return theme->themeType == Themes::None ? "" : ToText(theme->themeType);
}

void ThemesHandler::SwapTheme(Themes type) {
  const auto& configured = App::Configuration()->Themes;
  UITheme* const wanted = configured ? configured->Find(type) : nullptr;
  if (!wanted) return Log::Error("ThemesHandler.SwapTheme(). Could not find theme: ", type);
  // The new theme is in place before the reload, so that the scene is built with it.
  Wear(wanted);
  Prefs::SetString(pref_theme_key, NameOf(type));
  MetaGame().ReloadScene(true);
  NotificationCenter::DefaultCenter()->PostNotification(this, Notification_OnThemeChanged);
}
