#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <set>
#include <string>

#include "core/localization_text.h"
#include "engine/base/text.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/game_loop.h"
#include "engine/scene/world.h"
#include "engine/ui/widgets.h"
#include "session/language.h"
#include "tests/ui/overlap_check.h"
#include "tools/drive/sight.h"

// Checks the open views in all languages and in windows of several shapes.
namespace ViewCheck {

constexpr float SmallestText = 18;  // Points.

// Returns whether no other screen or popup lies above the object.
inline bool IsOnTop(const Object* object) {
    const Object* touched = Touches::FindObjectAt(ScreenPosition(object));
    const Canvas *canvas = object->GetInParents<Canvas>(),
                 *top = touched ? touched->GetInParents<Canvas>() : nullptr;
    return canvas && (!top || top->Order() <= canvas->Order());
}

// Returns the scale of the object's canvas. Canvases shrink on narrow screens, and the smallest size that a
// button may have shrinks with them.
inline float CanvasScale(const Object* object) {
    const Object* outermost = object;
    for (; object; object = object->Parent())
        if (object->Get<Canvas>()) outermost = object;
    return outermost->Scale().x;
}

template <class Widget>
void ReportSmallButtons(std::set<std::string>& faults) {
    for (Widget* widget : World::SceneRoot()->GetAll<Widget>(false)) {
        if (!widget->AcceptsTouch() || !CanBeSeen(widget->object)) continue;
        const float finger = Touches::FingertipSize * CanvasScale(widget->object) - 1;
        const Rect area = widget->object->WorldRect(), reachable = Touches::ReachableArea(widget->object);
        const bool narrow = std::max(area.width, reachable.width) < finger;
        const bool low = std::max(area.height, reachable.height) < finger;
        if (reachable.width > 0 && (narrow || low))
            faults.insert("smaller than a fingertip: " + widget->object->Path());
    }
}

// Returns whether a line break between the two characters would tear a word. That is so for two lowercase
// Latin letters, two Hangul syllables and two katakana.
inline bool AreInOneWord(char32_t before, char32_t after) {
    const auto within = [&](char32_t first, char32_t last) {
        return first <= before && before <= last && first <= after && after <= last;
    };
    return within('a', 'z') || within(0xAC00, 0xD7A3) || (within(U'ァ', U'ー') && before != U'・');
}

// Returns whether a word is broken over two lines. A text of ideographs counts only if it is short, because
// they may break anywhere. The same is true of a text without markup: a player wrote it, and it may be one
// long word.
inline bool IsTorn(Label& label) {
    const std::string& text = label.Text();
    const Rect area = label.object->LocalRect();
    TextLayout layout;
    layout.Set(text, label.style, label.fitsHeight ? Vec2{area.width, 0} : area.Size());
    for (int n = 1; n < layout.LineCount() && label.style.markup; ++n) {
        const std::string before = layout.LineText(n - 1), after = layout.LineText(n);
        if (before.empty() || after.empty() || text.find(before + after) == text.npos) continue;
        if (AreInOneWord(Text::Characters(before).back(), Text::Characters(after).front())) return true;
    }
    const auto letters = std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
    const bool oneWord = text.find_first_of(" \n") == text.npos && text.find("\u200B") == text.npos;
    return oneWord && letters <= 4 && layout.LineCount() > 1;
}

// Reports white images without a sprite.
inline void ReportMissingSprites(std::set<std::string>& faults) {
    for (Image* image : World::SceneRoot()->GetAll<Image>(false)) {
        if (!image->IsEnabled() || !CanBeSeen(image->object) || !IsOnTop(image->object)) continue;
        const Color& color = image->color;
        if (!image->GetSprite() && color.a > 0.9f && color.r + color.g + color.b > 2.9f)
            faults.insert("a white patch: " + image->object->Path());
    }
}

inline void AddFaults(std::set<std::string>& faults) {
    for (Label* label : World::SceneRoot()->GetAll<Label>(false)) {
        if (label->Text().empty() || !CanBeSeen(label->object) || !IsOnTop(label->object)) continue;
        const std::string description = label->object->Path() + " \"" + label->Text() + "\"";
        if (label->Text() == label->Key()) faults.insert("no such text: " + description);
        if (label->IsOverflowing()) faults.insert("cut: " + description);
        if (IsTorn(*label)) faults.insert("torn: " + description);
        if (label->FontSize() < SmallestText - 0.01f) faults.insert("small: " + description);
    }
    ReportMissingSprites(faults);
    ReportSmallButtons<Button>(faults);
    ReportSmallButtons<Toggle>(faults);
    ReportSmallButtons<Slider>(faults);
    ReportSmallButtons<TextField>(faults);
}

// Reports overlaps on the topmost canvas. Nothing may be moving there.
inline void ReportOverlaps(std::set<std::string>& faults) {
    const auto& canvases = Canvas::SortedCanvases();
    const auto top = std::find_if(canvases.rbegin(), canvases.rend(), [](const Canvas* canvas) {
        return canvas->touchable && canvas->IsVisible() && CanBeSeen(canvas->object);
    });
    if (top != canvases.rend()) OverlapCheck(**top).AddTo(faults);
}

// Returns texts that are missing, cut, torn or smaller than 18 points, buttons smaller than a fingertip,
// white patches and overlaps, in four languages at 16:9, 4:3, 20:9 with a camera hole, and 13:6. `show` is
// called anew for each language.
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
            ReportOverlaps(faults);
        }
        if (pictures)
            Renderer::SaveScreenshot(std::string(pictures) + "/" + name + "_" +
                                     std::string(LocalizationText::LanguageCode(int(language))) + ".png");
    }
    return faults;
}

}  // namespace ViewCheck

// Checks a view that is open: ExpectViewFits("bag_weapons"). A view that doesn't draw itself anew in another
// language, such as a popup, is opened by `show`. Afterwards the game is in English at 1560 × 720. With
// PICTURES=FOLDER in the environment it saves a picture for each language.
inline void ExpectViewFits(const std::string& name, const std::function<void()>& show = {}) {
    for (const std::string& fault : ViewCheck::Faults(name, show)) ADD_FAILURE() << name << ": " << fault;
}
