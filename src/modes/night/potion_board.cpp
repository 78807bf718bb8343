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
constexpr Color Unlit = Color::Hex(0x7f7f9a);  // For a spoke's cells that the path hasn't reached.
constexpr float LinkWidth = 12;

// Offsets from a cell to the next one, one for each spoke.
constexpr float Step = 55, Aside = 47.6f;
constexpr std::array<Vec2, 6> Ways = {
    {{0, Step}, {Aside, Step / 2}, {Aside, -Step / 2}, {0, -Step}, {-Aside, -Step / 2}, {-Aside, Step / 2}}};

// Returns the position of a cell. Rings of 6, 12 and 18 cells surround the center, each numbered clockwise.
// The end cells are outside the corners of the last ring.
Vec2 PlaceOf(int cell) {
    if (cell == Center) return {};
    if (cell >= FirstEnd) return Ways[(cell - FirstEnd + 5) % 6] * 4;
    const int ring = cell <= 6 ? 1 : cell <= 18 ? 2 : 3;
    const int top = ring == 1 ? 1 : ring == 2 ? 8 : 21, cells = 6 * ring;
    const int indexInRing = (cell - top + cells) % cells;
    const auto corner = size_t(indexInRing / ring);
    return Ways[corner] * float(ring) + Ways[(corner + 2) % 6] * float(indexInRing % ring);
}

// Returns the number of the cell's spoke, 1 to 6, or 0 if no effect belongs to the cell.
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

void PotionBoard::Show(int potionIndex, const PotionPath& path) {
    ShowCells(path);
    ShowWay(path);
    for (size_t n = 0; n < homes_.size(); ++n) homes_[n]->SetActive(int(n) == potionIndex);
    flask_->SetSprite("night/flask" + std::to_string(potionIndex + 1));
}

void PotionBoard::ShowCells(const PotionPath& path) {
    const std::vector<int> next = DataHandler::CanPotionGrow(path)
                                      ? NightRules::NextCells(path, BrewedPotion::StepsOf(path))
                                      : std::vector<int>();
    for (int cell = 0; cell < int(cells_.size()); ++cell) {
        Image& hexagon = *cells_[cell];
        const bool isOnPath = std::ranges::count(path, cell) > 0;
        const int spoke = SpokeOf(cell);
        const bool isLit = isOnPath || cell >= FirstEnd || spoke == 0;
        hexagon.SetSprite("night/hex" + std::to_string(isOnPath && spoke == 0 ? 7 : spoke));
        hexagon.color = isLit ? Color::White() : Unlit;
        rings_[cell]->object->SetActive(std::ranges::count(next, cell) > 0);
    }
}

// Shows a line from cell to cell, with a node on each.
void PotionBoard::ShowWay(const PotionPath& path) {
    const int steps = BrewedPotion::StepsOf(path);
    for (int index = 0; index < nodes_->ChildCount(); ++index) {
        Object& node = *nodes_->Child(index);
        node.SetActive(index < steps);
        if (index < steps) node.SetAnchored(PlaceOf(path[index]));
    }
    for (int index = 0; index < int(links_.size()); ++index) {
        Object& link = *links_[index]->object;
        link.SetActive(index + 1 < steps);
        if (index + 1 >= steps) continue;
        const Vec2 from = PlaceOf(path[index]), to = PlaceOf(path[size_t(index) + 1]);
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
    const auto hop = [this, from, to](float progress) {
        const float height = 40 * std::sin(progress * std::numbers::pi_v<float>);
        flask_->object->SetAnchored(from + (to - from) * progress + Vec2{0, height});
    };
    hop(0);
    Tween::Run(flask_->object, HopSeconds, hop).With(Ease::Linear).OnRealTime();
    spark_->SetAnchored(to);
    spark_->Get<Particles>()->Play();
}
