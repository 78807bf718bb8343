#pragma once

#include <vector>

#include "engine/scene/object.h"

class RecyclingView;
class ScrollView;

// A row of a list, or a widget of its own: it works wherever it stands. Its parts are bound once a piece.
class RecycledRow : public Component {
public:
    int cellIndex = 0;    // its place in the list; counts on in endless lists
    int dataIndex = 0;    // the row that it shows
    bool active = false;  // laid out

    virtual void RefreshCellView() {}          // what it shows may have changed
    virtual void ReleaseResources() {}         // gives back large pictures
    virtual void Localize() {}                 // texts without a key of their own
    virtual void SetFloat(float /*value*/) {}  // a shine that runs over all rows alike
};

// Where a list gets its rows from.
class RowSource {
public:
    virtual ~RowSource() = default;
    virtual int GetNumberOfCells(RecyclingView* scroller) = 0;
    virtual float GetCellViewSize(RecyclingView* scroller, int dataIndex) = 0;
    virtual RecycledRow* GetCellView(RecyclingView* scroller, int dataIndex, int cellIndex) = 0;
};

// Scrolls over any number of rows and builds only those that can be seen: a row that leaves the window is
// hidden and serves again for the next one that enters it. Sits beside a scroll view and goes its way.
class RecyclingView : public Component {
public:
    enum CellViewPositionEnum { Before, After };

    float spacing = 0;
    float left = 0, right = 0, top = 0, bottom = 0;  // padding
    bool loop = false;                               // the rows follow each other endlessly
    float maxVelocity = 0;                           // above 0: the fastest fling
    float lookAheadBefore = 0, lookAheadAfter = 0;   // rows stay that far outside of the window

    void SetDelegate(RowSource* source);  // its rows come with the next frame, or ReloadData

    float ScrollPosition() const;  // from the content's start to the window's
    void SetScrollPosition(float position);
    void SetScrollPositionImmediately(float position) { SetScrollPosition(position); }
    float ScrollSize() const;      // how far it can scroll
    float ScrollRectSize() const;  // the window's length
    float NormalizedScrollPosition() const;
    bool IsScrolling() const;

    void ReloadData(float factor = 0);  // asks for all rows anew and goes to 0, the start, to 1, the end
    void RefreshActiveCellViews();
    float GetScrollPositionForDataIndex(int dataIndex, CellViewPositionEnum where) const;
    void JumpToDataIndex(int dataIndex) {
        SetScrollPosition(GetScrollPositionForDataIndex(dataIndex, Before));
    }

    // A cell made from this one, or a hidden one of its kind.
    RecycledRow* GetCellView(RecycledRow* pattern);
    int GetCellViewsCount() const { return static_cast<int>(cells_.size()); }
    RecycledRow* GetCellViewsAtCellIndex(int n) const;  // of those laid out; null outside

    void Bind(Binder& bind) override;
    void Created() override;
    void LateFrame() override;

private:
    bool Upright() const;
    float Leading() const { return Upright() ? top : left; }
    float Start(int cell) const;       // where a cell begins in the content
    int CellAt(float position) const;  // the one that reaches beyond it
    void Measure();
    void Follow();  // lays out what can be seen now
    RecycledRow* Add(int cell);
    void Hide(RecycledRow* cell);

    RowSource* source_ = nullptr;
    ScrollView* view_ = nullptr;
    int rows_ = 0;
    std::vector<float> ends_;  // of all cells, from the first one's start
    float round_ = 0;          // the length of all rows once, in an endless list
    float window_ = 0;         // its length when the cells were laid out
    bool pending_ = false;     // a reload waits for the next frame
    std::vector<RecycledRow*> cells_, hidden_;
};
