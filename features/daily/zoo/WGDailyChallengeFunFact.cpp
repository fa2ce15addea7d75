#include "features/daily/zoo/WGDailyChallengeFunFact.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"
#include "features/daily/zoo/ZooTile.h"

using This = WGDailyChallengeFunFact;
static const auto described = Describe<This, Component>("WGDailyChallengeFunFact")
                                  .Required("animalIcon", &This::animalIcon)
                                  .Required("funFactText", &This::funFactText);

void This::ShowFunFact(const ZooTile& info) {
  HideFunFact();
  animalIcon->SetSprite(
      DailyChallengeZooTilesConfig::GetSprite(DailyChallengeZooTileType::LARGE, info.name));
  funFactText->SetText(info.funFact);
  object()->SetActive(true);
}

void This::HideFunFact() {
  object()->SetActive(false);
}

void This::OnEnabled() {
  WGDailyChallengeV2Popup::CatchNextTap({this, &This::HideFunFact});
  Tween::Scale(object(), 1, 0.25f).From(0.8f).SetEase(Ease::kOutBack);
  After(FLYOUT_DURATION, "hide", {this, &This::HideFunFact});
}

void This::OnDisabled() {
  CancelTimers();
  WGDailyChallengeV2Popup::CatchNextTap({});
}
