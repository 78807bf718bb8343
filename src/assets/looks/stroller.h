#pragma once

#include <functional>
#include <optional>

#include "engine/scene/object.h"

class Avatar;

// Lets the avatar on its object stroll about a square and speak up now and then. Siblings that stand lower
// are drawn in front.
//
//     <button name="member" component="Avatar Stroller" click="Talk" size="120 140" pivot="0.5 0"/>
class Stroller : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

    void MoveTo(Vec2 place, std::optional<bool> facesRight = {});  // at once; without a side it faces its way
    void Stroll(const Rect& area);  // of its anchored place; goes on if it does
    void Halt();
    void Talk();  // it was tapped

    std::function<void()> onTalk;  // none: it has nothing to say

private:
    void ChooseGoal();
    void Rest(float longestSeconds);
    void MaybeTalk();
    void SetPlace(Vec2 place);
    Avatar& Figure() const;

    std::optional<Rect> area_;
    Vec2 goal_;
    float rest_ = 0;     // seconds until it walks again
    float silence_ = 0;  // … and until it may speak
};
