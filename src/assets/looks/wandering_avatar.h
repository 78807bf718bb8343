#pragma once

#include <functional>
#include <optional>

#include "engine/scene/object.h"

class Avatar;

// Lets the avatar on the same object walk about in an area and talk now and then. Avatars that stand lower
// are drawn in front.
//
//     <button name="member" component="Avatar WanderingAvatar" click="Talk" size="120 140" pivot="0.5 0"/>
class WanderingAvatar : public Component {
public:
    void Bind(Binder& bind) override;
    void Frame() override;

    // Puts the avatar there at once. Without `facesRight`, it faces the direction of the move.
    void MoveTo(Vec2 position, std::optional<bool> facesRight = {});
    // Walks about in this area. Can be called again to change the area.
    void WalkAbout(const Rect& area);
    void StopWalking();  // Not used by the game today.
    void Talk();         // Called when it is tapped.

    std::function<void()> onTalk;  // Empty if it has nothing to say.

private:
    void ChooseDestination();
    void Rest(float maxSeconds);
    void MaybeTalk();
    void SetPosition(Vec2 position);
    Avatar& GetAvatar() const;

    std::optional<Rect> area_;
    Vec2 destination_;
    float restSeconds_ = 0;    // Seconds until it walks again.
    float silentSeconds_ = 0;  // Seconds until it can talk by itself.
};
