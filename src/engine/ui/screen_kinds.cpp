/*
 * Describes in three constant tables what a screen file can say: elements with the function that
 * equips a new object, attributes with the function that applies a value, and events with the
 * function that hooks a handler into a widget. The helpers above the tables find or add the
 * component that a row works on. For a list, Layout redirects the layout attributes to the content
 * that MakeList has created. FillObject runs an element's function before its attributes, and
 * handlers are connected last, after binding.
 */
#include "engine/ui/screen_kinds.h"

#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/skeleton/skeleton_view.h"
#include "engine/ui/layout.h"
#include "engine/ui/popup.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll.h"
#include "engine/ui/widgets.h"

namespace {

// Makes attributes independent of what the element brought along: `sprite` on an `object` adds an
// Image, and a following `tiled` finds that same Image.
template <class T>
T& Need(Object& object) {
    T* found = object.Get<T>();
    return found ? *found : *object.Add<T>();
}

// Drops the pointer that Add returns, since the table's functions return nothing.
template <class T>
void Make(Object& object) {
    object.Add<T>();
}

// Adds a scroll view and its content, which arranges the list's rows.
void MakeList(Object& object) {
    object.Add<ScrollView>();
    // The name is a contract with FillObject, which moves the list's children below the child
    // called "content".
    Object* content = object.AddChild("content");
    // The values are matched by position, so this line depends on the order of the rectangle's
    // members.
    content->Rectangle() = {{0, 0}, {1, 1}, {0, 1}, {}, {}};
    auto* layout = content->Add<LayoutGroup>();
    layout->fitOwn = true;
    layout->cross = LayoutGroup::Align::Start;
}

// Returns the layout that an element's attributes change: its own or, for a list, that of its content.
LayoutGroup& Layout(Object& object) {
    // Without a scroll view, or while the view has no content, the object itself is used.
    const auto* view = object.Get<ScrollView>();
    return Need<LayoutGroup>(view && view->Content() ? *view->Content() : object);
}

// Prefers the drawable that is there, whatever its type, so `color` doesn't add an Image on top of
// it.
Drawable& Picture(Object& object) {
    auto* drawable = object.Get<Drawable>();
    return drawable ? *drawable : *object.Add<Image>();
}

// Returns null for an empty text without asking Pictures, so an empty attribute means no picture.
SpriteRef Named(const ScreenValue& value) {
    return value.text.empty() ? nullptr : Pictures::Named(value.text);
}

// Adds more graphics that change with the state of their button. Texts stay white on a disabled button, as
// gray on gray could hardly be read.
void Follow(Object& object, const ScreenValue& value) {
    auto& button = Need<Button>(object);
    button.OwnFace();
    // The value holds paths separated by spaces. One that finds no object or no graphic adds no
    // face and reports nothing.
    for (const std::string& path : Text::Split(value.text, ' '))
        if (const Object* part = object.Find(path))
            if (auto* graphic = part->Get<Graphic>()) {
                Button::Face& face = button.faces.emplace_back();
                face.graphic = graphic;
                // Set for labels only; other graphics keep the disabled color that a new face
                // starts with.
                if (part->Get<Label>()) face.disabled = Color::White();
            }
}

using A = ScreenAttribute;

// `scene` and `object` add no component of their own; what they show comes from attributes and
// children. The name "list" is also tested in FillObject, so both places must agree.
constexpr ElementKind Kinds[] = {
    {"scene", [](Object&) {}, ElementKind::Plain},
    {"object", [](Object&) {}, ElementKind::Fills},
    {"canvas", [](Object& object) { object.Add<Canvas>()->Fit(); }, ElementKind::Fills},
    {"group", Make<Group>, ElementKind::Fills},
    {"popup", Make<Popup>, ElementKind::Centered},
    {"layout", Make<LayoutGroup>, ElementKind::Fills},
    {"image", Make<Image>, ElementKind::Native},
    {"text", Make<Label>, ElementKind::Fills},
    {"shine", Make<Shine>, ElementKind::Fills},
    {"button", Make<Button>, ElementKind::Native},
    {"toggle", Make<Toggle>, ElementKind::Native},
    {"slider", Make<Slider>, ElementKind::Native},
    {"input", Make<TextField>, ElementKind::Native},
    {"scroll", Make<ScrollView>, ElementKind::Fills},
    {"list", MakeList, ElementKind::Fills},
    {"particles", Make<Particles>, ElementKind::Centered},
    {"skeleton", Make<SkeletonView>, ElementKind::Centered},
    {"sprite", Make<SpriteView>, ElementKind::Plain},
    {"camera", Make<Camera>, ElementKind::Plain},
};

// Rows with this list go through Layout, which serves both elements.
constexpr std::string_view Laid = "layout list";
// A new element needs its name here before it counts as one that can have a picture.
constexpr std::string_view Pictured =
    "object canvas group popup layout image button toggle slider input scroll list sprite";

// The order of the rows is the order of application. So `lowest`, `highest` and `whole` are set
// before `value` is, and `look` comes before the pictures that override it. The words at the end
// of a row are numbered from 0 and often cast to an enum: "top middle bottom" makes bottom 2.
// Adding a word in the middle shifts those behind it.
constexpr ScreenAttribute Attributes[] = {
    // Pictures. Nearly every element can have one behind its other parts.
    {"sprite", Pictured, A::Picture,
     [](Object& o, const ScreenValue& v) {
         // On a `sprite` element, the SpriteView holds the picture, so no Image is needed beside
         // it.
         if (auto* view = o.Get<SpriteView>())
             view->sprite = Named(v);
         else
             Need<Image>(o).SetSprite(Named(v));
     }},
    {"color", "", A::Tint, [](Object& o, const ScreenValue& v) { Picture(o).color = v.Tint(); }},
    {"touch", "", A::Word,
     [](Object& o, const ScreenValue& v) {
         // Takes the first graphic it finds, so an Image is added only to an element that has
         // none.
         Graphic& graphic = o.Get<Graphic>() ? *o.Get<Graphic>() : Need<Image>(o);
         // The words count 0, 1, 2: from `true` on, the graphic takes touches, and only `block`
         // also sets blocksTaps.
         graphic.takesTouches = v.Word() > 0;
         graphic.blocksTaps = v.Word() == 2;
     },
     "false true block"},
    {"safe", "", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Adding the component is what turns this on. `false` leaves the object alone and doesn't
         // remove a SafeArea.
         if (v.Flag()) Need<SafeArea>(o);
     }},
    {"fill", Pictured, A::Word,
     [](Object& o, const ScreenValue& v) { Need<Image>(o).fill = static_cast<Image::Fill>(v.Word()); },
     "none left right bottom top radial"},
    {"amount", Pictured, A::Number,
     [](Object& o, const ScreenValue& v) { Need<Image>(o).amount = v.Number(); }},
    {"keep", Pictured, A::Flag, [](Object& o, const ScreenValue& v) { Need<Image>(o).keepShape = v.Flag(); }},
    {"tiled", Pictured, A::Flag, [](Object& o, const ScreenValue& v) { Need<Image>(o).tiled = v.Flag(); }},
    {"flip", Pictured, A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Asks for the SpriteView first, as `sprite` does, so that picture and flip end up on the
         // same component.
         if (auto* view = o.Get<SpriteView>())
             view->flipX = v.Flag();
         else
             Need<Image>(o).flipX = v.Flag();
     }},
    {"alpha", "", A::Number, [](Object& o, const ScreenValue& v) { Need<Group>(o).alpha = v.Number(); }},
    {"choice", "", A::Word,
     [](Object& o, const ScreenValue& v) { Need<ToggleGroup>(o).allOffAllowed = v.Word() == 1; },
     "one maybe"},

    {"key", "text", A::Text, [](Object& o, const ScreenValue& v) { Need<Label>(o).SetKey(v.text); }},
    {"text", "text", A::Text, [](Object& o, const ScreenValue& v) { Need<Label>(o).SetText(v.text); }},
    {"font", "text", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.size = v.Number(); }},
    {"smallest", "text", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.smallest = v.Number(); }},
    {"wrap", "text", A::Flag, [](Object& o, const ScreenValue& v) { Need<Label>(o).style.wrap = v.Flag(); }},
    {"markup", "text", A::Flag,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.markup = v.Flag(); }},
    {"outline", "text", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.outline = v.Number(); }},
    {"outlineColor", "text", A::Tint,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.outlineColor = v.Tint(); }},
    {"lineSpacing", "text", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.lineSpacing = v.Number(); }},
    {"tall", "text", A::Flag, [](Object& o, const ScreenValue& v) { Need<Label>(o).growsTall = v.Flag(); }},
    {"alignX", "text", A::Word,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.alignX = static_cast<AlignX>(v.Word()); },
     "left center right"},
    {"alignY", "text", A::Word,
     [](Object& o, const ScreenValue& v) { Need<Label>(o).style.alignY = static_cast<AlignY>(v.Word()); },
     "top middle bottom"},

    {"look", "button", A::Word,
     [](Object& o, const ScreenValue& v) {
         // Holds only if neither `pressed` nor `disabled` is given, as these are applied later and
         // set the look themselves.
         Need<Button>(o).OwnFace().look = static_cast<Button::Look>(v.Word());
     },
     "none tint sprites"},
    {"pressed", "button", A::Picture,
     [](Object& o, const ScreenValue& v) {
         Button::Face& face = Need<Button>(o).OwnFace();
         // Without this look, the file would have to give `look` as well as the picture.
         face.look = Button::Look::Sprites;
         face.pressedSprite = Named(v);
     }},
    {"disabled", "button", A::Picture,
     [](Object& o, const ScreenValue& v) {
         // The same face as for `pressed`, so the two attributes add up instead of replacing each
         // other.
         Button::Face& face = Need<Button>(o).OwnFace();
         face.look = Button::Look::Sprites;
         face.disabledSprite = Named(v);
     }},
    {"follow", "button", A::Text, Follow},
    {"press", "button", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Button>(o).pressedScale = v.Number(); }},
    {"quick", "button", A::Flag, [](Object& o, const ScreenValue& v) { Need<Button>(o).quick = v.Flag(); }},
    {"pace", "button", A::Numbers,
     [](Object& o, const ScreenValue& v) {
         Button::Pace& pace = Need<Button>(o).pace;
         // The first number is the wait. Given alone, it leaves both paces as they were.
         pace.wait = v.numbers[0];
         // The second number sets both ends, so "0.4 0.1" repeats evenly at 0.1.
         if (v.count > 1) pace.slowest = pace.fastest = v.numbers[1];
         // Must follow the line above, which also writes `fastest`. "0.4 0.2 0.05" ends with
         // slowest 0.2 and fastest 0.05.
         if (v.count > 2) pace.fastest = v.numbers[2];
     }},
    {"interactable", "button toggle slider input", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // One attribute serves four widgets, so each is only looked up, never added. Button and
         // Toggle are changed through their setters, the other two directly.
         if (auto* button = o.Get<Button>()) button->SetInteractable(v.Flag());
         if (auto* toggle = o.Get<Toggle>()) toggle->SetInteractable(v.Flag());
         if (auto* slider = o.Get<Slider>()) slider->interactable = v.Flag();
         if (auto* field = o.Get<TextField>()) field->interactable = v.Flag();
     }},
    {"on", "toggle", A::Flag, [](Object& o, const ScreenValue& v) { Need<Toggle>(o).Set(v.Flag(), false); }},

    {"lowest", "slider", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Slider>(o).lowest = v.Number(); }},
    {"highest", "slider", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Slider>(o).highest = v.Number(); }},
    {"whole", "slider", A::Flag, [](Object& o, const ScreenValue& v) { Need<Slider>(o).whole = v.Flag(); }},
    {"handleOnly", "slider", A::Flag,
     [](Object& o, const ScreenValue& v) { Need<Slider>(o).handleOnly = v.Flag(); }},
    {"value", "slider", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Slider>(o).Set(v.Number(), false); }},

    {"limit", "input", A::Number,
     [](Object& o, const ScreenValue& v) { Need<TextField>(o).limit = int(v.Number()); }},

    {"direction", "layout list scroll", A::Word,
     [](Object& o, const ScreenValue& v) {
         if (auto* view = o.Get<ScrollView>()) {
             // `both` is word 3 and turns on the two axes: it passes this test and also differs
             // from 1 in the next line. `grid` is word 2 and scrolls only vertically.
             view->horizontal = v.Word() == 1 || v.Word() == 3;
             view->vertical = v.Word() != 1;
             // Leaves a scroll view without a layout in its content as it is. The line below would
             // add a LayoutGroup.
             if (!view->Content() || !view->Content()->Get<LayoutGroup>()) return;
         }
         // `both` has no layout of its own: 3 % 3 is 0, so it arranges its children as `vertical`
         // does. The words 0 to 2 pass unchanged.
         Layout(o).kind = static_cast<LayoutGroup::Kind>(v.Word() % 3);
     },
     "vertical horizontal grid both"},
    {"content", "scroll", A::Text,
     [](Object& o, const ScreenValue& v) { Need<ScrollView>(o).SetContent(o.Child(v.text)); }},
    {"inertia", "list scroll", A::Flag,
     [](Object& o, const ScreenValue& v) { Need<ScrollView>(o).inertia = v.Flag(); }},
    {"edge", "list scroll", A::Number,
     [](Object& o, const ScreenValue& v) { Need<ScrollView>(o).edge = v.Number(); }},
    {"spacing", Laid, A::Numbers,
     [](Object& o, const ScreenValue& v) {
         // A single number is used twice, so "6" means {6, 6}, while "6 2" is taken as a pair.
         Layout(o).spacing = v.count > 1 ? v.Pair() : Vec2{v.Number(), v.Number()};
     }},
    {"padding", Laid, A::Numbers,
     [](Object& o, const ScreenValue& v) {  // All sides; sides, then ends; or left, top, right, bottom.
         LayoutGroup& layout = Layout(o);
         const auto& n = v.numbers;
         // The first number is the starting point for all four sides; further numbers replace it
         // side by side.
         layout.left = n[0];
         layout.top = v.count > 1 ? n[1] : n[0];
         layout.right = v.count > 2 ? n[2] : n[0];
         // Uses the finished top, not n[0]: "12 4" gives 12 at the sides and 4 at top and bottom.
         // Moving this line above the one for top would read an old value.
         layout.bottom = v.count > 3 ? n[3] : layout.top;
     }},
    {"align", Laid, A::Word,
     [](Object& o, const ScreenValue& v) { Layout(o).align = static_cast<LayoutGroup::Align>(v.Word()); },
     "start center end"},
    {"cross", Laid, A::Word,
     [](Object& o, const ScreenValue& v) { Layout(o).cross = static_cast<LayoutGroup::Align>(v.Word()); },
     "start center end"},
    {"expand", Laid, A::Flag, [](Object& o, const ScreenValue& v) { Layout(o).expand = v.Flag(); }},
    {"fit", Laid, A::Flag, [](Object& o, const ScreenValue& v) { Layout(o).fitOwn = v.Flag(); }},
    {"cell", Laid, A::Pair, [](Object& o, const ScreenValue& v) { Layout(o).cell = v.Pair(); }},
    {"columns", Laid, A::Number,
     [](Object& o, const ScreenValue& v) { Layout(o).columns = int(v.Number()); }},

    {"order", "canvas sprite skeleton particles camera", A::Number,
     [](Object& o, const ScreenValue& v) {
         // Decimals are dropped toward zero, so -1.5 becomes -1.
         const int order = int(v.Number());
         // The three tests are independent, so whatever is present gets the order. A canvas with a
         // picture passes it on to the canvas, and also to the Image if that counts as a Drawable.
         if (auto* canvas = o.Get<Canvas>()) canvas->SetOrder(order);
         if (auto* drawable = o.Get<Drawable>()) drawable->order = order;
         if (auto* camera = o.Get<Camera>()) camera->order = order;
     }},
    {"touchable", "canvas group", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Not an either-or: a canvas that got a Group through `alpha` has both set.
         if (auto* canvas = o.Get<Canvas>()) canvas->touchable = v.Flag();
         if (auto* group = o.Get<Group>()) group->touchable = v.Flag();
     }},
    {"mask", "camera", A::Text,
     [](Object& o, const ScreenValue& v) { Need<Camera>(o).mask = LayerMask(v.text); }},
    {"half", "camera", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Camera>(o).halfHeight = v.Number(); }},
    {"background", "camera", A::Tint,
     [](Object& o, const ScreenValue& v) { Need<Camera>(o).background = v.Tint(); }},
    {"tiles", "sprite", A::Pair,
     [](Object& o, const ScreenValue& v) { Need<SpriteView>(o).tiledSize = v.Pair(); }},

    {"effect", "particles", A::Text,
     [](Object& o, const ScreenValue& v) { Need<Particles>(o).SetEffect(v.text); }},
    {"playing", "particles", A::Flag,
     [](Object& o, const ScreenValue& v) { Need<Particles>(o).playOnShow = v.Flag(); }},
    {"data", "skeleton", A::Figure,
     [](Object& o, const ScreenValue& v) { Need<SkeletonView>(o).SetData(SkeletonData::Load(v.text)); }},
    {"clip", "skeleton", A::Text,
     [](Object& o, const ScreenValue& v) { Need<SkeletonView>(o).Play(v.text, true); }},
    {"unscaled", "particles skeleton", A::Flag,
     [](Object& o, const ScreenValue& v) {
         // Reaches only components that exist, since the attribute is shared by two elements.
         if (auto* particles = o.Get<Particles>()) particles->unscaled = v.Flag();
         if (auto* figure = o.Get<SkeletonView>()) figure->unscaled = v.Flag();
     }},
    {"factor", "shine", A::Number,
     [](Object& o, const ScreenValue& v) { Need<Shine>(o).factor = v.Number(); }},
};

