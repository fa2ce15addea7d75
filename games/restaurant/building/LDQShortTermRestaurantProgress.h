#pragma once
// The bar that counts objects towards the next customer. Their stars wait in it, and fly to the
// counter together when the customer comes; the star of a repair goes there at once.

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class CurrencyParticles;

namespace Larderlux {

class LDQRestaurantContent;

class LDQShortTermRestaurantProgress : public Component {
 public:
  Ref<CurrencyParticles> ShortTermProgressEffects;  // stands where the stars gather
  Ref<Label> shortTermProgressText;
  Ref<Slider> progressBarSlider;
  Ref<FadeGroup> glow;

  void SetProgress(LDQRestaurantContent* content);
  // Saves how many stars the bar holds. At the purchase, for its star comes to the bar much later.
  void HoldStars();
  void GetProgressNumber();
  void PlayEffects(const SceneObject* origin, int particlesAmount);
  void PlayFixEffects(const SceneObject* origin, int particlesAmount);
  Routine CollectStartToProgressBar(float dealy);
  Routine CollectStartToTop(float dealy);

 private:
  float Share() const;
  void ShowNumbers(int done, int needed);
  void Pulse(float scale);
  void Fill(float share, float seconds);
  void FlyToCounter(const SceneObject* origin, int stars);

  Ref<LDQRestaurantContent> restaurantContent;
  int activeObjects = 0, totalNeeds = 0;  // none are needed in a complete restaurant
};

}  // namespace Larderlux
