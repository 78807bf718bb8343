#pragma once

#include <array>
#include <string>

class Binder;
class Object;
class Stroller;
class TalkBox;
enum class eAuthentication;

// The members who stroll about the guild's square: twelve at most, chosen anew each time it opens. Each has a
// home, around which he walks, and now and then says his message.
class SquareCrowd {
public:
    void Bind(Binder& bind, const std::string& world);  // where figures and bubbles lie
    void Follow();    // removes those who have left the guild, and fills the free homes with other members
    void SendHome();  // removes everybody

    // Writes name and role below a figure's feet.
    static void Sign(Object& figure, const std::string& name, eAuthentication role);

private:
    struct Member {
        std::string code;  // none: the home is free
        Stroller* stroller = nullptr;
        TalkBox* bubble = nullptr;
    };
    bool Has(const std::string& code) const;
    void Settle(size_t home, const std::string& code);
    static void Leave(Member& member);
    void Talk(const Member& member) const;

    Object* figures_ = nullptr;
    Object *right_ = nullptr, *left_ = nullptr;  // the bubbles on that side of a head
    std::array<Member, 12> members_;
};
