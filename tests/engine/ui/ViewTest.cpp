/*
 * Moves a camera over one object and checks that its callbacks run when it comes into or leaves
 * view, not on each frame.
 */
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/InView.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TravellingCamera.h"

#include <gtest/gtest.h>

TEST(ViewTest, WhatTheCameraTravelsToComesIntoView) {
  World::Reset();
  Screen::Start();
  SceneObject* const eye = SceneObject::Make("Eye");
  eye->Stretch();
  TravellingCamera& camera = *eye->Add<TravellingCamera>();
  camera.scenery = SceneObject::Make("Scenery", eye);
  SceneObject* const tree = SceneObject::Make("Tree", camera.scenery);
  tree->SetPosition({100, 5000});
  std::string told;
  InView& view = *tree->Add<InView>();
  view.seen.Add(tree, [&told] { told += "seen "; });
  view.unseen.Add(tree, [&told] { told += "unseen "; });

  // 4900 and 5000 both show the tree, so they add one "seen " between them; switching the tree off
  // later gives the last "unseen ".
  for (const float height : {0.f, 4900.f, 5000.f, 9000.f, 5000.f}) {
    camera.LookAt({0, height});
    World::Frame(0.02);
  }
  EXPECT_EQ(tree->worldPosition(), (Screen::visible().centre() + Vec2{100, 0}));
  tree->SetActive(false);
  EXPECT_EQ(told, "seen unseen seen unseen ");
  World::Reset();
}
