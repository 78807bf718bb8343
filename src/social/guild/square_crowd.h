#pragma once

#include <array>
#include <string>

class Object;
class Stroller;
class TalkBox;
enum class eAuthentication;

// The members who stroll about the guild's square: twelve at most, chosen anew each time it opens. Each has a
// home, around which he walks, and now and then says his message.
class SquareCrowd {
public:
    void Bind(Object* figures, Object* bubbles) {  // what they stand among, and where their words appear
        figures_ = figures;
        bubbles_ = bubbles;
    }
    void Follow();    // the guild's list: who isn't on it any more goes, and others take the free homes
    void SendHome();  // all of them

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
    static void Talk(const Member& member);

    Object *figures_ = nullptr, *bubbles_ = nullptr;
    std::array<Member, 12> members_;
};
