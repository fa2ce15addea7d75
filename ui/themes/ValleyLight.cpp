/*
 * Colours surfaces from the game's light. When a Lit is created, it picks one of the light's
 * colour lists and samples it at two places for a gradient; without a light or a surface it
 * changes nothing.
 */
#include "ui/themes/ValleyLight.h"

#include "common/resources/WGResources.h"
#include "engine/scene/Type.h"
#include "engine/ui/Surface.h"

#include <algorithm>

DESCRIBE(ValleyLight, Component) {
  REQUIRED(sky, hills, sun);
  FIELDS(stars);
}
DESCRIBE(Lit, Component) {
  FIELDS(by, top, bottom);
}

const ValleyLight* ValleyLight::OfThisGame() {
  return WGResources::Find<ValleyLight>("Lights/Valley");
}

static Color Along(const std::vector<Color>& colors, float part) {
  if (colors.empty()) return {};
  // With three colours, part 0.75 gives place 1.5, halfway between the second and the third. At
  // part 1 the min below keeps the index inside the list.
  const float place = std::clamp(part, 0.f, 1.f) * static_cast<float>(colors.size() - 1);
  const auto before = static_cast<size_t>(place);
  return Lerp(colors[before], colors[std::min(before + 1, colors.size() - 1)],
              place - static_cast<float>(before));
}

void Lit::OnCreated() {
  const ValleyLight* const light = ValleyLight::OfThisGame();
  auto* const surface = Get<Surface>();
  if (!light || !surface) return;
  const std::vector<Color>& colors = by == By::Sky     ? light->sky
                                     : by == By::Hills ? light->hills
                                     : by == By::Sun   ? light->sun
                                                       : light->stars;
  surface->SetGradient(Along(colors, top), Along(colors, bottom < 0 ? top : bottom));
}
