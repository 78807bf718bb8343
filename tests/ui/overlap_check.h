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

// Finds overlaps on a canvas: texts on texts, buttons on buttons, and texts below a picture that is drawn
// after them.
class OverlapCheck {
public:
    explicit OverlapCheck(const Canvas& canvas) {
        Visit(*canvas.object, Everywhere);
        std::erase_if(texts_, [this](const Seen& text) { return IsDimmed(text); });
    }

    void AddTo(std::set<std::string>& faults) const {
        for (const Seen& text : texts_) {
            for (const Seen& other : texts_)
                if (text.order < other.order && DoOverlap(text, other))
                    faults.insert("text on text: " + Name(text) + " and " + Name(other));
            for (const Seen& picture : pictures_)
                if (text.order < picture.order && DoOverlap(text, picture))
                    faults.insert("under a picture: " + Name(text) + " below " + Name(picture));
        }
        // A button may lie on a row or a dimmer that can be tapped itself.
        for (const Seen& first : buttons_)
            for (const Seen& other : buttons_)
                if (first.order < other.order && !Contains(first.area, other.area) && DoOverlap(first, other))
                    faults.insert("button on button: " + Name(first) + " and " + Name(other));
    }

private:
    static constexpr Rect Everywhere{-1e6f, -1e6f, 2e6f, 2e6f};
    static constexpr float Allowed = 5;  // Points of overlap, for outlines, shadows and rounded corners.

    struct Seen {
        const Object* object;
        Rect area;
        int order;  // Counts up in the order of drawing.
    };

    static Rect Intersection(const Rect& first, const Rect& other) {
        const float x = std::max(first.x, other.x), y = std::max(first.y, other.y);
        return {x, y, std::max(0.f, std::min(first.Right(), other.Right()) - x),
                std::max(0.f, std::min(first.Top(), other.Top()) - y)};
    }
    static bool DoOverlap(const Seen& first, const Seen& other) {
        const Rect overlap = Intersection(first.area, other.area);
        return overlap.width > Allowed && overlap.height > Allowed;
    }
    // Returns whether the first rectangle contains the other one, but for a few points.
    static bool Contains(const Rect& first, const Rect& other) {
        const Rect overlap = Intersection(first, other);
        return other.width - overlap.width < Allowed && other.height - overlap.height < Allowed;
    }
    // Texts below a dimmer needn't be readable: finished or locked rows, and views below another view.
    bool IsDimmed(const Seen& text) const {
        return std::ranges::any_of(dimmers_, [&](const Seen& dimmer) {
            return text.order < dimmer.order && Contains(dimmer.area, text.area);
        });
    }
    static bool IsDimmer(const Image& image) {
        constexpr float minLargeSize = 3 * Touches::FingertipSize;
        const SpriteRef& sprite = image.GetSprite();
        const Rect area = image.object->LocalRect();
        const bool isLarge = std::min(area.width, area.height) > minLargeSize,
                   isTranslucent = image.color.a < 0.95f;
        return image.blocksTaps || (image.color.a > 0.3f &&
                                    (isLarge || isTranslucent || (sprite && sprite->name.ends_with("dark"))));
    }
    // Returns whether a touch in the middle of the object reaches it, and not a popup above it.
    static bool CanBeTouched(const Object& object) {
        for (const Object* touched = Touches::FindObjectAt(ScreenPosition(&object)); touched;
             touched = touched->Parent())
            if (touched == &object) return true;
        return false;
    }
    static std::string Name(const Seen& seen) {
        const auto* label = seen.object->Get<Label>();
        return seen.object->Path() + (label ? " \"" + label->Text() + "\"" : "");
    }

public:
    // Returns the area of the screen that a label's letters take up. Its rectangle is often larger.
    static Rect TextArea(Label& label) {
        const Rect area = label.object->LocalRect();
        const Vec2 size = label.TextSize();
        const float left = label.style.alignX == AlignX::Left    ? 0
                           : label.style.alignX == AlignX::Right ? area.width - size.x
                                                                 : (area.width - size.x) / 2;
        const float below = label.style.alignY == AlignY::Bottom ? 0
                            : label.style.alignY == AlignY::Top  ? area.height - size.y
                                                                 : (area.height - size.y) / 2;
        const Vec2 from = label.object->WorldMatrix() * Vec2{area.x + left, area.y + below};
        const Vec2 to = label.object->WorldMatrix() * Vec2{area.x + left + size.x, area.y + below + size.y};
        return {std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x),
                std::abs(to.y - from.y)};
    }

private:
    // Returns whether the image hides what lies below it. Lights, shadows and frames don't.
    static bool Hides(const Image& image) {
        constexpr std::array SeeThrough = {"glow", "rays", "select", "white", "shadow", "confetti"};
        const SpriteRef& sprite = image.GetSprite();
        return sprite && image.color.a > 0.6f && std::ranges::none_of(SeeThrough, [&](const char* name) {
                   return sprite->name.find(name) != std::string::npos;
               });
    }

    void Visit(const Object& object, Rect visibleArea) {
        if (!object.IsActive() || object.Get<Toast>()) return;  // A toast soon disappears.
        const int order = ++lastOrder_;
        const auto add = [&](std::vector<Seen>& list, Rect area) {
            area = Intersection(area, visibleArea);
            if (area.width > 0 && area.height > 0) list.push_back({&object, area, order});
        };
        if (CanBeSeen(&object)) {
            // A text that ends with a line break leaves its last line to another text.
            if (auto* label = object.Get<Label>();
                label && !label->Text().empty() && !label->Text().ends_with('\n') && label->color.a > 0)
                add(texts_, TextArea(*label));
            if (auto* image = object.Get<Image>(); image && IsDimmer(*image))
                add(dimmers_, object.WorldRect());
            if (auto* image = object.Get<Image>(); image && Hides(*image)) add(pictures_, object.WorldRect());
            for (auto& component : object.Components()) {
                const bool isButton =
                    dynamic_cast<Button*>(component.get()) || dynamic_cast<Toggle*>(component.get());
                if (!isButton || !dynamic_cast<Touchable*>(component.get())->AcceptsTouch()) continue;
                if (CanBeTouched(object)) add(buttons_, object.WorldRect());
            }
        }
        if (object.Get<ScrollView>()) visibleArea = Intersection(visibleArea, object.WorldRect());
        for (int n = 0; n < object.ChildCount(); ++n) Visit(*object.Child(n), visibleArea);
    }

    int lastOrder_ = 0;
    std::vector<Seen> texts_, pictures_, dimmers_, buttons_;
};
