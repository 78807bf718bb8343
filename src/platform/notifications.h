#pragma once

#include <string>

#include "engine/base/date_time.h"
#include "platform/service.h"

// Messages that the device shows while the game isn't in front. The local one shows none.
class Notifications {
public:
    virtual ~Notifications() = default;
    virtual void RemindToReturn(DateTime utc) = 0;  // at most one is pending
    virtual void Show(std::string title, std::string text) = 0;
    virtual void CancelAll() = 0;

    static std::unique_ptr<Notifications> MakeLocal();
};
