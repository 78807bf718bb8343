#include "growth/bag/weapons_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/rules/bag_rules.h"
#include "engine/ui/binder.h"
#include "growth/kit/stats.h"
#include "store/derived/stat_totals.h"
#include "store/derived/strength.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/power_plate.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

enum View { EffectsView, AbilitiesView };

bool AtBestLevel(const dGear& weapon) {
    return weapon.have && weapon.level >= GetWeaponMaxLevel(weapon.id);
}

void ShowWeapon(GoodsItem& tile, const dGear& weapon, TileMarks marks) {
    tile.SetGoods(GoodsType::Weapon, weapon.id, -1);
    marks.owned = weapon.have;
    marks.awakening = weapon.have && BagRules::Awakens(weapon) ? weapon.awaken : 0;
    tile.SetMarks(marks);
}

void ShowCopies(Gauge& gauge, const dGear& weapon) {
    if (!BagRules::Awakens(weapon))
        return gauge.SetCount(weapon.count, BagRules::CopiesToCombine(weapon, *Const));
    if (weapon.awaken < weapon.maxAwaken)
        return gauge.SetCount(weapon.count, GetWeaponAwakenNext(weapon.id).buyingCnt1);
    if (AtBestLevel(weapon)) return gauge.SetMax();
    gauge.SetCount(weapon.level, GetWeaponMaxLevel(weapon.id));
}

// Returns why the weapon has no bonus abilities; empty if it has some.
std::string AbilitiesLock(const dGear& weapon) {
    if (!BagRules::Awakens(weapon) || weapon.maxAwaken <= 1) return GetText("bag_abilities_rarest");
    const bool unlocked = weapon.have && BagRules::OpenAbilitySlots(weapon, weapon.awaken) > 0;
    return unlocked ? "" : GetText("msg_gearawakenneed");
}

std::string AwakeningRefusal(const dGear& weapon) {
    if (weapon.awaken >= weapon.maxAwaken) return GetText("bag_awakened_fully");
    if (AtBestLevel(weapon)) return {};
    return Text::Format(GetText("bag_awaken_level"), GetWeaponMaxLevel(weapon.id));
}

bool TakeLevel(const nGearReturn& answer, const nIdEnhance&) {
    if (!answer.playGearWeapon) return false;
    LevelUpWeapon(answer.playGearWeapon->sid, answer.playGearWeapon->lv);
    return true;
}

}  // namespace

void WeaponsPanel::Bind(Binder& bind) {
    bind.Part("sheet/weapons/shelf", shelf_);
    bind.Part("sheet/weapons/detail", detail_);
    bind.Part("sheet/weapons/detail/views", views_);
    bind.Part("sheet/weapons/detail/oddsButton", odds_);
    bind.Part("sheet/weapons/detail/buttons/equip", equip_);
    bind.Part("sheet/weapons/detail/buttons/equipAside", equipAside_);
    bind.Part("sheet/weapons/detail/buttons/enhance", enhance_);
    bind.Part("sheet/weapons/detail/buttons/enhanceAside", enhanceAside_);
    bind.Part("sheet/weapons/detail/buttons/combine", combine_);
    bind.Part("sheet/weapons/detail/buttons/awaken", awaken_);
    bind.Part("stage/foot/combineAll", combineAll_);
    bind.Part("stage/damage", damage_);
    abilities_.Bind(bind);

    OnTap(bind, "EquipWeapon", [this] { Equip(); });
    OnTap(bind, "Combine", [this] { forge_.AskToCombine(Chosen()); });
    OnTap(bind, "CombineAll", [this] { forge_.AskToCombineAll(); });
    OnTap(bind, "Awaken", [this] { forge_.AskToAwaken(Chosen()); });
    OnTap(bind, "ShowOdds", RarityRatePopup::Open);
    bind.On("Enhance", [this](const HandlerValue&) { Enhance(*enhance_); });
    bind.On("EnhanceAside", [this](const HandlerValue&) { Enhance(*enhanceAside_); });

    shelf_->onSelect = [this](int n) {
        Choose(Busy() ? chosen_ : n + 1);
        screen_.Refresh();
    };
    views_->mayChoose = [this](int) { return !screen_.Busy(); };
    views_->onChoose = [this](int) { screen_.Refresh(); };
}

void WeaponsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenWeapon, 1);
    chosen_ = GetEquippedWeapon();
    if (!GetWeapon(chosen_)) chosen_ = 1;
    shelf_->Show<GaugeTile>(int(GetWeapons().Size()),
                            [this](GaugeTile& tile, int n) { DrawTile(tile, *GetWeapon(n + 1)); });
    views_->Choose(EffectsView);
    shelf_->Reveal(GetStrongestWeapon() - 1);  // Shows it beside the equipped one if both fit.
    Choose(chosen_);
}

void WeaponsPanel::Leave() {
    weapons.marks.Clear();
}

bool WeaponsPanel::Badge() const {
    return weapons.marks.Any() || GetStrongestWeapon() != GetEquippedWeapon();
}

const dGear& WeaponsPanel::Chosen() const {
    return *GetWeapon(chosen_);
}

void WeaponsPanel::Choose(int id) {
    const bool changes = chosen_ != id;
    chosen_ = id;
    weapons.marks.Remove(id);
    shelf_->Select(id - 1);
    abilities_.Show(id);
    if (changes) views_->Choose(EffectsView);
}

