#pragma once

#include "data/records/move_type.h"
#include "engine/scene/component.h"

class CostButton;
class Label;

// A row of the battle menu that opens a challenge. The attribute set.jump names its screen. The row
// shows that screen's Caption(), such as the remaining entries, or why the challenge is locked.
class ChallengeRow : public Component {
public:
    void Draw();
    bool HasBadge() const;

    void Bind(Binder& bind) override;

private:
    std::string LockReason() const;

    eMoveType jump_ = eMoveType::None;
    CostButton* enter_ = nullptr;
    Label *lockReason_ = nullptr, *caption_ = nullptr;
    Object* lock_ = nullptr;
};
