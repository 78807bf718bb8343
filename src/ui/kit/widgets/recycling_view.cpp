#include "ui/kit/widgets/recycling_view.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/binder.h"
#include "engine/ui/screen_file.h"
#include "engine/ui/scroll.h"

REGISTER_COMPONENT(RecyclingView)

void RecyclingView::Bind(Binder& bind) {
    bind.Part("", view_);
    bind.Value("columns", columns);
    bind.Value("spacing", spacing_);
    bind.Value("endless", endless_);
    std::vector<float> padding;
    bind.Value("padding", padding);
    if (padding.size() == 4) left_ = padding[0], top_ = padding[1], right_ = padding[2], bottom_ = padding[3];
    std::vector<std::string> templates;
    bind.Value("cell", templates);
    for (const std::string& name : templates)
        if (Object* copy = ScreenFile::Make(name, object)) {
            copy->SetActive(false);
            patterns_.push_back(copy);
        }
}

void RecyclingView::Created() {
    view_->onScroll = [this, previous = view_->onScroll](Vec2 position) {
        Follow();
        if (previous) previous(position);
    };
}

void RecyclingView::Show(int count, Draw draw) {
    Withdraw([](const Laid&) { return true; });
    draw_ = std::move(draw);
    count_ = count;
    Measure();
    view_->SetSpeed({});
    SetPosition(round_ > 0 ? round_ + Leading() : 0);
}

void RecyclingView::SetCount(int count) {
    // Cells that are still needed stay, as a finger may be pressing one.
    Withdraw([&](const Laid& cell) {
        return endless_ || cell.place >= count || cell.object->source != Pattern(cell.place)->source;
    });
    count_ = count;
    Measure();
    for (const Laid& cell : laid_) Put(*cell.object, cell.place);
    Redraw();
    SetPosition(Position());
}

void RecyclingView::Redraw() {
    for (const Laid& cell : laid_) Fill(cell);
}

Object* RecyclingView::Cell(int index) const {
    const auto cell =
        std::ranges::find_if(laid_, [&](const Laid& one) { return one.place % count_ == index; });
    return cell == laid_.end() ? nullptr : cell->object;
}

int RecyclingView::IndexOf(const Object& cell) const {
    const auto laid = std::ranges::find(laid_, &cell, &Laid::object);
    return laid == laid_.end() ? -1 : laid->place % count_;
}

bool RecyclingView::Upright() const {
    return view_->vertical;
}

float RecyclingView::Position() const {
    return Upright() ? view_->Offset().y : view_->Offset().x;
}

float RecyclingView::Range() const {
    return Upright() ? view_->Range().y : view_->Range().x;
}

float RecyclingView::Window() const {
    return Upright() ? object->LocalRect().height : object->LocalRect().width;
}

void RecyclingView::SetPosition(float position) {
    view_->SetOffset(Upright() ? Vec2{0, position} : Vec2{position, 0});
    Follow();
}

void RecyclingView::JumpTo(int index) {
    if (ends_.empty()) return;
    view_->SetSpeed({});
    SetPosition(Start(std::clamp(index, 0, count_ - 1) / columns) - Leading() + round_);
}

void RecyclingView::Reveal(int index) {
    if (ends_.empty() || index < 0 || index >= count_) return;
    const int line = index / columns;
    const float maxPosition = Start(line) - Leading();
    const float minPosition = Leading() + ends_[line] + (Upright() ? bottom_ : right_) - Window();
    SetPosition(std::min(std::max(Position(), minPosition), maxPosition));
}

float RecyclingView::Start(int line) const {
    return Leading() + (line > 0 ? ends_[size_t(line) - 1] + Gap() : 0);
}

int RecyclingView::LineAt(float position) const {
    const auto end = std::ranges::upper_bound(ends_, position - Leading());
    return std::min(int(end - ends_.begin()), int(ends_.size()) - 1);
}

const Object* RecyclingView::Pattern(int index) const {
    return patterns_[std::min(size_t(kindOf ? kindOf(index) : 0), patterns_.size() - 1)];
}

