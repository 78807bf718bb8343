#pragma once

#include "ui/kit/recycling_view.h"

// A row that shows what one id stands for. Each screen has its own kinds.
class ListRow : public RecycledRow {
public:
    int iType = -1;   // which of several lists it is in; its controller tells
    int itemID = -1;  // what it shows

    void SetType(int type) { iType = type; }
    virtual void SetData(int itemID) = 0;
    void RefreshCellView() override { SetData(itemID); }
};
