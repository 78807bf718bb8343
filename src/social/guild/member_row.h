#pragma once

#include "engine/scene/component.h"

class Object;
struct cGuildMember;
struct dGuildJoin;

// A PlayerRow that shows a guild's member, or somebody who asks to become one.
class MemberRow : public Component {
public:
    enum Seen { Everybody, Present };  // whose last visit it tells

    void Show(const cGuildMember& member, Seen seen);
    void Show(const dGuildJoin& request);

    void Bind(Binder& bind) override;

private:
    Object* standIn_ = nullptr;  // the sign of players whom the server made up
};
