/*
 * Edits a copy of a guild record through the widgets of a form. Begin loads the record into guild_
 * and the widgets. Choices of emblem and joining are written to guild_ at once, while the texts
 * stay in their fields until Filled reads them. These edits end in Changed, which tells the owner
 * to read the form again, and Obstacle checks the same values that Filled returns.
 */
#include "social/guild/emblem_form.h"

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
#include "ui/kit/ink.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/tabs.h"

REGISTER_COMPONENT(EmblemForm)

using LocalizationText::GetText;

namespace {

constexpr int CalmFrame = 9;  // A frame without a color of its own.

// In the order of the buttons.
constexpr eJoinType Joining[] = {eJoinType::Approval, eJoinType::Free};

}  // namespace

void EmblemForm::Bind(Binder& bind) {
    bind.Part("emblem/kinds", kinds_);
    bind.Part("emblem/parts", parts_);
    bind.Part("texts/name", name_);
    bind.Part("texts/name", nameBack_);
    bind.Part("texts/nameLength", nameLength_);
    bind.Part("texts/notice", notice_);
    bind.Part("texts/joining", joining_);
    kinds_->onChoose = [this](int kind) {
        background_ = kind == 1;
        ShowParts();
    };
    parts_->onSelect = [this](int index) {
        // Part() is the color or the icon of guild_, depending on the open tab. The list counts
        // from 0 and the emblem numbers from 1, so the first tile stores 1.
        Part() = index + 1;
        Changed();
    };
    joining_->onChoose = [this](int index) {
        guild_.joinType = Joining[index];
        Changed();
    };
    name_->onChange = notice_->onChange = [this](const std::string&) { Changed(); };
}

void EmblemForm::Begin() {
    Fill({.joinType = eJoinType::Approval, .icon = 1, .color = 1}, false);
}

void EmblemForm::Begin(const cGuild& guild) {
    Fill(guild, true);
}

void EmblemForm::Fill(const cGuild& guild, bool exists) {
    guild_ = guild;
    name_->SetText(guild.name, false);
    name_->interactable = !exists;
    nameBack_->color = exists ? Ink::Faint : Ink::Plain;
    nameLength_->object->SetActive(!exists);
    notice_->SetText(guild.notice, false);
    // A join type other than Approval selects the second button.
    joining_->Choose(guild.joinType == Joining[0] ? 0 : 1);
    kinds_->Choose(0);
    ShowParts();
    Changed();
}

void EmblemForm::ShowParts() {
    const dConst& rules = *DataHandler::Const;
    parts_->Show<GoodsItem>(
        background_ ? rules.guildMarkBg : rules.guildMarkIcon, [this](GoodsItem& tile, int index) {
            const int number = index + 1;
            tile.SetPicture(CalmFrame, background_ ? Emblem::Background(number) : Emblem::Symbol(number));
        });
    // Marks the stored number, so each tab shows its own choice again: number 5 selects tile 4.
    parts_->Select(Part() - 1);
}

void EmblemForm::Changed() {
    if (onChange) onChange();
}

// Removes blanks from the name, so that no guild can copy another's name by adding one.
cGuild EmblemForm::Filled() const {
    cGuild guild = guild_;
    // A locked name stays as the record has it.
    if (name_->interactable) guild.name = FormatString::RemoveBlank(name_->Text());
    guild.notice = Text::Trim(notice_->Text());
    return guild;
}

// Works on the cleaned texts, so a name of nothing but blanks counts as empty. The first problem
// found is the one returned.
std::string EmblemForm::Obstacle() const {
    const cGuild guild = Filled();
    if (guild.name.empty()) return GetText("guild_name_desc");
    if (Text::Length(guild.name) < GuildRules::ShortestName)
        return Text::Format(GetText("setname_short"), GuildRules::ShortestName);
    // The name of an existing guild skips these checks, because the player couldn't correct it
    // here.
    if (name_->interactable && (!NameRules::IsValidName(guild.name) || BannedWords::FoundIn(guild.name)))
        return GetText("guild_name_invalid");
    return BannedWords::FoundIn(guild.notice) ? GetText("guild_notice_invalid") : std::string();
}
