#include "growth/enhance/stat_list_panel.h"

#include "core/format_string.h"
#include "data/store/player.h"
#include "data/store/stat_totals.h"
#include "data/store/texts.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/kit/button_sound.h"
#include "ui/kit/part_of.h"
#include "ui/kit/view_changes.h"
#include "ui/plan/lines.h"

REGISTER_COMPONENT(StatListPanel)

namespace {

using enum eEffectType;

enum class Part { Total, WithoutHotTime, Bonus };  // the bonus is what lies above 100 %
constexpr int64_t Whole = 1'000'000;

struct Rate {
    eEffectType total;
    Part part = Part::Total;
    eEffectType shownAs = total;
};

// After attack, health and defence, in the order of their names.
constexpr Rate Rates[] = {
    {Pierce},
    {CrtRate},
    {CrtDam, Part::Total, CrtRate},
    {Spd},
    {Mov},
    {GoldDropRate, Part::WithoutHotTime},
    {ExpDropRate, Part::WithoutHotTime},
    {ChestDropRate, Part::WithoutHotTime},
    {SkillDamage, Part::Bonus},
    {SkillCoolDec},
    {HealPerSec},
    {DgBonus, Part::Bonus, DgGoldBonus},
    {DgBonus, Part::Bonus, DgReinStoneBonus},
    {DgBonus, Part::Bonus, DgPetBonus},
    {DgBonus, Part::Bonus, DgAwakneStoneBonus},
};

std::string TextOf(const Rate& rate) {
    const StatTotals& totals = StatTotals::Instance;
    const int64_t value =
        rate.part == Part::WithoutHotTime ? totals.BeforeFactor(rate.total) : totals.Total(rate.total);
    return FormatString::TextEffectValue(rate.shownAs, rate.part == Part::Bonus ? value - Whole : value);
}

}  // namespace

void StatListPanel::Bind(Binder& bind) {
    bind.Part("lines", lines_);
    bind.On("ToggleStats", this, &StatListPanel::Toggle);
}

void StatListPanel::Toggle() {
    ButtonSound::Play();
    object->SetActive(!IsShown());
    ViewChanges::Note();
}

void StatListPanel::Shown() {
    strength_ = Changes::Listen(Change::Strength, [this](int) { Draw(); });
    level_ = Changes::Listen(Change::LevelUp, [this](int) { Draw(); });
    Draw();
}

void StatListPanel::Hidden() {
    strength_.Stop();
    level_.Stop();
}

void StatListPanel::Draw() {
    const auto add = [this](std::string key, std::string value) {
        Object& line = lines_->Add("StatLine");
        PartOf<Label>(line, "txtName").SetKey(std::move(key));
        PartOf<Label>(line, "txtValue").SetText(std::move(value));
    };
    const StatTotals& totals = StatTotals::Instance;
    lines_->Clear();
    add("stat_kind_top1", std::to_string(DataHandler::PlayData->playerLv));
    add("stat_kind_top2", FormatString::TextBigNumber(totals.BattlePower()));
    lines_->Rule();
    int number = 0;
    const auto nextName = [&number] { return "stat_kind_bottom" + std::to_string(++number); };
    for (const BigInt& value : {totals.Attack(), totals.Health(), totals.Defense()})
        add(nextName(), FormatString::TextBigNumber(value));
    for (const Rate& rate : Rates) add(nextName(), TextOf(rate));
}
