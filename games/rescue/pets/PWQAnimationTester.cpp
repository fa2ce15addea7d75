/*
 * Shows one pet at a time at a fixed spot and steps it through idle, fall with squash, and run.
 * OnStart gathers the pets and ChangePet puts the chosen one on show; Next and NextPet move on
 * from there. ChangePet and Next stop the running routines first, because the fall and squash loop
 * never ends by itself.
 */
#include "games/rescue/pets/PWQAnimationTester.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/GameScene.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/pets/Snugpaw.h"

#include <algorithm>

using Pawlexa::Snugpaw;

DESCRIBE(PWQAnimationTester, Component) {
  REQUIRED(allpets, petTransform, displayText);
  FIELDS(snugpaw);
  FUNCTIONS(Home, Next, NextPet);
}

static const GameScene scene(Pawlexa::kPawlexa, "PWQ_AnimationTester",
                             [] { Resources::Make("games/rescue/pets/Tester", nullptr); });

void PWQAnimationTester::OnStart() {
  for (Snugpaw* const pet : allpets->GetAllBelow<Snugpaw>(true)) pawlexa.push_back(pet);
  // At least one pet must lie below allpets: front() here and the modulo in NextPet both count on
  // it.
  if (!snugpaw) snugpaw = pawlexa.front();
  ChangePet();
}

void PWQAnimationTester::ChangePet() {
  // A loop left running would go on to animate the new pet, since it reads snugpaw afresh at each
  // step.
  StopAllRoutines();
  for (const auto& pet : pawlexa) pet->object()->SetActive(pet == snugpaw);
  snugpaw->object()->SetWorldPosition(petTransform->worldPosition());
  currentAnim = 0;
  AnimateIdle();
}

void PWQAnimationTester::Home() {
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void PWQAnimationTester::NextPet() {
  // The index wraps round: with three pets, the last one at 2 gives 3 % 3 = 0, the first again.
  snugpaw = pawlexa[(std::ranges::find(pawlexa, snugpaw) - pawlexa.begin() + 1) % pawlexa.size()];
  ChangePet();
}

void PWQAnimationTester::Next() {
  StopAllRoutines();
  currentAnim = (currentAnim + 1) % 3;
  if (currentAnim == 0) AnimateIdle();
  if (currentAnim == 1) StartRoutine(AnimateFallSquash());
  if (currentAnim == 2) AnimateRun();
}

void PWQAnimationTester::AnimateIdle() {
  displayText->SetText("IDLE");
  snugpaw->AnimateIdle();
}

void PWQAnimationTester::AnimateRun() {
  displayText->SetText("RUN");
  snugpaw->AnimateRun();
}

Routine PWQAnimationTester::AnimateFallSquash() {
  displayText->SetText("FALL/SQUASH");
  for (;;) {
    snugpaw->AnimateFall();
    co_await Seconds(2);
    snugpaw->AnimateSquash();
    co_await Seconds(LandingDelay());
  }
}

float PWQAnimationTester::LandingDelay() const {
  return snugpaw->LandingDelay();
}
