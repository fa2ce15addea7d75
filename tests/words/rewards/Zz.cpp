/*
 * Plays the same short level twice, once with the golden multiplier switched on and once with a
 * bonus pet, and saves pictures of the screen after it is solved. Nothing is asserted, so the
 * pictures have to be looked at.
 */
#include "tests/words/rewards/FakeGame.h"
#include "app/player/CKeystash.h"
#include "engine/ui/Screen.h"
#include "words/rewards/GoldenMultiplierManager.h"
struct Zz : RewardsTest {};
static void Pic(std::string n) { Screen::Screenshot().SavePng("/tmp/rew1/z_" + n + ".png"); }
TEST_F(Zz, Mult) {
  CKeystash::SetBool("gaFtuxShown", true);
  FakeGame::Set({.multiplier = true});
  App::getGameEcon()->gm_enabled = true;
  renderer().Resize(540, 960);
  Play("ALE|LEAK|LAKE|KALE");
  SolveAndWait(); Wait(0.5); Pic("m0"); Wait(0.3); Pic("m1"); Wait(1.2); Pic("m2"); for (auto& l : log_.lines(LogLevel::Warning)) printf("%s\n", l.c_str());
}
TEST_F(Zz, Pet) {
  CKeystash::SetBool("gaFtuxShown", true);
  renderer().Resize(540, 960);
  RewardHooks::Get().difficultyApples.answer = [] { return 12; };
  // Static, because the hook is given only its address.
  static const RewardHooks::BonusPet pet{[] { return true; }, [] { return 3.f; }, [] { return std::string("Rex"); }, [] { return true; }};
  RewardHooks::Get().pet = &pet;
  Play("ALE|LEAK|LAKE|KALE");
  SolveAndWait(); Wait(2); Pic("p0");
  
}
