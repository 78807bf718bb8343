/*
 * Gives the names in screen files their meaning through three constant tables: how an element sets
 * up its object, how an attribute's value is applied and which widget callback an event handler
 * joins. FillObject runs an element's function first, then creates the children and applies the
 * attributes; handlers are connected only after the components are bound. Attributes and events
 * also list the elements they belong to, in the form that ContainsWord reads. Many attributes
 * fetch their component through GetOrAdd, so they work on an element that didn't have it.
 */
#include "engine/ui/screen_format.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/popup_animation.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"

namespace {

// Repeated calls give the same component, so several attributes can shape one Image: the first
// adds it, the next ones find it.
template <class T>
T& GetOrAdd(Object& object) {
    T* found = object.Get<T>();
    return found ? *found : *object.Add<T>();
}

// Gives the component types one common signature, which the Kinds table needs for its function
// column.
template <class T>
void AddComponent(Object& object) {
    object.Add<T>();
}

// Adds a scroll view and its content, which arranges the list's rows.
void AddList(Object& object) {
    object.Add<ScrollView>();
    // FillObject looks for a child of this name and puts the list's children below it, except for
    // the bar. Renaming it here alone would leave the rows outside the content.
    Object* content = object.AddChild("content");
    // Stretches over the whole view, with the pivot in the upper left corner. FillObject calls
    // AnchorContent later, when the scroll directions are known.
    content->SetPlacement({.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = {0, 1}});
    auto* layout = content->Add<LayoutGroup>();
    layout->fitsChildren = true;
    layout->crossAlign = LayoutGroup::Align::Start;
}

// Returns the layout that an element's attributes change: its own or, for a list, that of its content.
LayoutGroup& LayoutOf(Object& object) {
    // A scroll view without content falls back to the object itself. The layout is added if there
    // is none yet.
    const auto* view = object.Get<ScrollView>();
    return GetOrAdd<LayoutGroup>(view && view->Content() ? *view->Content() : object);
}

// An element that draws nothing yet gets an Image, so that `color` has something to tint.
Drawable& DrawableOf(Object& object) {
    auto* drawable = object.Get<Drawable>();
    return drawable ? *drawable : *object.Add<Image>();
}

// An empty value stands for no picture and skips the lookup, so a file can take a picture away.
SpriteRef FindSprite(const ScreenValue& value) {
    return value.text.empty() ? nullptr : Pictures::FindSprite(value.text);
}

// Adds more graphics that change with the state of their button. Texts keep their color on a disabled button,
// as gray on gray could hardly be read.
void AddFaces(Object& object, const ScreenValue& value) {
    auto& button = GetOrAdd<Button>(object);
    button.MainFace();  // Adds the button's own graphic first.
    // Paths that lead to no object, or to one without a graphic, are skipped without a report. If
    // "icon title" names two graphics and the second is a Label, two faces are added and only the
    // second has its disabled color set to white.
    for (const std::string& path : Text::Split(value.text, ' '))
        if (const Object* part = object.Find(path))
            if (auto* graphic = part->Get<Graphic>()) {
                Button::Face& face = button.faces.emplace_back();
                face.graphic = graphic;
                if (part->Get<Label>()) face.disabled = Color::White();
            }
}

using A = ScreenAttribute;

// The function runs before the object has its children and attributes. FillObject compares the
// name with "list" to find the content, so that row can't be renamed on its own.
constexpr ElementKind Kinds[] = {
    {"scene", [](Object&) {}, ElementKind::Centered},
    {"object", [](Object&) {}, ElementKind::FillsParent},
    {"canvas", [](Object& object) { object.Add<Canvas>()->FitToScreen(); }, ElementKind::FillsParent},
    {"group", AddComponent<Group>, ElementKind::FillsParent},
    {"popup", AddComponent<PopupAnimation>, ElementKind::Centered},
    {"layout", AddComponent<LayoutGroup>, ElementKind::FillsParent},
    {"image", AddComponent<Image>, ElementKind::Centered},
    {"text", AddComponent<Label>, ElementKind::FillsParent},
    {"shine", AddComponent<Shine>, ElementKind::FillsParent},
    {"button", AddComponent<Button>, ElementKind::Centered},
    {"toggle", AddComponent<Toggle>, ElementKind::Centered},
    {"slider", AddComponent<Slider>, ElementKind::Centered},
    {"input", AddComponent<TextField>, ElementKind::Centered},
    {"scroll", AddComponent<ScrollView>, ElementKind::FillsParent},
    {"list", AddList, ElementKind::FillsParent},
    {"particles", AddComponent<Particles>, ElementKind::Centered},
    {"skeleton", AddComponent<SkeletonView>, ElementKind::Centered},
    {"sprite", AddComponent<SpriteView>, ElementKind::Centered},
    {"camera", AddComponent<Camera>, ElementKind::Centered},
};

// A list belongs here too, as LayoutOf leads from it to the layout of its content.
constexpr std::string_view LayoutElements = "layout list";
// Leaves out scene, text, shine, particles, skeleton and camera.
constexpr std::string_view PictureElements =
    "object canvas group popup layout image button toggle slider input scroll list sprite";

// A row has the name, its elements, the type of value, the function and, for words, the permitted
// words. Word() gives the position in that list, and several rows cast it to an enum, so the words
// must stay in the enum's order: in "left center right", center is 1. Rows are applied from top to
// bottom, so their order matters too: a slider's `lowest` and `whole` stand before `value`, which
// is then set with the limits in place.
constexpr ScreenAttribute Attributes[] = {
    // Nearly every element can have a picture behind its other parts.
    {"sprite", PictureElements, A::Picture,
     [](Object& o, const ScreenValue& v) {
         // A SpriteView takes the picture itself. Without this case, the element would get an
         // Image as well.
         if (auto* view = o.Get<SpriteView>())
             view->sprite = FindSprite(v);
         else
             GetOrAdd<Image>(o).SetSprite(FindSprite(v));
     }},
    {"color", "", A::Tint, [](Object& o, const ScreenValue& v) { DrawableOf(o).color = v.ToColor(); }},
    {"touch", "", A::Word,
     [](Object& o, const ScreenValue& v) {
         // Uses whatever graphic the element has and adds an Image only if there is none.
         Graphic& graphic = o.Get<Graphic>() ? *o.Get<Graphic>() : GetOrAdd<Image>(o);
         // `false` is word 0 and clears both flags, `true` is word 1 and only takes touches,
         // `block` is word 2 and sets both.
         graphic.takesTouches = v.Word() > 0;
         graphic.blocksTaps = v.Word() == 2;
     },
     "false true block"},
    {"safe", "", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // `false` adds nothing, which is the same as leaving the attribute out.
         if (v.Flag()) GetOrAdd<SafeArea>(o);
     }},
    {"fill", PictureElements, A::Word,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Image>(o).fill = static_cast<Image::Fill>(v.Word()); },
     "none left bottom radial"},
    {"amount", PictureElements, A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Image>(o).fillFraction = v.Number(); }},
    {"keep", PictureElements, A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Image>(o).keepAspectRatio = v.Flag(); }},
    {"tiled", PictureElements, A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Image>(o).tiled = v.Flag(); }},
    {"flip", PictureElements, A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Image>(o).flipX = v.Flag(); }},
    {"alpha", "", A::Number, [](Object& o, const ScreenValue& v) { GetOrAdd<Group>(o).alpha = v.Number(); }},
    {"choice", "", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // The component itself is the setting, so `false` must not add it.
         if (v.Flag()) GetOrAdd<ToggleGroup>(o);
     }},

    {"key", "text", A::Text, [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).SetKey(v.text); }},
    {"text", "text", A::Text, [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).SetText(v.text); }},
    {"font", "text", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.size = v.Number(); }},
    {"smallest", "text", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.minSize = v.Number(); }},
    {"wrap", "text", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.wrap = v.Flag(); }},
    {"markup", "text", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.markup = v.Flag(); }},
    {"outline", "text", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.outline = v.Number(); }},
    {"outlineColor", "text", A::Tint,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.outlineColor = v.ToColor(); }},
    {"lineSpacing", "text", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.lineSpacing = v.Number(); }},
    {"tall", "text", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).fitsHeight = v.Flag(); }},
    {"alignX", "text", A::Word,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.alignX = static_cast<AlignX>(v.Word()); },
     "left center right"},
    {"alignY", "text", A::Word,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Label>(o).style.alignY = static_cast<AlignY>(v.Word()); },
     "top middle bottom"},

    {"look", "button", A::Word,
     [](Object& o, const ScreenValue& v) {
         // `pressed` and `disabled` come later in the table and replace this look with Sprites.
         GetOrAdd<Button>(o).MainFace().look = static_cast<Button::Look>(v.Word());
     },
     "none tint sprites"},
    {"pressed", "button", A::Picture,
     [](Object& o, const ScreenValue& v) {
         Button::Face& face = GetOrAdd<Button>(o).MainFace();
         // A picture for a state needs this look, so `pressed` overrides a `look` of tint.
         face.look = Button::Look::Sprites;
         face.pressedSprite = FindSprite(v);
     }},
    {"disabled", "button", A::Picture,
     [](Object& o, const ScreenValue& v) {
         // Shares the main face with `pressed`. They write different sprites, so a button can have
         // both.
         Button::Face& face = GetOrAdd<Button>(o).MainFace();
         face.look = Button::Look::Sprites;
         face.disabledSprite = FindSprite(v);
     }},
    {"follow", "button", A::Text, AddFaces},
    {"press", "button", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Button>(o).pressedScale = v.Number(); }},
    {"quick", "button", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Button>(o).allowsQuickTaps = v.Flag(); }},
    {"pace", "button", A::Numbers,
     [](Object& o, const ScreenValue& v) {
         // The numbers are the delay, the longest and the shortest interval. "0.5 0.2 0.05" sets
         // all three.
         Button::RepeatTiming& timing = GetOrAdd<Button>(o).repeatTiming;
         timing.delay = v.numbers[0];
         // Two numbers give a steady pace: "0.5 0.2" makes both intervals 0.2. With one number,
         // the intervals keep their values. The third number has to be read after this line, or it
         // would be overwritten.
         if (v.count > 1) timing.maxInterval = timing.minInterval = v.numbers[1];
         if (v.count > 2) timing.minInterval = v.numbers[2];
     }},
    {"interactable", "button slider", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Only looks for the widgets. GetOrAdd would put a Button on a slider and a Slider on a
         // button.
         if (auto* button = o.Get<Button>()) button->SetInteractable(v.Flag());
         if (auto* slider = o.Get<Slider>()) slider->interactable = v.Flag();
     }},

    {"lowest", "slider", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Slider>(o).minValue = v.Number(); }},
    {"whole", "slider", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Slider>(o).wholeNumbersOnly = v.Flag(); }},
    {"handleOnly", "slider", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Slider>(o).handleOnly = v.Flag(); }},
    {"value", "slider", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Slider>(o).Set(v.Number(), false); }},

    {"limit", "input", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<TextField>(o).maxLength = int(v.Number()); }},

    {"direction", "layout list scroll", A::Word,
     [](Object& o, const ScreenValue& v) {
         // For a scroll view, the word also chooses the axis: `horizontal` is word 1 and scrolls
         // sideways, while `vertical` (0) and `grid` (2) scroll up and down.
         if (auto* view = o.Get<ScrollView>()) {
             view->horizontal = v.Word() == 1;
             view->vertical = v.Word() != 1;
             // A scroll view whose content has no layout is finished here. Going on would make
             // LayoutOf add a layout that arranges what the file has placed by hand.
             if (!view->Content() || !view->Content()->Get<LayoutGroup>()) return;
         }
         LayoutOf(o).kind = static_cast<LayoutGroup::Kind>(v.Word());
     },
     "vertical horizontal grid"},
    {"edge", "list scroll", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<ScrollView>(o).borderWidth = v.Number(); }},
    {"spacing", LayoutElements, A::Numbers,
     [](Object& o, const ScreenValue& v) {
         // One number counts for both directions, so "8" gives {8, 8}.
         LayoutOf(o).spacing = v.count > 1 ? v.ToVec2() : Vec2{v.Number(), v.Number()};
     }},
    {"padding", LayoutElements, A::Numbers,
     // One number is for all sides. Of two, the second one is for top and bottom. Four are in the order left,
     // top, right, bottom.
     [](Object& o, const ScreenValue& v) {
         LayoutGroup& layout = LayoutOf(o);
         const auto& n = v.numbers;
         layout.left = n[0];
         layout.top = v.count > 1 ? n[1] : n[0];
         layout.right = v.count > 2 ? n[2] : n[0];
         // Falls back to the top that was set above, so top must come first. "10 5" gives left 10,
         // top 5, right 10 and bottom 5; "1 2 3" gives a bottom of 2.
         layout.bottom = v.count > 3 ? n[3] : layout.top;
     }},
    {"align", LayoutElements, A::Word,
     [](Object& o, const ScreenValue& v) { LayoutOf(o).align = static_cast<LayoutGroup::Align>(v.Word()); },
     "start center end"},
    {"cross", LayoutElements, A::Word,
     [](Object& o, const ScreenValue& v) {
         // On a list, this replaces the Start that AddList has set.
         LayoutOf(o).crossAlign = static_cast<LayoutGroup::Align>(v.Word());
     },
     "start center end"},
    {"expand", LayoutElements, A::Flag,
     [](Object& o, const ScreenValue& v) { LayoutOf(o).expandsChildren = v.Flag(); }},
    {"fit", LayoutElements, A::Flag,
     [](Object& o, const ScreenValue& v) { LayoutOf(o).fitsChildren = v.Flag(); }},
    {"cell", LayoutElements, A::Pair,
     [](Object& o, const ScreenValue& v) { LayoutOf(o).cellSize = v.ToVec2(); }},
    {"columns", LayoutElements, A::Number,
     [](Object& o, const ScreenValue& v) { LayoutOf(o).columns = int(v.Number()); }},

    {"order", "canvas sprite skeleton particles", A::Number,
     [](Object& o, const ScreenValue& v) {
         // The conversion cuts off decimals, so 2.7 becomes 2.
         const int order = int(v.Number());
         if (auto* canvas = o.Get<Canvas>()) canvas->SetOrder(order);
         if (auto* drawable = o.Get<Drawable>()) drawable->order = order;
     }},
    {"touchable", "canvas group", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Both can apply to one object: `alpha` stands earlier in the table and adds a Group to a
         // canvas, which then gets the same value.
         if (auto* canvas = o.Get<Canvas>()) canvas->touchable = v.Flag();
         if (auto* group = o.Get<Group>()) group->touchable = v.Flag();
     }},
    {"half", "camera", A::Number,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Camera>(o).halfHeight = v.Number(); }},
    {"background", "camera", A::Tint,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Camera>(o).background = v.ToColor(); }},
    {"tiles", "sprite", A::Pair,
     [](Object& o, const ScreenValue& v) { GetOrAdd<SpriteView>(o).tiledSize = v.ToVec2(); }},

    {"effect", "particles", A::Text,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Particles>(o).SetEffect(v.text); }},
    {"playing", "particles", A::Flag,
     [](Object& o, const ScreenValue& v) { GetOrAdd<Particles>(o).playOnShow = v.Flag(); }},
    {"data", "skeleton", A::Figure,
     [](Object& o, const ScreenValue& v) { GetOrAdd<SkeletonView>(o).SetData(SkeletonData::Load(v.text)); }},
    {"clip", "skeleton", A::Text,
     [](Object& o, const ScreenValue& v) { GetOrAdd<SkeletonView>(o).Play(v.text, true); }},
    {"unscaled", "particles skeleton", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // The element has one of the two, and the other test finds nothing.
         if (auto* particles = o.Get<Particles>()) particles->usesRealTime = v.Flag();
         if (auto* figure = o.Get<SkeletonView>()) figure->usesRealTime = v.Flag();
     }},
};

