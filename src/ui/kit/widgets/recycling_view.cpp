/*
 * Maps a scroll offset to a range of cells and keeps just those cells active. Measure turns the
 * count into the end position of each line and the size of the content; UpdateShownCells looks up
 * the visible lines there, hides the cells outside them and takes or builds the missing ones.
 * Scrolling, SetOffset and a changed view size all lead to UpdateShownCells. Measure must run
 * first after a change of count, as the lookups rely on its line ends. Cells are tracked by
 * running index, which modulo count_ gives the index that callbacks receive.
 */
#include "ui/kit/widgets/recycling_view.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll_view.h"

REGISTER_COMPONENT(RecyclingView)

void RecyclingView::Bind(Binder& bind) {
    bind.Part("", view_);
    bind.Value("columns", columns);
    bind.Value("spacing", spacing_);
    bind.Value("endless", endless_);
    std::vector<float> padding;
    bind.Value("padding", padding);
    // The order is left, top, right, bottom. A list of any other length leaves the padding at 0.
    if (padding.size() == 4) left_ = padding[0], top_ = padding[1], right_ = padding[2], bottom_ = padding[3];
    std::vector<std::string> templates;
    bind.Value("cell", templates);
    for (const std::string& name : templates)
        if (Object* copy = ScreenFile::MakeFromTemplate(name, object)) {
            // These copies stay inactive. They serve only as patterns to measure and to copy.
            copy->SetActive(false);
            templates_.push_back(copy);
        }
}

void RecyclingView::Created() {
    // Keeps a handler that was set earlier and calls it after the cells are up to date.
    view_->onScroll = [this, previous = view_->onScroll](Vec2 fraction) {
        UpdateShownCells();
        if (previous) previous(fraction);
    };
}

void RecyclingView::Show(int count, Draw draw) {
    HideCells([](const ShownCell&) { return true; });
    draw_ = std::move(draw);
    count_ = count;
    Measure();
    view_->SetSpeed({});
    // An endless list begins one round in, so that there are lines to scroll back to.
    SetOffset(roundLength_ > 0 ? roundLength_ + LeadingPadding() : 0);
}

void RecyclingView::SetCount(int count) {
    // Cells that are still needed stay, as a finger may be pressing one.
    HideCells([&](const ShownCell& cell) {
        // In an endless list a running index stands for another cell once the count changes, so
        // all go. The test against count comes before TemplateOf, so getTemplateIndex isn't asked
        // about a cell past the new end.
        return endless_ || cell.runningIndex >= count ||
               cell.object->source != TemplateOf(cell.runningIndex)->source;
    });
    count_ = count;
    Measure();
    for (const ShownCell& cell : shownCells_) PositionCell(*cell.object, cell.runningIndex);
    Redraw();
    // The offset stays, but the call fills in cells that have come into view.
    SetOffset(Offset());
}

void RecyclingView::Redraw() {
    // The loop runs over shownCells_ itself, so a draw callback must not show or hide cells, for
    // example through SetCount.
    for (const ShownCell& cell : shownCells_) DrawCell(cell);
}

Object* RecyclingView::Cell(int index) const {
    // With a count of 0 no cell is shown, so the modulo is never reached.
    const auto cell = std::ranges::find_if(
        shownCells_, [&](const ShownCell& one) { return one.runningIndex % count_ == index; });
    return cell == shownCells_.end() ? nullptr : cell->object;
}

int RecyclingView::IndexOf(const Object& cell) const {
    const auto found = std::ranges::find(shownCells_, &cell, &ShownCell::object);
    return found == shownCells_.end() ? -1 : found->runningIndex % count_;
}

bool RecyclingView::IsVertical() const {
    return view_->vertical;
}

float RecyclingView::Offset() const {
    return IsVertical() ? view_->Offset().y : view_->Offset().x;
}

float RecyclingView::MaxOffset() const {
    return IsVertical() ? view_->MaxOffset().y : view_->MaxOffset().x;
}

float RecyclingView::VisibleLength() const {
    return IsVertical() ? object->LocalRect().height : object->LocalRect().width;
}

