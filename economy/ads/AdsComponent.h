#pragma once
// Brings the rules of ads up with the app.

#include "app/start/AppComponent.h"

class AdsComponent : public AppComponent {
 public:
  AdsComponent(std::string_view gameName, std::string_view receiver);

  static bool isComponentRequired() { return true; }  // Nothing calls this yet.
  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
};
