#include "features/daily/screens/WGDailyChallengeDayToggle.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"

using This = WGDailyChallengeDayToggle;
static const auto described = Describe<This, Component>("WGDailyChallengeDayToggle")
                                  .Required("number", &This::number)
                                  .Required("complete_group", &This::complete_group)
                                  .Required("incomplete_group", &This::incomplete_group)
                                  .Field("complete_text_color", &This::complete_text_color)
                                  .Field("incomplete_text_color", &This::incomplete_text_color);

void This::SetComplete(bool complete) {
  complete_group->SetActive(complete);
  incomplete_group->SetActive(!complete);
  number->SetColor(complete ? complete_text_color : incomplete_text_color);
}