void RecyclingView::Measure() {
    ends_.clear();
    Object* content = view_->Content();
    if (!content || patterns_.empty()) return;  // Missing parts were reported when the file was loaded.
    float end = -Gap();
    for (int index = 0; index < count_; index += columns) {
        const Rect cell = Pattern(index)->LocalRect();
        ends_.push_back(end += Gap() + (lengthOf ? lengthOf(index) : Upright() ? cell.height : cell.width));
    }
    // An endless list has copies of all its lines before and after the visible ones.
    round_ = endless_ && count_ > 0 ? end + Gap() : 0;
    if (round_ > 0) {
        const size_t lines = ends_.size(), rounds = size_t(std::ceil(Window() / round_)) + 2;
        for (size_t line = lines; line < rounds * lines; ++line)
            ends_.push_back(ends_[line - lines] + round_);
    }
    const float length = (ends_.empty() ? 0 : ends_.back()) + (Upright() ? top_ + bottom_ : left_ + right_);
    const Vec2 size = content->Rectangle().size;
    content->SetSize(Upright() ? Vec2{size.x, length} : Vec2{length, size.y});
    Counted();
}

void RecyclingView::Follow() {
    window_ = Window();
    if (ends_.empty()) return;
    // A cell may also show something in the gap after it, such as a tile's bar.
    const int first = LineAt(Position() - (columns > 1 ? Gap() : 0)) * columns;
    int last = (LineAt(Position() + window_) + 1) * columns - 1;
    if (!endless_) last = std::min(last, count_ - 1);
    Withdraw([&](const Laid& cell) { return cell.place < first || cell.place > last; });
    for (int runningIndex = first; runningIndex <= last; ++runningIndex)
        if (std::ranges::find(laid_, runningIndex, &Laid::place) == laid_.end()) Lay(runningIndex);
}

void RecyclingView::Lay(int runningIndex) {
    const int index = runningIndex % count_;
    const Object* pattern = Pattern(index);
    const auto unused = std::ranges::find(spare_, pattern->source, &Object::source);
    Object* cell = nullptr;
    if (unused != spare_.end()) {
        cell = *unused;
        spare_.erase(unused);
    } else {
        cell = pattern->Copy(view_->Content());
        Made(*cell);
    }
    cell->Rename("cell" + std::to_string(index));
    Put(*cell, runningIndex);
    cell->SetActive(true);
    laid_.push_back({cell, runningIndex});
    Fill({cell, runningIndex});
}

// With one column, the template says where a cell lies across the list.
void RecyclingView::Put(Object& cell, int runningIndex) const {
    Placement& rectangle = cell.Rectangle();
    const int line = runningIndex / columns;
    const auto column = float(runningIndex % columns);
    if (lengthOf) (Upright() ? rectangle.size.y : rectangle.size.x) = lengthOf(runningIndex % count_);
    const auto fromTop = [&rectangle](float distance) {
        rectangle.anchorMin.y = rectangle.anchorMax.y = 1;
        rectangle.position.y = -distance - rectangle.size.y * (1 - rectangle.pivot.y);
    };
    const auto fromLeft = [&rectangle](float distance) {
        rectangle.anchorMin.x = rectangle.anchorMax.x = 0;
        rectangle.position.x = distance + rectangle.size.x * rectangle.pivot.x;
    };
    if (Upright()) {
        fromTop(Start(line));
        if (columns > 1) fromLeft(left_ + column * (rectangle.size.x + spacing_.x));
    } else {
        fromLeft(Start(line));
        if (columns > 1) fromTop(top_ + column * (rectangle.size.y + spacing_.y));
    }
    cell.Placed();
}

void RecyclingView::Fill(const Laid& cell) {
    Prepare(*cell.object, cell.place % count_);
    if (draw_) draw_(*cell.object, cell.place % count_);
}

void RecyclingView::Withdraw(const std::function<bool(const Laid&)>& condition) {
    for (size_t i = laid_.size(); i-- > 0;) {
        if (!condition(laid_[i])) continue;
        Object* cell = laid_[i].object;
        laid_.erase(laid_.begin() + static_cast<std::ptrdiff_t>(i));
        cell->Rename("spare");
        cell->SetActive(false);
        spare_.push_back(cell);
    }
}

void RecyclingView::LateFrame() {
    if (window_ != Window()) {
        if (round_ > 0) Measure();
        Follow();
    }
    // Jumps by the length of all rows, which the player can't see.
    if (round_ > 0 && Position() < round_ / 2) SetPosition(Position() + round_);
    if (round_ > 0 && Position() > round_ * 3 / 2) SetPosition(Position() - round_);
}
