#include "modes/night/operation_panel.h"

#include <algorithm>
#include <array>

#include "assets/sounds.h"
#include "core/format_string.h"
#include "core/localization_text.h"
#include "core/time_utils.h"
#include "data/records/api.h"
#include "data/records/night_grades.h"
#include "data/records/potion_board.h"
#include "data/rules/night_rules.h"
#include "data/store/night.h"
#include "data/store/player.h"
#include "data/store/texts.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "session/net/request.h"
#include "ui/kit/part_of.h"
#include "ui/kit/widgets/button_sound.h"
#include "ui/kit/widgets/countdown.h"
#include "ui/kit/widgets/shelf.h"
#include "ui/plan/cost_button.h"
#include "ui/plan/lines.h"
#include "ui/plan/plan_screen.h"
#include "ui/plan/total_strip.h"
#include "ui/popups/question_popup.h"
#include "ui/popups/toast.h"

using namespace DataHandler;
using LocalizationText::GetText;

namespace {

constexpr int Potions = 6;
constexpr float StepSeconds = 0.4f;

constexpr Color Way = Color::Hex(0xffffff), Next = Color::Hex(0xffe36e), Plain = Color::Hex(0x39407c);
// Of the six spokes, in the order of their potions.
constexpr std::array Spokes = {Color::Hex(0x8a2f3c), Color::Hex(0x2f7a34), Color::Hex(0x2a5fae),
                               Color::Hex(0x8a5424), Color::Hex(0x5d3a9c), Color::Hex(0x24788a)};

const PotionPath& Brewing(int potion) {
    return *GetHordeNightPotion(Const->SaveType, potion);
}
const PotionPath& InUse(int potion) {
    return *GetHordeNightPotion(Const->EquipType, potion);
}
std::string KeyOf(int potion, const char* what) {
    return "HordeNight_potion" + std::to_string(potion + 1) + what;
}

struct Brewed {
    std::string effect, value, level;
    bool best = false;

    static Brewed Of(int potion, const PotionPath& path) {
        if (CanPotionGrow(path)) return {GetText("HordeNight_need_compose")};
        const PotionStat stat = CalcPotionLevel(path);
        const int64_t value = GetPotionEffect(potion, stat.effect, stat.ilevel);
        return {FormatString::TextEffectTitle(stat.effect),
                "+" + FormatString::TextEffectValue(stat.effect, value), FormatString::TextLevel(stat.ilevel),
                IsBestPotion(potion, stat.effect, stat.ilevel)};
    }
};

// Rings of 6, 12 and 18 cells around the centre, each numbered clockwise from its top; the end cells lie
// beyond the corners of the last one.
Vec2 PlaceOf(int cell) {
    constexpr float step = 55, aside = 47.6f;
    constexpr std::array<Vec2, 6> ways = {{{0, step},
                                           {aside, step / 2},
                                           {aside, -step / 2},
                                           {0, -step},
                                           {-aside, -step / 2},
                                           {-aside, step / 2}}};
    constexpr int firstEnd = 37;
    if (cell == 0) return {};
    if (cell >= firstEnd) return ways[static_cast<size_t>((cell - firstEnd + 5) % 6)] * 4;
    const int ring = cell <= 6 ? 1 : cell <= 18 ? 2 : 3;
    const int top = ring == 1 ? 1 : ring == 2 ? 8 : 21, cells = 6 * ring;
    const int n = (cell - top + cells) % cells;
    const auto corner = static_cast<size_t>(n / ring);
    return ways[corner] * static_cast<float>(ring) + ways[(corner + 2) % 6] * static_cast<float>(n % ring);
}

Color InkOf(int cell) {
    constexpr std::array effects = {eEffectType::AtkBuff,     eEffectType::HpBuff,
                                    eEffectType::DefBase,     eEffectType::NormalMonDmg,
                                    eEffectType::ActiveLvInc, eEffectType::PassiveLvInc};
    for (size_t spoke = 0; spoke < effects.size(); ++spoke)
        if (std::ranges::count(*LinkedNumber::GetHordeNightCellNumber(effects[spoke]), cell) > 0)
            return Spokes[spoke];
    return Plain;
}

void Keep(const HordeNightPotionReturn& answer) {
    if (answer.playHordeNight) SetPlayHordeNight(*answer.playHordeNight);
    if (answer.playHordeNightPotion) SetPlayPotion(*answer.playHordeNightPotion);
}

}  // namespace

void OperationPanel::Bind(Binder& bind) {
    const std::string overview = "sheet/operation/", board = "sheet/board/";
    bind.Part("sheet/operation", overview_);
    bind.Part(overview + "total", total_);
    bind.Part(overview + "potions", potions_);
    bind.Part(overview + "detail/bestGrade/value", bestGrade_);
    bind.Part(overview + "detail/mostKills/value", mostKills_);
    bind.Part(overview + "detail/newDay", newDay_);
    bind.Part(overview + "detail/enter", enter_);
    bind.Part("sheet/board", board_);
    bind.Parts(board + "cells", cells_);
    bind.Part(board + "detail/nameText", name_);
    bind.Part(board + "detail/steps", steps_);
    bind.Part(board + "detail/lines", lines_);
    bind.Part(board + "detail/buttons/startOver", startOver_);
    bind.Part(board + "detail/buttons/brew", brew_);
    potions_->onSelect = [this](int potion) { OpenPotion(potion); };
    bind.On("Brew", [this](const HandlerValue&) {
        if (CanPotionGrow(Brewing(potion_)))
            Brew();
        else
            AskToUse();
    });
    bind.On("StartOver", [this](const HandlerValue&) { StartOver(); });
    for (int cell = 0; cell < static_cast<int>(cells_.size()); ++cell)
        cells_[static_cast<size_t>(cell)]->SetAnchored(PlaceOf(cell));
}

