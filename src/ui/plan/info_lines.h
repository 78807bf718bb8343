#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"
#include "ui/kit/text_colors.h"

class BigInt;
enum class eEffectType;
struct nGoods;

// The lines of text in a pane. They scroll if they don't fit. Write all of them anew at each change:
//
//     lines.Clear().AddHeading("all_effectwith").AddEffect(type, current, next).AddText(description);
class InfoLines : public Component {
public:
    InfoLines& Clear();
    InfoLines& AddHeading(std::string textKey);
    InfoLines& AddHeadingText(std::string text);
    InfoLines& AddText(std::string text, Color color = TextColors::Plain);  // Breaks long texts into lines.
    InfoLines& AddValue(std::string name, std::string value, Color color = TextColors::Value,
                        Color nameColor = TextColors::Plain);
    InfoLines& AddPreview(std::string name, std::string current, std::string next);          // Speed  5 › 6
    InfoLines& AddEffect(eEffectType type, int64_t value, Color color = TextColors::Value);  // Attack  +12%
    // Attack  12% › 13%. If both texts are equal, shows only one.
    InfoLines& AddEffect(eEffectType type, int64_t current, int64_t next);
    // Shows the value after a change, with ▲ or ▼ and the difference, or "=" if there is none. A wide pane
    // also shows the value before the change.
    InfoLines& AddComparison(eEffectType type, int64_t before, int64_t after);
    // Shows how another piece of armor would change an extra ability. A narrow pane shows only the
    // difference.
    InfoLines& AddAbilityComparison(std::string name, eEffectType type, int64_t before, int64_t after);
    // Shows goods as tiles. A negative count is hidden. A note that isn't empty replaces its tile's count.
    InfoLines& AddGoods(const std::vector<nGoods>& goods, const std::vector<std::string>& notes = {});
    // Shows the hero's power beside the suggested one, in red if it is lower. If both are rounded to the same
    // text, it isn't red.
    InfoLines& AddSuggestedPower(const BigInt& suggested);
    InfoLines& AddSeparator();
    Object& AddLine(std::string_view lineTemplate);  // Adds a line of any other template.

    void Bind(Binder& bind) override;
    void LateFrame() override;

private:
    struct Line {
        std::string lineTemplate;
        Object* object;
        bool used;
    };
    Object* Content() const;
    bool IsWide() const;
    void ReduceSpacing();

    std::vector<Line> lines_;
    int usedCount_ = 0;
    bool needsUpdate_ = false;     // Unused lines are hidden at the end of the frame.
    bool reducesSpacing_ = false;  // set.closesUp: lines that don't fit move closer together.
    std::optional<float> defaultSpacing_;
};
