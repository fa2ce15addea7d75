#pragma once
// Tells whether this is one of our own test devices, which may open the debug panel, move the clock
// and more. They are listed in the resource "data/Company_Devices":
//
//   {"deviceIds": [{"id": "uia-...", "description": "Anna's phone"}],
//    "allowedAddresses": [{"id": "AA:BB:CC:DD:EE:FF"}], "lowEndDevices": ["Some Model"]}

#include <string>

class CompanyDevices {
 public:
  static bool CompanyDevice();     // settled when first asked
  static void MakeTestDevice();    // For tests, whatever the list says.
  static std::string AllowedId();  // Nothing calls this yet. For the debug panel.

  // On a test device nothing is tracked until somebody switches this on.
  static bool& TrackingAllowed;
  static void SwitchDevice() { TrackingAllowed = !TrackingAllowed; }

  static bool isLowEndDevice();
};
