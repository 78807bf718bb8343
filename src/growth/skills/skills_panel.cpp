/*
 * Adds to the general collection panel what is special about skills: two types with their own
 * currencies, slots and endpoints, level-ups, awakenings and the bonus for the skill tier. The
 * base class asks for counts, prices and masteries through the overridden methods, which mostly
 * depend on the type now shown. Answers of the server are written to the store first, and the
 * screen is drawn from there.
 */
#include "growth/skills/skills_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/skills.h"
#include "data/records/api.h"
#include "data/records/conditions.h"
#include "data/records/currency.h"
#include "engine/ui/binder.h"
#include "growth/skills/skill_lines.h"
#include "store/derived/stat_totals.h"
#include "store/derived/texts.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/skills.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/goods_popup.h"

using namespace DataHandler;
using LocalizationText::GetText;

// One entry for each type of skill. They differ in their slots, in the condition that is recorded
// for them and in whether a tapped slot is filled.
const SkillsPanel::Kind SkillsPanel::Kinds[] = {
    {.goodsType = GoodsType::ActiveSkill,
     .levelUpCurrency = Currency::SkillStone,
     .slots = PresetEditor::ActiveSkills,
     .fillsTappedSlots = true,
     .openCondition = eCondition::OpenSkillActive},
    {.goodsType = GoodsType::PassiveSkill,
     .levelUpCurrency = Currency::SkillStone,
     .slots = PresetEditor::PassiveSkills,
     .fillsTappedSlots = false,
     .openCondition = eCondition::OpenSkillPassive},
};

namespace {

// Returns false for an answer without a skill of that type.
bool StoreSkill(int type, const nSkillReturn& answer) {
    // Refers to a part of the answer without copying it, so it is valid just as long as the
    // answer.
    const auto& skill =
        type == GoodsType::ActiveSkill ? answer.playCharSkillActive : answer.playCharSkillPassive;
    if (!skill) return false;
    SetSkillState(type, *skill);  // Replaces its whole state, also after a level-up.
    return true;
}

}  // namespace

void SkillsPanel::Bind(Binder& bind) {
    CollectionPanel::Bind(bind);
    bind.Part("sheet/collection/total", total_);
    bind.Part("stage/foot/awakenAll", awakenAll_);
    bind.Part("stage/team/sets/plate/inUse", inUseNote_);
    bind.Part("stage/team/howToUse", howToUseHint_);
    BindTap(bind, "AwakenAll", [this] { AwakenAll(); });
}

void SkillsPanel::Draw() {
    using namespace FormatString;
    CollectionPanel::Draw();
    // The shown set may be another than the one in use. The note and the hint exclude each other:
    // one says that this set is used, the other how to use it.
    const bool inUse = sets.ShownSet() == PlayData->usePreset;
    inUseNote_->SetActive(inUse);
    howToUseHint_->SetActive(!inUse);

    // The tier counts for the skills as a whole, so the strip shows the same for both types.
    const LevelTier tier = GetSkillTier();
    const std::string bonus = TextEffectValue(eEffectType::SkillDamage, tier.value);
    total_->Show(TextTierProgress(tier),
                 TextLevel(tier.tier) + "  " + Text::Format(GetText("skill_addefc"), bonus));

    awakenAll_->SetPrice();
    // Added after the price and only if no skill of the shown type can be awakened. The other type
    // may still have some.
    if (!CanAwakenAnySkill(ShownType())) awakenAll_->SetLockReason(GetText("skill_nothing_to_awaken"));
}

bool SkillsPanel::ShowsActiveSkills() const {
    return ShownType() == GoodsType::ActiveSkill;
}

int SkillsPanel::Count(int type) const {
    return int(type == GoodsType::ActiveSkill ? GetSkillActives().Size() : GetSkillPassives().Size());
}

Mastery SkillsPanel::MasteryOf(int type, int id) const {
    return GetSkillMastery(type, id);
}

// Levels that come on top of the stored ones. They aren't part of the level that SetLevel writes.
int SkillsPanel::BonusLevels(int type) const {
    return StatTotals::Instance.TotalInt(type == GoodsType::ActiveSkill ? eEffectType::ActiveLvInc
                                                                        : eEffectType::PassiveLvInc);
}

// The id has to be that of a skill of this type, because the row found is dereferenced without a
// check.
int SkillsPanel::LevelUpPrice(int type, int id, int level) const {
    return type == GoodsType::ActiveSkill ? SkillLevelPrice(*GetSkillActive(id), level)
                                          : SkillLevelPrice(*GetSkillPassive(id), level);
}

// Changes just the level in the store. The server's answer to the level-up later replaces the
// whole state.
void SkillsPanel::SetLevel(int id, int level) {
    SetSkillLevel(ShownType(), id, level);
}

void SkillsPanel::Describe(int id, const Mastery& mastery, InfoLines& lines) {
    SkillLines::Write(ShownType(), id, mastery.awakening, lines);
}

// Hands the taps to the batcher, which sends them to the endpoint of the shown type. The type is
// copied into the callback, because the player may have switched to the other type when the answer
// arrives. The callback returns false if the answer lacks the skill.
LevelUp::Result SkillsPanel::Enhance(const Object* button, LevelUp levelUp) {
    return levelUpBatcher_.OnRepeat(
        button, ShowsActiveSkills() ? Api::EnhanceActiveSkill : Api::EnhancePassiveSkill, std::move(levelUp),
        [type = ShownType()](const nSkillReturn& answer, const nIdEnhance&) {
            return StoreSkill(type, answer);
        });
}

Routine SkillsPanel::Awaken(int id) {
    // Read before the request is sent. After co_await, ShownType() could already name the other
    // type, and the skill would be stored under the wrong one.
    const int type = ShownType();
    const auto& endpoint = ShowsActiveSkills() ? Api::AwakenActiveSkill : Api::AwakenPassiveSkill;
    Request request(screen_);
    const auto answer = co_await request.Send(endpoint, nIdCnt{id});
    request.Finish();
    // Celebrates after storing, and not at all if the request failed or the answer has no skill of
    // this type.
    if (answer && StoreSkill(type, *answer)) CelebrateAwakening("msg_skillawaken");
}

Routine SkillsPanel::AwakenAll() {
    // Kept for the time after the answer, as in Awaken.
    const int type = ShownType();
    const auto& endpoint = ShowsActiveSkills() ? Api::AwakenAllActiveSkills : Api::AwakenAllPassiveSkills;
    Request request(screen_);
    const auto answer = co_await request.Send(endpoint, nIdCnt{SelectedId()});  // The server ignores the id.
    request.Finish();
    if (!answer) co_return;
    std::vector<nGoods> awakened;
    // The answer holds a list for each type, and the one that matches the request is used. Each
    // skill goes to the store and also into the list for the popup.
    for (const cSkill& skill :
         type == GoodsType::ActiveSkill ? answer->playCharSkillActive : answer->playCharSkillPassive) {
        SetSkillState(type, skill);
        awakened.emplace_back(type, skill.sid, 0);
    }
    // If nothing was awakened, there is no popup and nothing to redraw.
    if (awakened.empty()) co_return;
    GoodsPopup::Open(awakened, {.title = GetText("skill_awaken_all")}, {.showsAwakening = true});
    screen_.PlayHop();
    // The store is up to date by now, so this also locks the button again if no more skills can be
    // awakened.
    screen_.Refresh();
}
