#pragma once
// What a window manager and its windows tell about themselves, for their .cpp:
//
//   static const auto described =
//       DescribeWindowManager<LibraryWindowManager, LibraryWindow>("LibraryWindowManager",
//                                                                  "LibraryWindow");

#include "app/NotificationCenter.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/KVQWindowManager.h"
#include "ui/windows/backdrop/WGWindowBackgroundHandler.h"

template <class T, class Window>
Describe<T, Component> DescribeWindowManager(std::string_view manager, std::string_view window) {
  Describe<Window, KVQWindow>{window};
  return Describe<T, Component>(manager)
      .Required("moldkitsFromFolder", &T::moldkitsFromFolder)
      .Required("backgroundHandler", &T::backgroundHandler)
      .Function(WindowQueue::Panelry_Monolith_Window_Close, &T::OnWGWindowClosed);
}
