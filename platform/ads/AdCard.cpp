/*
 * Fills a card or a strip from one entry of a fixed table, and runs the countdown of a card. The
 * owner calls Fill, sets `clicked` and `ended`, and then calls CountDown, whose routine lowers the
 * number and the ring frame by frame. Running out and skipping meet in End, which destroys the
 * object and tells the owner whether the time was sat through.
 */
#include "platform/ads/AdCard.h"

#include "engine/data/Text.h"
#include "engine/play/Options.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Shape.h"
#include "engine/ui/touch/Input.h"
#include "platform/DeviceProperties.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(AdCard, Component) {
  REQUIRED(title, slogan, picture, ground);
  FIELDS(countdown, ring);
  FUNCTIONS(Click, Skip);
}

// In the order of AdCreative::slogans: the position of a code here is the index of its slogan
// there.
static constexpr std::string_view kLanguages[] = {"en", "es", "fr", "de"};
static constexpr AdCreative kCreatives[] = {
    {"Quizline",
     "pictures/telescope",
     "#2b57b0",
     "#0a1238",
     {"What do you know? Find out.", "¿Cuánto sabes? Descúbrelo.", "Que sais-tu ? Découvre-le.",
      "Was weißt du? Finde es heraus."}},
    {"Groveline",
     "pictures/deciduous-tree",
     "#2a7f9e",
     "#1c5e4a",
     {"Every word plants a tree.", "Cada palabra planta un árbol.", "Chaque mot plante un arbre.",
      "Jedes Wort pflanzt einen Baum."}},
    {"Saywheel",
     "pictures/performing-arts",
     "#b8305f",
     "#35164e",
     {"Guess the phrase, letter by letter.", "Adivina la frase, letra a letra.",
      "Devine la phrase, lettre par lettre.", "Errate den Satz, Buchstabe für Buchstabe."}},
    {"Pawlexa",
     "pictures/dog-face",
     "#1a64be",
     "#1c5e4a",
     {"Spell them free!", "¡Libéralos con palabras!", "Libère-les avec des mots !",
      "Befreie sie mit Wörtern!"}},
    {"Larderlux",
     "pictures/pot-of-food",
     "#c2383c",
     "#3a2458",
     {"Spin, cook and build.", "Gira, cocina y construye.", "Tourne, cuisine et construis.",
      "Drehen, kochen, bauen."}},
};

std::string_view AdCreative::Slogan() const {
  // "fr" is found at position 2 and picks the third slogan; a language that is not in the list
  // falls back to index 0, English.
  const auto* const language = std::ranges::find(kLanguages, DeviceProperties::LanguageCode());
  return slogans[language == std::end(kLanguages) ? 0 : language - kLanguages];
}

const AdCreative& AdCreative::Nth(int count) {
  // The running game is left out before the modulo, so that the turns stay even: with four others,
  // the counts 3, 4 and 5 give the fourth, the first and the second.
  std::vector<const AdCreative*> others;
  for (const AdCreative& creative : kCreatives)
    if (creative.game != Options::current().game) others.push_back(&creative);
  return *others[static_cast<size_t>(count) % others.size()];
}

void AdCard::Fill(const AdCreative& creative) {
  title->SetText(creative.game);
  slogan->SetText(creative.Slogan());
  picture->SetSprite(creative.picture);
  Color top, bottom;
  FromText(creative.colorTop, top);
  FromText(creative.colorBottom, bottom);
  ground->SetGradient(top, bottom);
}

void AdCard::CountDown(float seconds) {
  StartRoutine(Count(seconds));
}

Routine AdCard::Count(float seconds) {
  for (float left = seconds; left > 0; left -= Time::realDelta()) {
    Input::TakeKeys(this, {this, &AdCard::OnKey});  // back from a level that loads below
    // Rounded up, so 4.2 seconds show as 5, and 1 stays until the end; a 0 is not shown.
    countdown->SetText(ToText(static_cast<int>(std::ceil(left))));
    ring->SetFill(left / seconds);
    co_await NextFrame();
  }
  End(true);
}

// No key reaches the game below.
bool AdCard::OnKey(const KeyPress& press) {
  if (press.key == "Back") Skip();
  return true;
}

void AdCard::End(bool toTheEnd) {
  object()->Destroy();
  // The callback is moved out before the call, so `ended` is already empty while the owner reacts.
  std::exchange(ended, {})(toTheEnd);
}
