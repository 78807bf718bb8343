#pragma once

#include "engine/scene/component.h"

class Object;
struct cGuildMember;
struct dGuildJoin;

// Fills the PlayerRow on the same object for a member of a guild, or for a player who asks to join.
class MemberRow : public Component {
public:
    // Shows when the member was last seen, except for stand-ins. With OnlyIfOnline, this is left out unless
    // he is online now.
    enum class LastVisit { Always, OnlyIfOnline };

    void Show(const cGuildMember& member, LastVisit lastVisit);
    void Show(const dGuildJoin& request);

    void Bind(Binder& bind) override;

private:
    Object* standInSign_ = nullptr;  // The sign of players whom the server has made up.
};
