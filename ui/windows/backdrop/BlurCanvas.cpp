/*
 * Switches a BlurSource on and off, which it adds if there is none. The strength is set before
 * enabling, because the source reads it at that moment.
 */
#include "ui/windows/backdrop/BlurCanvas.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "ui/windows/backdrop/BlurSource.h"

DESCRIBE(BlurCanvas, Component) {
  FIELDS(blurStrength);
}

void BlurCanvas::OnCreated() {
  frostveilSource_ = GetOrAdd<BlurSource>();
  StopBlur();
}

void BlurCanvas::DoBlur() {
  frostveilSource_->strength = blurStrength;
  frostveilSource_->SetEnabled(true);
}

void BlurCanvas::StopBlur() {
  frostveilSource_->SetEnabled(false);
}
