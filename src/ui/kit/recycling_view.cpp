/*
 * Turns the scroll position into a span of cells and keeps just that span laid out. Measure adds
 * up the source's row sizes into ends_, Follow searches these for the first and last cell in
 * sight, and Hide and GetCellView pass rows to and from hidden_. cells_ stays sorted and without
 * gaps, which Follow relies on. Scrolling reaches Follow through onScroll, while LateFrame sees to
 * waiting reloads, a resized window, the speed limit and the jump of endless lists.
 */
#include "ui/kit/recycling_view.h"

#include <algorithm>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(RecyclingView)

void RecyclingView::Bind(Binder& bind) {
    bind.Part("", view_);
    bind.Value("spacing", spacing);
    std::vector<float> padding;
    bind.Value("padding", padding);
    if (padding.size() == 4) left = padding[0], top = padding[1], right = padding[2], bottom = padding[3];
    bind.Value("loop", loop);
    bind.Value("maxVelocity", maxVelocity);
    bind.Value("lookAhead", lookAheadAfter);
    lookAheadBefore = lookAheadAfter;
}

void RecyclingView::Created() {
    // The handler that was there before is kept and called last, so it finds the rows already laid
    // out.
    view_->onScroll = [this, told = view_->onScroll](Vec2 position) {
        Follow();
        if (told) told(position);
    };
}

void RecyclingView::SetDelegate(RowSource* source) {
    source_ = source;
    pending_ = true;
}

bool RecyclingView::Upright() const {
    return view_->vertical;
}

float RecyclingView::ScrollPosition() const {
    return Upright() ? view_->Offset().y : view_->Offset().x;
}

float RecyclingView::ScrollSize() const {
    return Upright() ? view_->Range().y : view_->Range().x;
}

float RecyclingView::ScrollRectSize() const {
    return Upright() ? view_->object->LocalRect().height : view_->object->LocalRect().width;
}

float RecyclingView::NormalizedScrollPosition() const {
    const float size = ScrollSize();
    return size > 0 ? std::clamp(ScrollPosition() / size, 0.f, 1.f) : 0;
}

bool RecyclingView::IsScrolling() const {
    return view_->Speed() != Vec2{};
}

void RecyclingView::SetScrollPosition(float position) {
    view_->SetOffset(Upright() ? Vec2{0, position} : Vec2{position, 0});
    Follow();
}

float RecyclingView::Start(int cell) const {
    // With top 10, spacing 5 and rows of 100, ends_ holds 100, 205, 310, and cell 1 starts at 10 +
    // 100 + 5 = 115.
    return Leading() + (cell > 0 ? ends_[static_cast<size_t>(cell) - 1] + spacing : 0);
}

float RecyclingView::GetScrollPositionForDataIndex(int dataIndex, CellViewPositionEnum where) const {
    if (ends_.empty() || (dataIndex <= 0 && where == Before && !round_)) return 0;
    const int last = static_cast<int>(ends_.size()) - 1;
    // In an endless list the row is looked up in the second round, so there is a round to scroll
    // back into.
    const int cell = std::clamp(dataIndex + (round_ ? rows_ : 0), 0, last);
    return where == Before ? Start(cell) : Leading() + ends_[static_cast<size_t>(cell)];
}

int RecyclingView::CellAt(float position) const {
    // The first end beyond the position names the cell. With ends 100, 205, 310 and no padding,
    // position 102 lies in a gap and gives cell 1. Past the last end it is the last cell; ends_
    // must not be empty.
    const auto end = std::ranges::upper_bound(ends_, position - Leading());
    return std::min(static_cast<int>(end - ends_.begin()), static_cast<int>(ends_.size()) - 1);
}

void RecyclingView::Measure() {
    rows_ = source_ ? source_->GetNumberOfCells(this) : 0;
    ends_.clear();
    // Starting one spacing below 0 cancels the spacing that the loop adds before the first row.
    float end = -spacing;
    for (int row = 0; row < rows_; ++row)
        ends_.push_back(end += spacing + source_->GetCellViewSize(this, row));
    // An endless list has a round before and a round behind the one that is looked at.
    round_ = loop && rows_ > 0 ? end + spacing : 0;
    if (round_ > 0) {
        // Three rows of 100 with spacing 10 make a round of 330. A window of 500 then takes 2 + 2
        // = 4 rounds, or 12 cells, which still fill it when scrolled one and a half rounds in.
        const int rounds = static_cast<int>(std::ceil(ScrollRectSize() / round_)) + 2;
        for (int cell = rows_; cell < rounds * rows_; ++cell)
            ends_.push_back(ends_[static_cast<size_t>(cell - rows_)] + round_);
    }
    const float length = (ends_.empty() ? 0 : ends_.back()) + (Upright() ? top + bottom : left + right);
    Object* content = view_->Content();
    const Vec2 size = content->Rectangle().size;
    content->SetSize(Upright() ? Vec2{size.x, length} : Vec2{length, size.y});
}