// Makes a widget's callback also call the handler that the screen file names. What the callback did before
// still comes first.
template <class... Arg>
void AddHandler(std::function<void(Arg...)>& event, Handler handler) {
    // The closure is complete before it is assigned, so `event` can be emptied and overwritten in
    // one statement. Adding handlers A and B wraps twice: a call runs the widget's own callback,
    // then A, then B.
    event = [previous = std::move(event), handler = std::move(handler)](Arg... value) {
        // A callback that was never set is empty, and calling an empty std::function throws.
        if (previous) previous(value...);
        // Handlers take one value whatever the event. An event without arguments passes a default
        // one.
        if constexpr (sizeof...(Arg) == 0)
            handler({});
        else
            handler(HandlerValue(value...));
    };
}

// The functions use the widget without a test, so a row may list only elements whose kind adds
// that widget. Handlers join after Bind, so a callback that a component sets there runs before the
// file's handler.
constexpr ScreenEvent Events[] = {
    {"click", "button", [](Object& o, Handler h) { AddHandler(o.Get<Button>()->onClick, std::move(h)); }},
    {"repeat", "button", [](Object& o, Handler h) { AddHandler(o.Get<Button>()->onRepeat, std::move(h)); }},
    {"down", "slider", [](Object& o, Handler h) { AddHandler(o.Get<Slider>()->onDown, std::move(h)); }},
    {"up", "slider", [](Object& o, Handler h) { AddHandler(o.Get<Slider>()->onUp, std::move(h)); }},
    {"change", "toggle slider scroll list",
     [](Object& o, Handler h) {
         // AddHandler returns nothing; the `return` only ends the function once the widget is
         // found. What remains is a scroll view, from `scroll` or `list`.
         if (auto* toggle = o.Get<Toggle>()) return AddHandler(toggle->onChange, std::move(h));
         if (auto* slider = o.Get<Slider>()) return AddHandler(slider->onChange, std::move(h));
         AddHandler(o.Get<ScrollView>()->onScroll, std::move(h));
     }},
    {"submit", "input", [](Object& o, Handler h) { AddHandler(o.Get<TextField>()->onSubmit, std::move(h)); }},
};

}  // namespace

// The spans point to constants that live as long as the program, so callers may keep them.
std::span<const ElementKind> ElementKinds() {
    return Kinds;
}

std::span<const ScreenAttribute> ScreenAttributes() {
    return Attributes;
}

std::span<const ScreenEvent> ScreenEvents() {
    return Events;
}

// Compares whole words, with spaces or the ends of the list as borders.
bool ContainsWord(std::string_view words, std::string_view word) {
    if (words.empty()) return true;
    // A hit inside a longer word doesn't end the search. For "text" in "context text", the hit at
    // 3 follows an n and is passed over; the one at 8 follows a space and ends with the list.
    for (size_t start = words.find(word); start != words.npos; start = words.find(word, start + 1)) {
        const size_t end = start + word.size();
        // The tests for 0 and for the size come first, so that no character outside the list is
        // read.
        if ((start == 0 || words[start - 1] == ' ') && (end == words.size() || words[end] == ' '))
            return true;
    }
    return false;
}
