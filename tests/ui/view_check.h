#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <set>
#include <string>

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/draw/screen.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "session/language.h"
#include "tests/ui/overlap_check.h"
#include "tools/drive/sight.h"

// Looks at what is open as players with other languages and phones would.
namespace ViewCheck {

constexpr float SmallestText = 18;

// Whether the object lies on the topmost sheet at its place, and not below another screen or a popup.
inline bool OnTop(const Object* object) {
    const Object* under = Touches::FindObjectAt(PlaceOnScreen(object));
    const Canvas *own = object->GetInParents<Canvas>(),
                 *top = under ? under->GetInParents<Canvas>() : nullptr;
    return own && (!top || top->Order() <= own->Order());
}

// Canvases shrink on narrow screens; sizes count in their own points.
inline float CanvasScale(const Object* object) {
    const Object* outermost = object;
    for (; object; object = object->Parent())
        if (object->Get<Canvas>()) outermost = object;
    return outermost->Scale().x;
}

template <class Widget>
void AddSmallTargets(std::set<std::string>& faults) {
    for (Widget* widget : World::SceneRoot()->GetAll<Widget>(false)) {
        if (!widget->AcceptsTouch() || !CanBeSeen(widget->object)) continue;
        const float finger = Touches::FingertipSize * CanvasScale(widget->object) - 1;
        const Rect own = widget->object->WorldRect(), target = Touches::ReachableArea(widget->object);
        const bool narrow = std::max(own.width, target.width) < finger;
        const bool low = std::max(own.height, target.height) < finger;
        if (target.width > 0 && (narrow || low))
            faults.insert("under a fingertip: " + widget->object->Path());
    }
}

// Returns whether both characters belong to a script whose words have an end that can be seen.
inline bool InOneWord(char32_t before, char32_t after) {
    const auto within = [&](char32_t first, char32_t last) {
        return first <= before && before <= last && first <= after && after <= last;
    };
    return within('a', 'z') || within(0xAC00, 0xD7A3) || (within(U'ァ', U'ー') && before != U'・');
}

// A word that goes on in the next line. Ideographs may part anywhere, so there only a short text is judged.
// What players wrote has no markup, and may be a single word of any length.
inline bool IsTorn(Label& label) {
    const std::string& text = label.Text();
    const Rect area = label.object->LocalRect();
    TextLayout layout;
    layout.Set(text, label.style, label.fitsHeight ? Vec2{area.width, 0} : area.Size());
    for (int n = 1; n < layout.LineCount() && label.style.markup; ++n) {
        const std::string before = layout.LineText(n - 1), after = layout.LineText(n);
        if (before.empty() || after.empty() || text.find(before + after) == text.npos) continue;
        if (InOneWord(Text::Characters(before).back(), Text::Characters(after).front())) return true;
    }
    const auto letters = std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
    const bool oneWord = text.find_first_of(" \n") == text.npos && text.find("\u200B") == text.npos;
    return oneWord && letters <= 4 && layout.LineCount() > 1;
}

// An image that got no picture.
inline void AddWhitePatches(std::set<std::string>& faults) {
    for (Image* image : World::SceneRoot()->GetAll<Image>(false)) {
        if (!image->IsEnabled() || !CanBeSeen(image->object) || !OnTop(image->object)) continue;
        const Color& ink = image->color;
        if (!image->GetSprite() && ink.a > 0.9f && ink.r + ink.g + ink.b > 2.9f)
            faults.insert("a white patch: " + image->object->Path());
    }
}

inline void AddFaults(std::set<std::string>& faults) {
    for (Label* label : World::SceneRoot()->GetAll<Label>(false)) {
        if (label->Text().empty() || !CanBeSeen(label->object) || !OnTop(label->object)) continue;
        const std::string which = label->object->Path() + " \"" + label->Text() + "\"";
        if (label->Text() == label->Key()) faults.insert("no such text: " + which);
        if (label->IsOverflowing()) faults.insert("cut: " + which);
        if (IsTorn(*label)) faults.insert("torn: " + which);
        if (label->FontSize() < SmallestText - 0.01f) faults.insert("small: " + which);
    }
    AddWhitePatches(faults);
    AddSmallTargets<Button>(faults);
    AddSmallTargets<Toggle>(faults);
    AddSmallTargets<Slider>(faults);
    AddSmallTargets<TextField>(faults);
}

// On the topmost sheet, once nothing moves there.
inline void AddOverlaps(std::set<std::string>& faults) {
    const auto& canvases = Canvas::SortedCanvases();
    const auto top = std::find_if(canvases.rbegin(), canvases.rend(), [](const Canvas* canvas) {
        return canvas->touchable && canvas->IsVisible() && CanBeSeen(canvas->object);
    });
    if (top != canvases.rend()) OverlapCheck(**top).AddTo(faults);
}

// The texts that are missing, cut, torn or smaller than 18 points, the targets under a fingertip and what
// lies over each other, in four languages at 16:9, 4:3, 20:9 with a camera hole, and 13:6. `show` is called
// anew for each language.
inline std::set<std::string> Faults(const std::string& name, const std::function<void()>& show = {}) {
    const struct {
        int width, height;
        float hole;
    } shapes[] = {{1280, 720, 0}, {960, 720, 0}, {1600, 720, 60}, {1560, 720, 0}};
    const char* pictures = std::getenv("PICTURES");
    std::set<std::string> faults;
    for (eLanguage language :
         {eLanguage::Korean, eLanguage::Japanese, eLanguage::ChineseTraditional, eLanguage::English}) {
        Language::Apply(language);
        if (show) show();
        GameLoop::StepVirtual(0.4);
        for (const auto& shape : shapes) {
            Screen::Resize(shape.width, shape.height);
            Screen::SetSafeMargin({shape.hole, 0, 0, 0});
            GameLoop::StepVirtual(3 / 60.);
            AddFaults(faults);
            AddOverlaps(faults);
        }
        if (pictures)
            GameLoop::SaveScreenshot(std::string(pictures) + "/" + name + "_" +
                                     std::string(LocalizationText::LanguageCode(int(language))) + ".png");
    }
    return faults;
}

}  // namespace ViewCheck

// For each view of a screen, once it is open: ExpectViewFits("bag_weapons"). What doesn't draw itself anew in
// another language, such as a popup, is opened by `show`. The game is in English at 1560 × 720 afterwards.
// With PICTURES=FOLDER it leaves a picture for each language.
inline void ExpectViewFits(const std::string& name, const std::function<void()>& show = {}) {
    for (const std::string& fault : ViewCheck::Faults(name, show)) ADD_FAILURE() << name << ": " << fault;
}
