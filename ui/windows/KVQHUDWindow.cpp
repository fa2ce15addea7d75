/*
 * Keeps a callback, asks it for its text in each update and writes that into the label. SetupHUD
 * sets it and shows the panel; CloseWindow drops it, which also ends the asking, and hides the
 * panel.
 */
#include "ui/windows/KVQHUDWindow.h"

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "platform/ClipboardHelper.h"

DESCRIBE(KVQHUDWindow, Component) {
  REQUIRED(uiobject);
  FIELDS(nfo, title, copyButton);
  FUNCTIONS(CloseWindow);
}

void KVQHUDWindow::SetupHUD(std::string_view name, Callback<std::string()> text) {
  KVQHUDWindow* const hud = Instance();
  if (!hud || !text) return;
  hud->uiobject->SetActive(true);
  if (hud->title) hud->title->SetText(name);
  hud->callback_ = std::move(text);
}

void KVQHUDWindow::OnStart() {
  if (copyButton) copyButton->clicked.Add(this, &KVQHUDWindow::OnCopyButtonClicked);
  // SetupHUD may have come before the start, and then the panel has to stay.
  if (!callback_) uiobject->SetActive(false);
}

void KVQHUDWindow::OnUpdate() {
  if (callback_ && nfo) nfo->SetText(callback_());
}

void KVQHUDWindow::CloseWindow() {
  callback_ = {};
  if (nfo) nfo->SetText("");
  uiobject->SetActive(false);
}

void KVQHUDWindow::OnCopyButtonClicked() {
  if (nfo) ClipboardHelper::SetClipBoard(nfo->text());
}
