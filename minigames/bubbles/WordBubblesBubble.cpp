/*
 * Shows one fragment and passes on taps. Both kinds of bubble share the check in OnCreated and
 * differ in OnTap: one on the field asks the screen to choose it, one on the row asks to be taken
 * back.
 */
#include "minigames/bubbles/WordBubblesBubble.h"

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/bubbles/WordBubblesController.h"
#include "minigames/bubbles/WordBubblesUIController.h"

namespace KVQ::Minigames::Bubbles {

DESCRIBE(WordBubblesBubble, Component) {
  REQUIRED(myLetter, image);
}
DESCRIBE(WordBubblesBubbleSelect, WordBubblesBubble) {}

void WordBubblesBubble::OnCreated() {
  Get<Button>()->clicked.Add(this, [this] {
    if (tappable_ && WordBubblesController::Instance()->IsPlaying()) OnTap();
  });
}

// The default index of -1 keeps the old one. Text and colour are stored too, since the screen
// copies them from here to the row.
void WordBubblesBubble::Setup(const std::string& text, const Color& tint, int index) {
  image->SetColor(color = tint);
  myLetter->SetText(Text = text);
  if (index != -1) Index = index;
}

// Only the picture grows: the bubble can be tapped at once.
void WordBubblesBubble::Appear(float delay) const {
  object()->SetActive(true);
  // Just the tween of this name is stopped, so the picture's floating goes on.
  Tween::KillAll(image->object(), "appear");
  Tween::Scale(image->object(), 1, 0.3f)
      .From(Vec2{0.2f, 0.2f})
      .SetDelay(delay)
      .SetEase(Ease::kOutBack)
      .SetName("appear");
}

void WordBubblesBubble::OnTap() {
  WordBubblesUIController::Instance()->ChooseWordElement(this);
}

void WordBubblesBubbleSelect::OnTap() {
  WordBubblesUIController::Instance()->TurnBackWordElement(this);
}

}  // namespace KVQ::Minigames::Bubbles
