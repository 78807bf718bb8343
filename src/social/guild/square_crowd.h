#pragma once

#include <array>
#include <string>

class Binder;
class Object;
class Stroller;
class TalkBox;
enum class eAuthentication;

// The members who walk about the guild's square. Up to twelve are selected at random each time it opens. Each
// of them walks around a home position, and sometimes says his message.
class SquareCrowd {
public:
    void Bind(Binder& bind, const std::string& path);  // The path of the object with figures and bubbles.
    // Removes members who have left the guild, and adds others in their place.
    void Follow();
    void SendHome();

    // Writes name and role below a figure's feet.
    static void Sign(Object& figure, const std::string& name, eAuthentication role);

private:
    struct Member {
        std::string code;  // Empty if the home is free.
        Stroller* stroller = nullptr;
        TalkBox* bubble = nullptr;
    };
    bool Has(const std::string& code) const;
    void Settle(size_t homeIndex, const std::string& code);
    static void Leave(Member& member);
    void Talk(const Member& member) const;

    Object* figures_ = nullptr;
    Object *right_ = nullptr, *left_ = nullptr;  // The speech bubbles on each side of a head.
    std::array<Member, 12> members_;
};
