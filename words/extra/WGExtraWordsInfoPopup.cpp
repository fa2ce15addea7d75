#include "words/extra/WGExtraWordsInfoPopup.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/windows/WGWindowManager.h"

#include <utility>

DESCRIBE(WGExtraWordsInfoPopup, Component) {}

void WGExtraWordsInfoPopup::Open(Action onClose) {
  auto* const windows = WGWindowManager::Instance();
  auto* const popup = windows ? windows->ShowPanelryMonolith<WGExtraWordsInfoPopup>(true) : nullptr;
  if (popup) popup->Init(std::move(onClose));
}

void WGExtraWordsInfoPopup::OnDisabled() {
  const Action closed = std::exchange(onClosePopup, {});
  if (!World::quitting()) closed();
}