bool OperationPanel::Badge() const {
    return night.play.joinCnt > 0;
}

void OperationPanel::OpenPotion(int potion) {
    if (Busy()) return;
    ButtonSound::Play();
    potion_ = potion;
    screen_.Refresh();
}

void OperationPanel::ClosePotion() {
    potion_ = None;
    screen_.Refresh();
}

void OperationPanel::Draw() {
    overview_->SetActive(!ShowsPotion());
    board_->SetActive(ShowsPotion());
    if (ShowsPotion()) return DrawBoard();
    const int levels = GetPotionTotalLevel();
    total_->Show(std::to_string(levels),
                 GetText("hordeNight_addDmg") + " +" +
                     FormatString::TextPercentExact(levels * Const->HordeNightlDmgInc));
    potions_->Show(Potions, [this](Object& row, int potion) { DrawRow(row, potion); });
    const char* grade = NightGradeText(night.play.bestRank);
    bestGrade_->SetText(grade ? grade : GetText("all_empty_rank"));
    mostKills_->SetText(FormatString::TextInt(night.play.bestKillCnt));
    newDay_->Show(TimeUtils::NextDay());
    enter_->Offer({}, FormatString::TextCountPerBlank(night.play.joinCnt, Const->HordeNightEnterCount));
    if (night.play.joinCnt <= 0) enter_->Refuse(GetText("hordNnight_init"));
}

void OperationPanel::DrawRow(Object& row, int potion) {
    const Brewed brewed = Brewed::Of(potion, InUse(potion));
    PartOf<Label>(row, "nameText").SetText(GetText(KeyOf(potion, "_name")));
    PartOf<Label>(row, "effect").SetText(brewed.effect);
    PartOf<Label>(row, "value").SetText(brewed.value);
    PartOf<Label>(row, "level").SetText(brewed.level);
    PartOf(row, "star").SetActive(brewed.best);
}

void OperationPanel::DrawBoard() {
    const PotionPath& path = Brewing(potion_);
    const bool grows = CanPotionGrow(path);
    const auto step = static_cast<int>(std::ranges::find(path, -1) - path.begin());
    const std::vector<int> next = grows ? NightRules::NextCells(path, step) : std::vector<int>();
    for (int cell = 0; cell < static_cast<int>(cells_.size()); ++cell) {
        Object& hex = *cells_[static_cast<size_t>(cell)];
        const bool crossed = std::ranges::count(path, cell) > 0;
        PartOf<Image>(hex, "body").color = crossed ? Way : InkOf(cell);
        PartOf<Image>(hex, "frame").color = std::ranges::count(next, cell) > 0 ? Next : Plain;
    }
    name_->SetText(GetText(KeyOf(potion_, "_name")));
    steps_->SetText(GetText("HordeNight_Chance") + ": " + std::to_string(GetPotionStepsLeft(path)));
    const Brewed used = Brewed::Of(potion_, InUse(potion_)), brewed = Brewed::Of(potion_, path);
    lines_->Clear().Text(GetText("HordeNight_potion_desc" + std::to_string(potion_ + 1)));
    lines_->Heading("HordeNight_potion_prev").Value(used.effect, used.level + "  " + used.value);
    lines_->Heading("HordeNight_potion_new").Value(brewed.effect, brewed.level + "  " + brewed.value);

    startOver_->Offer({GoodsType::NightCoin, 0, Const->HordeNightPotionReset});
    if (step < 2) startOver_->Refuse(GetText("HordeNight_need_compose"));
    brew_->SetVerb(grows ? "all_composedo" : "all_complete");
    if (grows)
        brew_->Offer({GoodsType::NightCoin, 0, Const->HordeNightPotionEnhance});
    else
        brew_->Offer();
}

// The device draws the cell; the server refuses one that isn't a free neighbour.
Routine OperationPanel::Brew() {
    if (Busy()) co_return;
    const PotionPath& path = Brewing(potion_);
    const auto step = static_cast<int>(std::ranges::find(path, -1) - path.begin());
    const int cell = FindNearCell(Const->SaveType, potion_, step);
    Request request(screen_);
    const auto answer =
        co_await request.Send(Api::BrewPotion, {.sid = potion_ + 1, .cnt = step, .cell = cell});
    if (!answer) co_return;
    Keep(*answer);
    Sounds::PlayInterface(SoundName::PotionEnhance);
    screen_.Refresh();
    Object* hex = cells_[static_cast<size_t>(cell)];
    hex->SetScale({1.5f, 1.5f});
    Tween::Scale(hex, {1, 1}, StepSeconds).With(Ease::OutBack).OnRealTime();
    co_await RealSeconds(StepSeconds);
}

Routine OperationPanel::StartOver() {
    if (Busy()) co_return;
    ButtonSound::Play();
    Request request(screen_);
    const auto answer = co_await request.Send(Api::EmptyPotion, {.sid = potion_ + 1});
    if (!answer) co_return;
    Keep(*answer);
    screen_.Refresh();
}

void OperationPanel::AskToUse() {
    ButtonSound::Play();
    QuestionPopup::Open(
        {.message = GetText("HordeNight_popup_desc") + "\n" + GetText("HordeNight_popup_warning"),
         .yes = [this] { Use(); }});
}

Routine OperationPanel::Use() {
    if (Busy()) co_return;
    Request request(screen_);
    const auto answer = co_await request.Send(Api::UsePotion, {.sid = potion_ + 1});
    if (!answer) co_return;
    for (const cHordeNightEnhance& set : answer->playHordeNightPotion) SetPlayPotion(set);
    ClosePotion();
    Toast::Say("HordeNight_equip");
}
