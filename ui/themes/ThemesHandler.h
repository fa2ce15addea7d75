#pragma once
// Knows the theme that the game wears. The app makes it at the start, while the configuration has
// themes on; reach it through App::ThemesHandler(), which is none otherwise.

#include "app/KestrelSingleton.h"
#include "ui/themes/UITheme.h"

class ThemesHandler : public KestrelSingleton<ThemesHandler> {
 public:
  static constexpr std::string_view pref_theme_key = "chosen_theme";
  static constexpr std::string_view Notification_OnThemeChanged = "Notification_OnThemeChanged";

  UITheme* CurrentTheme() const { return theme; }  // never none
  std::string CurrentThemeName() const;            // empty for the plain look
  // Remembers the theme and loads the scene again in it.
  void SwapTheme(Themes type);

  void OnDestroyed() override;

  UITheme* theme = nullptr;

 private:
  void InitKestrelSingleton() override;
  void Wear(UITheme* theme);

  UITheme plain_;  // for a game without any
};
