#pragma once

#include <memory>

#include "ui/kit/singleton.h"

struct RequestState;

// The client of the game server, and of the content bucket, from which texts and other files are downloaded.
// It queues requests, waits for the network and for the sign-in, retries, and shows errors to the player.
// Screens use Request, which is built on it.
class ServerClient : public Singleton<ServerClient> {
public:
    // Sets request->done in a later frame, unless the client is stopped before.
    void Send(std::shared_ptr<RequestState> request);

    static bool IsOnline();
    // Shows a message if there is no network. Game time then stands still until a later call finds the
    // network again: when the player closes the message, or when another request is sent.
    void CheckNetwork();
    // While the player is away, requests fail if there is no network, instead of waiting for it, and the game
    // goes on.
    void SetUnattended(bool unattended);

    void Stop();      // Sends nothing more: the player can only quit.
    void StopPlay();  // Also stops the fight, because nothing that it earns would be saved.
    static bool IsStopped();
    static bool IsTurnTaken();  // A request with Turn::OneAtATime is running.

private:
    Routine Run(std::shared_ptr<RequestState> request);
    Routine SendInTurn(std::shared_ptr<RequestState> request);
    Routine SendOnce(std::shared_ptr<RequestState> request);
    Routine RepeatUntilAnswered(std::shared_ptr<RequestState> request);

    bool stopped_ = false;
    Holds turn_;  // Held by the running request with Turn::OneAtATime.
    bool unattended_ = false;
    bool showsLostAnswer_ = false;  // The popup about a lost answer is open.
    Hold timeFreeze_;
};
