/*
 * Builds a toggle for each language that has a flag, keeps the marked one in useLanguage and
 * applies it only when the player confirms. The object of each toggle is named after its language
 * code, which is how OnLocalize and OnValueChanged find the language again. Confirming stores the
 * choice, switches the texts, reloads the scene unless one is loading, and closes the window.
 */
#include "ui/menus/settings/WGLanguageSelectPopup.h"

#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneChange.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "ui/localization/SetLangugeFromOS.h"
#include "ui/menus/settings/LanguageSelectToggle.h"

#include <map>

DESCRIBE(WGLanguageSelectPopup, Popup) {
  REQUIRED(togglesParent, flagLanguages, flags, bottom_confirm_group, button_confirm, button_close,
           main_vertical_group);
  Function(Localization::ON_LOCALIZE, &WGLanguageSelectPopup::OnLocalize);
}

// ---- the list ----

std::string WGLanguageSelectPopup::FormatNameToKey(std::string_view name) {
  return Concat(name, "_upper");
}

// In the present language.
static std::string NameOf(std::string_view language) {
  static const std::map<std::string, std::string, std::less<>> defaultLanguageNames = {
      {"en_upper", "ENGLISH"},
      {"es_upper", "SPANISH"},
      {"fr_upper", "FRENCH"},
      {"de_upper", "GERMAN"},
  };
  // "de" gives the key "de_upper" with "GERMAN" beside it; a language outside the table, such as
  // "it", gives "it_upper" with "IT".
  const std::string key = WGLanguageSelectPopup::FormatNameToKey(language);
  const auto name = defaultLanguageNames.find(key);
  return Localization::Localize(
      key, name == defaultLanguageNames.end() ? ToUpper(language) : name->second);
}

void WGLanguageSelectPopup::OnCreated() {
  // Wired before the template is loaded, so that the window can be closed even if there is none
  // and its body stays hidden.
  button_close->clicked.Add(this, &WGLanguageSelectPopup::OnClick_Close);
  toggleTemplate_ = MoldkitLoader::LoadMoldkit<LanguageSelectToggle>("LanguageSelect");
  main_vertical_group->SetActive(toggleTemplate_);
  if (!toggleTemplate_) return;
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  button_confirm->clicked.Add(this, &WGLanguageSelectPopup::OnClick_Confirm);

  languageNames = Localization::GetLanguageNames();
  // languageNames must be complete by now: its size tells an entry whether it is the only one.
  for (size_t i = 0; i < languageNames.size(); ++i) GenerateToggleableButton(i);
  bottom_confirm_group->SetActive(languageNames.size() > 1);
  hasInitialized = true;
}

void WGLanguageSelectPopup::GenerateToggleableButton(size_t index) {
  const SpriteRef flag = GetFlagSpriteByIndex(index);
  if (!flag) return;
  const std::string& language = languageNames[index];
  const bool isSolo = languageNames.size() == 1;
  auto* const entry =
      SceneObject::Copy(toggleTemplate_->object(), togglesParent)->Get<LanguageSelectToggle>();
  entry->Setup(NameOf(language), isSolo, flag);
  entry->object()->SetName(language);
  // Joined before SetOn below, so that the entry is already in its group when it is turned on.
  entry->toggle->group = togglesParent;
  entry->toggle->changed.Add(this, &WGLanguageSelectPopup::OnValueChanged);
  languageSelections.push_back(entry);

  // A single language counts as current whatever the game reports, so useLanguage is filled
  // without a click.
  const bool isCurrent = isSolo || language == MetaGame().GetCurrentLanguage();
  entry->toggle->SetOn(isCurrent);
  if (isCurrent) useLanguage = language;
}

// Games offer their languages in an order of their own.
SpriteRef WGLanguageSelectPopup::GetFlagSpriteByIndex(size_t index) const {
  if (index >= languageNames.size()) return nullptr;
  // The position in flagLanguages picks the flag: with "fr" at 2 there, flags[2] is taken wherever
  // the game lists "fr". A code that is not found gives the size of flagLanguages, which lies past
  // the end of an equally long flags and so yields none.
  const auto found = std::ranges::find(flagLanguages, languageNames[index]);
  const size_t flag = static_cast<size_t>(found - flagLanguages.begin());
  return flag < flags.size() ? flags[flag] : nullptr;
}

void WGLanguageSelectPopup::OnLocalize() {
  for (const Ref<LanguageSelectToggle>& entry : languageSelections)
    entry->Setup(NameOf(entry->name()), languageNames.size() == 1, nullptr);
}

void WGLanguageSelectPopup::OnValueChanged(bool isOn) {
  // Toggles set while the list is built are no choice of the player. One that goes off is passed
  // over too, as the one that goes on settles the language.
  if (!hasInitialized || !isOn) return;
  for (const Ref<LanguageSelectToggle>& entry : languageSelections)
    if (entry->toggle->on()) useLanguage = entry->name();
}

// ---- the choice ----

void WGLanguageSelectPopup::OnClick_Confirm() {
  if (useLanguage.empty()) return;
  const MetaGameBehavior& game = MetaGame();
  // Compared before the new language is stored below. Confirming the present language skips only
  // this block; the rest still runs, the reload included.
  if (game.GetCurrentLanguage() != useLanguage) {
    SetLangugeFromOS::NoteChoice();
    WGGenericNotificationsManager::CancelLevelAnswerNotification();  // that of the other language
  }
  Prefs::SetString("Language", useLanguage);
  if (auto* const texts = Localization::instance()) {
    texts->SetCurrentLanguage(useLanguage);
    texts->setLocalizedCurrency(game.GetSpecialCurrencyLocalizationKey());
  }
  ZareRir::LanguageChanged();
  // A level starts afresh by itself.
  if (!SceneChange::IsLoadingScene()) SceneChange::ReloadScene(false);
  // The window to go back to is gone with the scene.
  if (auto* const window = Get<KVQWindow>()) window->Action_OnClose = {};
  OnClick_Close();
}
