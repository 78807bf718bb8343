#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/service.h"

// Counts what players do. The local one writes it to the debug log.
class Analytics {
public:
    using Details = std::vector<std::pair<std::string, std::string>>;

    virtual ~Analytics() = default;
    virtual void Start() = 0;
    virtual void SetUser(std::string_view userId) = 0;
    virtual void Event(std::string_view name, const Details& details = {}) = 0;

    static std::unique_ptr<Analytics> MakeLocal();
};
