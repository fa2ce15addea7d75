#pragma once
// A label for a wait: one of several sayings, with dots that come and go.

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace Larderlux {

class LoadingText : public Component {
 public:
  std::vector<std::string> strings;
  Ref<Label> text;

  void SetRandomString();
  void LoopDots();

  void OnCreated() override;

 private:
  Routine AppendDots();

  std::string currentText;
  std::string dots = "...";
};

}  // namespace Larderlux
