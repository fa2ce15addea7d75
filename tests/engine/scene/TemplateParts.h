/*
 * Gives the tests parts to build from and a folder of their own to read from. The fields differ in
 * kind so that attributes of many sorts can be tried, and Panel writes down which of its functions
 * ran. FreshResources adds a temporary folder as the only root, and File fills it during a test.
 */
#pragma once
// Components for the tests of types, values and templates: a panel with fields of every kind, and
// a knob that panels refer to.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "tests/engine/scene/Probe.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

// The gap makes the value of Right, 5, differ from its position among the names, 1.
enum class Side { Left, Right = 5 };
ENUM_NAMES(Side, Left, Right)

class Knob : public Component {
 public:
  Event<> clicked;
  Event<int, const std::string&> turned;
  std::string label;
};

class FineKnob : public Knob {
 public:
  float step = 0.1f;
};

class Panel : public Component {
 public:
  void Close() { calls += "Close "; }
  // Tells a call with a notice from one without, so null is allowed.
  void Save(Notice* notice) { calls += notice ? "Save(notice) " : "Save "; }

  int count = 7;
  bool wide = false;
  Side side = Side::Left;
  std::string text;
  Vec2 place;
  Rect area;
  Color color;
  Decimal price;
  DateTime until;
  Ease ease = Ease::kLinear;
  Curve curve;
  std::vector<float> steps;
  std::vector<Vec2> corners;
  Ref<SceneObject> title;
  Ref<Knob> knob;
  std::vector<Ref<Knob>> knobs;
  SceneObject* row = nullptr;
  std::string calls;
};

class NeedyPanel : public Panel {
 public:
  Ref<Knob> close;
};

// A world whose resources are what the test writes.
class FreshResources : public FreshWorld {
 protected:
  void SetUp() override {
    FreshWorld::SetUp();
    // Clears what an earlier run with the same process id may have left.
    std::filesystem::remove_all(folder_);
    Resources::ClearRoots();
    Resources::AddRoot(folder_);
  }
  void TearDown() override {
    FreshWorld::TearDown();
    Resources::ClearRoots();
    std::filesystem::remove_all(folder_);
  }
  void File(const std::string& path, std::string_view text) const {
    const std::filesystem::path file = folder_ + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    // The temporary stream closes at the end of the statement, so the text can be read as soon as
    // File returns.
    std::ofstream(file) << text;
  }

  // The process id keeps test processes that run at the same time apart.
  const std::string folder_ =
      std::filesystem::temp_directory_path() / ("resources-" + std::to_string(getpid()));
};
