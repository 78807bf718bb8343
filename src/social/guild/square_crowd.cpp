#include "social/guild/square_crowd.h"

#include <algorithm>
#include <vector>

#include "assets/looks/avatar.h"
#include "assets/looks/stroller.h"
#include "battle/hud/talk_box.h"
#include "engine/base/random.h"
#include "engine/draw/screen.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "store/families/guild.h"
#include "store/families/player.h"
#include "ui/goods/emblems.h"
#include "ui/kit/effects/trace_ui.h"

namespace {

// The home positions of the members, in the order in which they are used. Their distances let the player read
// the names. Nobody walks through the fountain, in front of the houses' signs or where the hero starts.
constexpr std::array<Vec2, 12> Homes = {{{-380, -189},
                                         {-950, -126},
                                         {260, -135},
                                         {-850, -190},
                                         {-330, -129},
                                         {470, -175},
                                         {-1130, -173},
                                         {750, -129},
                                         {1000, -181},
                                         {-1240, -141},
                                         {1220, -155},
                                         {-400, -155}}};
constexpr Vec2 Walk{150, 40};  // The maximum distance from home.

constexpr float TalkSeconds = 3;
constexpr float BesideHead = 92;

}  // namespace

void SquareCrowd::Bind(Binder& bind, const std::string& path) {
    bind.Part(path + "/figures", figures_);
    bind.Part(path + "/bubbles/right", right_);
    bind.Part(path + "/bubbles/left", left_);
}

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
        const auto selected = others.begin() + Dice().Int(0, int(others.size()));
        Settle(home, *selected);
        others.erase(selected);
    }
}

void SquareCrowd::SendHome() {
    for (Member& member : members_) Leave(member);
}

bool SquareCrowd::Has(const std::string& code) const {
    return std::ranges::count(members_, code, &Member::code) > 0;
}

void SquareCrowd::Settle(size_t homeIndex, const std::string& code) {
    const cGuildMember& listed = *DataHandler::GetGuildMemberByUserCode(code);
    const Vec2 home = Homes[homeIndex];
    Member& member = members_[homeIndex];
    member.code = code;
    member.stroller = ScreenFile::Make("SquareMember", figures_)->Get<Stroller>();
    member.bubble = ScreenFile::Make("SquareBubble", right_)->Get<TalkBox>();
    for (Object* part : {member.stroller->object, member.bubble->object}) part->Rename(code);
    member.bubble->object->Get<TraceUi>()->SetTarget(member.stroller->object, BesideHead);
    member.bubble->Hide();
    member.stroller->object->Get<Avatar>()->Show({.outfit = listed.costumeView, .weapon = listed.weaponView});
    Sign(*member.stroller->object, listed.playerName, listed.auth);
    member.stroller->onTalk = [this, &member] { Talk(member); };
    member.stroller->MoveTo(home, Dice().Int(0, 2) == 0);
    member.stroller->Stroll({home.x - Walk.x, home.y - Walk.y, 2 * Walk.x, 2 * Walk.y});
}

void SquareCrowd::Leave(Member& member) {
    if (member.code.empty()) return;
    member.stroller->object->Destroy();
    member.bubble->object->Destroy();
    member = {};
}

// Shows a member's message, unless he has none or is still speaking. It appears on the side of his head with
// more room.
void SquareCrowd::Talk(const Member& member) const {
    const cGuildMember* listed = DataHandler::GetGuildMemberByUserCode(member.code);
    if (!listed || listed->msg.empty() || member.bubble->IsOn()) return;
    const bool onLeft = member.stroller->object->WorldRect().Center().x > Screen::Size().x / 2;
    member.bubble->object->SetParent(onLeft ? left_ : right_);
    member.bubble->Lean(onLeft);
    member.bubble->Say(listed->msg, TalkSeconds);
}

void SquareCrowd::Sign(Object& figure, const std::string& name, eAuthentication role) {
    constexpr float gap = 4;
    auto& label = *figure.Child("nameText")->Get<Label>();
    auto& emblem = *figure.Child("role")->Get<Image>();
    label.SetText(name);
    emblem.SetSprite(Emblems::OfRole(role));
    emblem.object->SetActive(emblem.GetSprite() != nullptr);
    const float emblemRoom = emblem.object->ActiveSelf() ? emblem.object->LocalRect().width + gap : 0;
    label.object->SetAnchored({emblemRoom / 2, label.object->Anchored().y});
    emblem.object->SetAnchored({(emblemRoom - label.TextSize().x) / 2 - gap, emblem.object->Anchored().y});
}
