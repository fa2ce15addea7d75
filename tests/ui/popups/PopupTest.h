#pragma once
// For tests of the game's own popups: the real templates, in a game that has all features which a
// test asks for.

#include "app/App.h"
#include "app/Features.h"
#include "app/GameTypes.h"
#include "app/SceneType.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/themes/ThemesHandler.h"

struct PopupGame : MetaGameBehavior {
  static inline SceneType scene;
  static inline int level;
  static inline std::vector<std::string> languages;

  SceneType getActiveSceneType() const override { return scene; }
  int PlayerLevel() const override { return level; }
  std::vector<std::string> GetSupportedLanguageNames() const override { return languages; }
  bool supportsLocalization() const override { return true; }
  bool supportsFBConnect() const override { return true; }
  bool DailyChallengeSupported() const override { return true; }
};

class PopupTest : public WindowTest {
 protected:
  PopupTest() : WindowTest(GameId::Rubcard) {
    PopupGame::scene = SceneType::Lobby;
    PopupGame::level = 1;
    PopupGame::languages = {"en", "es", "fr", "de"};
    root_->Add<ThemesHandler>();
  }

  // The popup of that kind that the player sees, or none.
  template <class T>
  T* Shown() const {
    SceneObject* const window = popups_->CurrentWindow();
    return window && window->activeInTree() ? window->Get<T>() : nullptr;
  }
  template <class T>
  T* Open() {
    popups_->ShowPanelryMonolith<T>();
    Wait(0.6);
    return Shown<T>();
  }
  static void Settle() { Wait(0.6); }  // until one window is gone and the next has come
  // Touches what has that name in the window shown.
  void TapOn(std::string_view name) {
    SceneObject* const part = popups_->CurrentWindow()->FindBelow(name);
    ASSERT_TRUE(part && part->activeInTree()) << name;
    Tap(part->worldPosition());
    Settle();
  }
  std::string TextOf(std::string_view name) const {
    return popups_->CurrentWindow()->FindBelow(name)->GetBelow<Label>(true)->text();
  }

 private:
  static inline const GameTypes::Entry game_{{
      .id = WordGames::GameNames::Rubcard,
      .metaGameBehavior = GameTypes::Make<MetaGameBehavior, PopupGame>,
  }};
  static inline const Feature packs_{Games{GameId::Rubcard}, "categories"};
};
