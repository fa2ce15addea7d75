/*
 * Tests how texts are found, filled in and switched between languages. Each test hides the real
 * content and writes small English and German tables; Begin then makes the one Localization that
 * static calls and labels go through. The chosen language is kept in Prefs and so outlives that
 * object, while SetLangugeFromOS takes one from the facts of the device. Trellisk is registered at
 * start-up with a behaviour that offers four languages.
 */
#include "app/App.h"
#include "app/GameTypes.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "platform/Device.h"
#include "tests/support/GameTest.h"
#include "ui/localization/PanelryLocalizeComponent.h"
#include "ui/localization/SetLangugeFromOS.h"

namespace {
struct FourLanguages : MetaGameBehavior {
  bool supportsLocalization() const override { return true; }
  std::vector<std::string> GetSupportedLanguageNames() const override {
    return {"en", "es", "fr", "de"};
  }
  std::string GetTitleFormat() const override { return "* {0} *"; }
};
const GameTypes::Entry game({
    .id = WordGames::GameNames::Trellisk,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, FourLanguages>,
});

struct Listener : Component {
  int heard = 0;
  void OnLocalize() { ++heard; }
};
DESCRIBE(Listener, Component) {
  FUNCTIONS(OnLocalize);
}
}  // namespace

class LocalizationTest : public GameTest {
 protected:
  void SetUp() override {
    HideContent();
    App::SetGame(WordGames::GameNames::Trellisk);
    WriteResource("texts/en.txt", "apples=Apples\napples_singular=Apple");
    WriteResource("texts/de.txt",
                  "apples=Äpfel\nplay=SPIELEN\nlevel=Stufe {0} in {1}\nforest=Wald");
    // A second German table, whose texts are found together with those of the first.
    WriteResource("shop/texts/de.txt", "buy=KAUFEN");
  }
  static Localization& Begin() {
    SceneObject::Make("Localization")->Add<Localization>();
    return *Localization::instance();
  }
};

TEST_F(LocalizationTest, ReadsTables) {
  Localization& texts = Begin();
  // The first = splits a line, spaces at either side of key and text go, and a later line wins. An
  // empty text counts as missing, the space before ! becomes one that does not break, and phone
  // Mobile goes before phone here.
  texts.Load(
      {"xx",
       "// comment=no\r\n\r\n\tplain = a text \nequation=a=b\nlines=one\\ntwo\nempty=\n=none\n"
       "no equals\nsign=Oui !\ntwice=1\ntwice=2\nphone=big\nphone Mobile=small #currency"});
  const std::pair<std::string, std::string> texts_[] = {
      {"plain", "a text"},          {"equation", "a=b"}, {"lines", "one\ntwo"},
      {"sign", "Oui\u00a0!"},       {"twice", "2"},      {"empty", "english"},
      {"// comment", "english"},    {"", "english"},     {"no equals", "english"},
      {"phone", "small #currency"},
  };
  for (const auto& [key, text] : texts_) EXPECT_EQ(texts.Get(key, "english"), text) << key;
}

TEST_F(LocalizationTest, FallsBackAndPutsNamesIn) {
  // Without a Localization the given text comes back untouched, marks included, or the key if
  // there is no text.
  EXPECT_EQ(Localization::Localize("play", "PLAY #currency"), "PLAY #currency");
  EXPECT_EQ(Localization::Localize("play"), "play");
  EXPECT_EQ(Localization::GetLanguageNames(), std::vector<std::string>{"en"});

  Localization& texts = Begin();
  EXPECT_EQ(texts.Get("play"), "play");
  EXPECT_EQ(texts.Get("apples", "", true), "Apple");
  EXPECT_EQ(texts.Get("pears", "", true), "pears_singular");
  // A count of 1 chooses the singular and 2 the plural; {0} is left for the caller to fill.
  EXPECT_EQ(Localization::Localize("apples", "{0} apples", "{0} apple", 1), "Apple");
  EXPECT_EQ(Localization::Localize("pears", "{0} pears", "{0} pear", 2), "{0} pears");
  EXPECT_EQ(texts.Get("none", "1 #currency"), "1 ");

  texts.setLocalizedCurrency("apples");
  Localization::SetGameName("Words");
  // The endings ask for the singular, small letters and capitals. They must be matched before the
  // plain #currency, or _s would be left standing behind the name.
  EXPECT_EQ(texts.Get("none", "#currency_s #currency_l #currency_u #currency #game-name"),
            "Apple apples APPLES Apples Words");
  texts.Load({"fr", "stars=Étoiles\nstars_de=d’étoiles\nwith_colon={0} :"});
  texts.setLocalizedCurrency("stars");
  EXPECT_EQ(texts.Get("none", "plus #currency_de, #currency"), "plus d’étoiles, Étoiles");
  EXPECT_EQ(Localization::WithColon("FIN DANS"), "FIN DANS\u00a0:");
  // A currency without a text shows its key, and _singular is not added to it.
  texts.setLocalizedCurrency("unknown_meta");
  EXPECT_EQ(texts.Get("none", "#currency, #currency_s"), "unknown_meta, unknown_meta");
}

