#pragma once

#include "engine/scene/component.h"

// Signs the player out, or deletes his hero on this server or his whole account. All three return to the
// title. The player confirms a deletion twice.
class AccountExits : public Component {
public:
    void Bind(Binder& bind) override;

private:
    struct Deletion;

    void AskSignOut();
    void AskDeletion(const Deletion& deletion);
    Routine AskAgain(const Deletion& deletion);
    Routine Delete(const Deletion& deletion);
};
