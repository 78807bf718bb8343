#pragma once

#include "ui/reelview.h"

// A row that shows what one id stands for. Each screen has its own kinds.
class EScrCell : public ReelviewCellView {
public:
    int iType = -1;   // which of several lists it is in; its controller tells
    int itemID = -1;  // what it shows

    void SetType(int type) { iType = type; }
    virtual void SetData(int itemID) = 0;
    void RefreshCellView() override { SetData(itemID); }
};
