#pragma once

#include "data/records/move_type.h"
#include "engine/scene/component.h"

class CostButton;
class Label;

// The way from the battle menu to one challenge, named by set.jump, with what its screen's Caption tells. If
// the game has no screen for that jump, the row says so in place of its button.
class ChallengeRow : public Component {
public:
    void Draw();
    bool Badge() const;

    void Bind(Binder& bind) override;

private:
    std::string WhyClosed() const;

    eMoveType jump_ = eMoveType::None;
    CostButton* enter_ = nullptr;
    Label *state_ = nullptr, *caption_ = nullptr;
    Object* lock_ = nullptr;
};
