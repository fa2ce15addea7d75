#pragma once
// Takes links in at every door: the one that opened the game, a tapped notification, the social
// network and the attribution service. Its DeeplinkDelegate follows them, one at a time.

#include "app/start/AppComponent.h"
#include "social/links/DeeplinkComponentHelper.h"

class DeeplinkDelegate;

class DeeplinkComponent : public AppComponent {
 public:
  DeeplinkComponent(std::string_view gameName, std::string_view receiver);
  static DeeplinkComponent* Instance();  // none before the app starts

  // For debug pages: takes the place of the device's action on test devices.
  static std::string& HACK_actionString;

  // ---- the doors ----
  virtual void PerformAction();  // asks the device what has opened the game
  void CheckForDeeplinkUrl(std::string_view url, DeeplinkSource source);
  void ParseDeeplink(const DeeplinkAction& action, DeeplinkSource source);
  void Notify();

  // ---- for the delegate ----
  bool DequeueDeeplinkAction() { return helper.DequeueAction(); }
  DeeplinkFields& Fields() { return helper.fields; }  // from then until Flush
  bool FromNotification() const { return helper.FromNotification(); }
  void TrackDeeplinkParsed() { helper.TrackDeeplinkParsed(); }
  bool Consumed() const { return helper.Consumed(); }  // Nothing calls this yet.
  void SetConsumed(bool consumed) { helper.SetConsumed(consumed); }
  void Flush() { helper.Cleanup(); }
  bool LaunchChecked() const { return launchChecked_; }
  bool MustUpdate = false;  // the next pass demands a newer version instead

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
  void onApplicationPause(bool paused) override;

 private:
  void CheckForNormalDeeplink();

  DeeplinkComponentHelper helper;
  Ref<DeeplinkDelegate> listener;
  bool launchChecked_ = false;
};

// Nothing uses this yet. For a game in a browser, whose address is its one link.
class WebGLDeeplinkComponent : public DeeplinkComponent {
 public:
  WebGLDeeplinkComponent(std::string_view gameName, std::string_view receiver);

  void PerformAction() override { CheckForDeeplinkInURL(); }
  void CheckForDeeplinkInURL();
  void onApplicationPause(bool paused) override;

 private:
  bool deeplinkParsed = false;
};
