#include "modes/night/card_table.h"

#include "assets/assets.h"
#include "assets/sounds.h"
#include "battle/battle.h"
#include "battle/battle_manager.h"
#include "battle/modes/night_cards.h"
#include "combat/fighters/hero.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "data/records/goods.h"
#include "data/store/night.h"
#include "data/store/player.h"
#include "data/store/skills.h"
#include "data/store/texts.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "ui/goods/goods_item.h"
#include "ui/kit/part_of.h"
#include "ui/plan/cost_button.h"

REGISTER_COMPONENT(CardTable)

using DataHandler::GetHordeNightSelection;
using LocalizationText::GetText;

namespace {

constexpr float TurnSeconds = 0.2f, PauseSeconds = 0.3f;
constexpr int PassivePicks = 2, ActivePicks = 4;

const char* TitleOf(eSelectionKinds kind) {
    switch (kind) {
        case eSelectionKinds::ActiveSkill: return "HordeNight_selection_active";
        case eSelectionKinds::PassiveSkill: return "HordeNight_selection_passive";
        case eSelectionKinds::Maps: return "HordeNight_selection_map";
        default: return "HordeNight_selection_special";
    }
}

std::string TextOfSpecial(const HordeNightSelection& card) {
    const std::string text = GetText("HordeNight_special" + std::to_string(static_cast<int>(card.effect)));
    if (card.effectValue < 1) return text;
    return FormatString::StringFormat(text, DataHandler::GetEffectValue(card.effect, card.effectValue));
}

}  // namespace

void CardTable::Bind(Binder& bind) {
    GameScreen::Bind(bind);
    bind.Part("sky", sky_);
    bind.Part("shade", shade_);
    bind.Part("cards", holder_);
    bind.Parts("cards", faces_);
    bind.Parts("hand", hand_);
    bind.Part("title", title_);
    bind.Part("count", count_);
    bind.Part("redraw", redraw_);
    bind.On("Take", this, &CardTable::Take);
    bind.On("Redraw", this, &CardTable::Redraw);
}

Routine CardTable::Begin(NightCards& cards) {
    cards_ = &cards;
    sky_->SetActive(true);
    shade_->SetActive(false);
    for (const auto& [kind, picks] : {std::pair(eSelectionKinds::PassiveSkill, PassivePicks),
                                      {eSelectionKinds::ActiveSkill, ActivePicks},
                                      {eSelectionKinds::Maps, 1}})
        for (int pick = 1; pick <= picks; ++pick)
            co_await Choose(kind, picks > 1 ? FormatString::TextCountPerBlank(pick, picks) : "");
    Shut();
}

bool CardTable::OfferLevel(eSelectionKinds kind) {
    if (!cards_) return false;
    cards_->Deal(kind);
    if (cards_->Offered().empty()) return false;
    sky_->SetActive(false);
    shade_->SetActive(true);
    choosing_ = Choose(kind, "");
    return true;
}

void CardTable::End() {
    cards_ = nullptr;
    choosing_.Stop();
    turning_.Stop();
    Shut();
}

Routine CardTable::Choose(eSelectionKinds kind, std::string count) {
    if (cards_->Offered().empty()) cards_->Deal(kind);
    if (cards_->Offered().empty()) co_return;
    title_->SetKey(TitleOf(kind));
    count_->SetText(std::move(count));
    Open();
    turning_ = Turn();
    const auto taken = [this] { return !cards_ || cards_->Offered().empty(); };
    co_await Until(taken);
    if (sky_->Active())
        co_await RealSeconds(PauseSeconds);
    else
        Shut();
}

Routine CardTable::Turn() {
    turned_ = false;
    redraw_->object->SetActive(false);
    ShowHand();
    for (Object* face : faces_) face->SetActive(false);
    const std::vector<int> offered = cards_->Offered();
    for (size_t n = 0; n < offered.size() && n < faces_.size(); ++n) {
        Object* face = faces_[n];
        Show(*face, GetHordeNightSelection(offered[n]));
        face->SetActive(true);
        face->SetScale({0, 1});
        Tween::Scale(face, {1, 1}, TurnSeconds).OnRealTime();
        Sounds::PlayInterface(SoundName::CardOpen);
        co_await RealSeconds(TurnSeconds);
    }
    turned_ = true;
    redraw_->object->SetActive(sky_->Active() || cards_->MayRedraw());
    redraw_->Offer(
        {}, FormatString::TextCountPerBlank(cards_->Redraws(), DataHandler::Const->hordeNightSelectCount));
    if (!cards_->MayRedraw()) redraw_->Refuse(GetText("HordeNight_rerollcount") + ": 0");
}

void CardTable::Show(Object& card, const HordeNightSelection& row) {
    auto& tile = PartOf<GoodsItem>(card, "tile");
    std::string name, text, wait;
    if (row.kind == eSelectionKinds::ActiveSkill || row.kind == eSelectionKinds::PassiveSkill) {
        const bool active = row.kind == eSelectionKinds::ActiveSkill;
        const int type = active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, id = row.effectValue;
        tile.SetGoods(type, id, -1);
        tile.SetLevel(std::max(DataHandler::GetSkillLevel(type, id), 1));
        name = FormatString::GetGoodsName(type, id);
        text = active ? FormatString::TextActiveEffect(id) : FormatString::TextPassiveEffect(id);
        if (active) wait = FormatString::TextSeconds(DataHandler::GetSkillCooldown(id));
    } else if (row.kind == eSelectionKinds::Maps) {
        tile.SetEmpty();
        name = GetText("HordeNight_map" + std::to_string(row.effectValue));
        text = GetText("HordeNight_mapDesc" + std::to_string(row.effectValue));
    } else {
        tile.SetEmpty();
        name = GetText("HordeNight_special" + std::to_string(static_cast<int>(row.effect)) + "_name");
        text = TextOfSpecial(row);
    }
    PartOf<Label>(card, "nameText").SetText(std::move(name));
    PartOf<Label>(card, "text").SetText(std::move(text));
    PartOf(card, "wait").SetActive(!wait.empty());
    PartOf<Label>(PartOf(card, "wait"), "label").SetText(std::move(wait));
}

void CardTable::ShowHand() {
    const Combat& combat = BattleManager::Field().combat;
    for (size_t n = 0; n < hand_.size(); ++n) {
        const bool active = n < Skills::NightSlots;
        const Passive* passive = active ? nullptr : combat.hero.passives.In(n - Skills::NightSlots);
        const int id = active ? BattleManager::Field().combat.skills.Night()[n].id
                              : (passive ? passive->Skill().id : -1);
        if (id > 0)
            hand_[n]->SetGoods(active ? GoodsType::ActiveSkill : GoodsType::PassiveSkill, id, -1);
        else
            hand_[n]->SetEmpty();
    }
}

void CardTable::Take(int place) {
    if (!turned_ || !cards_ || place >= std::ssize(cards_->Offered())) return;
    turned_ = false;
    Sounds::PlayInterface(SoundName::SelectCard);
    cards_->Take(static_cast<size_t>(place));
}

void CardTable::Redraw() {
    if (!turned_ || !cards_ || !cards_->MayRedraw()) return;
    cards_->Redraw();
    turning_ = Turn();
}
