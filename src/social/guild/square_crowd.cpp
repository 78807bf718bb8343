#include "social/guild/square_crowd.h"

#include <algorithm>
#include <vector>

#include "assets/looks/avatar.h"
#include "assets/looks/stroller.h"
#include "data/store/guild.h"
#include "data/store/player.h"
#include "engine/base/random.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/field/talk_box.h"
#include "ui/goods/emblems.h"
#include "ui/kit/effects/trace_ui.h"

namespace {

// Where the members are at home, from the middle of the square. None is at the fountain.
constexpr std::array<Vec2, 12> Homes = {{{470, -160},
                                         {-1300, -40},
                                         {1220, -90},
                                         {-950, 10},
                                         {750, 0},
                                         {-800, -210},
                                         {200, -20},
                                         {-1130, -150},
                                         {1000, -180},
                                         {-600, -20},
                                         {-360, -205},
                                         {-260, 0}}};
constexpr Vec2 Walk{150, 40};  // so far from home

constexpr float TalkSeconds = 3;
constexpr float OverHead = 138;

}  // namespace

void SquareCrowd::Follow() {
    for (Member& member : members_) {
        const cGuildMember* listed = DataHandler::GetGuildMemberByUserCode(member.code);
        if (listed)
            Sign(*member.stroller->object, listed->playerName, listed->auth);
        else
            Leave(member);
    }
    std::vector<std::string> others;
    for (const cGuildMember& member : DataHandler::guild.members)
        if (member.userCode != DataHandler::PlayData->userCode && !Has(member.userCode))
            others.push_back(member.userCode);
    for (size_t home = 0; home < members_.size() && !others.empty(); ++home) {
        if (!members_[home].code.empty()) continue;
        const auto chosen = others.begin() + Dice().Int(0, static_cast<int>(others.size()));
        Settle(home, *chosen);
        others.erase(chosen);
    }
}

void SquareCrowd::SendHome() {
    for (Member& member : members_) Leave(member);
}

bool SquareCrowd::Has(const std::string& code) const {
    return std::ranges::count(members_, code, &Member::code) > 0;
}

void SquareCrowd::Settle(size_t home, const std::string& code) {
    const cGuildMember& listed = *DataHandler::GetGuildMemberByUserCode(code);
    Member& member = members_[home];
    member.code = code;
    member.stroller = ScreenFile::Make("SquareMember", figures_)->Get<Stroller>();
    member.bubble = ScreenFile::Make("SquareBubble", bubbles_)->Get<TalkBox>();
    member.bubble->object->Get<TraceUi>()->SetTarget(member.stroller->object, OverHead);
    member.bubble->Hide();
    member.stroller->object->Get<Avatar>()->Show({.outfit = listed.costumeView, .weapon = listed.weaponView});
    Sign(*member.stroller->object, listed.playerName, listed.auth);
    member.stroller->onTalk = [&member] { Talk(member); };
    member.stroller->MoveTo(Homes[home], Dice().Int(0, 2) == 0);
    member.stroller->Stroll({Homes[home].x - Walk.x, Homes[home].y - Walk.y, 2 * Walk.x, 2 * Walk.y});
}

void SquareCrowd::Leave(Member& member) {
    if (member.code.empty()) return;
    member.stroller->object->Destroy();
    member.bubble->object->Destroy();
    member = {};
}

// One who has nothing to say is silent, and one who speaks isn't interrupted.
void SquareCrowd::Talk(const Member& member) {
    const cGuildMember* listed = DataHandler::GetGuildMemberByUserCode(member.code);
    if (listed && !listed->msg.empty() && !member.bubble->IsOn())
        member.bubble->Say(listed->msg, TalkSeconds);
}

void SquareCrowd::Sign(Object& figure, const std::string& name, eAuthentication role) {
    constexpr float gap = 4;
    auto& label = *figure.Child("nameText")->Get<Label>();
    auto& mark = *figure.Child("role")->Get<Image>();
    label.SetText(name);
    mark.SetSprite(Emblems::OfRole(role));
    mark.object->SetActive(mark.GetSprite() != nullptr);
    const float room = mark.object->ActiveSelf() ? mark.object->LocalRect().width + gap : 0;
    label.object->SetAnchored({room / 2, label.object->Anchored().y});
    mark.object->SetAnchored({(room - label.TextSize().x) / 2 - gap, mark.object->Anchored().y});
}
