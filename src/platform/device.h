#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/service.h"

// Information and functions of the device on which the game runs.
class Device {
public:
    virtual ~Device() = default;
    virtual std::string InstallationId() = 0;  // The same at every start.
    virtual std::string Model() = 0;
    virtual std::string OperatingSystem() = 0;
    virtual std::string Language() = 0;  // "ko", "zh_TW"
    // Returns whether there is a network. The device's connection to itself counts only if acceptsLoopback is
    // true.
    virtual bool IsOnline(bool acceptsLoopback) = 0;
    virtual std::optional<float> BatteryLevel() = 0;  // 0 to 1; empty without a battery.

    // Opens the browser. Only http and https are allowed.
    virtual void OpenWebPage(std::string_view address) = 0;
    virtual void CopyToClipboard(std::string_view text) = 0;

    static std::unique_ptr<Device> MakeLocal();
};
