#include "modes/night/potion_board.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/records/potion_board.h"
#include "data/rules/night_rules.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/brewed_potion.h"
#include "ui/kit/part_of.h"

REGISTER_COMPONENT(PotionBoard)

using DataHandler::PotionPath;

namespace {

constexpr std::array Spokes = {eEffectType::AtkBuff,     eEffectType::HpBuff,
                               eEffectType::DefBase,     eEffectType::NormalMonDmg,
                               eEffectType::ActiveLvInc, eEffectType::PassiveLvInc};
constexpr int Center = 0, FirstEnd = 37;
constexpr Color Unlit = Color::Hex(0x7f7f9a);  // of a spoke's cells that the way hasn't crossed
constexpr float LinkWidth = 12;

// The way from a cell to the next one in the direction of each spoke.
constexpr float Step = 55, Aside = 47.6f;
constexpr std::array<Vec2, 6> Ways = {
    {{0, Step}, {Aside, Step / 2}, {Aside, -Step / 2}, {0, -Step}, {-Aside, -Step / 2}, {-Aside, Step / 2}}};

// Rings of 6, 12 and 18 cells lie around the center, each numbered clockwise; the end cells lie beyond the
// corners of the last one.
Vec2 PlaceOf(int cell) {
    if (cell == Center) return {};
    if (cell >= FirstEnd) return Ways[(cell - FirstEnd + 5) % 6] * 4;
    const int ring = cell <= 6 ? 1 : cell <= 18 ? 2 : 3;
    const int top = ring == 1 ? 1 : ring == 2 ? 8 : 21, cells = 6 * ring;
    const int n = (cell - top + cells) % cells;
    const auto corner = size_t(n / ring);
    return Ways[corner] * float(ring) + Ways[(corner + 2) % 6] * float(n % ring);
}

// Returns the cell's spoke from 1, or 0 if no effect belongs to the cell.
int SpokeOf(int cell) {
    const auto has = [cell](eEffectType effect) {
        const auto cells = LinkedNumber::GetHordeNightCellNumber(effect);
        return cells && std::ranges::count(*cells, cell) > 0;
    };
    const auto spoke = std::ranges::find_if(Spokes, has);
    return spoke == Spokes.end() ? 0 : int(spoke - Spokes.begin()) + 1;
}

}  // namespace

void PotionBoard::Bind(Binder& bind) {
    bind.Parts("cells", cells_);
    bind.Parts("rings", rings_);
    bind.Parts("links", links_);
    bind.Part("nodes", nodes_);
    bind.Part("flask", flask_);
    bind.Part("spark", spark_);
    for (size_t n = 0; n < homes_.size(); ++n)
        bind.Part("effects/effect" + std::to_string(n) + "/home", homes_[n]);
    for (const auto* hexagons : {&cells_, &rings_})
        for (int cell = 0; Image * hexagon : *hexagons) hexagon->object->SetAnchored(PlaceOf(cell++));
}

void PotionBoard::Show(int potion, const PotionPath& path) {
    ShowCells(path);
    ShowWay(path);
    for (size_t n = 0; n < homes_.size(); ++n) homes_[n]->SetActive(int(n) == potion);
    flask_->SetSprite("night/flask" + std::to_string(potion + 1));
}

void PotionBoard::ShowCells(const PotionPath& path) {
    const std::vector<int> next = DataHandler::CanPotionGrow(path)
                                      ? NightRules::NextCells(path, BrewedPotion::StepsOf(path))
                                      : std::vector<int>();
    for (int cell = 0; cell < int(cells_.size()); ++cell) {
        Image& hexagon = *cells_[cell];
        const bool crossed = std::ranges::count(path, cell) > 0;
        const int spoke = SpokeOf(cell);
        const bool lit = crossed || cell >= FirstEnd || spoke == 0;
        hexagon.SetSprite("night/hex" + std::to_string(crossed && spoke == 0 ? 7 : spoke));
        hexagon.color = lit ? Color::White() : Unlit;
        rings_[cell]->object->SetActive(std::ranges::count(next, cell) > 0);
    }
}

// A line from cell to cell, with a joint on each that was crossed.
void PotionBoard::ShowWay(const PotionPath& path) {
    const int steps = BrewedPotion::StepsOf(path);
    for (int n = 0; n < nodes_->ChildCount(); ++n) {
        Object& node = *nodes_->Child(n);
        node.SetActive(n < steps);
        if (n < steps) node.SetAnchored(PlaceOf(path[n]));
    }
    for (int n = 0; n < int(links_.size()); ++n) {
        Object& link = *links_[n]->object;
        link.SetActive(n + 1 < steps);
        if (n + 1 >= steps) continue;
        const Vec2 from = PlaceOf(path[n]), to = PlaceOf(path[size_t(n) + 1]);
        link.SetAnchored((from + to) / 2);
        link.SetSize({(to - from).Length(), LinkWidth});
        link.SetRotation(std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>);
    }
    flask_->object->SetActive(steps > 0);
    if (steps == 0) return;
    before_ = PlaceOf(path[std::max(steps - 2, 0)]);
    flask_->object->SetAnchored(PlaceOf(path[size_t(steps) - 1]));
}

void PotionBoard::Arrive() {
    const Vec2 to = flask_->object->Anchored(), from = before_;
    const auto hop = [this, from, to](float part) {
        const float height = 40 * std::sin(part * std::numbers::pi_v<float>);
        flask_->object->SetAnchored(from + (to - from) * part + Vec2{0, height});
    };
    hop(0);
    Tween::Run(flask_->object, HopSeconds, hop).With(Ease::Linear).OnRealTime();
    spark_->SetAnchored(to);
    spark_->Get<Particles>()->Play();
}
