/*
 * Shows the list of weapons with the details of the selected one, and turns taps into requests to
 * equip, enhance, combine or awaken. `selectedId_` drives the panel: Enter sets it to the equipped
 * weapon, Select changes it together with the list and the abilities, and Draw looks the weapon up
 * again in the store. Combining and awakening are left to `forge_`, and level-ups to
 * `levelUpBatcher_`. After equipping, combining or awakening, the store is changed first and the
 * screen refreshed afterwards.
 */
#include "growth/bag/weapons_panel.h"

#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/answers/weapons.h"
#include "data/records/api.h"
#include "data/records/currency.h"
#include "data/rules/bag_rules.h"
#include "engine/ui/binder.h"
#include "growth/kit/stat_line.h"
#include "store/derived/texts.h"
#include "store/families/conditions.h"
#include "store/families/goods.h"
#include "store/families/player.h"
#include "store/families/weapons.h"
#include "ui/goods/gauge_tile.h"
#include "ui/kit/effects/bursts.h"
#include "ui/kit/widgets/gauge.h"
#include "ui/kit/widgets/selectable_list.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/detail_pane.h"
#include "ui/plan/info_lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/tabs.h"
#include "ui/popups/rarity_rate_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

enum DetailTab { EffectsTab, AbilitiesTab };
constexpr float TabsHeight = 84;

bool IsAtMaxLevel(const dGear& weapon) {
    return weapon.have && weapon.level >= GetWeaponMaxLevel(weapon.id);
}

void ShowWeapon(GoodsItem& tile, const dGear& weapon, TileMarks marks) {
    tile.SetGoods(GoodsType::Weapon, weapon.id, -1);
    marks.owned = weapon.have;
    marks.awakening = weapon.have && BagRules::CanAwaken(weapon) ? weapon.awaken : 0;
    tile.SetMarks(marks);
}

// Shows the copies for the next combination or awakening.
void FillGauge(Gauge& gauge, const dGear& weapon) {
    // Weapons that can't be awakened count copies toward a combination. Others count toward the
    // next awakening until `awaken` reaches `maxAwaken`: at 4 of 5 the gauge still shows copies,
    // at 5 of 5 it shows the maximum.
    if (!BagRules::CanAwaken(weapon))
        gauge.SetCount(weapon.count, BagRules::CopiesToCombine(weapon, *Const));
    else if (weapon.awaken < weapon.maxAwaken)
        gauge.SetCount(weapon.count, GetWeaponAwakenNext(weapon.id).buyingCnt1);
    else
        gauge.SetMax();
}

// Returns what keeps the weapon from being awakened, apart from missing copies. Empty if nothing does.
std::string AwakeningLockReason(const dGear& weapon) {
    // This check comes first, so a fully awakened weapon is refused even at its highest level. Any
    // other weapon must first reach its present maximum level, which the text names.
    if (weapon.awaken >= weapon.maxAwaken) return GetText("bag_awakened_fully");
    if (IsAtMaxLevel(weapon)) return {};
    return Text::Format(GetText("bag_awaken_level"), GetWeaponMaxLevel(weapon.id));
}

// Passed to the level-up batcher. False reports that the answer holds no weapon, and then no level
// is stored here.
bool HandleAnswer(const nGearReturn& answer, const nIdEnhance&) {
    if (!answer.playGearWeapon) return false;
    SetWeaponLevel(answer.playGearWeapon->sid, answer.playGearWeapon->lv);
    return true;
}

}  // namespace

