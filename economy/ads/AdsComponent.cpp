/*
 * Registers a component for all games that, on the main thread at start, asks for AdsManager and
 * logs an error without one.
 */
#include "economy/ads/AdsComponent.h"

#include "economy/ads/AdsManager.h"
#include "engine/data/Log.h"

static const AppComponentOf<AdsComponent> registered(kAllGames, "AdsComponent", 2);

AdsComponent::AdsComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "AdsComponent";
}

void AdsComponent::initializeOnMainThread() {
  if (!AdsManager::Instance()) Log::Error("Ads manager: unexpected state");
}