void RecyclingView::SetOffset(float offset) {
    view_->SetOffset(IsVertical() ? Vec2{0, offset} : Vec2{offset, 0});
    UpdateShownCells();
}

void RecyclingView::JumpTo(int index) {
    if (lineEnds_.empty()) return;
    view_->SetSpeed({});
    // Stops before the cell by the leading padding. In an endless list it aims at the second
    // round, which has lines on both sides.
    SetOffset(LineStart(std::clamp(index, 0, count_ - 1) / columns) - LeadingPadding() + roundLength_);
}

void RecyclingView::Reveal(int index) {
    if (lineEnds_.empty() || index < 0 || index >= count_) return;
    const int line = index / columns;
    const float maxPosition = LineStart(line) - LeadingPadding();
    const float minPosition =
        LeadingPadding() + lineEnds_[line] + (IsVertical() ? bottom_ : right_) - VisibleLength();
    SetOffset(std::min(std::max(Offset(), minPosition), maxPosition));
}

float RecyclingView::LineStart(int line) const {
    return LeadingPadding() + (line > 0 ? lineEnds_[size_t(line) - 1] + Gap() : 0);
}

int RecyclingView::LineAt(float position) const {
    const auto end = std::ranges::upper_bound(lineEnds_, position - LeadingPadding());
    return std::min(int(end - lineEnds_.begin()), int(lineEnds_.size()) - 1);
}

const Object* RecyclingView::TemplateOf(int index) const {
    // Without the callback the first template is used. An index that is too high gives the last
    // one, and so does a negative one, as the cast makes it huge.
    return templates_[std::min(size_t(getTemplateIndex ? getTemplateIndex(index) : 0),
                               templates_.size() - 1)];
}

void RecyclingView::Measure() {
    lineEnds_.clear();
    Object* content = view_->Content();
    if (!content || templates_.empty()) return;  // Missing parts were reported when the file was loaded.
    // Cancels the gap added before the first line. With cells of 100 and gaps of 10 the ends are
    // 100, 210, 320.
    float end = -Gap();
    // Visits the first cell of each line, which sets the length for the whole line.
    for (int index = 0; index < count_; index += columns) {
        const Rect cell = TemplateOf(index)->LocalRect();
        lineEnds_.push_back(end += Gap() + (getLength      ? getLength(index)
                                            : IsVertical() ? cell.height
                                                           : cell.width));
    }
    // An endless list has copies of all its lines before and after the visible ones.
    roundLength_ = endless_ && count_ > 0 ? end + Gap() : 0;
    if (roundLength_ > 0) {
        // LateFrame brings the offset back to at most one and a half rounds, and the view covers
        // at most rounds - 2. With a round of 300 and a view of 500 there are 4 rounds, 1200 long,
        // while the view reaches 450 + 500 = 950.
        const size_t lines = lineEnds_.size(), rounds = size_t(std::ceil(VisibleLength() / roundLength_)) + 2;
        for (size_t line = lines; line < rounds * lines; ++line)
            lineEnds_.push_back(lineEnds_[line - lines] + roundLength_);
    }
    const float length =
        (lineEnds_.empty() ? 0 : lineEnds_.back()) + (IsVertical() ? top_ + bottom_ : left_ + right_);
    const Vec2 size = content->GetPlacement().size;
    content->SetSize(IsVertical() ? Vec2{size.x, length} : Vec2{length, size.y});
    CountChanged();
}

void RecyclingView::UpdateShownCells() {
    lastVisibleLength_ = VisibleLength();
    if (lineEnds_.empty()) return;
    // A cell may also show something in the gap after it, such as a tile's bar.
    const int first = LineAt(Offset() - (columns > 1 ? Gap() : 0)) * columns;
    int last = (LineAt(Offset() + lastVisibleLength_) + 1) * columns - 1;
    if (!endless_) last = std::min(last, count_ - 1);
    // Hiding comes first, so that the loop below can use these cells again.
    HideCells([&](const ShownCell& cell) { return cell.runningIndex < first || cell.runningIndex > last; });
    for (int runningIndex = first; runningIndex <= last; ++runningIndex)
        if (std::ranges::find(shownCells_, runningIndex, &ShownCell::runningIndex) == shownCells_.end())
            ShowCell(runningIndex);
}

