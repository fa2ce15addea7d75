#pragma once
// Beside a Label, these show the text of a key in the player's language, and again after each
// change of the language. The label's own text is the English one, for all that has no translation:
//
//   <Label text="SETTINGS"/><PanelryLocalizeText key="settings_upper"/>

#include "engine/scene/Component.h"

#include <string>
#include <vector>

class PanelryLocalizeComponent : public Component {
 public:
  std::string key;
  std::vector<std::string> keyParams;  // for {0}, {1} ... in the text
  bool localizeKeyParams = false;      // they are keys themselves
  bool isTitle = false;  // takes the game's title format, also when a window writes it itself

  virtual void Localize();
  void OnLocalize();

  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnLateUpdate() override;

 protected:
  virtual std::string getCurrentText() const = 0;
  virtual void updateLabel(const std::string& text) = 0;

 private:
  std::string LocalizedValue() const;  // empty: the key has none
  void Show(const std::string& text);

  std::string mLanguage;  // that it shows
  bool mStarted = false;
  std::string ownText_;  // what the label said before, or what others wrote there since
  std::string shown_;
};

class PanelryLocalizeText : public PanelryLocalizeComponent {
 protected:
  std::string getCurrentText() const override;
  void updateLabel(const std::string& text) override;
};

// Nothing uses this yet. For translations with tags in them, whatever the label does with those of
// others.
class PanelryLocalizeScrivel : public PanelryLocalizeText {
 protected:
  void updateLabel(const std::string& text) override;
};
