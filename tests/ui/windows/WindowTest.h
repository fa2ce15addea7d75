#pragma once
// For tests of windows: a screen with the managers of popups and flyouts, and a few plain windows
// that remember what happened to them.

#include "common/resources/MoldkitsFromFolder.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

struct PlainWindow : Component {
  std::string text = "made";
  std::string textWhenCreated;
  void OnCreated() override { textWhenCreated = text; }
};
struct RedWindow : PlainWindow {};
struct GreenWindow : PlainWindow {};
struct BlueWindow : PlainWindow {};
inline const Describe<PlainWindow, Component> describedPlain("PlainWindow");
inline const Describe<RedWindow, PlainWindow> describedRed("RedWindow");
inline const Describe<GreenWindow, PlainWindow> describedGreen("GreenWindow");
inline const Describe<BlueWindow, PlainWindow> describedBlue("BlueWindow");

class WindowTest : public GameTest {
 protected:
  explicit WindowTest(GameId game = GameId::Lexomire) : GameTest(game) {
    WriteWindow("RedWindow", "color='#ff0000'");
    WriteWindow("GreenWindow", "color='#00ff00'");
    WriteWindow("BlueWindow", "color='#0000ff'");
    SceneObject* const popups = Resources::Make("ui/windows/WGWindowManager", root_);
    SceneObject* const flyouts = Resources::Make("ui/windows/WGFlyoutManager", root_);
    popups_ = popups->GetBelow<WGWindowManager>();
    flyouts_ = flyouts->GetBelow<WGFlyoutManager>();
    Frame();
  }

  // A square in the middle of the screen. `parts` stand on its object.
  void WriteWindow(const std::string& name, const std::string& shape,
                   const std::string& parts = "") const {
    WriteResource("game/WordGame/Generic/Moldkits/Windows/" + name + ".xml",
                  Concat("<object name='", name, "' size='400 400'><", name,
                         "/><Shape radius='0' touch='true' ", shape, "/>", parts, "</object>"));
  }

  // Names of the windows to be seen, by a manager.
  static std::string Seen(const WindowQueue& manager) {
    std::string names;
    for (SceneObject* window : manager.moldkitsFromFolder->object()->children())
      if (window->active()) names += (names.empty() ? "" : " ") + window->name();
    return names;
  }

  const Vec2 middle_{540, 960}, corner_{60, 60};
  WGWindowManager* popups_ = nullptr;
  WGFlyoutManager* flyouts_ = nullptr;
};