void RecyclingView::ShowCell(int runningIndex) {
    const int index = runningIndex % count_;
    const Object* pattern = TemplateOf(index);
    // A spare cell fits only if it was made from the same template.
    const auto unused = std::ranges::find(hiddenCells_, pattern->source, &Object::source);
    Object* cell = nullptr;
    if (unused != hiddenCells_.end()) {
        cell = *unused;
        hiddenCells_.erase(unused);
    } else {
        cell = pattern->Copy(view_->Content());
        // Runs once for each copy, not when it is used again, so a handler set there must not keep
        // an index.
        CellMade(*cell);
    }
    cell->Rename("cell" + std::to_string(index));
    PositionCell(*cell, runningIndex);
    cell->SetActive(true);
    // Added before it is drawn, so that Cell and IndexOf find it during the callback.
    shownCells_.push_back({cell, runningIndex});
    DrawCell({cell, runningIndex});
}

// With one column, the template says where a cell lies across the list.
void RecyclingView::PositionCell(Object& cell, int runningIndex) const {
    Placement rectangle = cell.GetPlacement();
    const int line = runningIndex / columns;
    const auto column = float(runningIndex % columns);
    if (getLength) (IsVertical() ? rectangle.size.y : rectangle.size.x) = getLength(runningIndex % count_);
    const auto fromTop = [&rectangle](float distance) {
        rectangle.anchorMin.y = rectangle.anchorMax.y = 1;
        // Puts the cell's upper edge at the distance, whatever its pivot. With a height of 100, a
        // pivot of 0.5 and a distance of 110, y is -110 - 50 = -160.
        rectangle.position.y = -distance - rectangle.size.y * (1 - rectangle.pivot.y);
    };
    const auto fromLeft = [&rectangle](float distance) {
        rectangle.anchorMin.x = rectangle.anchorMax.x = 0;
        rectangle.position.x = distance + rectangle.size.x * rectangle.pivot.x;
    };
    if (IsVertical()) {
        fromTop(LineStart(line));
        if (columns > 1) fromLeft(left_ + column * (rectangle.size.x + spacing_.x));
    } else {
        fromLeft(LineStart(line));
        if (columns > 1) fromTop(top_ + column * (rectangle.size.y + spacing_.y));
    }
    cell.SetPlacement(rectangle);
}

void RecyclingView::DrawCell(const ShownCell& cell) {
    PrepareCell(*cell.object, cell.runningIndex % count_);
    if (draw_) draw_(*cell.object, cell.runningIndex % count_);
}

void RecyclingView::HideCells(const std::function<bool(const ShownCell&)>& condition) {
    // Goes backwards, as erasing an entry moves only those already visited.
    for (size_t i = shownCells_.size(); i-- > 0;) {
        if (!condition(shownCells_[i])) continue;
        Object* cell = shownCells_[i].object;
        shownCells_.erase(shownCells_.begin() + static_cast<std::ptrdiff_t>(i));
        cell->Rename("spare");
        cell->SetActive(false);
        hiddenCells_.push_back(cell);
    }
}

void RecyclingView::LateFrame() {
    if (lastVisibleLength_ != VisibleLength()) {
        // The number of rounds depends on the visible length. The line ends of other lists don't.
        if (roundLength_ > 0) Measure();
        UpdateShownCells();
    }
    // An endless list jumps by the length of all its rows. It looks the same there, so nobody sees the jump.
    if (roundLength_ > 0 && Offset() < roundLength_ / 2) SetOffset(Offset() + roundLength_);
    // With a round of 300, an offset of 460 becomes 160, and one of 140 becomes 440.
    if (roundLength_ > 0 && Offset() > roundLength_ * 3 / 2) SetOffset(Offset() - roundLength_);
}
