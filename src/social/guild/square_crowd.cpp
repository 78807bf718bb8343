/*
 * Populates the square with wandering figures of the player's guildmates, each with a name, a role
 * emblem and a speech bubble. UpdateMembers matches the figures to the guild's list: it refreshes
 * or removes those present, then fills free homes through AddMember. Each element of members_
 * belongs to the home of the same index, and an empty userCode marks it as free. A figure's onTalk
 * leads to ShowMessage, which reads the current message from the guild's list.
 */
#include "social/guild/square_crowd.h"

#include <algorithm>
#include <vector>

#include "assets/looks/avatar.h"
#include "assets/looks/wandering_avatar.h"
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
constexpr Vec2 WalkRange{150, 40};  // The maximum distance from home.

constexpr float TalkSeconds = 3;
constexpr float BubbleHeight = 92;

}  // namespace

void SquareCrowd::Bind(Binder& bind, const std::string& path) {
    bind.Part(path + "/figures", figures_);
    bind.Part(path + "/bubbles/right", rightBubbles_);
    bind.Part(path + "/bubbles/left", leftBubbles_);
}

void SquareCrowd::UpdateMembers() {
    for (Member& member : members_) {
        const cGuildMember* listed = DataHandler::GetGuildMemberByUserCode(member.userCode);
        if (listed)
            ShowNameAndRole(*member.avatar->object, listed->playerName, listed->auth);
        else
            RemoveMember(member);
    }
    std::vector<std::string> others;
    // The player's own figure is left out, and so are members who already have one.
    for (const cGuildMember& member : DataHandler::guild.members)
        if (member.userCode != DataHandler::PlayData->userCode && !HasMember(member.userCode))
            others.push_back(member.userCode);
    // Homes are filled from the front: with three candidates and all homes free, the first three
    // are used. Removals come first, so a home that has just become free can be taken at once.
    for (size_t home = 0; home < members_.size() && !others.empty(); ++home) {
        if (!members_[home].userCode.empty()) continue;
        // The random pick varies who appears when there are more candidates than free homes.
        // Erasing the pick keeps anyone from appearing twice.
        const auto selected = others.begin() + GameRandom().Int(0, int(others.size()));
        AddMember(home, *selected);
        others.erase(selected);
    }
}

void SquareCrowd::Clear() {
    for (Member& member : members_) RemoveMember(member);
}

bool SquareCrowd::HasMember(const std::string& code) const {
    return std::ranges::count(members_, code, &Member::userCode) > 0;
}

void SquareCrowd::AddMember(size_t homeIndex, const std::string& code) {
    // The code must belong to a listed member, as the result isn't checked for null. The home must
    // be free, or the pointers to its former figure and bubble would be overwritten without
    // destroying them.
    const cGuildMember& listed = *DataHandler::GetGuildMemberByUserCode(code);
    const Vec2 home = Homes[homeIndex];
    Member& member = members_[homeIndex];
    member.userCode = code;
    member.avatar = ScreenFile::MakeFromTemplate("SquareMember", figures_)->Get<WanderingAvatar>();
    member.bubble = ScreenFile::MakeFromTemplate("SquareBubble", rightBubbles_)->Get<TalkBox>();
    for (Object* part : {member.avatar->object, member.bubble->object}) part->Rename(code);
    member.bubble->object->Get<TraceUi>()->SetTarget(member.avatar->object, BubbleHeight);
    member.bubble->Hide();
    member.avatar->object->Get<Avatar>()->Show({.outfit = listed.costumeView, .weapon = listed.weaponView});
    ShowNameAndRole(*member.avatar->object, listed.playerName, listed.auth);
    // The callback keeps a reference to the element, so members_ must not move its elements while
    // figures exist.
    member.avatar->onTalk = [this, &member] { ShowMessage(member); };
    const bool facesRight = GameRandom().Int(0, 2) == 0;
    member.avatar->MoveTo(home, facesRight);
    // The area is centred on the home: for {-380, -189} it starts at {-530, -229} and measures 300
    // by 80.
    member.avatar->WalkAbout({home.x - WalkRange.x, home.y - WalkRange.y, 2 * WalkRange.x, 2 * WalkRange.y});
}

void SquareCrowd::RemoveMember(Member& member) {
    // A free home has no objects to destroy, so Clear and UpdateMembers can pass any element.
    if (member.userCode.empty()) return;
    member.avatar->object->Destroy();
    member.bubble->object->Destroy();
    // Empties the code and the pointers, which frees the home for another member.
    member = {};
}

// Shows a member's message, unless he has none or is still speaking. It appears on the side of his head with
// more room.
void SquareCrowd::ShowMessage(const Member& member) const {
    const cGuildMember* listed = DataHandler::GetGuildMemberByUserCode(member.userCode);
    if (!listed || listed->msg.empty() || member.bubble->IsOn()) return;
    // On a screen 1920 wide, a head at 1200 is past the middle at 960 and speaks to the left; one
    // exactly at 960 speaks to the right.
    const bool onLeft = member.avatar->object->WorldRect().Center().x > Screen::Size().x / 2;
    member.bubble->object->SetParent(onLeft ? leftBubbles_ : rightBubbles_);
    member.bubble->SetSide(onLeft);
    member.bubble->Say(listed->msg, TalkSeconds);
}

void SquareCrowd::ShowNameAndRole(Object& figure, const std::string& name, eAuthentication role) {
    constexpr float gap = 4;
    auto& label = *figure.Child("nameText")->Get<Label>();
    auto& emblem = *figure.Child("role")->Get<Image>();
    label.SetText(name);
    emblem.SetSprite(Emblems::OfRole(role));
    emblem.object->SetActive(emblem.GetSprite() != nullptr);
    // Centres emblem and name as one group. With an emblem 20 wide and a text of 100, the room is
    // 24, the label moves to 12 and the emblem to -42. Without a sprite the room is 0 and the name
    // stays centred. The text is set first because its size is measured here.
    const float emblemRoom = emblem.object->IsActiveSelf() ? emblem.object->LocalRect().width + gap : 0;
    label.object->SetAnchoredPosition({emblemRoom / 2, label.object->AnchoredPosition().y});
    emblem.object->SetAnchoredPosition(
        {(emblemRoom - label.TextSize().x) / 2 - gap, emblem.object->AnchoredPosition().y});
}
