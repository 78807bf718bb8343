#pragma once

#include <algorithm>
#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "tools/drive/sight.h"
#include "ui/popups/toast.h"

// Finds what lies over each other on the topmost sheet: texts on texts, buttons on buttons, and texts below a
// picture that was drawn after them.
class OverlapCheck {
public:
    explicit OverlapCheck(const Canvas& sheet) {
        Visit(*sheet.object, Everywhere);
        std::erase_if(texts_, [this](const Seen& text) { return IsShaded(text); });
    }

    void AddTo(std::set<std::string>& faults) const {
        for (const Seen& text : texts_) {
            for (const Seen& other : texts_)
                if (text.turn < other.turn && Touch(text, other))
                    faults.insert("text on text: " + Name(text) + " and " + Name(other));
            for (const Seen& picture : pictures_)
                if (text.turn < picture.turn && Touch(text, picture))
                    faults.insert("under a picture: " + Name(text) + " below " + Name(picture));
        }
        for (const Seen& one : targets_)
            for (const Seen& other : targets_)
                if (one.turn < other.turn && !Holds(one.area, other.area) && Touch(one, other))
                    faults.insert("target on target: " + Name(one) + " and " + Name(other));
    }

private:
    static constexpr Rect Everywhere{-1e6f, -1e6f, 2e6f, 2e6f};
    static constexpr float Allowed = 5;  // points that two may share: outlines, shadows, rounded corners

    struct Seen {
        const Object* object;
        Rect area;
        int turn;  // in which it is drawn
    };

    static Rect Common(const Rect& one, const Rect& other) {
        const float x = std::max(one.x, other.x), y = std::max(one.y, other.y);
        return {x, y, std::max(0.f, std::min(one.Right(), other.Right()) - x),
                std::max(0.f, std::min(one.Top(), other.Top()) - y)};
    }
    static bool Touch(const Seen& one, const Seen& other) {
        const Rect both = Common(one.area, other.area);
        return both.width > Allowed && both.height > Allowed;
    }
    // A row or a dimmer leaves the touch to the buttons on it.
    static bool Holds(const Rect& one, const Rect& other) {
        const Rect both = Common(one, other);
        return other.width - both.width < Allowed && other.height - both.height < Allowed;
    }
    // What is done or closed lies below a dark sheet, and whole views below another; neither is to be read.
    bool IsShaded(const Seen& text) const {
        return std::ranges::any_of(shades_, [&](const Seen& shade) {
            return text.turn < shade.turn && Holds(shade.area, text.area);
        });
    }
    static bool IsShade(const Image& image) {
        constexpr float view = 3 * Touches::FingertipSize;
        const SpriteRef& sprite = image.GetSprite();
        const Rect area = image.object->LocalRect();
        const bool covers = std::min(area.width, area.height) > view, sheer = image.color.a < 0.95f;
        return image.blocksTaps ||
               (image.color.a > 0.3f && (covers || sheer || (sprite && sprite->name.ends_with("dark"))));
    }
    // A finger in its middle finds it, and not a popup before it.
    static bool Reaches(const Object& object) {
        for (const Object* one = Touches::FindObjectAt(PlaceOnScreen(&object)); one; one = one->Parent())
            if (one == &object) return true;
        return false;
    }
    static std::string Name(const Seen& seen) {
        const auto* label = seen.object->Get<Label>();
        return seen.object->Path() + (label ? " \"" + label->Text() + "\"" : "");
    }

public:
    // Where a label's letters stand in its rectangle.
    static Rect Letters(Label& label) {
        const Rect own = label.object->LocalRect();
        const Vec2 size = label.TextSize();
        const float left = label.style.alignX == AlignX::Left    ? 0
                           : label.style.alignX == AlignX::Right ? own.width - size.x
                                                                 : (own.width - size.x) / 2;
        const float below = label.style.alignY == AlignY::Bottom ? 0
                            : label.style.alignY == AlignY::Top  ? own.height - size.y
                                                                 : (own.height - size.y) / 2;
        const Vec2 from = label.object->WorldMatrix() * Vec2{own.x + left, own.y + below};
        const Vec2 to = label.object->WorldMatrix() * Vec2{own.x + left + size.x, own.y + below + size.y};
        return {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x),
                std::abs(to.y - from.y)};
    }

private:
    // A light, a shade or a frame lets see what lies below it.
    static bool Hides(const Image& image) {
        constexpr std::array Clear = {"glow", "rays", "select", "white", "shadow", "confetti"};
        const SpriteRef& sprite = image.GetSprite();
        return sprite && image.color.a > 0.6f && std::ranges::none_of(Clear, [&](const char* name) {
                   return sprite->name.find(name) != std::string::npos;
               });
    }

    void Visit(const Object& object, Rect window) {
        if ((!CanBeSeen(&object) && !object.IsActive()) || object.Get<Toast>())
            return;  // a toast soon leaves
        const int turn = ++turns_;
        const auto add = [&](std::vector<Seen>& list, Rect area) {
            area = Common(area, window);
            if (area.width > 0 && area.height > 0) list.push_back({&object, area, turn});
        };
        if (CanBeSeen(&object)) {
            // A text that ends with a line break leaves its last line to another.
            if (auto* label = object.Get<Label>();
                label && !label->Text().empty() && !label->Text().ends_with('\n') && label->color.a > 0)
                add(texts_, Letters(*label));
            if (auto* image = object.Get<Image>(); image && IsShade(*image)) add(shades_, object.WorldRect());
            if (auto* image = object.Get<Image>(); image && Hides(*image)) add(pictures_, object.WorldRect());
            for (auto& component : object.Components()) {
                const bool tapped =
                    dynamic_cast<Button*>(component.get()) || dynamic_cast<Toggle*>(component.get());
                if (!tapped || !dynamic_cast<Touchable*>(component.get())->AcceptsTouch()) continue;
                if (Reaches(object)) add(targets_, object.WorldRect());
            }
        }
        if (object.Get<ScrollView>()) window = Common(window, object.WorldRect());
        for (int n = 0; n < object.ChildCount(); ++n) Visit(*object.Child(n), window);
    }

    int turns_ = 0;
    std::vector<Seen> texts_, pictures_, shades_, targets_;
};
