#pragma once

#include "ui/kit/list_row.h"

// Feeds a list from ids, one a row. All rows are made from one template and are as long as it.
//
//     <scroll name="Sv" use="CellList" set.cellViewTemplate="EScrMail"/>
class RowList : public Component, public RowSource {
public:
    RecyclingView* scroller = nullptr;
    float fSize = 100;

    void LoadDatas(std::vector<int> ids);  // and shows them from the start
    void SetType(int type);                // of the rows; those on screen aren't drawn anew
    void SetFloat(float value);
    void Localize();
    void ReleaseResources();

    int GetNumberOfCells(RecyclingView* scroller) override;
    float GetCellViewSize(RecyclingView* scroller, int dataIndex) override;
    RecycledRow* GetCellView(RecyclingView* scroller, int dataIndex, int cellIndex) override;

    void Bind(Binder& bind) override;

private:
    template <class Call>
    void ForAll(Call call) {
        for (int i = 0; i < scroller->GetCellViewsCount(); ++i) call(*scroller->GetCellViewsAtCellIndex(i));
    }

    std::vector<int> _data;
    int iType = -1;
    ListRow* cellViewTemplate = nullptr;
};
