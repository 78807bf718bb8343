#pragma once

#include <string>
#include <vector>

#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Image;
class Label;
class Object;
class Shelf;

// The guild's members, with what the leader may do with them. One's own row offers to leave.
class MembersPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;
    bool Badge() const override { return false; }

private:
    const cGuildMember* Chosen() const;
    void Sort();
    void DrawChosen(const cGuildMember& member);
    bool MayAddOfficer() const;  // else tells that there are enough

    void AskForRole(eAuthentication role);
    Routine SetRole(nUserCode change);
    void AskToBanish();
    Routine Banish(nUserCode member);
    void AskToLeave();
    static bool IsLast();  // the player is the guild's only member: without him it is gone
    Routine LeaveGuild();

    std::vector<std::string> order_;  // the codes of the rows
    std::string chosen_;

    Shelf* rows_ = nullptr;
    Object* detail_ = nullptr;
    Image* face_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *message_ = nullptr;
    Object *checkedIn_ = nullptr, *quests_ = nullptr;
    CostButton *banish_ = nullptr, *handOver_ = nullptr, *appoint_ = nullptr, *leave_ = nullptr;
};
