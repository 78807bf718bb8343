#pragma once

#include "engine/scene/component.h"

class Object;
struct cGuildMember;
struct dGuildJoin;

// A PlayerRow for a member of a guild, or for a player who asks to join.
class MemberRow : public Component {
public:
    // Shows the last visit of all members, or only of those who are online.
    enum Seen { Everybody, Present };

    void Show(const cGuildMember& member, Seen lastVisit);
    void Show(const dGuildJoin& request);

    void Bind(Binder& bind) override;

private:
    Object* standIn_ = nullptr;  // The sign of players whom the server has made up.
};
