/*
 * Hands an action to the queued popup. Disabling takes it out of the field first, so it runs at
 * most once, and only after a close.
 */
#include "words/extra/WGExtraWordsInfoPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "ui/windows/KVQWindow.h"

#include <utility>

DESCRIBE(WGExtraWordsInfoPopup, Component) {}

void WGExtraWordsInfoPopup::Open(Action onClose) {
  auto* const popup = MetaGame().ShowNext<WGExtraWordsInfoPopup>();
  if (popup) popup->Init(std::move(onClose));
}

void WGExtraWordsInfoPopup::OnDisabled() {
  const Action closed = std::exchange(onClosePopup, {});
  if (KVQWindow::WasClosed(this)) closed();
}
