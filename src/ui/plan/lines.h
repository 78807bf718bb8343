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

// The lines of text in a pane; they scroll if they don't fit. Rewrite all of them at each change:
//
//     lines.Clear().Heading("all_effectwith").Effect(type, now, next).Text(description);
class Lines : public Component {
public:
    Lines& Clear();
    Lines& Heading(std::string key);
    Lines& HeadingText(std::string text);
    Lines& Text(std::string text, Color ink = Ink::Plain);  // wraps, and is as high as the text
    Lines& Value(std::string name, std::string value, Color ink = Ink::Value, Color nameInk = Ink::Plain);
    Lines& Next(std::string name, std::string now, std::string next);        // now › next
    Lines& Effect(eEffectType type, int64_t value, Color ink = Ink::Value);  // Attack  +12%
    Lines& Effect(eEffectType type, int64_t now,
                  int64_t next);  // without the next value if it reads the same
    // A value with ▲ or ▼ and the difference to `was`. A wide pane shows `was` too.
    Lines& Compare(eEffectType type, int64_t was, int64_t is);
    // An ability that a choice gives, takes or changes; a narrow pane shows only the ▲ or ▼.
    Lines& CompareAbility(eEffectType type, int64_t was, int64_t is);
    // Tiles. A negative count is hidden. A note that isn't empty replaces the count of its tile.
    Lines& Goods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes = {});
    Lines& Power(const BigInt& suggested);  // next to the hero's power, which is red if it is lower
    Lines& Rule();
    Object& Add(std::string_view lineTemplate);  // adds a line of any other template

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
    bool cleared_ = false;   // unused lines are hidden at the end of the frame
    bool closesUp_ = false;  // set.closesUp: too many lines move together, so that all are seen
    std::optional<float> spacing_;
};
