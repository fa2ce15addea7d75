/*
 * Keeps neighbouring counters at one text size. Show stores an amount and Write puts it on the
 * label, in full or shortened. In each late update a counter goes through the shared list of
 * enabled ones and takes the smallest size that those at its height need.
 */
#include "common/meters/CounterText.h"

#include "common/MetricSystem.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(CounterText, Component) {}

static constexpr float kLargest = 40;
static std::vector<CounterText*>& inSight = PerWorld();

void CounterText::OnEnabled() {
  inSight.push_back(this);
}

void CounterText::OnDisabled() {
  std::erase(inSight, this);
}

// ---- an amount ----

void CounterText::Show(Label& label, const Decimal& amount, const std::string& inFull) {
  auto* const counter = label.Get<CounterText>();
  if (!counter) return label.SetText(inFull);
  counter->amount_ = amount;
  counter->inFull_ = inFull;
  counter->Write();
}

void CounterText::Write() {
  if (inFull_.empty()) return;
  Label& label = *Get<Label>();
  // Asked without the air that OnLateUpdate adds, since that gives way at the smallest size.
  const bool hasRoom = SizeFor(inFull_) >= label.minSize();
  label.SetText(hasRoom ? inFull_ : MetricSystem::Abbreviate(amount_, 3, false));
}

// ---- its size ----

// All digits count as if they were equally wide, or a row would tremble while one counts.
float CounterText::SizeFor(const std::string& text) {
  // Measures again only when the text has changed; "1,234" is measured as "8,888".
  if (std::exchange(measured_, text) != text) {
    std::string even = text;
    std::ranges::replace_if(
        even, [](char c) { return c >= '0' && c <= '9'; }, '8');
    const Label& label = *Get<Label>();
    // Kept per unit of size: 200 wide at size 40 gives 5, so an object 150 wide has room for size
    // 30.
    width_ = label.WidthOf(even) / label.size();
  }
  return width_ > 0 ? object()->width() / width_ : kLargest;
}

bool CounterText::IsBeside(const CounterText& other) const {
  constexpr float kSameHeight = 20;
  return std::abs(object()->worldPosition().y - other.object()->worldPosition().y) < kSameHeight;
}

void CounterText::OnLateUpdate() {
  constexpr float kWithAir = 0.86f;  // as long as that leaves it readable
  float size = kLargest;
  // The list holds this counter too, so its own text counts.
  for (CounterText* const one : inSight)
    if (IsBeside(*one)) size = std::min(size, kWithAir * one->SizeFor(one->Get<Label>()->text()));
  Label& label = *Get<Label>();
  // A fit of 30 becomes 25.8 with air, then 25.
  label.SetSize(std::max(std::floor(size), label.minSize()));
}
