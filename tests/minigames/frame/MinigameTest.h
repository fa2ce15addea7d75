#pragma once
// A player of a high level at the fair, with the local server to hand out the packs.

#include "app/player/Player.h"
#include "app/start/Bootstrapper.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/lobby/MinigamesPopup.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "ui/windows/WGWindowManager.h"

class MinigameTest : public GameTest {
 protected:
  MinigameTest() {
    App::Player()->SetLevel(200);
    WithoutDailyWindows(StartServer());
  }

  void OpenList() {
    if (!App::HasAppStarted()) Start();
    Do("idle");
    Wait(1);  // for the windows that come by themselves
    ASSERT_TRUE(GetTo("tap Minigames"));
    ASSERT_TRUE(ListComes());
  }

  // Whatever else the lobby has to show is closed on the way.
  bool ListComes() {
    return Until([] {
      WGWindowManager* const windows = WGWindowManager::Instance();
      const SceneObject* const shown = windows ? windows->CurrentWindow() : nullptr;
      if (shown && shown->active() && shown->name() != "MinigamesPopup")
        windows->CloseCurrentWindow();
      return Sees("MinigamesPopup") && !Scenes::Find("minigame_framework");
    });
  }

  // From the lobby, by its card in the list.
  void Play(const std::string& id) {
    OpenList();
    ScrollTo("Games/" + id);
    Tap("Games/" + id);
    ASSERT_TRUE(
        Until([] { return Sees("TopBar/Pause") && !Bootstrapper::Instance()->IsLoadingScene(); }));
  }

  static void WaitAt(int framesASecond, double seconds) {
    for (int i = int(seconds * framesASecond + 0.5); i > 0; --i) Frame(1.0 / framesASecond);
  }

  static KVQ::Minigames::MinigameManager& Session() {
    return *KVQ::Minigames::MinigameManager::Instance();
  }

 private:
  void ScrollTo(const std::string& card) {
    const Ref<SceneObject> list =
        Scenes::FindFirst<KVQ::Minigames::MinigamesPopup>()->buttonsParent;
    const SceneObject* const wanted = list->parent()->Find(card);
    ASSERT_TRUE(wanted) << card;
    Wait(0.5);
    const float below = list->parent()->worldPosition().y - wanted->worldPosition().y;
    list->SetAnchored(
        {0, std::clamp(below, 0.f, std::max(list->height() - list->parent()->height(), 0.f))});
    Wait(0.1);
  }
};
