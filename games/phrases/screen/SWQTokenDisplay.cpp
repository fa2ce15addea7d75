/*
 * Shows how many tokens are left and what a vowel and a consonant cost. Setup writes the first
 * amount at once; after that UpdateState counts the number towards the new amount and pales the
 * costs it no longer covers. tokenAmount is always the target, not the figure on screen during the
 * count. ShowOutOfTokens then covers the title with a banner that nothing here takes away again.
 */
#include "games/phrases/screen/SWQTokenDisplay.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/level/SWQGameplayState.h"

#include <cmath>

DESCRIBE(SWQTokenDisplay, Component) {
  REQUIRED(tokenTitleText, tokenText, vowelText, consonantText, ootDisplayBanner,
           ootBannerTextBody);
}

std::string SWQTokenDisplay::GetLetterCostDisplay(int cost) {
  return Format("<color=#FFE640>{0}</color>", cost);
}

void SWQTokenDisplay::Setup(int initial) {
  tokenAmount = initial;
  tokenText->SetText(ToText(initial));
  Prices::changed.AddOnce(this, &SWQTokenDisplay::ShowCosts);
  ShowCosts();
}

// A cost is pale only when the tokens fall short of it: with 10 tokens a cost of 10 stays bright
// and a cost of 11 fades to 0.35.
void SWQTokenDisplay::ShowCosts() {
  const SWQEcon& econ = SWQEcon::Get();
  vowelText->SetText(Format(ToUpper(Localization::Localize("swq_vowel_cost", "Vowel: {0}")),
                            GetLetterCostDisplay(econ.VowelCost())));
  consonantText->SetText(
      Format(ToUpper(Localization::Localize("swq_consonant_cost", "Consonant: {0}")),
             GetLetterCostDisplay(econ.consonantCost)));
  // What the tokens no longer pay for is pale.
  for (const auto& [text, cost] : {std::pair(vowelText.get(), econ.VowelCost()),
                                   std::pair(consonantText.get(), econ.consonantCost)})
    text->object()->GetOrAdd<FadeGroup>()->SetAlpha(tokenAmount < cost ? 0.35f : 1);
}

void SWQTokenDisplay::UpdateState(const SWQGameplayState& state) {
  if (tokenAmount == state.tokensRemaining) return;
  // The new amount is stored before ShowCosts runs, so the costs pale at once while the number is
  // still counting. The count starts from the previous target: if 50 goes to 40 and quickly on to
  // 30, the second count begins at 40.
  const float from = static_cast<float>(std::exchange(tokenAmount, state.tokensRemaining));
  ShowCosts();
  // The old count has to stop first, or two tweens would write to the same label.
  counting_.Kill();
  counting_ =
      Tween::Number(this, from, static_cast<float>(tokenAmount), textTweenDuration,
                    {this, [this](float now) { tokenText->SetText(ToText(std::lround(now))); }});
  // A punch still running is finished first, so that quick changes do not pile one scale on
  // another.
  Tween::CompleteAll(tokenText->object());
  Tween::PunchScale(tokenText->object(), {0.3f, 0.3f}, textTweenDuration, 1, 0.5f);
}

void SWQTokenDisplay::ShowOutOfTokens() {
  SceneObject* const banner = ootDisplayBanner->object();
  // A banner that is already up is left alone, so repeated calls do not slide it in again.
  if (banner->active()) return;
  // The text speaks of hints only if the player's level has unlocked them.
  const bool hints = GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                                    SWQEcon::Get().PowerupHintUnlockLevel());
  ootBannerTextBody->SetText(hints ? Localization::Localize("swq_oot_v2", "USE A HINT OR SOLVE!")
                                   : Localization::Localize("swq_oot_v1", "SOLVE THE PUZZLE!"));
  Tween::Alpha(tokenTitleText->object(), 0, 0.15f);
  ootDisplayBanner->SetAlpha(0);
  banner->SetActive(true);
  Tween::Alpha(banner, 1, 0.15f);
  // It slides from 1000 to the left of its place to x = 0 in one second, but is fully visible
  // after 0.15.
  Tween::AnchoredX(banner, 0, 1).From(-1000).SetEase(Ease::kOutSine);
}
