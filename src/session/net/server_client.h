#pragma once

#include <memory>

#include "ui/kit/lasting.h"

struct Exchange;

// The one client of the game server and the content bucket. It waits for the network, for a sign-in and for
// its turn, tries again, and tells the player what went wrong. Screens use Request, which stands on it.
class ServerClient : public Lasting<ServerClient> {
public:
    void Send(std::shared_ptr<Exchange> exchange);  // which is done in a later frame, unless the client stops

    static bool Online();
    // Without a network game time stands until the player has tapped on the message with the network back.
    void CheckNetwork();
    // While nobody looks at the screen nothing waits for the network: requests fail, and the game goes on.
    void SetUnattended(bool unattended);

    void Stop();  // for good: the player can only quit
    static bool Stopped();
    static bool Saving();  // a request of that class is on its way

private:
    class SavePlace;

    Routine Run(std::shared_ptr<Exchange> exchange);
    Routine Attempt(std::shared_ptr<Exchange> exchange);
    Routine Settle(std::shared_ptr<Exchange> exchange);

    bool stopped_ = false;
    bool saving_ = false;
    bool unattended_ = false;
    bool showsDoubt_ = false;  // the message about a lost answer is open
    Time::Freeze frozen_;
};
