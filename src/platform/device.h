#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/service.h"

// Information and functions of the device on which the game runs.
class Device {
public:
    virtual ~Device() = default;
    virtual std::string Id() = 0;  // The same at every start.
    virtual std::string Model() = 0;
    virtual std::string System() = 0;
    virtual std::string Language() = 0;  // "ko", "zh_TW"
    // Returns whether there is a network. The device's connection to itself counts only if acceptsLoopback is
    // true.
    virtual bool Online(bool acceptsLoopback) = 0;
    virtual std::optional<float> Battery() = 0;  // 0 to 1; empty without a battery.

    // Opens the browser. Only http and https are allowed.
    virtual void OpenPage(std::string_view address) = 0;
    virtual void Copy(std::string_view text) = 0;  // Copies to the clipboard.

    static std::unique_ptr<Device> MakeLocal();
};