void WeaponsPanel::Draw() {
    const dGear& weapon = Chosen();
    shelf_->Redraw();
    ShowWeapon(*detail_->picture, weapon, {.worn = weapon.id == GetEquippedWeapon()});
    ShowCopies(*detail_->gauge, weapon);
    DrawEffects(weapon);
    damage_->PreviewWith(StrengthWithWeapon(weapon.have ? weapon.id : GetEquippedWeapon()));
    views_->At(AbilitiesView).SetLock(AbilitiesLock(weapon));
    odds_->SetActive(BagRules::Awakens(weapon));
    abilities_.Draw();
    if (!screen_.Busy()) ArrangeButtons(weapon);  // A button that is held must not move away.
    OfferButtons(weapon);
}

void WeaponsPanel::DrawTile(GaugeTile& tile, const dGear& weapon) const {
    const bool equipped = weapon.id == GetEquippedWeapon();
    ShowWeapon(tile, weapon,
               {.worn = equipped,
                .badge = weapons.marks.Has(weapon.id) || (!equipped && weapon.id == GetStrongestWeapon())});
    if (weapon.have) tile.SetLevel(weapon.level);
    ShowCopies(*tile.gauge, weapon);
}

void WeaponsPanel::DrawEffects(const dGear& weapon) {
    const int level = weapon.have ? weapon.level : 0, next = AtBestLevel(weapon) ? level : level + 1;
    Lines& lines = detail_->Show(FormatString::GetGoodsName(GoodsType::Weapon, weapon.id),
                                 FormatString::TextLevelPerMax(level, GetWeaponMaxLevel(weapon.id)));
    const auto addEffect = [&](eEffectType type, int64_t first, int64_t step) {
        const auto valueAt = [&](int n) { return n > 0 ? first + (n - 1) * step : 0; };
        if (type == eEffectType::None) return;
        lines.Next(FormatString::TextEffectTitle(type), StatText(type, valueAt(level)),
                   StatText(type, valueAt(next)));
    };
    lines.Heading("all_effectset");
    addEffect(eEffectType::DmgFinal, weapon.atkValue, weapon.atkValueInc);
    addEffect(weapon.setAbilityType, weapon.setAbilityValue, weapon.setAbilityValueInc);
    lines.Heading("all_effecthave");
    if (weapon.abilityType1 == eEffectType::None) lines.Value(GetText("all_none"), {});
    addEffect(weapon.abilityType1, weapon.abilityValue1, weapon.abilityValueInc1);
    addEffect(weapon.abilityType2, weapon.abilityValue2, weapon.abilityValueInc2);
}

// Makes the main button the one that makes the hero stronger.
void WeaponsPanel::ArrangeButtons(const dGear& weapon) {
    const bool equipFirst = HitsHarder(weapon);
    for (CostButton* button : {equip_, enhanceAside_}) button->object->SetActive(equipFirst);
    for (CostButton* button : {equipAside_, enhance_}) button->object->SetActive(!equipFirst);
    awaken_->object->SetActive(BagRules::Awakens(weapon));
    combine_->object->SetActive(!BagRules::Awakens(weapon));
}

void WeaponsPanel::OfferButtons(const dGear& weapon) {
    const bool equipped = weapon.have && weapon.id == GetEquippedWeapon(), isAtMax = AtBestLevel(weapon);
    for (CostButton* button : {equip_, equipAside_, enhance_, enhanceAside_, combine_, awaken_, combineAll_})
        button->Offer();
    equipAside_->SetVerb(equipped ? "all_equiping" : weapon.have ? "all_equip" : "all_nothave");
    if (equipped) equipAside_->Refuse(GetText("bag_in_hand"));
    for (CostButton* button : {enhance_, enhanceAside_}) {
        button->SetVerb(isAtMax ? "all_max" : "all_enhance");
        if (isAtMax)
            button->Refuse(GetText("bag_best_level"));
        else if (weapon.have)
            button->Offer(
                {GoodsType::Currency, Currency::GearStone, BagRules::EnhancePrice(weapon, weapon.level)});
    }
    const bool isStrongest =
        equipped && weapon.id == GetStrongestWeapon();  // Otherwise the red dot marks the strongest one.
    enhance_->SetBadge(isStrongest && !isAtMax && enhance_->Possible());
    if (GetCombinations(weapon) == 0)
        combine_->Refuse(
            Text::Format(GetText("bag_copies_needed"), BagRules::CopiesToCombine(weapon, *Const)));
    awaken_->Refuse(AwakeningRefusal(weapon));
    if (!weapon.have)
        for (CostButton* button : {equipAside_, enhance_, combine_, awaken_})
            button->Refuse(GetText("bag_not_owned"));

    combineAll_->SetBadge(IsWeaponComposable());
    if (!IsWeaponComposable()) combineAll_->Refuse(GetText("bag_nothing_to_combine"));
}

Routine WeaponsPanel::Equip() {
    const int id = chosen_;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EquipWeapon, nIdLv{id});
    request.Finish();
    if (!answer || !EquipWeapon(id)) co_return;
    Toast::Say("bag_equip");
    screen_.Pose();
    screen_.Refresh();
}

void WeaponsPanel::Enhance(const CostButton& button) {
    if (abilities_.Rolling()) return;
    const dGear& weapon = Chosen();
    const int id = weapon.id;
    const LevelUp::Purchase purchase{
        id,
        weapon.level,
        GetWeaponMaxLevel(id),
        Currency::GearStone,
        [id](int level) { return BagRules::EnhancePrice(*GetWeapon(id), level); },
        [id](int level) { LevelUpWeapon(id, level); }};
    levelUp_.Repeat(button.object, Api::EnhanceWeapon, LevelUp::Bought(purchase), TakeLevel);
}
