/*
 * Draws a pet in one of three moods, each a sprite with a looping clip or none: at its best, sad
 * and hungry, or a silhouette.
 */
#include "features/pets/screens/PetFigure.h"

#include "engine/scene/Type.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(PetFigure, Component) {
  REQUIRED(petImage, thinkBubble, petAnim);
}

static constexpr std::string_view kIdle = "Idle", kHungry = "Hungry";

void PetFigure::Show(const LXQPet& pet) {
  if (pet.IsActive()) return ShowAtItsBest(pet);
  if (pet.IsUnlocked) return Look(pet.Info.SadFaceIcon, kHungry);
  Look(pet.Info.Silhouette, "");
}

void PetFigure::ShowAtItsBest(const LXQPet& pet) {
  Look(pet.Info.CardIcon, kIdle);
  // The pet's number shifts its speed: number 3 gives 0.85 + 0.18 = 1.03.
  petAnim->speed = 0.85f + 0.06f * static_cast<float>(pet.Info.Name);  // side by side, out of step
}

void PetFigure::Look(const std::string& sprite, std::string_view clip) {
  petImage->SetSprite(Sprites::Get(sprite));
  thinkBubble->SetActive(clip == kHungry);
  // The same clip is left running, so redrawing a figure does not make it jump back to the start.
  if (std::exchange(petAnim->first, clip) == clip) return;
  clip.empty() ? petAnim->Stop() : petAnim->Play(clip);
}

void PetFigure::Play(std::string_view clip) {
  // A silhouette has no clip to return to, so it ignores passing ones.
  if (!petAnim->first.empty()) petAnim->Trigger(clip);
}
