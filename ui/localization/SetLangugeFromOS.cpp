#include "ui/localization/SetLangugeFromOS.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "platform/DeviceProperties.h"

#include <algorithm>

static constexpr std::string_view kOverride = "settings_override_language";
static const JoinedSetting chosenOnEither(kOverride);
static const Choice choice("lastLanguageChange", "Language");

DESCRIBE(SetLangugeFromOS, Component) {
  FIELDS(disableLanguageSelection);
}

static const SceneManagers::Entry setLangugeFromOSManager(kAllGames, "Localization",
                                                          {SceneType::Bootstrap}, -100,
                                                          [](SceneObject& object) {
                                                            object.Add<Localization>();
                                                            object.Add<SetLangugeFromOS>();
                                                          });

static const Step gameName(kAllGames, ZareRir::GameStarts(), -100, [] {
  Localization::SetGameName(App::Configuration()->appConfig->gameName);
});

void SetLangugeFromOS::OnCreated() {
  localization = Get<Localization>();
  if (disableLanguageSelection) active = false;
  if (!SetupLanguage() && localization)
    localization->setLocalizedCurrency(MetaGame().GetSpecialCurrencyLocalizationKey());
}

bool SetLangugeFromOS::SetupLanguage() {
  if (Prefs::GetInt(kOverride) > 0) return false;
  std::string candidate = checkIfLanguageExists(DeviceProperties::LocaleFromDevice());
  if (candidate.empty()) candidate = "en";
  if (candidate == previousLanguage) return false;
  previousLanguage = candidate;
  SetLanguage(candidate);
  return true;
}

void SetLangugeFromOS::NoteChoice() {
  Prefs::SetInt(kOverride, 1);
  choice.Note();
}

std::string SetLangugeFromOS::checkIfLanguageExists(std::string_view deviceLocale) {
  const std::string locale = ToLower(deviceLocale);
  const std::vector<std::string> offered = MetaGame().GetSupportedLanguageNames();
  const auto first = [&](auto fits) {
    const auto found = std::find_if(offered.begin(), offered.end(),
                                    [&](const std::string& code) { return fits(ToLower(code)); });
    return found == offered.end() ? std::string() : *found;
  };
  std::string code = first([&](const std::string& c) { return c == locale; });
  if (code.empty()) code = first([&](const std::string& c) { return locale.starts_with(c); });
  if (code.empty()) code = first([&](const std::string& c) { return c.starts_with(locale); });
  return code;
}

void SetLangugeFromOS::SetLanguage(std::string_view code) {
  if (!localization) localization = Get<Localization>();
  if (!localization) return;
  localization->SetCurrentLanguage(code);
  Localization::SetGameName(App::Configuration()->appConfig->gameName);
  localization->setLocalizedCurrency(MetaGame().GetSpecialCurrencyLocalizationKey());
}