// Adds the file's handler to a callback, after the one that the component has set.
template <class... Arg>
void Also(std::function<void(Arg...)>& event, Handler handler) {
    // Moves the present callback into the new one before replacing it. With further handlers the
    // chain grows by one link at a time, and the oldest link is called first.
    event = [previous = std::move(event), handler = std::move(handler)](Arg... value) {
        // Tests for a callback that nobody has set, as calling an empty std::function throws an
        // exception.
        if (previous) previous(value...);
        // Decided when the template is compiled: callbacks without arguments hand over a default
        // value, others wrap theirs in a HandlerValue.
        if constexpr (sizeof...(Arg) == 0)
            handler({});
        else
            handler(HandlerValue(value...));
    };
}

// A row's elements and its function belong together: the last widget that a function tries is used
// without a test, so an added element needs its own case before it.
constexpr ScreenEvent Events[] = {
    {"click", "button", [](Object& o, Handler h) { Also(o.Get<Button>()->onClick, std::move(h)); }},
    {"repeat", "button", [](Object& o, Handler h) { Also(o.Get<Button>()->onRepeat, std::move(h)); }},
    {"down", "button slider",
     [](Object& o, Handler h) {
         // The slider is asked for only if there is no button. Both callbacks need the same type:
         // otherwise the conditional wouldn't name one of the originals, and Also couldn't change
         // it through its reference.
         auto* button = o.Get<Button>();
         Also(button ? button->onDown : o.Get<Slider>()->onDown, std::move(h));
     }},
    {"up", "button slider",
     [](Object& o, Handler h) {
         // Follows the same pattern as `down`, with the button first.
         auto* button = o.Get<Button>();
         Also(button ? button->onUp : o.Get<Slider>()->onUp, std::move(h));
     }},
    {"change", "toggle slider input scroll list",
     [](Object& o, Handler h) {
         // Each line leaves the function when its widget is found, so the handler is moved just
         // once. Only an `input` gets past all three.
         if (auto* toggle = o.Get<Toggle>()) return Also(toggle->onChange, std::move(h));
         if (auto* slider = o.Get<Slider>()) return Also(slider->onChange, std::move(h));
         if (auto* view = o.Get<ScrollView>()) return Also(view->onScroll, std::move(h));
         Also(o.Get<TextField>()->onChange, std::move(h));
     }},
    {"submit", "input", [](Object& o, Handler h) { Also(o.Get<TextField>()->onSubmit, std::move(h)); }},
    {"drag", "button scroll list",
     [](Object& o, Handler h) {
         // `scroll` and `list` both have a ScrollView, so a `button` is what remains.
         if (auto* view = o.Get<ScrollView>()) return Also(view->onDragging, std::move(h));
         Also(o.Get<Button>()->onDrag, std::move(h));
     }},
};

}  // namespace

// Gives out a view of the table, not a copy. The constants last as long as the program.
std::span<const ElementKind> ElementKinds() {
    return Kinds;
}

// Callers that apply attributes have to keep to the order of this span.
std::span<const ScreenAttribute> ScreenAttributes() {
    return Attributes;
}

std::span<const ScreenEvent> ScreenEvents() {
    return Events;
}

// An empty list stands for no restriction, which is how rows such as `color` and `alpha` apply
// everywhere.
bool KnownTo(std::string_view words, std::string_view word) {
    if (words.empty()) return true;
    // Goes on one character after a hit that was only part of a word. "slide" in "toggle slider"
    // is found at 7, but an r follows it, and there is no further hit, so the result is false.
    for (size_t at = words.find(word); at != words.npos; at = words.find(word, at + 1)) {
        const size_t end = at + word.size();
        // Accepts a hit only with a border on both sides. The position tests stand first and keep
        // the index within the list.
        if ((at == 0 || words[at - 1] == ' ') && (end == words.size() || words[end] == ' ')) return true;
    }
    return false;
}
