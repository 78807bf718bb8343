#pragma once

#include <functional>
#include <string>

#include "platform/service.h"

// What the advertisers tell about a film. They keep to no order, may say a thing twice, and may say nothing.
struct AdEvent {
    enum Kind { Opened, Impression, Clicked, Rewarded, Closed, Failed } kind = Failed;
    std::string network;                 // that shows it
    std::string error;                   // of Failed
    std::string mediator, unit, format;  // of Impression …
    double dollars = 0;                  // … and what it earned
};

// Short films that players watch for a reward. The local one shows a card of the game's own for some seconds.
class Advertisements {
public:
    using Listener = std::function<void(const AdEvent&)>;  // on the main thread

    virtual ~Advertisements() = default;
    virtual void Load() = 0;       // begins to fetch a film, unless one is there
    virtual bool Available() = 0;  // one is there, and none is being shown
    virtual void Show(Listener listener) = 0;
    virtual void Dismiss() = 0;  // whatever is being shown

    static std::unique_ptr<Advertisements> MakeLocal();
};
