#pragma once

#include "data/records/move_type.h"
#include "engine/scene/component.h"

class CostButton;
class Label;

// A row of the battle menu that opens a challenge, or tells why it is locked. The attribute set.jump names
// the challenge's screen.
class ChallengeRow : public Component {
public:
    void Draw();

    void Bind(Binder& bind) override;

private:
    eMoveType jump_ = eMoveType::None;
    CostButton* enter_ = nullptr;
    Label* lockReason_ = nullptr;
    Object* lock_ = nullptr;
};
