#include "ui/localization/PanelryLocalizeComponent.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(PanelryLocalizeComponent, Component) {
  FIELDS(key, keyParams, localizeKeyParams, isTitle);
  FUNCTIONS(OnLocalize);
}
DESCRIBE(PanelryLocalizeText, PanelryLocalizeComponent) {}
DESCRIBE(PanelryLocalizeScrivel, PanelryLocalizeText) {}

// Some windows bring their title in the game's format already.
static std::string AsTitle(const std::string& text) {
  const std::string& format = App::getGameEcon()->titleFormat();
  const std::string_view before = std::string_view(format).substr(0, format.find("{0}"));
  const bool framed = !before.empty() && text.starts_with(before);
  return text.empty() || framed ? text : Format(format, text);
}

void PanelryLocalizeComponent::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
}

void PanelryLocalizeComponent::OnStart() {
  mStarted = true;
  if (Localization::instance()) Localize();
}

void PanelryLocalizeComponent::OnEnabled() {
  if (mStarted && Localization::instance()) Localize();
}

void PanelryLocalizeComponent::OnLocalize() {
  if (Localization::instance() && mLanguage != Localization::instance()->currentLanguage())
    Localize();
}

void PanelryLocalizeComponent::Localize() {
  mLanguage = Localization::instance()->currentLanguage();
  if (const std::string current = getCurrentText(); current != shown_) ownText_ = current;
  if (mLanguage.empty() && key.empty()) key = ownText_;

  std::string text = LocalizedValue();
  if (text.empty() && !ownText_.empty())  // English, too, names the currency and the game
    text = FormatTexts(Localization::Localize(key, ownText_), keyParams);
  Show(text);
}

void PanelryLocalizeComponent::OnLateUpdate() {
  if (!isTitle) return Component::OnLateUpdate();
  if (const std::string current = getCurrentText(); current != shown_) Show(ownText_ = current);
}

void PanelryLocalizeComponent::Show(const std::string& text) {
  shown_ = isTitle ? AsTitle(text) : text;
  updateLabel(shown_);
}

std::string PanelryLocalizeComponent::LocalizedValue() const {
  Localization& texts = *Localization::instance();
  const std::string text = texts.Get(key);
  if (text == key) return {};
  std::vector<std::string> params = keyParams;
  if (localizeKeyParams)
    for (std::string& param : params) param = texts.Get(param, param);
  return FormatTexts(text, params);
}

std::string PanelryLocalizeText::getCurrentText() const {
  const Label* const label = Get<Label>();
  return label ? label->text() : "";
}

void PanelryLocalizeText::updateLabel(const std::string& text) {
  if (auto* label = Get<Label>()) label->SetText(text);
}

void PanelryLocalizeScrivel::updateLabel(const std::string& text) {
  if (auto* label = Get<Label>()) label->SetRich(true);
  PanelryLocalizeText::updateLabel(text);
}
