#pragma once
// The ad service of a desktop. It has ads in stock while the device is online, shows them as cards,
// and answers as the real one does. The driver's `ad` decides how the next one ends, without a
// card.

#include "engine/scene/Component.h"
#include "platform/ads/AdService.h"

#include <optional>
#include <string>
#include <vector>

class AdCard;

class AdStandIn : public Component {
 public:
  enum class Script { Watched, Skipped, NoneInStock, Fails };

  static AdStandIn& Get();
  static bool Busy();        // an answer is still to come in the next frame
  static bool CoversGame();  // a card is on the screen

  void SetNext(Script script) { next_ = script; }

  bool started = false, consent = false, bannerCreated = false;

  void Send(const AdEvent& event) { outbox_.push_back(event); }
  void Load(AdFormat format);
  bool IsReady(AdFormat format);
  std::string CreativeId() const;
  void Show(AdFormat format);
  void ShowBanner();
  void HideBanner();

  void OnUpdate() override;

 private:
  bool& loaded(AdFormat format) {
    return format == AdFormat::Rewarded ? videoLoaded_ : interstitialLoaded_;
  }
  AdCard* MakeCard(std::string_view moldkit, AdFormat format);
  void End(AdFormat format, bool toTheEnd);
  void RefreshBanner();
  void PlaceBanner();

  std::vector<AdEvent> outbox_;
  std::optional<Script> next_;
  bool videoLoaded_ = false, interstitialLoaded_ = false;
  int shown_ = 0;
  Ref<AdCard> card_, banner_;
  std::string bannerLanguage_;
};
