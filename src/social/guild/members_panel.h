#pragma once

#include <string>

#include "data/records/guild.h"
#include "data/records/move_type.h"
#include "social/guild/guild_panel.h"

class CostButton;
class Image;
class Label;
class Object;
class SelectableList;

// The guild's members, in the order of the server. The leader can change their roles and banish them. The
// player can leave the guild here.
class MembersPanel : public GuildPanel {
public:
    using GuildPanel::GuildPanel;

    void Bind(Binder& bind) override;
    void Enter(eMoveType) override;
    void Draw() override;

private:
    const cGuildMember* SelectedMember() const;
    void DrawSelected(const cGuildMember& member);
    bool CheckOfficerLimit() const;  // Returns false and shows a toast if there can't be another officer.

    void ConfirmRole(eAuthentication role);
    Routine SetRole(nUserCode change);
    void ConfirmBanish();
    Routine Banish(nUserCode member);
    void ConfirmLeave();
    static bool IsLastMember();  // Returns whether the guild ends if the player leaves it.
    Routine LeaveGuild();

    std::string selectedCode_;

    SelectableList* list_ = nullptr;
    Object* detail_ = nullptr;
    Image* face_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *message_ = nullptr;
    Object *checkInTask_ = nullptr, *questTask_ = nullptr;
    CostButton *banishButton_ = nullptr, *handOverButton_ = nullptr, *appointButton_ = nullptr,
               *leaveButton_ = nullptr;
};
