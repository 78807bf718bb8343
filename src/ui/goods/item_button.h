#pragma once

#include "engine/scene/component.h"

// A button that tells about the goods beside it.
class ItemButton : public Component {
public:
    void SetItem(int type, int id);
    void BtnPress();
    void Bind(Binder& bind) override;

private:
    int itype = 0, icode = 0;
};