TEST_F(LocalizationTest, SwitchesAndRemembersTheLanguage) {
  Localization& texts = Begin();
  auto* listener = SceneObject::Make("Listener")->Add<Listener>();
  NotificationCenter::DefaultCenter()->AddObserver(listener, Localization::ON_LOCALIZE);
  EXPECT_EQ(texts.currentLanguage(), "en");

  texts.SetCurrentLanguage("de");
  texts.SetCurrentLanguage("de");
  EXPECT_EQ(listener->heard, 1);
  EXPECT_EQ(Localization::Localize("play", "PLAY"), "SPIELEN");
  EXPECT_EQ(Localization::Localize("buy", "BUY"), "KAUFEN");
  EXPECT_EQ(Prefs::GetString("Language"), "de");

  SceneObject* const second = SceneObject::Make("Second");
  // There can be only one: the second removes its own object and leaves the first in charge.
  second->Add<Localization>();
  EXPECT_FALSE(second->alive());

  // From here on texts refers to a destroyed object, so the rest goes through instance().
  texts.object()->DestroyNow();  // the next start
  EXPECT_EQ(Begin().currentLanguage(), "de");

  // A language that is not offered drops the loaded texts and the stored choice, but
  // currentLanguage still names the one before.
  Localization::instance()->SetCurrentLanguage("../de");
  EXPECT_EQ(Localization::Localize("play", "PLAY"), "PLAY");
  EXPECT_FALSE(Prefs::HasKey("Language"));
  EXPECT_EQ(Localization::instance()->currentLanguage(), "de");
}

TEST_F(LocalizationTest, LabelsFollowTheLanguage) {
  Localization& texts = Begin();
  const auto make = [](std::string_view text, std::string_view key, bool title = false) {
    SceneObject* const object = SceneObject::Make("Label");
    object->Add<Label>()->SetText(text);
    auto* localized = object->Add<PanelryLocalizeText>();
    localized->key = key;
    localized->isTitle = title;
    return localized;
  };
  PanelryLocalizeComponent* const labels[] = {
      make("PLAY", "play", true), make("SHARE", "share", true), make("Level {0} of {1}", "level")};
  labels[2]->keyParams = {"7", "forest"};
  // The parameters are looked up as keys too: forest becomes Wald, while 7 has no text and stays.
  labels[2]->localizeKeyParams = true;
  const auto shown = [&] {
    std::string all;
    for (auto* label : labels) all += label->Get<Label>()->text() + "; ";
    return all;
  };
  World::Frame(0.1);
  // share is in no table, so its label keeps the text it began with through both switches.
  const std::string english = "* PLAY *; * SHARE *; Level 7 of forest; ";
  EXPECT_EQ(shown(), english);
  texts.SetCurrentLanguage("de");
  EXPECT_EQ(shown(), "* SPIELEN *; * SHARE *; Stufe 7 in Wald; ");
  texts.SetCurrentLanguage("en");
  EXPECT_EQ(shown(), english);

  // A text set from outside becomes the one to show. It gets the title format unless it has it
  // already.
  labels[0]->Get<Label>()->SetText("PAUSED");  // by the window itself
  labels[1]->Get<Label>()->SetText("* SHOP *");
  World::Frame(0.1);
  EXPECT_EQ(shown(), "* PAUSED *; * SHOP *; Level 7 of forest; ");
}

TEST_F(LocalizationTest, OffersTheLanguageOfTheDevice) {
  // The region is cut off and case is ignored, and f is enough to find fr. A language that is not
  // offered gives an empty text.
  const std::pair<std::string, std::string> locales[] = {
      {"en-US", "en"}, {"ES", "es"}, {"pt-BR", ""}, {"f", "fr"}, {"de-AT", "de"}, {"", "en"},
  };
  for (const auto& [locale, language] : locales)
    EXPECT_EQ(SetLangugeFromOS::checkIfLanguageExists(locale), language) << locale;
}

TEST_F(LocalizationTest, FollowsTheDeviceUntilThePlayerChooses) {
  Device::facts().language = "de";
  Localization& texts = Begin();
  auto* device = texts.object()->Add<SetLangugeFromOS>();
  EXPECT_EQ(texts.currentLanguage(), "de");
  EXPECT_EQ(texts.Currency, "golden_apples_meta");

  Device::facts().language = "en";
  World::Pause(true);
  World::Pause(false);
  EXPECT_EQ(texts.currentLanguage(), "de");  // only at the start, unless set otherwise
  // The result says whether the language changed, so the second call, which finds en already set,
  // returns false. With the override below the device no longer counts, and en stays although it
  // says de.
  EXPECT_TRUE(device->SetupLanguage());
  EXPECT_FALSE(device->SetupLanguage());

  Device::facts().language = "de";
  Prefs::SetInt("settings_override_language", 1);
  EXPECT_FALSE(device->SetupLanguage());
  EXPECT_EQ(texts.currentLanguage(), "en");
}
