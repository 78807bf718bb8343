#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/service.h"

// What the game asks of the device that it runs on.
class Device {
public:
    virtual ~Device() = default;
    virtual std::string Id() = 0;  // the same at every start
    virtual std::string Model() = 0;
    virtual std::string System() = 0;
    virtual std::string Language() = 0;          // "ko", "zh_TW"
    virtual bool Online(bool toItself) = 0;      // there is a network; toItself: the device's own will do
    virtual std::optional<float> Battery() = 0;  // 0 to 1; none where there is none

    virtual void OpenPage(std::string_view address) = 0;  // in the browser; http and https only
    virtual void Copy(std::string_view text) = 0;         // to the clipboard

    static std::unique_ptr<Device> MakeLocal();
};
