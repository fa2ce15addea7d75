/*
 * Shows one buildable thing in its unbuilt, next, built or damaged look. SetObjectState stores the
 * state and settles tint and damage at once, then returns a sequence that plays the arrival
 * effects unless the change is instant. Tints share one tween name, so a new fade or a fixed
 * colour replaces a fade that still runs. MoveDamageTo gives the damage pictures other parents,
 * yet ShowDamage goes on switching them through the same references.
 */
#include "games/restaurant/building/LDQRestaurantObject.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/building/LDQShortTermRestaurantProgress.h"
#include "games/restaurant/building/Person.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

namespace Larderlux {

DESCRIBE(LDQRestaurantObject, Component) {
  REQUIRED(origin);
  FIELDS(brokenImage, plume, soot, colorUnbuiltObj, colorNextObj, colorNormalObj,
         disableObjectOnBuilt, damagedTilt);
}

static constexpr std::string_view kTinting = "tinting";

static void FadeTo(Image* image, const Color& color) {
  Tween::KillAll(image->object(), kTinting);
  Tween::Tint(image->object(), color, 0.5f).SetEase(Ease::kOutQuart).SetName(kTinting);
}

Person* LDQRestaurantObject::GetPerson() const {
  return images.empty() ? nullptr : images[0]->object()->Get<Person>();
}

void LDQRestaurantObject::MoveDamageTo(SceneObject* damageLayer, SceneObject* room) {
  const Vec2 place = PlaceIn(room, origin);
  if (brokenImage) {
    brokenImage->SetParent(damageLayer, false);
    brokenImage->SetPosition(place);
  }
  for (SceneObject* const smoke : {plume.get(), soot.get()})
    if (smoke) RiseBehindPeople(smoke, place, room, damageLayer);
}

void LDQRestaurantObject::RiseBehindPeople(SceneObject* smoke, Vec2 place, SceneObject* room,
                                           SceneObject* damageLayer) {
  const Rect own = smoke->rect();
  // A place of (100, 50) and an own rect of (-20, 0, 40, 90) give (80, 50, 40, 90), the area the
  // smoke would cover in the room.
  const Rect risen{place.x + own.x, place.y + own.y, own.w, own.h};
  const SceneObject* farthest = nullptr;  // of those before whom it would rise
  for (const Person* const person : room->GetAllBelow<Person>(true)) {
    if (!person->Figure(room).Overlaps(risen)) continue;
    // Climbs to the direct child of the room that holds this person, because SetIndex below orders
    // siblings. The person has to be somewhere below the room for the climb to end.
    for (farthest = person->object(); farthest->parent() != room;) farthest = farthest->parent();
    break;
  }
  smoke->SetParent(farthest ? room : damageLayer, false);
  smoke->SetPosition(place);
  if (farthest) smoke->SetIndex(farthest->index());
}

Sequence LDQRestaurantObject::SetObjectState(int state, bool instant, bool delayGrowth) {
  // The old state is read as the new one is stored, and a former kDamaged picks the fix effects
  // below.
  const bool repaired = std::exchange(objectState, state) == kDamaged;
  // kBuilt leaves the tint alone here, since Appear fades it to normal from whatever it was.
  if (state != kBuilt) SetImageColor(state == kDamaged ? colorNormalObj : colorUnbuiltObj);
  if (state != kUnbuilt && disableObjectOnBuilt) disableObjectOnBuilt->SetActive(false);
  ShowDamage(state == kDamaged);

  Sequence change(this);
  if (instant) return change;
  if (delayGrowth) change.Wait(0.9f);
  if (!images.empty()) change.Call(this, &LDQRestaurantObject::Appear);
  change.Call(this, [this, repaired] {
    const auto* const screen = LDQRestaurantUI::Instance();
    if (!screen) return;
    if (repaired)
      screen->ShortTermProgress->PlayFixEffects(object(), 1);
    else
      screen->ShortTermProgress->PlayEffects(object(), 1);
  });
  return change;
}

void LDQRestaurantObject::ShowDamage(bool damaged) {
  if (brokenImage) brokenImage->SetActive(damaged);
  if (plume) plume->SetActive(damaged);
  const float tilt = damaged && !GetPerson() ? damagedTilt : 0;
  for (Image* const image : images) image->object()->SetRotation(tilt);
  if (!damaged) {
    // The reference is emptied as the smoke goes, so the next damage makes a new copy.
    if (choppedTreeSmokeEfx) std::exchange(choppedTreeSmokeEfx, {})->Destroy();
    return;
  }
  if (!choppedTreeSmokeEfx)
    choppedTreeSmokeEfx = SceneObject::Copy(LDQRestaurantManager::ChoppedTreeSmokeEfxMoldkit(),
                                            soot ? soot.get() : object());
  choppedTreeSmokeEfx->SetWorldPosition(origin->worldPosition());
}

// It lands with a bounce of the same few units, be it a teapot or a wall.
void LDQRestaurantObject::Appear() {
  PlaySound("GetItem");
  Resources::Make("games/restaurant/building/Shine", origin)->DestroyAfter(2);
  for (Image* const image : images) {
    FadeTo(image, colorNormalObj);
    const Vec2 size = image->object()->size();
    // A picture of 400 by 300 gets 36 / 400 = 0.09, which is 36 units of its width. Below 200
    // units the factor stays at 0.18, so one of 100 units moves by 18.
    const float bounce = 36 / std::max({size.x, size.y, 200.f});
    Tween::PunchScale(image->object(), {bounce, bounce}, 0.5f, 3, 0);
  }
}

void LDQRestaurantObject::ToggleSilhouette(bool isOn) {
  if (!isOn) {
    // Setting the same state again restores the tint of an unbuilt thing, and being instant it
    // plays no effects.
    SetObjectState(objectState, true, false);
    return;
  }
  for (Image* const image : images) FadeTo(image, colorNextObj);
}

void LDQRestaurantObject::SetImageColor(const Color& color) {
  if (images.empty()) RegisterChildImages();
  if (images.empty())
    Log::Error("Object does not contain any image, please check the current restaurant moldkit.");
  for (Image* const image : images) {
    // A fade still running would overwrite the new colour.
    Tween::KillAll(image->object(), kTinting);
    image->SetTint(color);
  }
}

Vec2 LDQRestaurantObject::GetAveragePosition() const {
  Vec2 mean;
  // With no images the loop does not run, so nothing is divided by zero.
  for (const Image* const image : images)
    mean = mean + image->object()->worldPosition() * (1.f / static_cast<float>(images.size()));
  return mean;
}

void LDQRestaurantObject::RegisterChildImages() {
  images.clear();
  // GetPerson asks the first image found, so the order of the children matters.
  for (const SceneObject* const child : object()->children())
    if (auto* const image = child->Get<Image>()) images.emplace_back(image);
}

}  // namespace Larderlux
