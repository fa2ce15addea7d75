#pragma once
// A fresh world with a hidden window for each test of what can be seen or touched.

#include "engine/data/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Screen.h"

#include <gtest/gtest.h>

inline std::ostream& operator<<(std::ostream& out, const Rgba& c) {
  return out << int(c.r) << ' ' << int(c.g) << ' ' << int(c.b) << ' ' << int(c.a);
}

// What a pixel of a pure colour is.
inline constexpr Rgba kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255}, kWhite{255, 255, 255},
    kBlack{0, 0, 0};

class UiTest : public testing::Test {
 protected:
  UiTest() {
    World::Reset();
    renderer().SetInsets({});
    renderer().Resize(540, 960);  // half a pixel for each design unit
    if (!Fonts::standard()) Fonts::Load("/usr/share/fonts/truetype/quicksand");
    Screen::Start();
    root_ = SceneObject::Make("Root");
    root_->Stretch();
    Frame();
  }
  ~UiTest() override { World::Reset(); }

  // One window for all tests: opening it takes longer than most of them.
  static Renderer& renderer() {
    static const std::unique_ptr<Renderer> renderer = Renderer::Open({.hidden = true});
    return *renderer;
  }

  static void Frame(double seconds = 1.0 / 60) { World::Frame(seconds); }
  static void Frames(int count) {
    for (int i = 0; i < count; ++i) Frame();
  }

  // An object at a place of the screen.
  SceneObject* Make(std::string_view name, const Rect& place, SceneObject* parent = nullptr) {
    SceneObject* made = SceneObject::Make(name, parent ? parent : root_);
    made->SetSize(place.size());
    made->SetWorldPosition(place.centre());
    return made;
  }
  template <class T>
  T* Put(const Rect& place, SceneObject* parent = nullptr) {
    return Make("Object", place, parent)->template Add<T>();
  }

  // After another frame.
  static Picture Shot() {
    Frame();
    return Screen::Screenshot();
  }
  static Rgba PixelAt(const Picture& shot, Vec2 place) {
    const Vec2 pixel = Screen::fit().ToPixels().Apply(place);
    return shot.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y));
  }
  static Rgba PixelAt(Vec2 place) { return PixelAt(Shot(), place); }

  SceneObject* root_;
};
