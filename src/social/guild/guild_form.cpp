/*
 * Holds a guild record while the player edits it. Both versions of Begin go through Fill, which
 * copies the record and sets the widgets. From then on the tabs and the list write to guild_
 * directly, whereas name and notice live in their fields until EnteredGuild merges them into a
 * copy. NotifyChange tells the owner about edits, and TextProblem checks the merged copy before it
 * is sent.
 */
#include "social/guild/guild_form.h"

#include "core/banned_words.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/rules/guild_rules.h"
#include "data/rules/name_rules.h"
#include "engine/base/text.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/widgets.h"
#include "social/guild/emblem.h"
#include "store/families/player.h"
#include "ui/goods/goods_item.h"
#include "ui/goods/goods_look.h"
#include "ui/kit/text_colors.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/tabs.h"

REGISTER_COMPONENT(GuildForm)

using LocalizationText::GetText;

namespace {

// The join types in the order of the buttons.
constexpr eJoinType JoinTypes[] = {eJoinType::Approval, eJoinType::Free};

}  // namespace

void GuildForm::Bind(Binder& bind) {
    bind.Part("emblem/kinds", partTabs_);
    bind.Part("emblem/parts", partList_);
    bind.Part("texts/name", name_);
    bind.Part("texts/name", nameBackground_);
    bind.Part("texts/nameLength", nameLength_);
    bind.Part("texts/notice", notice_);
    bind.Part("texts/joining", joinTypeTabs_);
    // Switching between symbols and backgrounds changes the list but not the guild, so the owner
    // isn't notified here.
    partTabs_->onSelect = [this](int kind) {
        showsBackgrounds_ = kind == 1;
        ShowParts();
    };
    partList_->onSelect = [this](int index) {
        // Writes through a reference to the icon or the color of guild_. Tile 0 stands for number
        // 1.
        SelectedPart() = index + 1;
        NotifyChange();
    };
    joinTypeTabs_->onSelect = [this](int index) {
        // The index of the button is the index in JoinTypes, so both orders must stay the same.
        guild_.joinType = JoinTypes[index];
        NotifyChange();
    };
    name_->onChange = notice_->onChange = [this](const std::string&) { NotifyChange(); };
}

void GuildForm::Begin() {
    Fill({.joinType = eJoinType::Approval, .icon = 1, .color = 1}, false);
}

void GuildForm::Begin(const cGuild& guild) {
    Fill(guild, true);
}

void GuildForm::Fill(const cGuild& guild, bool exists) {
    guild_ = guild;
    name_->SetText(guild.name, false);
    // Also decides how the name is treated later: EnteredGuild and TextProblem look at this flag
    // to tell a new guild from an existing one.
    name_->interactable = !exists;
    nameBackground_->color = exists ? TextColors::Faint : TextColors::Plain;
    nameLength_->object->SetActive(!exists);
    notice_->SetText(guild.notice, false);
    joinTypeTabs_->Select(guild.joinType == JoinTypes[0] ? 0 : 1);
    partTabs_->Select(0);
    ShowParts();
    // Lets the owner show the loaded guild before the player has touched anything.
    NotifyChange();
}

void GuildForm::ShowParts() {
    const dConst& rules = *DataHandler::Const;
    partList_->Show<GoodsItem>(
        showsBackgrounds_ ? rules.guildMarkBg : rules.guildMarkIcon, [this](GoodsItem& tile, int index) {
            const int number = index + 1;
            tile.SetPicture(GoodsLook::NeutralFrame,
                            showsBackgrounds_ ? Emblem::Background(number) : Emblem::Symbol(number));
        });
    // The selection follows the stored number, so the choice in the other tab isn't lost: number 4
    // selects tile 3.
    partList_->Select(SelectedPart() - 1);
}

void GuildForm::NotifyChange() {
    if (onChange) onChange();
}

// Removes blanks from the name, so that no guild can copy another's name by adding one.
cGuild GuildForm::EnteredGuild() const {
    cGuild guild = guild_;
    // For an existing guild the name in guild_ is kept unchanged.
    if (name_->interactable) guild.name = FormatString::RemoveBlank(name_->Text());
    guild.notice = Text::Trim(notice_->Text());
    return guild;
}

std::string GuildForm::TextProblem() const {
    const cGuild guild = EnteredGuild();
    if (guild.name.empty()) return GetText("guild_name_desc");
    // The length counts after the blanks are gone, so blanks can't fill up a short name.
    if (Text::Length(guild.name) < GuildRules::MinNameLength)
        return Text::Format(GetText("setname_short"), GuildRules::MinNameLength);
    if (name_->interactable && (!NameRules::IsValidName(guild.name) || BannedWords::HasWordIn(guild.name)))
        return GetText("guild_name_invalid");
    return BannedWords::HasWordIn(guild.notice) ? GetText("guild_notice_invalid") : std::string();
}
