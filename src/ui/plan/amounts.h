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

// The row of amounts in a screen's head. Screen files name them, as in set.amounts="gold, gems";
// goods_kinds.cpp lists the names. The amounts update themselves, and a tap on one shows where to get more.
class Amounts : public Component {
public:
    void Show(const std::vector<std::string>& names);
    // Adds a name for a value that isn't goods, such as the free slots in a bag.
    void Define(std::string name, SpriteRef icon, std::function<std::string()> text);

    // Freezes all amounts except those of one type of goods, so that they don't give away what was won before
    // it is revealed.
    [[nodiscard]] Hold FreezeAllBut(int type);

    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    struct Own {
        SpriteRef icon;
        std::function<std::string()> text;
    };
    struct Entry {
        Object* object = nullptr;
        Image* icon = nullptr;
        Label* text = nullptr;
        int type = 0, id = 0;
        const Own* own = nullptr;
        std::optional<BigInt> shown;
    };
    bool Assign(Entry& entry, const std::string& name);
    static void Follow(Entry& entry);
    void Tell(int index);

    std::vector<Entry> entries_;
    std::map<std::string, Own> own_;
    Holds frozen_;
    int unfrozenType_ = 0;
};