void WeaponsPanel::Bind(Binder& bind) {
    bind.Part("sheet/weapons/shelf", list_);
    bind.Part("sheet/weapons/detail", detail_);
    bind.Part("sheet/weapons/detail/lines", effects_);
    // The size from the layout is kept because Draw subtracts the tabs from it: a height of 400
    // becomes 400 - 84 = 316. Subtracting from the current size instead would shrink the lines at
    // each draw.
    if (effects_) effectsSizeWithoutTabs_ = effects_->GetPlacement().size;
    bind.Part("sheet/weapons/detail/views", detailTabs_);
    bind.Part("sheet/weapons/detail/oddsButton", oddsButton_);
    bind.Part("sheet/weapons/detail/buttons/equip", equip_);
    bind.Part("sheet/weapons/detail/buttons/enhance", enhance_);
    bind.Part("sheet/weapons/detail/buttons/combine", combine_);
    bind.Part("sheet/weapons/detail/buttons/awaken", awaken_);
    bind.Part("stage/foot/combineAll", combineAll_);
    abilities_.Bind(bind);

    BindTap(bind, "EquipWeapon", [this] { Equip(); });
    BindTap(bind, "Combine", [this] { forge_.ConfirmCombine(Selected()); });
    BindTap(bind, "CombineAll", [this] { forge_.ConfirmCombineAll(); });
    BindTap(bind, "Awaken", [this] { forge_.ConfirmAwaken(Selected()); });
    BindTap(bind, "ShowOdds", RarityRatePopup::Open);
    bind.On("Enhance", [this](const HandlerValue&) { Enhance(); });

    list_->onSelect = [this](int n) {
        // The list has already selected the tapped weapon. While the panel is busy, this is undone.
        Select(IsBusy() ? selectedId_ : n + 1);
        screen_.Refresh();
    };
    // This asks the screen and not the panel's own IsBusy, so a running reroll alone doesn't stop
    // a switch of tabs.
    detailTabs_->canSelect = [this](int) { return !screen_.IsBusy(); };
    detailTabs_->onSelect = [this](int) { screen_.Refresh(); };
}

void WeaponsPanel::Enter(eMoveType) {
    AddRecord(eCondition::OpenWeapon, 1);
    selectedId_ = GetEquippedWeapon();
    // Selected needs an id that exists, so an equipped id without a record is replaced with 1.
    if (!GetWeapon(selectedId_)) selectedId_ = 1;
    // Tile n shows the weapon with id n + 1, which needs ids without gaps from 1 to the number of
    // weapons.
    list_->Show<GaugeTile>(int(GetWeapons().Size()),
                           [this](GaugeTile& tile, int n) { DrawTile(tile, *GetWeapon(n + 1)); });
    // Select resets the tab only when the id changes. Here `selectedId_` is already set, so the
    // tab is reset separately.
    detailTabs_->Select(EffectsTab);
    Select(selectedId_);
}

void WeaponsPanel::Leave() {
    weapons.marks.Clear();
}

// Leave clears the marks, but a best weapon that isn't equipped keeps the badge on until it is.
bool WeaponsPanel::HasBadge() const {
    return weapons.marks.HasAny() || GetBestWeapon() != GetEquippedWeapon();
}

const dGear& WeaponsPanel::Selected() const {
    return *GetWeapon(selectedId_);
}

void WeaponsPanel::Select(int id) {
    const bool changes = selectedId_ != id;
    selectedId_ = id;
    weapons.marks.Remove(id);
    list_->Select(id - 1);
    abilities_.SetWeapon(id);
    if (changes) detailTabs_->Select(EffectsTab);
}

void WeaponsPanel::Draw() {
    const dGear& weapon = Selected();
    list_->Redraw();
    ShowWeapon(*detail_->picture, weapon, {.checked = weapon.id == GetEquippedWeapon()});
    FillGauge(*detail_->gauge, weapon);
    DrawEffects(weapon);
    // The tabs also appear for a weapon that isn't owned. Its abilities tab stays locked until the
    // weapon is owned and its awakening has opened at least one slot.
    const bool hasAbilities = BagRules::CanAwaken(weapon) && weapon.maxAwaken > 1;
    const bool unlocked = weapon.have && BagRules::UnlockedAbilitySlots(weapon, weapon.awaken) > 0;
    detailTabs_->object->SetActive(hasAbilities);
    detailTabs_->At(AbilitiesTab).SetLockReason(unlocked ? "" : GetText("msg_gearawakenneed"));
    effects_->SetSize(effectsSizeWithoutTabs_ - Vec2{0, hasAbilities ? TabsHeight : 0});
    oddsButton_->SetActive(hasAbilities);
    abilities_.Draw();
    DrawButtons(weapon);
}

void WeaponsPanel::DrawTile(GaugeTile& tile, const dGear& weapon) const {
    const bool equipped = weapon.id == GetEquippedWeapon();
    ShowWeapon(tile, weapon,
               {.checked = equipped,
                .badge = weapons.marks.Has(weapon.id) || (!equipped && weapon.id == GetBestWeapon())});
    if (weapon.have) tile.SetLevel(weapon.level);
    FillGauge(*tile.gauge, weapon);
}