void RecyclingView::ReloadData(float factor) {
    pending_ = false;
    if (!view_->Content()) return;  // its screen file misses the list, and has told so
    while (!cells_.empty()) Hide(cells_.front());
    // Has to come before the position is set, which depends on the new lengths.
    Measure();
    view_->SetSpeed({});
    // An endless list opens where its second round starts.
    SetScrollPosition(round_ > 0 && factor <= 0 ? round_ + Leading() : ScrollSize() * factor);
}

void RecyclingView::Follow() {
    // Noted even for an empty list, or LateFrame would see a changed window again and again.
    window_ = ScrollRectSize();
    if (ends_.empty()) return;
    const int first = CellAt(ScrollPosition() - lookAheadBefore);
    const int last = CellAt(ScrollPosition() + window_ + lookAheadAfter);
    // As cells_ has no gaps, equal ends mean that the whole span is already there.
    if (!cells_.empty() && cells_.front()->cellIndex == first && cells_.back()->cellIndex == last) return;

    for (size_t i = cells_.size(); i-- > 0;)
        if (cells_[i]->cellIndex < first || cells_[i]->cellIndex > last) Hide(cells_[i]);
    // After a long jump no row may be left, and the loops below need one to grow from.
    if (cells_.empty()) cells_.push_back(Add(first));
    while (cells_.front()->cellIndex > first)
        cells_.insert(cells_.begin(), Add(cells_.front()->cellIndex - 1));
    while (cells_.back()->cellIndex < last) cells_.push_back(Add(cells_.back()->cellIndex + 1));
}

RecycledRow* RecyclingView::Add(int index) {
    // The cell counts on through the rounds while the row repeats: of 3 rows, cell 7 shows row 1.
    // The source fills the row before its two indices are set below.
    RecycledRow* cell = source_->GetCellView(this, index % rows_, index);
    cell->cellIndex = index;
    cell->dataIndex = index % rows_;
    cell->active = true;
    // Across the list the row lies as its template says.
    Placement& place = cell->object->Rectangle();
    if (Upright()) {
        place.anchorMin.y = place.anchorMax.y = place.pivot.y = 1;
        // Counted from the content's top edge, so later rows have a lower y.
        place.position.y = -Start(index);
    } else {
        place.anchorMin.x = place.anchorMax.x = place.pivot.x = 0;
        place.position.x = Start(index);
    }
    cell->object->Placed();
    return cell;
}

void RecyclingView::Hide(RecycledRow* cell) {
    std::erase(cells_, cell);
    hidden_.push_back(cell);
    cell->object->SetActive(false);
    cell->active = false;
    cell->cellIndex = cell->dataIndex = 0;
}

RecycledRow* RecyclingView::GetCellView(RecycledRow* pattern) {
    // Rows of several templates can wait in hidden_, so only one with the same source may serve.
    const auto free = std::ranges::find_if(
        hidden_, [pattern](auto* cell) { return cell->object->source == pattern->object->source; });
    RecycledRow* cell = nullptr;
    if (free != hidden_.end()) {
        cell = *free;
        hidden_.erase(free);
    } else {
        cell = pattern->object->Copy(view_->Content())->Get<RecycledRow>();
    }
    cell->object->SetActive(true);
    return cell;
}

RecycledRow* RecyclingView::GetCellViewsAtCellIndex(int n) const {
    return n >= 0 && n < GetCellViewsCount() ? cells_[static_cast<size_t>(n)] : nullptr;
}

void RecyclingView::RefreshActiveCellViews() {
    for (int i = 0; i < GetCellViewsCount(); ++i) cells_[static_cast<size_t>(i)]->RefreshCellView();
}

void RecyclingView::LateFrame() {
    if (pending_) ReloadData();
    // Another window length can show other cells, and in an endless list it also decides how many
    // rounds are needed.
    if (window_ != ScrollRectSize()) {
        if (round_ > 0) Measure();
        Follow();
    }
    if (maxVelocity > 0) {
        const Vec2 speed = view_->Speed();
        view_->SetSpeed(
            {std::clamp(speed.x, -maxVelocity, maxVelocity), std::clamp(speed.y, -maxVelocity, maxVelocity)});
    }
    // Rounds look alike, so nobody sees the jump.
    if (round_ > 0 && ScrollPosition() < round_ / 2) SetScrollPosition(ScrollPosition() + round_);
    // Holds the position between half a round and one and a half: with a round of 330, 500 is
    // beyond 495 and becomes 170.
    if (round_ > 0 && ScrollPosition() > round_ * 3 / 2) SetScrollPosition(ScrollPosition() - round_);
}
