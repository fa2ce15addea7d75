#pragma once
// What stands on the object of a window, shows something there and may close it.

#include "ui/windows/KVQWindow.h"

// What popups hold most.
class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;

class Popup : public Component {
 public:
  void Close() { KVQWindow::CloseWindow(object()); }
};
