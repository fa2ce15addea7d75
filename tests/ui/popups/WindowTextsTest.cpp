// Looks at every text that the general windows can show, in every language.

#include "common/Localization.h"
#include "tests/ui/popups/PopupTest.h"

#include <map>

namespace {

constexpr const char* kWindows[] = {
    "WGSettingsPopup",  "WGSettingsMiniPopup",   "WGMenuPopup",     "WGLanguageSelectPopup",
    "WGRecommendPopup", "WGAdvancedPlayerPopup", "WGStarsInfoPopup"};

constexpr std::string_view kWindowTextsTestLanguages[] = {"en", "de", "es", "fr"};

class WindowTextsTest : public PopupTest {
 protected:
  WindowTextsTest() { root_->Add<Localization>(); }

  // Also what this player would not get to see.
  static void ShowAll(SceneObject* object) {
    object->SetActive(true);
    for (SceneObject* child : object->children()) ShowAll(child);
  }
  std::vector<Label*> LabelsOf(const char* window) {
    SceneObject* const shown = popups_->ShowWindow(window)->object();
    Wait(0.2);
    ShowAll(shown);
    Wait(0.1);
    return shown->GetAllBelow<Label>();
  }
};

}  // namespace

TEST_F(WindowTextsTest, AllAreTranslatedAndNoneIsCutOff) {
  std::map<std::string, std::string> english;  // by the path of its label
  for (const std::string_view language : kWindowTextsTestLanguages) {
    Localization::instance()->SetCurrentLanguage(language);
    for (const char* window : kWindows) {
      for (const Label* label : LabelsOf(window)) {
        const std::string path = label->object()->Path(), &text = label->text();
        SCOPED_TRACE(Concat(language, " ", path, ": ", text));
        const Vec2 room = label->object()->size(), taken = label->layout().size();
        EXPECT_LE(taken.x, room.x + 1);
        EXPECT_LE(taken.y, room.y + 1);
        EXPECT_GE(label->layout().fontSize(), 28);
        // Other languages share more words with English. Single letters spell the game's name.
        const bool hasWords = text.size() > 1 && ToUpper(text) != ToLower(text) && text != "OK";
        if (language == "en") english[path] = text;
        if (language == "de" && hasWords) {
          EXPECT_NE(text, english[path]);
        }
      }
      popups_->CloseAllWindows();
      Wait(0.2);
    }
  }
}
