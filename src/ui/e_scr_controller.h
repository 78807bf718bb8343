#pragma once

#include "ui/e_scr_cell.h"

// Feeds a list from ids, one a row. All rows are made from one template and are as long as it.
//
//     <scroll name="Sv" use="CellList" set.cellViewTemplate="EScrMail"/>
class EScrController : public Component, public IReelviewDelegate {
public:
    Reelview* scroller = nullptr;
    float fSize = 100;

    void LoadDatas(std::vector<int> ids);  // and shows them from the start
    void SetType(int type);                // of the rows; those on screen aren't drawn anew
    void SetFloat(float value);
    void Localize();
    void ReleaseResources();

    int GetNumberOfCells(Reelview* scroller) override;
    float GetCellViewSize(Reelview* scroller, int dataIndex) override;
    ReelviewCellView* GetCellView(Reelview* scroller, int dataIndex, int cellIndex) override;

    void Bind(Binder& bind) override;

private:
    template <class Call>
    void ForAll(Call call) {
        for (int i = 0; i < scroller->GetCellViewsCount(); ++i) call(*scroller->GetCellViewsAtCellIndex(i));
    }

    std::vector<int> _data;
    int iType = -1;
    EScrCell* cellViewTemplate = nullptr;
};
