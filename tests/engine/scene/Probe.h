#pragma once
// For tests of objects, scenes and frames: a component that writes down its callbacks as
// "Name.created", in one list for all, and can be told to do something in one of them.

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <functional>
#include <gtest/gtest.h>
#include <map>
#include <string>

class Probe : public Component {
 public:
  static inline std::string calls;
  static inline std::map<std::string, std::function<void(Probe&)>> reactions;

  // What was written down since the last call.
  static std::string Take() { return std::exchange(calls, {}); }

  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStart() override { Note("start"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }

  int order = 0;

 protected:
  int startOrder() const override { return order; }
  void Note(const std::string& what) {
    const std::string call = name() + "." + what;
    calls += (calls.empty() ? "" : " ") + call;
    if (const auto found = reactions.find(call); found != reactions.end()) found->second(*this);
  }
};

// The same for what happens in each frame.
class FrameProbe : public Probe {
 public:
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late"); }
  void OnFixedStep() override { Note("fixed"); }
  void OnResized() override { Note("resized"); }
};

class FreshWorld : public testing::Test {
 protected:
  void SetUp() override { Clear(); }
  void TearDown() override { Clear(); }
  static void Clear() {
    Probe::reactions.clear();
    World::Reset();
    Probe::calls.clear();
  }
  // An object with a Probe, which may be inactive from the first moment on.
  static SceneObject* MakeProbe(std::string_view name, SceneObject* parent = nullptr,
                                bool active = true) {
    SceneObject* made = SceneObject::Make(name, parent);
    made->SetActive(active);
    made->Add<Probe>();
    return made;
  }
};
