#pragma once
// For tests of windows: a screen with the managers of popups and flyouts, and a few plain windows
// that remember what happened to them.

#include "common/resources/MoldkitsFromFolder.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "tests/engine/ui/TouchTest.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

struct PlainWindow : Component {
  std::string text = "made";
  std::string textWhenCreated;
  void OnCreated() override { textWhenCreated = text; }
};
struct RedWindow : PlainWindow {};
struct GreenWindow : PlainWindow {};
struct BlueWindow : PlainWindow {};

class WindowTest : public TouchTest {
 protected:
  WindowTest() {
    std::filesystem::remove_all(folder_);
    Resources::ClearRoots();
    Resources::AddRoot(folder_);
    Resources::AddRoot("content/resources");
    WriteWindow("RedWindow", "color='#ff0000'");
    WriteWindow("GreenWindow", "color='#00ff00'");
    WriteWindow("BlueWindow", "color='#0000ff'");
    SceneObject* const popups = Resources::Make("ui/windows/WGWindowManager", root_);
    SceneObject* const flyouts = Resources::Make("ui/windows/WGFlyoutManager", root_);
    popups_ = popups->GetBelow<WGWindowManager>();
    flyouts_ = flyouts->GetBelow<WGFlyoutManager>();
    Frame();
  }
  ~WindowTest() override {
    World::Reset();
    Resources::ClearRoots();
    std::filesystem::remove_all(folder_);
  }

  // A square in the middle of the screen. `parts` stand on its object.
  void WriteWindow(const std::string& name, const std::string& shape,
                   const std::string& parts = "") const {
    File("game/WordGame/Generic/Moldkits/Windows/" + name + ".xml",
         Concat("<object name='", name, "' size='400 400'><", name,
                "/><Shape radius='0' touch='true' ", shape, "/>", parts, "</object>"));
  }
  void File(const std::string& path, std::string_view text) const {
    const std::filesystem::path file = folder_ + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }

  static void Wait(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }
  // Names of the windows to be seen, by a manager.
  static std::string Seen(const WindowQueue& manager) {
    std::string names;
    for (SceneObject* window : manager.moldkitsFromFolder->object()->children())
      if (window->active()) names += (names.empty() ? "" : " ") + window->name();
    return names;
  }

  LogCapture log_;
  const std::string folder_ = "/tmp/window-test-" + std::to_string(getpid());
  const Vec2 middle_{540, 960}, corner_{60, 60};
  WGWindowManager* popups_ = nullptr;
  WGFlyoutManager* flyouts_ = nullptr;
};
