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

// The lines of text in a pane. They scroll if they don't fit. Write all of them anew at each change:
//
//     lines.Clear().AddHeading("all_effectwith").AddEffect(type, current, next).AddText(description);
class Lines : public Component {
public:
    Lines& Clear();
    Lines& Heading(std::string textKey);
    Lines& HeadingText(std::string text);
    Lines& Text(std::string text, Color color = Ink::Plain);  // Breaks long texts into lines.
    Lines& Value(std::string name, std::string value, Color color = Ink::Value, Color nameColor = Ink::Plain);
    Lines& Next(std::string name, std::string current, std::string next);      // Speed  5 › 6
    Lines& Effect(eEffectType type, int64_t value, Color color = Ink::Value);  // Attack  +12%
    // Attack  12% › 13%. If both texts are equal, shows only one.
    Lines& Effect(eEffectType type, int64_t current, int64_t next);
    // Shows the value after a change, with ▲ or ▼ and the difference. A wide pane shows the value before it,
    // too.
    Lines& Compare(eEffectType type, int64_t before, int64_t after);
    // Shows how a choice changes an ability. A narrow pane shows only ▲ or ▼ and the difference.
    Lines& CompareAbility(eEffectType type, int64_t before, int64_t after);
    // Shows goods as tiles. A negative count is hidden. A note that isn't empty replaces its tile's count.
    Lines& Goods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes = {});
    Lines& Power(const BigInt& suggested);  // Shows the hero's power, too: red if it is lower.
    Lines& Rule();
    Object& Add(std::string_view lineTemplate);  // Adds a line of any other template.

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
    bool cleared_ = false;   // Unused lines are hidden at the end of the frame.
    bool closesUp_ = false;  // set.closesUp: lines that don't fit move closer together.
    std::optional<float> spacing_;
};
