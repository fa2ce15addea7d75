/*
 * Moves the holder with the player's drag, catches falling scoops and keeps them as a hinged chain
 * with the cone at its end. A touch leads either to AddTail and the game's score or to its failure
 * handling. myTails is the order of the chain, and HangChain rebuilds positions and joints from it
 * after each change. The breaking routine removes links over time, so it has to be stopped or
 * finished before anything else alters the list.
 */
#include "minigames/worddrop/IceCreamController.h"

#include "app/support/CompanyDevices.h"
#include "common/controls/InputEventsHandler.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/play/Driver.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/worddrop/WordDropController.h"
#include "minigames/worddrop/WordDropUIController.h"

namespace KVQ::Minigames::WordDrop {

DESCRIBE(IceCreamController, Component) {
  REQUIRED(tailMoldkit, tailparent, coneObject);
}

static constexpr float kLink = 96;  // from one of the chain to the next

void IceCreamController::OnStart() {
  Get<CircleCollider>()->touched.Add(this, &IceCreamController::OnTouched);
  WordDropUIController::Instance()->GetInputEventsHandler()->HandleDragAction.Add(
      this, &IceCreamController::HandleHorizInput);
  if (CompanyDevices::CompanyDevice()) Input::TakeKeys(this, {this, &IceCreamController::OnKey});
}

void IceCreamController::Init(bool) {
  // The routine works on myTails across frames, so it stops before the list is cleared.
  breaking_.Stop();
  myTails.clear();
  // Goes through a copy of the children, as destroying one may change the list being walked. This
  // also reaches scoops that have left myTails but are still falling.
  for (SceneObject* const tail : std::vector(tailparent->children())) tail->Destroy();
  HangChain();
}

void IceCreamController::HandleHorizInput(float screenDragAmount) {
  if (Game().IsPaused()) return;
  const Rect world = Screen::visible();
  Vec2 place = object()->worldPosition();
  // The drag is a share of the width: 0.1 on a view 1000 wide moves the holder by 100, and it
  // stops at the edges.
  place.x = std::clamp(place.x + world.w * screenDragAmount, world.x, world.x + world.w);
  object()->SetWorldPosition(place);
}

// ---- catching ----

void IceCreamController::OnTouched(const Contact& contact) {
  auto* const scoop = contact.other ? contact.other->Get<WordScoopBehavior>() : nullptr;
  if (!scoop || !scoop->enabled() || Game().PlayerLives() == 0) return;
  // Disabled at once, so that a second contact with the same scoop is ignored.
  scoop->SetEnabled(false);
  if (scoop->IsCorrect()) {
    Audio().PlayGameSpecificSound("AddTail", true);
    AddTail(scoop->Word(), scoop->ScoopSprite());
    Game().AddScoop();
    Game().HandleLevelComplete();
  } else {
    Game().HandleFail();
  }
  scoop->object()->Destroy();
}

void IceCreamController::AddTail(std::string_view word, SpriteRef sprite) {
  // Otherwise the routine still running would drop the new scoop along with the old ones.
  FinishBreaking();
  SceneObject* const tail = SceneObject::Copy(tailMoldkit, tailparent);
  myTails.emplace(myTails.begin(), tail);
  tail->SetName(Concat("tail ", myTails.size()));
  tail->GetBelow<Label>()->SetText(word);
  Image* const picture = tail->GetBelow<Image>();
  picture->SetSprite(sprite);
  Tween::PunchScale(picture->object(), {0.2f, -0.2f}, 0.35f, 3);
  HangChain();
}

// Straight down from the holder. The first scoop sits in the holder itself.
void IceCreamController::HangChain() const {
  std::vector<Ref<SceneObject>> chain = myTails;
  chain.push_back(coneObject);
  SceneObject* above = object();
  for (SceneObject* const link : chain) {
    // With the holder at height 500 and two scoops, the links sit at 500, 404 and 308, the last
    // being the cone. With no scoops the cone hangs at 404.
    const float below = above == object() && link != coneObject ? 0 : kLink;
    link->SetRotation(0);
    link->SetWorldPosition(above->worldPosition() - Vec2{0, below});
    // Links are moved by hand, so their old speed must not carry over into the new position.
    link->Get<Body>()->SetVelocity({});
    Joint& hinge = *link->Get<Joint>();
    // Off while the partner and anchor change. The anchor lies as far above the link as the link
    // hangs below its partner, so the two meet at the partner's centre.
    hinge.SetEnabled(false);
    hinge.other = above->Get<Body>();
    hinge.at = {0, below};
    hinge.SetEnabled(true);
    above = link;
  }
}

// ---- losing the stack ----

void IceCreamController::DeleteWordScoops() {
  FinishBreaking();
  breaking_ = StartRoutine(BreakJoints());
}

Routine IceCreamController::BreakJoints() {
  // With no scoops to lose, the cone itself drops for half a second, and HangChain then brings it
  // back and enables its joint.
  if (myTails.empty()) {
    coneObject->Get<Joint>()->SetEnabled(false);
    coneObject->Get<Body>()->Wake();
    co_await Seconds(0.5);
    HangChain();
    co_return;
  }
  // Fixed before the loop, so the whole stack takes about a second: 4 scoops fall 0.25 seconds
  // apart.
  const double each = 1.0 / double(myTails.size());
  while (!myTails.empty()) {
    LetFall(myTails.front());
    // The scoop nearest the holder has gone, so the rest moves up to close the gap.
    HangChain();
    co_await Seconds(each);
  }
}

void IceCreamController::FinishBreaking() {
  // With no break under way, the caught scoops stay where they are.
  if (!breaking_.running()) return;
  breaking_.Stop();
  while (!myTails.empty()) LetFall(myTails.front());
  // Also brings back a cone that was caught in mid-drop.
  HangChain();
}

// Takes a plain pointer by value because callers pass the front of myTails, the very element that
// the erase removes.
void IceCreamController::LetFall(SceneObject* tail) {
  std::erase(myTails, tail);
  tail->Get<Joint>()->SetEnabled(false);
  tail->Get<Body>()->SetVelocity({Random().FloatFromTo(-600, 600), 700});
  Tween::Delay(tail, 4, [tail] { tail->Destroy(); });
}

bool IceCreamController::OnKey(const KeyPress& press) {
  if (press.key != "T" || Game().IsPaused()) return false;
  AddTail(ToText(myTails.size()), nullptr);
  return true;
}

// ---- for the driver: a move is a scoop caught ----

static void Steer(Hands& hands, const WordDropManager& game) {
  const Vec2 holder = game.iceCreamController->object()->worldPosition();
  const Vec2 middle = Screen::visible().centre();
  for (const SceneObject* const falling : game.wordDropController->dropHolder->children()) {
    const Vec2 scoop = falling->worldPosition();
    // Scoops more than 3 * 96 = 288 below the holder are past catching; the first one left decides
    // the move.
    if (scoop.y < holder.y - 3 * kLink) continue;
    const float away = scoop.x + (scoop.x < middle.x ? 450.f : -450.f);
    // With the middle at 400, the holder at 500 and a scoop at 200, a right scoop gives -300, a
    // swipe from 550 to 250. A wrong one gives 650 - 500 = 150, a swipe from 325 to 475.
    const float way = (falling->Get<WordScoopBehavior>()->IsCorrect() ? scoop.x : away) - holder.x;
    if (std::abs(way) > 50) hands.Touch({middle - Vec2{way / 2, 0}, middle + Vec2{way / 2, 0}});
    return;
  }
}

DriverAnswer WordDropManager::Solve(Hands& hands, int) {
  const int before = playerScoops;
  // Up to 300 waits of 0.1, so about 30 seconds before giving up.
  for (int step = 0; step < 300 && TakesMoves(); ++step) {
    Steer(hands, *this);
    hands.Wait(0.1);
    if (playerScoops > before) return DriverAnswer::Ok();
  }
  return DriverAnswer::Error("no scoop can be caught");
}

}  // namespace KVQ::Minigames::WordDrop
