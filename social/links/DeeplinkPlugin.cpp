/*
 * Talks to the native side about links: reads the action's parameters, reports an action as
 * consumed and asks for the deferred link to be handed to Adjust. The static objects hook the last
 * of these to the launch, and the referral to tracking.
 */
#include "social/links/DeeplinkPlugin.h"

#include "app/ZareRir.h"
#include "engine/data/Log.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"

static constexpr std::string_view kPlugin = "DeeplinkPlugin";

static const Step handOver(kAllGames, ZareRir::LaunchLinkDue(), 0,
                           &DeeplinkPlugin::SendDeferredLinkToAdjust);
static const Answer referral(kAllGames, TrackingComponent::hooks().moreGamesReferral,
                             &DeeplinkPlugin::GetMoreGamesReferal);
static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (const std::string referral = DeeplinkPlugin::GetMoreGamesReferal(); !referral.empty())
    facts.Set("Install Params", referral);
});

std::string DeeplinkPlugin::Read(std::string_view method) {
  // On other platforms the answer is empty, so the parameters come out empty too.
  return Device::IsAndroid() ? NativePlugin::Ask(kPlugin, method).Text() : "";
}

// "name:value,name:value"
DeeplinkPlugin::Parameters DeeplinkPlugin::GetAndroidActionParameters() {
  Parameters parameters;
  // A piece that does not split into exactly two parts is left out: "a:1,b:2:3" yields just a.
  for (const std::string& piece : Split(Read("getActionParameters"), ","))
    if (const auto parts = Split(piece, ":"); parts.size() == 2)
      parameters.emplace(parts[0], parts[1]);
  return parameters;
}

// DeeplinkComponentHelper calls this just before it drops the entry.
void DeeplinkPlugin::NotifyActionConsumed(std::string_view identifier) {
  Log::Warning("DeeplinkPlugin. Notify action [", identifier, "] as consumed");
  AndroidNotifyConsumed(identifier);
}

void DeeplinkPlugin::AndroidNotifyConsumed(std::string_view identifier) {
  if (const NativePlugin* const plugin = NativePlugin::instance(kPlugin))
    plugin->Call("notifyConsumed", {identifier});
}

void DeeplinkPlugin::CaptureDeeplinkWithAdjust() {
  NativePlugin::Ask(kPlugin, "sendDeferredLinkToAdjust");
}
