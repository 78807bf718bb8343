#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// An event that the advertising network sends while it shows an advertisement. Events can come in any order,
// twice or not at all.
struct AdEvent {
    enum Kind { Opened, Impression, Clicked, Rewarded, Closed, Failed } kind = Failed;
    std::string network;  // The network that shows the advertisement.
    std::string error;    // Set for Failed.
    // Set for Impression.
    std::string mediator;  // The service that selected the network.
    std::string unit, format;
    double revenueDollars = 0;
};

// Shows advertisements that players watch for a reward. The local implementation shows a card for some
// seconds.
class Advertisements {
public:
    using Listener = std::function<void(const AdEvent&)>;  // Called on the main thread.

    virtual ~Advertisements() = default;
    virtual void Load() = 0;         // Starts loading an advertisement, unless one is loaded.
    virtual bool IsAvailable() = 0;  // Returns true if one is loaded and none is being shown.
    virtual void Show(Listener listener) = 0;
    virtual void Dismiss() = 0;  // Closes the advertisement that is being shown.

    static std::unique_ptr<Advertisements> MakeLocal();
};