void WeaponsPanel::DrawEffects(const dGear& weapon) {
    const int level = weapon.have ? weapon.level : 0, next = IsAtMaxLevel(weapon) ? level : level + 1;
    InfoLines& lines = detail_->Show(FormatString::GetGoodsName(GoodsType::Weapon, weapon.id),
                                     FormatString::TextLevelPerMax(level, GetWeaponMaxLevel(weapon.id)));
    const auto addEffect = [&](eEffectType type, int64_t first, int64_t step) {
        // Level 1 gives `first` and each further level adds `step`: with 100 and 20, level 3 gives
        // 140. Level 0, used for a weapon that isn't owned, gives 0, so its preview goes from 0 to
        // 100.
        const auto valueAt = [&](int n) { return n > 0 ? first + (n - 1) * step : 0; };
        if (type == eEffectType::None) return;
        lines.AddPreview(FormatString::TextEffectTitle(type), StatText(type, valueAt(level)),
                         StatText(type, valueAt(next)));
    };
    lines.AddHeading("all_effectset");
    addEffect(eEffectType::DmgFinal, weapon.atkValue, weapon.atkValueInc);
    addEffect(weapon.setAbilityType, weapon.setAbilityValue, weapon.setAbilityValueInc);
    lines.AddHeading("all_effecthave");
    if (weapon.abilityType1 == eEffectType::None) lines.AddValue(GetText("all_none"), {});
    addEffect(weapon.abilityType1, weapon.abilityValue1, weapon.abilityValueInc1);
    addEffect(weapon.abilityType2, weapon.abilityValue2, weapon.abilityValueInc2);
}

void WeaponsPanel::DrawButtons(const dGear& weapon) {
    const bool equipped = weapon.have && weapon.id == GetEquippedWeapon(), isAtMax = IsAtMaxLevel(weapon);
    awaken_->object->SetActive(BagRules::CanAwaken(weapon));
    combine_->object->SetActive(!BagRules::CanAwaken(weapon));
    // SetPrice without a price comes first, because the same buttons serve each selected weapon,
    // and some prices and locks below are set only in certain cases.
    for (CostButton* button : {equip_, enhance_, combine_, awaken_, combineAll_}) button->SetPrice();
    equip_->SetVerb(equipped ? "all_equiping" : weapon.have ? "all_equip" : "all_nothave");
    if (equipped) equip_->SetLockReason(GetText("bag_in_hand"));
    enhance_->SetVerb(isAtMax ? "all_max" : "all_enhance");
    if (isAtMax)
        enhance_->SetLockReason(GetText("bag_best_level"));
    else if (weapon.have)
        enhance_->SetPrice(
            {GoodsType::Currency, Currency::GearStone, BagRules::EnhancePrice(weapon, weapon.level)});
    if (CountCombinations(weapon) == 0)
        combine_->SetLockReason(
            Text::Format(GetText("bag_copies_needed"), BagRules::CopiesToCombine(weapon, *Const)));
    awaken_->SetLockReason(AwakeningLockReason(weapon));
    // This comes after the other reasons so that it replaces them, such as the one for missing
    // copies. The button for combining all is left out, as it doesn't depend on the selection.
    if (!weapon.have)
        for (CostButton* button : {equip_, enhance_, combine_, awaken_})
            button->SetLockReason(GetText("bag_not_owned"));

    if (!IsWeaponComposable()) combineAll_->SetLockReason(GetText("bag_nothing_to_combine"));
}

Routine WeaponsPanel::Equip() {
    // Kept in a local, because `selectedId_` may change during the wait, and the weapon equipped
    // in the store must be the one that was sent.
    const int id = selectedId_;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EquipWeapon, nIdLv{id});
    request.Finish();
    if (!answer || !EquipWeapon(id)) co_return;
    Toast::OpenByKey("bag_equip");
    screen_.PlayPose();
    screen_.Refresh();
}

void WeaponsPanel::Enhance() {
    if (abilities_.IsRolling()) return;
    const dGear& weapon = Selected();
    const int id = weapon.id;
    // The purchase refers to the weapon by id, and its price takes the level as an argument, so a
    // price can be asked for levels beyond the present one.
    const LevelUp::Purchase purchase{
        id,
        weapon.level,
        GetWeaponMaxLevel(id),
        Currency::GearStone,
        [id](int level) { return BagRules::EnhancePrice(*GetWeapon(id), level); },
        [id](int level) { SetWeaponLevel(id, level); }};
    if (levelUpBatcher_.OnRepeat(enhance_->object, Api::EnhanceWeapon, LevelUp::ForCurrency(purchase),
                                 HandleAnswer) == LevelUp::Result::Succeeded)
        Bursts::Play(Bursts::Small, *detail_->picture->object);
}
