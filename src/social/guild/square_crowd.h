#pragma once

#include <array>
#include <string>

class Binder;
class Object;
class WanderingAvatar;
class TalkBox;
enum class eAuthentication;

// The members who walk about the guild's square. Up to twelve are selected at random each time the guild's
// screen opens. Each of them walks around a home position, and sometimes says his message.
class SquareCrowd {
public:
    void Bind(Binder& bind, const std::string& path);  // The path of the object with figures and bubbles.
    // Removes members who have left the guild, and puts others at the free home positions.
    void UpdateMembers();
    void Clear();

    // Writes the name below a figure's feet, with the role's emblem beside it.
    static void ShowNameAndRole(Object& figure, const std::string& name, eAuthentication role);

private:
    struct Member {
        std::string userCode;  // Empty if the home is free.
        WanderingAvatar* avatar = nullptr;
        TalkBox* bubble = nullptr;
    };
    bool HasMember(const std::string& code) const;
    void AddMember(size_t homeIndex, const std::string& code);
    static void RemoveMember(Member& member);
    void ShowMessage(const Member& member) const;

    Object* figures_ = nullptr;
    Object *rightBubbles_ = nullptr, *leftBubbles_ = nullptr;  // The speech bubbles on each side of a head.
    std::array<Member, 12> members_;
};
