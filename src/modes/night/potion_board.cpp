#include "modes/night/potion_board.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/records/potion_board.h"
#include "engine/draw/particles.h"
#include "engine/scene/tween.h"
#include "engine/ui/binder.h"
#include "engine/ui/graphics.h"
#include "engine/ui/screen_file.h"
#include "modes/night/brewed_potion.h"

REGISTER_COMPONENT(PotionBoard)

using DataHandler::PotionPath;

namespace {

constexpr std::array SpokeEffects = {eEffectType::AtkBuff,     eEffectType::HpBuff,
                                     eEffectType::DefBase,     eEffectType::NormalMonDmg,
                                     eEffectType::ActiveLvInc, eEffectType::PassiveLvInc};
constexpr int CenterCell = 0, FirstEndCell = 37;
constexpr int WhiteHexagon = 7;  // The number of its picture. 1 to 6 have the spokes' colors, 0 is dark.
// Darkens the spokes' cells that aren't on the path, except the end cells.
constexpr Color UnlitColor = Color::Hex(0x7f7f9a);
constexpr float LinkWidth = 12;

// Offsets from a cell to the next one, one for each spoke.
constexpr float CellStep = 55, CellStepX = 47.6f;
constexpr std::array<Vec2, 6> SpokeDirections = {{{0, CellStep},
                                                  {CellStepX, CellStep / 2},
                                                  {CellStepX, -CellStep / 2},
                                                  {0, -CellStep},
                                                  {-CellStepX, -CellStep / 2},
                                                  {-CellStepX, CellStep / 2}}};

// Returns the position of a cell. Rings of 6, 12 and 18 cells surround the center, each numbered clockwise.
// The end cells are outside the corners of the last ring, the first one at the upper left.
Vec2 PositionOf(int cell) {
    if (cell == CenterCell) return {};
    if (cell >= FirstEndCell) return SpokeDirections[(cell - FirstEndCell + 5) % 6] * 4;
    const int ring = cell <= 6 ? 1 : cell <= 18 ? 2 : 3;
    const int topCell = ring == 1 ? 1 : ring == 2 ? 8 : 21, cells = 6 * ring;
    const int indexInRing = (cell - topCell + cells) % cells;
    const auto corner = size_t(indexInRing / ring);
    return SpokeDirections[corner] * float(ring) +
           SpokeDirections[(corner + 2) % 6] * float(indexInRing % ring);
}

// Returns the number of the cell's spoke, 1 to 6, or 0 if no effect belongs to the cell.
int SpokeNumberOf(int cell) {
    const auto has = [cell](eEffectType effect) {
        const auto cells = LinkedNumber::GetHordeNightCellNumber(effect);
        return cells && std::ranges::count(*cells, cell) > 0;
    };
    const auto spoke = std::ranges::find_if(SpokeEffects, has);
    return spoke == SpokeEffects.end() ? 0 : int(spoke - SpokeEffects.begin()) + 1;
}

}  // namespace

void PotionBoard::Bind(Binder& bind) {
    bind.Parts("cells", cells_);
    bind.Parts("links", links_);
    bind.Part("nodes", nodes_);
    bind.Part("flask", flask_);
    bind.Part("spark", spark_);
    for (size_t n = 0; n < bestEffectMarks_.size(); ++n)
        bind.Part("effects/effect" + std::to_string(n) + "/home", bestEffectMarks_[n]);
    for (int cell = 0; Image * hexagon : cells_) hexagon->object->SetAnchoredPosition(PositionOf(cell++));
}

void PotionBoard::Show(int potionIndex, const PotionPath& path) {
    ShowCells(path);
    ShowPath(path);
    for (size_t n = 0; n < bestEffectMarks_.size(); ++n)
        bestEffectMarks_[n]->SetActive(int(n) == potionIndex);
    flask_->SetSprite("night/flask" + std::to_string(potionIndex + 1));
}

void PotionBoard::ShowCells(const PotionPath& path) {
    for (int cell = 0; cell < int(cells_.size()); ++cell) {
        Image& hexagon = *cells_[cell];
        const bool isOnPath = std::ranges::count(path, cell) > 0;
        const int spoke = SpokeNumberOf(cell);
        const bool isLit = isOnPath || cell >= FirstEndCell || spoke == 0;
        hexagon.SetSprite("night/hex" + std::to_string(isOnPath && spoke == 0 ? WhiteHexagon : spoke));
        hexagon.color = isLit ? Color::White() : UnlitColor;
    }
}

// Shows a line from cell to cell, with a node on each cell.
void PotionBoard::ShowPath(const PotionPath& path) {
    const int steps = BrewedPotion::StepsTaken(path);
    for (int index = 0; index < nodes_->ChildCount(); ++index) {
        Object& node = *nodes_->Child(index);
        node.SetActive(index < steps);
        if (index < steps) node.SetAnchoredPosition(PositionOf(path[index]));
    }
    for (int index = 0; index < int(links_.size()); ++index) {
        Object& link = *links_[index]->object;
        link.SetActive(index + 1 < steps);
        if (index + 1 >= steps) continue;
        const Vec2 from = PositionOf(path[index]), to = PositionOf(path[size_t(index) + 1]);
        link.SetAnchoredPosition((from + to) / 2);
        link.SetSize({(to - from).Length(), LinkWidth});
        link.SetRotation(std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi_v<float>);
    }
    flask_->object->SetActive(steps > 0);
    if (steps == 0) return;
    previousPosition_ = PositionOf(path[std::max(steps - 2, 0)]);
    flask_->object->SetAnchoredPosition(PositionOf(path[size_t(steps) - 1]));
}

void PotionBoard::PlayHop() {
    const Vec2 to = flask_->object->AnchoredPosition(), from = previousPosition_;
    const auto hop = [this, from, to](float progress) {
        const float height = 40 * std::sin(progress * std::numbers::pi_v<float>);
        flask_->object->SetAnchoredPosition(from + (to - from) * progress + Vec2{0, height});
    };
    hop(0);
    Tween::Run(flask_->object, HopSeconds, hop).SetEase(Ease::Linear).UseRealTime();
    spark_->SetAnchoredPosition(to);
    spark_->Get<Particles>()->Play();
}
