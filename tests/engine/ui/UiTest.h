#pragma once
// A fresh world with a hidden window for each test of what can be seen or touched.

#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Screen.h"

#include <gtest/gtest.h>

class UiTest : public testing::Test {
 protected:
  // A quarter of a pixel for each design unit, unless a test wants more.
  explicit UiTest(int width = 270, int height = 480) {
    World::Reset();
    renderer_ = Renderer::Open({.width = width, .height = height, .hidden = true});
    if (!Fonts::standard()) Fonts::Load("/usr/share/fonts/truetype/quicksand");
    Screen::Start();
    root_ = SceneObject::Make("Root");
    root_->Stretch();
    Frame();
  }
  ~UiTest() override { World::Reset(); }

  void Frame(double seconds = 1.0 / 60) { World::Frame(seconds); }

  SceneObject* Make(std::string_view name, Rect place, SceneObject* parent = nullptr) {
    SceneObject* made = SceneObject::Make(name, parent ? parent : root_);
    made->SetSize(place.size());
    made->SetWorldPosition(place.centre());
    return made;
  }
  // A component on an object of its own, at a place on the screen.
  template <class T>
  T* Put(Rect place, SceneObject* parent = nullptr) {
    return Make("Object", place, parent)->template Add<T>();
  }

  // The colour at a place of the screen after a frame.
  Rgba At(Vec2 place) {
    Frame();
    return PixelAt(Screen::Screenshot(), place);
  }
  static Rgba PixelAt(const Picture& shot, Vec2 place) {
    const Vec2 pixel = Screen::fit().ToPixels().Apply(place);
    return shot.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
  }

  std::unique_ptr<Renderer> renderer_;
  SceneObject* root_;
};
