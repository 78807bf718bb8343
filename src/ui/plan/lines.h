#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "ui/kit/ink.h"

class BigInt;
enum class eEffectType;
struct nGoods;

// What a pane tells, line under line; it scrolls when they don't fit. Write them anew at each change:
//
//     lines.Clear().Heading("all_effectwith").Effect(type, now, next).Text(description);
class Lines : public Component {
public:
    Lines& Clear();
    Lines& Heading(std::string key);
    Lines& HeadingText(std::string text);
    Lines& Text(std::string text, Color ink = Ink::Plain);  // as high as it takes
    Lines& Value(std::string name, std::string value, Color ink = Ink::Value, Color nameInk = Ink::Plain);
    Lines& Next(std::string name, std::string now, std::string next);        // now › next
    Lines& Effect(eEffectType type, int64_t value, Color ink = Ink::Value);  // Attack  +12%
    Lines& Effect(eEffectType type, int64_t now, int64_t next);              // equal ones: without a next
    // A value with ▲ or ▼ and how far it is from `was`, which a wide pane shows too.
    Lines& Compare(eEffectType type, int64_t was, int64_t is);
    // An ability that a choice gives, takes or changes; a narrow pane shows only the ▲ or ▼.
    Lines& CompareAbility(eEffectType type, int64_t was, int64_t is);
    // Tiles. A count below 0 isn't shown; a note that isn't empty stands in the place of its tile's count.
    Lines& Goods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes = {});
    Lines& Power(const BigInt& suggested);  // beside the hero's, which is red where it is less
    Lines& Rule();
    Object& Add(std::string_view lineTemplate);  // any other line

    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    struct Line {
        std::string kind;
        Object* object;
        bool used;
    };
    Object* Holder() const;
    bool Wide() const;
    void CloseUp();

    std::vector<Line> lines_;
    int used_ = 0;
    bool cleared_ = false;   // the lines that are left over go at the end of the frame
    bool closesUp_ = false;  // set.closesUp: too many lines move together, so that all are seen
    std::optional<float> spacing_;
};
