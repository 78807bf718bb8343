#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/big_int.h"
#include "engine/base/hold.h"
#include "engine/draw/sprite.h"
#include "engine/scene/object.h"

class Image;
class Label;

// The row of amounts in a screen's head. Screen files name them: set.amounts="gold, gems" on a full
// screen or its tab, set.names in a window. goods_kinds.cpp lists the names. The amounts update themselves,
// and a tap on one shows where to get more, except for custom amounts.
class Amounts : public Component {
public:
    void Show(const std::vector<std::string>& names);
    // Adds a name for a value that isn't goods, such as the number of pieces of armor.
    void AddCustomAmount(std::string name, SpriteRef icon, std::function<std::string()> text);

    // Keeps the amounts of one type of goods as they are shown now, such as coins until their prizes are
    // seen.
    [[nodiscard]] Hold Freeze(int type);

    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    struct CustomAmount {
        SpriteRef icon;
        std::function<std::string()> getText;
    };
    struct Entry {
        Object* object = nullptr;
        Image* icon = nullptr;
        Label* text = nullptr;
        int type = 0, id = 0;
        const CustomAmount* custom = nullptr;
        std::optional<BigInt> shownCount;
    };
    bool SetEntry(Entry& entry, const std::string& name);
    static void UpdateEntry(Entry& entry);
    void ShowInfo(int index);

    std::vector<Entry> entries_;
    std::map<std::string, CustomAmount> customAmounts_;
    Holds freezeHolds_;
    int frozenType_ = 0;
};
