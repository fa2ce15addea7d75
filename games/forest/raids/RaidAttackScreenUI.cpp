#include "games/forest/raids/RaidAttackScreenUI.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/GameScene.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/touch/Input.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/raids/AttackScreenMain.h"
#include "games/forest/raids/RaidAttackScreenTransition.h"
#include "games/forest/raids/RaidScreenMain.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"

namespace Groveline {

DESCRIBE(RaidAttackScreenUI, Component) {
  REQUIRED(moldkitsFolder, screenTransition);
}
static const GameScene scene(kForestGame, "RaidAttack",
                             [] { Resources::Make("games/forest/raids/Scene", nullptr); });

static Action awakeCommand;  // waits for the scene
static std::shared_ptr<SceneLoad> coming;
static const ResetWith raidAttackScreenUIForget([] {
  awakeCommand = {};
  coming = nullptr;
});

static std::string SceneName() {
  return MetaGame().GetSceneNameFromSceneType(SceneType::RaidAttack);
}

bool RaidAttackScreenUI::ShowRaidScreen() {
  if (!ShowScreen("RaidScreenMain", RaidAttackActionType::Raid)) return false;
  PlayMusic(MusicType::Menu, 2);
  return true;
}

bool RaidAttackScreenUI::ShowAttackScreen() {
  if (!ShowScreen("AttackScreenMain", RaidAttackActionType::Attack)) return false;
  PlayMusic(MusicType::Menu, 1);
  return true;
}

bool RaidAttackScreenUI::ShowScreen(std::string_view screen, RaidAttackActionType actionType) {
  if (!Scenes::Exists(SceneName())) return false;
  awakeCommand = [screen = std::string(screen), actionType] {
    RaidAttackScreenUI* const opener = Instance();
    opener->screenTransition->ExtendCurtains(actionType,
                                             {opener, [opener, screen] { opener->Push(screen); }});
  };
  RaidAttackScreenUI* const opener = Instance();
  if (!opener) {
    if (!coming || coming->done()) coming = Scenes::Load(SceneName(), LoadKind::kOverlay);
    return true;
  }
  if (!opener->screenStack.empty()) opener->screenStack.back()->SetActive(false);
  std::exchange(awakeCommand, {})();
  return true;
}

void RaidAttackScreenUI::OnStart() {
  Input::TakeKeys(this, {this, &RaidAttackScreenUI::OnKey});
  std::exchange(awakeCommand, {})();
}

void RaidAttackScreenUI::OnDisabled() {
  Input::LeaveKeys(this);
  ShowGame(true);
}

void RaidAttackScreenUI::Push(std::string_view screen) {
  const Component* const found = moldkitsFolder->LoadStrictlyTypeNamedMoldkit(screen);
  if (!found) return screenTransition->WithdrawCurtains(0, &RaidAttackScreenUI::Exit);
  SceneObject* const made = found->object();
  std::erase(screenStack, made);
  made->SetActive(true);
  ShowGame(false);
  screenStack.emplace_back(made);
  screenTransition->WithdrawCurtains(1);
}

void RaidAttackScreenUI::BackButtonPressed() {
  if (screenStack.empty()) return Exit();
  screenTransition->ExtendCurtains(RaidAttackActionType::None, {this, &RaidAttackScreenUI::Pop});
}

void RaidAttackScreenUI::Pop() {
  if (SceneObject* const top = screenStack.back()) top->Destroy();
  screenStack.pop_back();
  ShowGame(screenStack.empty());
  if (!screenStack.empty()) screenStack.back()->SetActive(true);
  screenTransition->WithdrawCurtains(0.1f, {this, [this] {
                                              if (screenStack.empty()) Exit();
                                            }});
}

void RaidAttackScreenUI::Exit() {
  if (RaidAttackScreenUI* const opener = Instance()) opener->ShowGame(true);
  PlayMusic(MusicType::Menu, 0);
  Scenes::Unload(SceneName());
}

// A screen covers all, so the level below it is not drawn meanwhile.
void RaidAttackScreenUI::ShowGame(bool shown) {
  for (Canvas* const canvas : std::exchange(hidden_, {}))
    if (canvas) canvas->SetVisible(true);
  if (shown || !Scenes::active() || Scenes::active() == object()->scene()) return;
  for (SceneObject* const root : Scenes::active()->roots()) {
    Canvas* const canvas = root->GetOrAdd<Canvas>();
    if (!canvas->visible()) continue;
    canvas->SetVisible(false);
    hidden_.emplace_back(canvas);
  }
}

// A raid or an attack was won: there is no way out before it has brought something.
static bool IsBeingPlayed() {
  const auto* const raid = RaidScreenMain::Instance();
  const auto* const attack = AttackScreenMain::Instance();
  return (raid && !raid->over()) || (attack && !attack->over());
}

bool RaidAttackScreenUI::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  if (!screenTransition->IsShowing() && !IsBeingPlayed()) BackButtonPressed();
  return true;
}

void RaidAttackScreenUI::ShowConnectionRequired() {
  if (auto* message =
          RaidAttackWindowManager::Instance()->ShowPanelryMonolith<WGMessagePopup>(true))
    message->SetupInternetRequired();
}

}  // namespace Groveline
