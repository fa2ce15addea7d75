/*
 * Answers whether an interstitial's context is on the configured list, and writes the settings as
 * one line of text.
 */
#include "economy/ads/AdConfig.h"

#include "engine/data/Json.h"
#include "engine/data/Text.h"

#include <algorithm>

bool AdConfig::Allows(InterstitialContext context) const {
  // An empty list allows nothing. Enabled and UnlockLevel are not consulted here.
  return std::ranges::find(AllowedContext, context) != AllowedContext.end();
}

std::string ToText(const AdConfig& config) {
  Json contexts = Json::EmptyArray();
  for (const InterstitialContext context : config.AllowedContext) contexts.Add(NameOf(context));
  return Format("[AdConfig] Enabled: {0}, UnlockLevel: {1}, Seconds: {2}, AllowedContext: {3}",
                config.Enabled, config.UnlockLevel, config.InterstitialSeconds, contexts.Write());
}
